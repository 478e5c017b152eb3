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
        var mustBeTapped = new FtueHudMessage { Message = "Look!", RequiresTapToContinue = true, MuteMusic = true };

        tutorial.ShowHudMessage(mustBeTapped);
        run.Frames(5);
        Assert.False(player.InControl);
        // Its tap will never come.
        tutorial.ShowHudMessage(new() { Message = "Run!" });
        Assert.True(player.InControl);
        tutorial.ShowHudMessage(mustBeTapped);
        tutorial.HideHudMessage();
        Assert.True(player.InControl);
        tutorial.ShowHudMessage(mustBeTapped);
        new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        run.Frames(5);
        Assert.False(player.InControl);
        run.Until(() => GameRun.IsPlaying, "play again");
        Assert.True(player.InControl);

        var step = new Step();
        tutorial.RegisterCompletedHandler(step);
        tutorial.SetFtueState(step.FtueId, FtueStateType.Completed, "test");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        run.Introduce("Ada");
        run.Until(() => GameRun.IsPlaying, "another child's play");
        Assert.Equal([FtueStateType.None, FtueStateType.Completed, FtueStateType.None], step.Told);
    }

    private sealed class Step : IFtueEventHandler
    {
        public FtueId FtueId { get; } = new() { Name = "Test" };
        public List<FtueStateType> Told { get; } = [];

        public void SetFtueState(FtueStateType state) => Told.Add(state);
    }
}
