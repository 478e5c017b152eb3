namespace Vorn.Engine;

/// <summary>A garment, a head, a tail: shapes that sit on the bones of a figure and move with them.</summary>
public sealed class FigureMesh : Asset
{
    private Mesh?[]? _meshes;

    [Authored] public List<FigurePart> Parts = [];

    public int BoneCount => Parts.Select(part => part.Bone).Distinct().Count();

    internal Mesh MeshOf(int part)
    {
        _meshes ??= new Mesh?[Parts.Count];
        return _meshes[part] ??= Build(Parts[part], $"{Name} on {Parts[part].Bone}");
    }

    private static Mesh Build(FigurePart part, string name)
    {
        var builder = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        foreach (var shape in part.Shapes)
            shape.Write(builder);
        return builder.Build(name);
    }
}

[AuthoredRecord]
public sealed class FigurePart
{
    public string Bone = "";
    /// <summary>Which of the wearer's materials tints it.</summary>
    public int Material;
    public List<ModelShape> Shapes = [];
}
