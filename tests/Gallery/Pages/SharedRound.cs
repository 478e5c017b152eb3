using Vorn.Project.Spawning;

namespace Vorn.Gallery.Pages;

/// <summary>Three goons on one stored round, each from its own place; the last goes back the way it came.</summary>
internal sealed class SharedRound : Page
{
    public override float Ripens => 5;

    public override void Open()
    {
        Floor(24, 16);
        var grid = new Entity("grid").Add<NavigationGrid>();
        (grid.Size, grid.CellSize, grid.WalkerRadius) = (new(24, 4, 16), 0.5f, 0.4f);
        grid.Scan();
        foreach (var place in Instantiate(Content.Current.Template("SharedRound")).GetAllInChildren<EnemySpawnPoint>())
            Instantiate(Content.Current.Template("characters/goons/Bump"), place.Transform.Position, Quaternion.Identity).Get<Spawnable>()!.Spawn(new(new(), place), SpawnPointStatePhase.Manual);
        new NpcOptions().Display_Rounds = true;
        Look(default, distance: 11, height: 8);
    }
}
