/*
 * Checks what a returning child is shown on arrival, and that it neither breaks into play nor
 * stays behind. A single run goes through three arrivals in turn: daily messages, a look at a gate
 * cut off by a new session, and looks added by a listener. The log must be free of errors at the
 * end, so a fault in any part fails the test.
 */
using Vorn.Engine.Tests;

namespace Vorn.Journeys;

public sealed class WelcomeTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("welcome-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void AChildThatComesBackIsShownWhatWaitsForIt()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        run.Frames(60);
        var welcome = new DailyWelcomeMessageSystem(GameRun.Game.GameConfig.DailyWelcomeMessageSystemConfig, () => PopQuizState.NeedToCompleteDailyWordStars);
        var looks = new List<string>();
        // Has to listen before the messages are registered, or their steps would be missed.
        GameEventChannel<RegisterSimpleCameraSequenceStep>.Instance.AddListener(look => looks.Add(look.Data.SequenceStep!.Message));
        welcome.RegisterDailyWelcomeMessages(FindFirst<Area>()!);
        // The second call must add nothing: the count below stays at two.
        welcome.RegisterDailyWelcomeMessages(FindFirst<Area>()!);
        Assert.Equal(2, looks.Count);
        Assert.Contains("Gull Quay", looks[0]);
        Assert.Contains("prize", looks[1]);

        run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the looks");
        // Each check taps Space once, which moves the looks on until the child plays.
        run.Until(() =>
        {
            new Hand(() => run.Frames(1)).Tap(Key.Space);
            return GameRun.IsPlaying;
        }, "play after it");

        // Somebody signs in elsewhere while the gate is shown on arrival: no speech bubble stays over the screens that follow.
        GameRun.Game.Profile.DebugAddWordStars(10);
        new LoadAreaEvent { Area = GameRun.Game.GameConfig.StartingArea }.Raise();
        var runner = FindFirst<CameraFocusSequenceRunner>()!;
        run.Until(() => runner.IsPlaying, "the look at the gate");
        // The look already runs while the area is loading, so the new session interrupts it before
        // play.
        Assert.IsType<LoadingAreaState>(GameRun.Game.CurrentState);
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        Assert.False(runner.IsPlaying || runner.FtueMessageHudView.IsShowing);
        run.Until(() => GameRun.IsPlaying, "play in the new session");

        // Whoever else has something to show on arrival does so before the child plays, not after a blink of it.
        GameRun.Game.AreaLogic.OnAreaEntered += static _ =>
        {
            foreach (var category in new[] { "News", "Looks" })
                new RegisterSimpleCameraSequenceStep(new(new(), CategoryOrNull: Content.Current.Get<CameraFocusStepCategory>(category))).Raise();
        };
        new LoadAreaEvent { Area = GameRun.Game.GameConfig.StartingArea }.Raise();
        run.Until(() => GameRun.IsPlaying, "play after all looks");
        run.Frames(10);
        // Play that had begun too early would have given way to a late look within these ten
        // frames.
        Assert.True(GameRun.IsPlaying);
        Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
    }
}
