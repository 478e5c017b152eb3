namespace Vorn.Project;

/// <summary>
/// A town as its lists describe it, built and lit. A file in content/towns; reading it takes a moment and happens
/// while its scene loads, on another thread.
/// </summary>
public sealed class Town : Asset, IFileAsset<Town>
{
    private const float CellSize = 26;

    private Town(TownPlan plan)
    {
        Name = plan.Name;
        Plan = plan;
        var site = TownBuilder.Build(plan);
        Body = [.. site.Body.BuildCells(Name, CellSize), .. site.Water.BuildCells(Name + " sea", CellSize * 4, isWater: true)];
        Detail = [.. site.Detail.BuildCells(Name + " detail", CellSize, isFine: true), .. site.Inside.BuildCells(Name + " inside", CellSize)];
        Cloth = site.Cloth.BuildCells(Name + " cloth", CellSize * 2, isCloth: true);
        (Lamps, Moving, Letterings, Solids) = (site.Lamps, site.Moving, site.Letterings, new(plan, site.Decor));
    }

    public TownPlan Plan { get; }
    internal List<Mesh> Body { get; }
    internal List<Mesh> Detail { get; }
    internal List<Mesh> Cloth { get; }
    internal List<Vector3> Lamps { get; }
    internal List<TownMovingPart> Moving { get; }
    internal TownSolids Solids { get; }
    internal List<TownLettering> Letterings { get; }

    public static IReadOnlyList<string> Endings { get; } = [".town"];

    public static Town ReadFile(string path) => new(TownReader.Read(Path.GetFileNameWithoutExtension(path), File.ReadLines(path), Path.GetDirectoryName(path)!));
}
