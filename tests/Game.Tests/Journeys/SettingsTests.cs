/*
 * Walks through the settings with a simulated hand only: out of play, into the child's room, to
 * the settings, back to play, and in again to leave the game. The cursor is checked along the way,
 * locked in play and free in the menus.
 */
using Vorn.Engine.Tests;

namespace Vorn.Journeys;

public sealed class SettingsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("journey-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>By keys and mouse alone, as anybody would.</summary>
    [Fact]
    public void AChildLooksAtTheSettingsPlaysOnAndLeaves()
    {
        using var run = new GameRun(_folder);
        var hand = new Hand(() => run.Frames(1));
        run.Until(() => GameRun.IsPlaying, "play");
        run.Frames(30);
        Assert.True(Input.CursorLocked);

        OpenSettings();
        Assert.False(GameRun.IsPlaying || Input.CursorLocked);
        // The key of the room is not the key of what lies over it.
        hand.Tap(Key.Escape);
        run.Frames(40);
        Assert.Null(FindFirst<SettingsView>());
        // One Escape closes the settings only. The room beneath stays open, so play needs its own
        // button.
        Assert.False(GameRun.IsPlaying);
        hand.Press(FindFirst<NavigationBar>()!.PlayButton);
        run.Until(() => GameRun.IsPlaying, "play again");
        run.Frames(30);
        Assert.True(Input.CursorLocked);

        OpenSettings();
        hand.Press(FindFirst<ApplicationExitWidget>()!.Get<VornButton>()!);
        run.Frames(40);
        // Leaving asks first, and the loop ends only after the question is accepted.
        hand.Press(FindFirst<PopupView>()!.AcceptButton!);
        run.Until(() => run.Host.Loop.HasEnded, "the end");

        void OpenSettings()
        {
            // Starts from play, where Escape opens the room. The settings are reached from its
            // navigation bar.
            hand.Tap(Key.Escape);
            run.Until(() => FindFirst<InventoryView>() != null, "the child's room");
            run.Frames(40);
            hand.Press(FindFirst<NavigationBar>()!.SettingsButton);
            run.Frames(40);
        }
    }
}
