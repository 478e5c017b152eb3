/*
 * Checks two ways into the game beside the usual start: a teleporter that play test settings place
 * in the hub, and registering an account out of a running game. The first test hands its settings
 * to the run at construction, completes the step that triggers the teleporter, goes through it and
 * looks for it again on the other side. FindWay gives the teleporter's entity, or null while there
 * is none.
 */
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>Testers open ways of their own into the game.</summary>
public sealed class PlayTestTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("playtest-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void AWayForTestersAppearsWithItsStepAndGoesWithTheHub()
    {
        using var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", """
            type: PlayTestConfig
            Enabled: true
            SkipOnboarding: true
            SkipCharacterSelectionScreen: true
            SkipAllFtue: true
            AreaTeleportersEnabled: true
            AreaTeleportersTriggerWhenCompletedFtueId: { TargetStateByFtueState: [{ FtueId: LanternArchSeen }] }
            AreaTeleporterTemplate: world/Trip
            AreaTeleporters: [{ AreaToTeleportTo: ClatterYard, ActivityToTeleportTo: DailyWords, WorldSpawnPosition: [0, 0, 6] }]
            """));
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        var step = Content.Current.Get<FtueId>("LanternArchSeen");
        Assert.Null(FindWay());
        step.Complete();
        run.Frames(2);
        // The handler is called directly, so the child needn't walk there; the teleporter must
        // exist by now, two frames after the step was completed.
        FindWay()!.GetInChildren<WorldArMarker>(includeInactive: true)!.InteractHandler!();
        run.Until(() => GameRun.IsPlayingIn == "ClatterYard", "the district behind it");
        Assert.Equal(ActivityType.DailyWords, GameRun.Game.ActivitySystem.DebugCurrentActivity?.ActivityType);

        Assert.Null(FindWay());
        // Completing the step again outside the hub must not bring the teleporter back.
        step.Complete();
        run.Frames(2);
        Assert.Null(FindWay());
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void WhoRegistersOutOfTheGameHasAgreedToTheTerms()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        new StartNewSessionEvent(SessionActionType.RegisterActiveAccount, null).Raise();
        run.Follow("""
            Email: ada@example.com
            [x] I agree
            Continue
            Start the game
            """);
        run.Until(() => GameRun.IsPlaying, "play again");
        Assert.NotNull(CloudDocumentDataManager.Instance!.AccountStorage.Account!.TermsAndConditionsVersionAccepted);
    }

    private static Entity? FindWay() => FindFirst<AreaTeleporters>()?.GetInChildren<WorldAreaTeleporter>()?.Entity;
}
