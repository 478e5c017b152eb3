/*
 * Opens help in a matching game whose wrong word is "tiny" and checks that help and game don't get
 * in each other's way. The tests drive the game through button presses, simulated devices and
 * passing time, and read the outcome from log lines, places on the screen and the answers given.
 */
namespace Vorn.Project.Tests;

/// <summary>A child that can't read asks for help in the middle of a game.</summary>
public sealed class PickGameTests : WordGameTest
{
    private readonly WordData _word = BankWords.Find("enormous") with
    {
        Antonyms = [new() { Id = "tiny", FullWord = Recorded("tiny"), Definition = new() { Text = "very small", Audio = Recorded("means").Audio } }],
    };

    private PnsViewShared Help => Layer.GetInChildren<PnsViewShared>()!;

    private static WordFragment Recorded(string text) => new() { Text = text, Audio = new() { AudioUri = $"voice/{text}.ogg" } };

    /// <summary>It would be taken for the meaning of what the child asks for there.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("card", false)]
    [InlineData("speakers", false)]
    public void AWrongWordTellsItsMeaningOnlyWhenNothingLiesOverTheGame(string help, bool isTold)
    {
        Begin(_word, WordActivityType.MatchSynonyms);
        Seconds(2);
        Layer.View!.Words.First(static tile => tile.Text == "tiny").PasColliderButton.Press();
        Seconds(1);
        if (help != "")
            (help == "card" ? Help.ShowDefinitionCardOverOverlayButton : Help.ShowVoiceOverOverlayButton).Press();
        // As long as a recording is waited for that never comes.
        Seconds(5);
        // No recording comes, so the log line is what shows that the game tried to tell the
        // meaning.
        Assert.Equal(isTold, Lines.Exists(static line => line.Message.Contains("Attempted to playback the definition")));
    }

    [Fact]
    public void WhoAsksAtOnceFindsEverySpeakerAtItsWord()
    {
        Begin(_word, WordActivityType.MatchSynonyms);
        // Presses in the first frame that allows it, not after a fixed wait, because a tile still
        // on the move could leave its speaker behind.
        FramesUntil(() => Help.ShowVoiceOverOverlayButton.Entity.ActiveInScene);
        File.WriteAllText(Path.Combine(Voices, "tiny.ogg"), "");
        Help.ShowVoiceOverOverlayButton.Press();
        Seconds(1);
        var tile = Layer.View!.Words.First(static tile => tile.Text == "tiny");
        // Half the tile's width to the side of its origin, turned into world units; a speaker has
        // to stand less than 1 from there.
        var edge = tile.Transform.PointToWorld(new(tile.BackgroundWidth / 2, 0, 0));
        Assert.Contains(FindAll<VoiceOverButtonWidget>(), speaker => Vector3.Distance(speaker.Transform.Position, edge) < 1);
    }

    /// <summary>The words below look as if they could be pressed already.</summary>
    [Theory]
    [InlineData("Escape")]
    [InlineData("a touch of a word")]
    public void WhoHasHeardEnoughIsBackInTheGameWithoutLookingForAButton(string way)
    {
        Begin(_word, WordActivityType.MatchSynonyms);
        Seconds(3);
        Help.ShowVoiceOverOverlayButton.Press();
        Seconds(1);
        Assert.True(Speakers.IsShown);
        var tile = Layer.View!.Words.First(static tile => tile.Text == "tiny").PasColliderButton.Rect.WorldCenter;
        // The pointer rests on the word in both cases, but a mouse button goes down just for the
        // touch. Pressing and releasing get a frame each, and Answers must be empty afterwards:
        // the touch closes the help without choosing "tiny".
        Input.Devices.MoveMouseTo(new(tile.X, tile.Y));
        Act(true);
        Act(false);
        Assert.False(Speakers.IsShown);
        Assert.Empty(Answers);

        void Act(bool isDown)
        {
            if (way == "Escape")
                Input.Devices.Set(Key.Escape, isDown);
            else
                Input.Devices.Set(MouseButton.Left, isDown);
            Loop.Frame(0.1f);
        }
    }
}
