/*
 * Follows the tutorial's messages through one long run: who has control while a message is up,
 * when its voice speaks, and what a new child inherits. The parts build on each other, as the
 * player, the tutorial and the messages already heard carry over from one to the next. IsSaid
 * listens for a clip by its name, and Step writes down the states that the tutorial reports to it.
 * The start position noted at the beginning is needed again at the very end.
 */
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Journeys;

public sealed class TutorialTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tutorial-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void MessagesGiveBackWhatTheyTakeAndANewChildStartsAfresh()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var (tutorial, player) = (FtueSystem.Instance, FindFirst<PawnInputController>()!);
        var start = GameRun.Game.Pawn.WorldPosition;
        // One message shown three times, each time ended another way: by another message, by
        // hiding it, and by going to the hub.
        var mustBeTapped = new FtueHudMessage { Message = "Look!", RequiresTapToContinue = true, MuteMusic = true };

        tutorial.ShowHudMessage(mustBeTapped);
        run.Frames(5);
        Assert.False(player.InControl);
        // Its tap will never come.
        tutorial.ShowHudMessage(new() { Message = "Run!" });
        // No frame passes in between, so control must come back within the call itself.
        Assert.True(player.InControl);
        tutorial.ShowHudMessage(mustBeTapped);
        tutorial.HideHudMessage();
        Assert.True(player.InControl);
        tutorial.ShowHudMessage(mustBeTapped);
        new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        run.Frames(5);
        // Control is still away while the hub loads, and comes back only with play.
        Assert.False(player.InControl);
        run.Until(() => GameRun.IsPlaying, "play again");
        Assert.True(player.InControl);

        // A lesson that nobody follows is said again, and not over a word that is just being explained.
        tutorial.ShowHudMessage(new() { Message = "Get on!", IconOverride = new Entity("F"), VoiceAudioEvent = Content.Current.Get<AudioEvent>("TellGetOn") });
        // Fourteen seconds, after which the lesson is near its repetition. Another voice is then
        // started to stand in its way.
        run.Frames(14 * 60);
        VoiceOverAudioController.Instance!.InterruptAndPlay(VoiceOverPriority.DefinitionCard, VoiceOverControllerAudioClip.AudioClipVOClip(Content.Current.Get<AudioClip>("voice/tutorial/quiz_tent")));
        var together = 0;
        run.Until(() =>
        {
            // Counted at each check of the wait, so even one moment with both voices at once fails
            // the test. The wait ends when the explanation is over and the lesson speaks.
            together += IsSaid("quiz_tent") && IsSaid("get_on") ? 1 : 0;
            return !IsSaid("quiz_tent") && IsSaid("get_on");
        }, "the lesson");
        Assert.Equal(0, together);
        // Who runs to and fro between two places isn't told each time.
        var remark = new FtueHudMessage { Message = "Do you want to get up there?", VoiceAudioEvent = Content.Current.Get<AudioEvent>("TellJump") };
        tutorial.ShowHudMessage(remark);
        run.Until(() => IsSaid("jump"), "the remark");
        run.Until(() => !IsSaid("jump"), "its end");
        tutorial.ShowHudMessage(new() { Message = "The blue door is down there.", VoiceAudioEvent = Content.Current.Get<AudioEvent>("TellDoorBelow") });
        // Another remark and twenty seconds lie between, and the first one still has to stay
        // silent when it is shown again.
        run.Frames(20 * 60);
        tutorial.ShowHudMessage(remark);
        run.Frames(5);
        Assert.False(IsSaid("jump"));

        // The first race and the first goon wait in the same place on the same evening.
        GameRun.Game.Profile.Area.GetArea("GullQuay").TimesCompleted = 1;
        // Both lessons are made due before the journey, so they meet on arrival. The goon's goes
        // first, and the race's has to wait for it.
        foreach (var due in (string[])["FirstGoon", "FirstRace"])
            Content.Current.Get<FtueId>(due).Set(FtueStateType.None);
        RaceDayTests.Travel(run, Content.Current.Get<AreaConfig>("GullQuay"));
        run.Frames(90);
        Assert.True(IsSaid("ahead_goon"));
        // Who answers something else has not read it yet.
        GameRun.Tell("No connection.");
        run.Frames(60);
        run.Press(Key.Enter);
        run.Frames(60);
        // Enter has answered the box about the connection only. The goon's message still holds
        // control until Tab is pressed, and then the race's is heard at once.
        Assert.False(player.InControl);
        run.Press(Key.Tab);
        Assert.True(IsSaid("race_open"));

        var step = new Step();
        tutorial.RegisterCompletedHandler(step);
        tutorial.SetFtueState(step.FtueId, FtueStateType.Completed, "test");
        // Takes the child away from the hub's start, so that the distance checked below shows the
        // next child was really put back there.
        new LoadAreaEvent { Area = Content.Current.Get<AreaConfig>("ClatterYard"), HubWorldSpawnTarget = "InFrontOfClatterYard" }.Raise();
        run.Until(() => GameRun.IsPlayingIn == "ClatterYard", "play behind a door");
        var goodbye = new FtueHudMessage { Message = "Good night!", VoiceAudioEvent = Content.Current.Get<AudioEvent>("TellGoodNight") };
        tutorial.ShowHudMessage(goodbye);
        run.Until(() => IsSaid("good_night"), "the last remark");
        run.Until(() => !IsSaid("good_night"), "its end");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        run.Introduce("Ada");
        run.Until(() => GameRun.IsPlaying, "another child's play");
        Assert.Equal(0, Vector3.Distance(start, GameRun.Game.Pawn.WorldPosition), 0.5f);
        // The handler hears None ahead of the completion, Completed when the state is set, and
        // None again because the new child has not done the step.
        Assert.Equal([FtueStateType.None, FtueStateType.Completed, FtueStateType.None], step.Told);
        // Nor has it heard what the other one was told a moment ago.
        tutorial.ShowHudMessage(goodbye);
        run.Frames(5);
        Assert.True(IsSaid("good_night"));
    }

    /// <summary>
    /// The name must match in full, unlike a search by its beginning, and the source must be
    /// playing right now.
    /// </summary>
    private static bool IsSaid(string clip) => FindAll<AudioSource>().Any(source => source.IsPlaying && source.Clip?.Name == clip);

    private sealed class Step : IFtueEventHandler
    {
        public FtueId FtueId { get; } = new() { Name = "Test" };
        /// <summary>
        /// Keeps the order and any repeats, so a state reported twice would show up.
        /// </summary>
        public List<FtueStateType> Told { get; } = [];

        public void SetFtueState(FtueStateType state) => Told.Add(state);
    }
}
