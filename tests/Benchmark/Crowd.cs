using Vorn.Project.Spawning;

namespace Vorn.Benchmark;

/// <summary>Thirty goons in a district, at play around the child, tumbling now and then, and the same thirty far away.</summary>
internal static class Crowd
{
    private const int Count = 30, Frames = 600;

    private static readonly string[] Kinds = ["Pip", "Bump", "Noodle", "Clonk", "Wump"];

    public static void Goons(Report report)
    {
        using var loop = new GameLoop();
        using var content = GameHost.OpenContent(new HostOptions().ContentFolders);
        TownScenery.Place(Content.Current.Get<Town>("GullQuay"), new Entity("Town").Transform);
        loop.Frame(1 / 60f);
        var grid = new Entity("Ways").Add<NavigationGrid>();
        (grid.Size, grid.WalkerRadius) = (new(132, 40, 100), 0.45f);
        grid.Scan();
        Instantiate(Content.Current.Get<Entity>("templates/Pawn"), new(-36, 0, 0), Quaternion.Identity);
        var camera = new Entity("Camera").Add<Camera>().Transform;
        camera.Place(new(-36, 14, -24), Angles.ToRotation(28, 0, 0));
        var alone = Measure(loop, static _ => { });

        var goons = new Entity[Count];
        for (var i = 0; i < Count; i++)
        {
            var at = Navigation.Nearest(new Vector3(-36, 0, 0) + Vector3.Transform(new(0, 0, 5 + i % 5 * 3), Angles.ToRotation(0, i * 360 / Count, 0)))!.Value.Position;
            goons[i] = Instantiate(Content.Current.Get<Entity>("templates/characters/goons/" + Kinds[i % Kinds.Length]), at, Quaternion.Identity);
            Destroy(goons[i].GetInChildren<GoonSoundEffects>()!.Entity);
            goons[i].Get<Spawnable>()!.Spawn(new(new()), SpawnPointStatePhase.Manual);
        }
        var near = camera.Position;
        camera.Position = new(60, 2, 40);
        report.Add("thirty goons far away, of a frame", Measure(loop, static _ => { }) - alone, 0.2, "ms");
        camera.Position = near;
        var together = Measure(loop, frame =>
        {
            // Somebody is always on the ground.
            if (frame % 40 == 0 && goons[frame / 40 % Count].Get<GoonAttackable>() is { } goon)
                goon.Attack(new() { Victim = goon, Point = goon.Transform.Position, ForceToApply = new(1, 3, 1) });
        });
        report.Add("thirty goons around the child", together - alone, 1.5, "ms");
    }

    /// <summary>The game's own work in the middle frame: a busy machine disturbs a few only. Sound is mixed beside the frames where there is a device.</summary>
    private static double Measure(GameLoop loop, Action<int> each)
    {
        var times = new double[Frames];
        for (var i = -60; i < Frames; i++)
        {
            each(i + 60);
            loop.Frame(1 / 60f);
            if (i >= 0)
                times[i] = loop.WorkMilliseconds;
        }
        Array.Sort(times);
        return times[Frames / 2];
    }
}
