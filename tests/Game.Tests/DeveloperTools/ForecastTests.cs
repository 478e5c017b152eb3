/*
 * Checks the texts that foretell jumps and launches, read from the DebugDrawings of the running
 * loop. A PawnStage moves the pawn; the same jump is made with forecasts off and then on, so the
 * switch alone explains the difference.
 */
namespace Vorn.Project.Tests;

/// <summary>What testers see of things to come, and that it comes true.</summary>
public sealed class ForecastTests : IDisposable
{
    private readonly PawnStage _stage = new();

    private static IReadOnlyList<string> Shown => [.. GameLoop.Current.Get<DebugDrawings>().Texts];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void JumpsAndLaunchesAreNamedWhereTheyHappenWhileSomebodyLooks()
    {
        // The machines stand 10 apart along x, so that each has its own column.
        foreach (var (kind, size, at) in new[] { ("pad", "8, timed 11", 0f), ("wind", "9 high", 10), ("spin", "3 x 3", 20), ("lift", "3 x 3", 30), ("arm", "3", 40) })
            TownMachines.Build(new(kind, kind, [new(new(at, 0, 10), TownSide.North), new(new(at, 6, 20), TownSide.North)], size, ""), new Entity("Town").Transform);
        _stage.Motor.Jump();
        _stage.Seconds(2);
        Assert.Empty(Shown);

        Forecasts.AreShown = true;
        _stage.Motor.Jump();
        _stage.Steps(5);
        Assert.StartsWith("jump ", Assert.Single(Shown));
        // The goons' own drawings come and go without these.
        var goons = new NpcOptions { Display_NPC_DebugGraphics = true };
        goons.Display_NPC_DebugGraphics = false;
        _stage.Seconds(4);
        Assert.Empty(Shown);
        // The pad has its first spot at (0, 0, 10); the pawn is put half a unit above it.
        _stage.Motor.Teleport(new(0, 0.5f, 10), Quaternion.Identity);
        _stage.Seconds(0.5f);
        Assert.Contains(Shown, static text => text.StartsWith("jump 1", StringComparison.Ordinal));

        Forecasts.AreShown = false;
        _stage.Seconds(2);
        // With the goons' graphics off as well, nobody needs DebugDraw any longer, so it must be
        // off itself.
        Assert.Equal((false, 0), (DebugDraw.Enabled, Shown.Count));
    }
}
