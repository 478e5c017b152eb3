using System.Runtime.CompilerServices;

namespace Vorn.Journeys;

/// <summary>A child that runs in and out of the districts all afternoon.</summary>
public sealed class AreaVisitTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("visits-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void NothingOfAVisitedAreaStaysBehind()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        Visit(run, "GullQuay");
        Visit(run, "Starwick");
        var before = FindAll<Transform>(includeInactive: true).Count();
        Visit(run, "GullQuay");
        var things = Remember();
        foreach (var area in new[] { "ClatterYard", "Starwick", "WashlineLanes", "GullQuay", "Starwick" })
            Visit(run, area);
        Assert.Equal(before, FindAll<Transform>(includeInactive: true).Count());
        for (var i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Empty(things.Where(static thing => thing.Reference.IsAlive).Select(static thing => thing.Name));
    }

    /// <summary>One runs on trodden earth as on stone.</summary>
    [Fact]
    public void TheYardIsOfEarth()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var pawn = GameRun.Game.Pawn;
        Visit(run, "ClatterYard");
        Input.Devices.Set(Key.W, true);
        run.Frames(75);
        Assert.InRange(pawn.Motor.Velocity.Z, 9.5f, 10.5f);
        Assert.Contains(pawn.GetAllInChildren<AudioSource>(), static source => source.Clip?.Name.StartsWith("dirt_", StringComparison.Ordinal) == true);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<(string Name, WeakReference Reference)> Remember() =>
        [.. FindAll<Component>(includeInactive: true).Where(static part => part.Entity.Scene!.Name == "GullQuay").Select(static part => ($"{part.GetType().Name} of {part.Name}", new WeakReference(part)))];

    private static void Visit(GameRun run, string area)
    {
        new LoadAreaWithActivityEvent
        {
            Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(area)!,
            ActivityOrNone = area == "Starwick" ? ActivityType.None : ActivityType.DailyWords,
        }.Raise();
        run.Until(() => !GameRun.IsPlaying, "the way");
        run.Until(() => GameRun.IsPlayingIn == area, area);
        run.Frames(30);
    }
}
