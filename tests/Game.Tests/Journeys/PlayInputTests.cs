/*
 * Runs the full game, feeds it simulated keys, mouse and gamepad buttons, and checks what the
 * player then sees or may do. The small helpers inside the tests set a device state, advance
 * frames for the game to notice it, and release. Waits are counted in frames, and several tests
 * rest on which side of a time limit they fall. Each test has its own GameRun, disposed at its
 * end.
 */
using Vorn.Engine.Tests;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;
using Vorn.Project.Tests;

namespace Vorn.Journeys;

public sealed class PlayInputTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("input-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void AChildThatLeavesItsWordsIsAskedAndAnswersWithAnyKey()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var words = new FakeActivity(ActivityType.DailyWords);
        new ActivityChanged(words).Raise();
        // No question comes in the area where play starts, though these 2,100 frames are longer
        // than the wait that brings it in Gull Quay below.
        run.Frames(35 * 60);
        Assert.Null(FindFirst<AfkPopupView>());

        new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull("GullQuay")! }.Raise();
        run.Until(() => GameRun.IsPlayingIn == "GullQuay", "Gull Quay");
        new ActivityChanged(words).Raise();
        run.Frames(20 * 60);
        Tap(Key.Space);
        // The key restarts the wait: 1,200 frames before it and 1,200 after it bring nothing,
        // while 1,860 after it do. Without the restart the question would come during this second
        // stretch.
        run.Frames(20 * 60);
        Assert.Null(FindFirst<AfkPopupView>());
        run.Frames(11 * 60);
        Assert.NotNull(FindFirst<AfkPopupView>());
        Tap(Key.Q);
        run.Frames(60);
        Assert.Null(FindFirst<AfkPopupView>());

        // With this progress the same idle time passes unasked; the event is raised again so that
        // the activity is reported with its new value.
        words.ProgressState.CurrentValue = 5;
        new ActivityChanged(words).Raise();
        run.Frames(35 * 60);
        Assert.Null(FindFirst<AfkPopupView>());

        void Tap(Key key)
        {
            Input.Devices.Set(key, true);
            run.Frames(3);
            Input.Devices.Set(key, false);
        }
    }

    /// <summary>The tap of a touchpad is over within a frame.</summary>
    [Fact]
    public void ATapThatAnswersAQuestionUsesNothingBehindIt()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        GameRun.Game.Pawn.Teleport(new(-15, 0.1f, 14), Quaternion.Identity);
        new ChildAtKeys(run).RunTo(-18, 11.8f, near: 0.7f);
        // The shop must be the current target, or a click that leaked through would have nothing
        // to use and the test would prove nothing.
        run.Until(() => WorldArMarker.CurrentTarget != null, "the shop");
        // One question has come over another, and each is answered in its own way.
        foreach (var firstIsQuick in (bool[])[true, false])
        {
            foreach (var message in (string[])["It is raining.", "The disk is full."])
            {
                GameRun.Game.Hud.OpenAcceptPopup(null, message, null);
                run.Frames(60);
            }
            // The second popup lies on top, so the first answer goes to "The disk is full." and
            // the next to "It is raining."; the outer loop swaps which of them gets the quick
            // click.
            Answer(firstIsQuick);
            Answer(!firstIsQuick);
        }

        void Answer(bool isQuick)
        {
            var popup = (PopupView)ScreenViewController.Instance.TopScreen!;
            Input.Devices.MoveMouseTo(Hand.Center(popup.AcceptButton!.Rect));
            Input.Devices.Set(MouseButton.Left, true);
            // A quick click goes down and up with no frame between, so both changes fall into one
            // frame; the slow one is held for five.
            if (!isQuick)
                run.Frames(5);
            Input.Devices.Set(MouseButton.Left, false);
            run.Until(() => !Alive(popup), "the answer");
            run.Frames(30);
            // A click that also used the shop would show here as the end of play.
            Assert.True(GameRun.IsPlaying);
        }
    }

    /// <summary>One button of the gamepad does both.</summary>
    [Fact]
    public void AChildThatJumpsSaysYesToNothingThatJustOpens()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        Ask();
        // Some questions take the child out of play first, where nothing jumps.
        new ChangeStateToNoneEvent().Raise();
        run.Until(() => !GameRun.IsPlaying, "the end of play");
        Ask();

        void Ask()
        {
            var isAccepted = false;
            GameRun.Game.Hud.OpenQueryPopup(null, "Go home?", () => isAccepted = true, null);
            run.Frames(30);
            // About 30 frames after opening, the press is ignored; 60 frames later the same button
            // accepts. A popup that took the first press would turn a jump into a yes.
            run.Press(PadButton.South);
            Assert.False(isAccepted);
            run.Frames(60);
            run.Press(PadButton.South);
            Assert.True(isAccepted);
        }
    }

    [Fact]
    public void AStepOfTheTutorialHoldsBackWhatComesLater()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var input = FindFirst<GameInput>()!;
        run.Frames(5);
        Assert.True(input.IsInputEnabled(GameInput.DisabledInput.All), "Who skips the tutorial has learnt everything.");

        Teach("TutorialMove", FtueStateType.Initiated);
        // Another step that reports meanwhile frees nobody.
        Teach("TutorialVehicle", FtueStateType.None);
        // IsInputEnabled is true when the input is allowed, in spite of the enum's name. The move
        // step still rules here: movement works, interaction waits.
        Assert.True(input.IsInputEnabled(GameInput.DisabledInput.Movement));
        Assert.False(input.IsInputEnabled(GameInput.DisabledInput.Interact));
        Teach("TutorialMove", FtueStateType.Completed);
        Assert.True(input.IsInputEnabled(GameInput.DisabledInput.Interact));
        Assert.False(input.IsInputEnabled(GameInput.DisabledInput.SwitchTransitMode), "There is no vehicle yet.");
        Teach("TutorialVehicle", FtueStateType.Initiated);
        Assert.True(input.IsInputEnabled(GameInput.DisabledInput.SwitchTransitMode));

        static void Teach(string step, FtueStateType state) => FtueSystem.Instance.SetFtueState(Content.Current.Get<FtueId>(step), state, "test");
    }

    [Fact]
    public void AKeyEatsAndTheFoodWorksForAWhile()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var (food, motor) = (GameRun.Game.Profile.Food, GameRun.Game.Pawn.Motor);
        var (had, speed) = (food.GetBalance("Food_Pizza"), motor.CurrentMaxMoveSpeed);
        Eat();
        // The last bite isn't down yet.
        Eat();
        // Two presses cost one piece, because the second begins only six frames after the first.
        Assert.Equal(had - 1, food.GetBalance("Food_Pizza"));
        Assert.True(motor.CurrentMaxMoveSpeed > speed);
        Assert.Single(FindAll<AbilityDisplayWidget>());

        // The power surrounds whoever the child plays.
        var body = GameRun.Game.Pawn.Graphics;
        GameRun.Game.Profile.Character.SelectCharacter(GameRun.Game.GameConfig.GetCharacterConfigOrNull("Zoe")!);
        run.Until(() => GameRun.Game.Pawn.Graphics != body, "the other body");
        run.Frames(5);
        // Just one effect may exist and it must hang on the new body; one left on the old body, or
        // a second copy, would fail.
        Assert.Same(GameRun.Game.Pawn.Graphics, Assert.Single(FindAll<AbilityFX>()).GetInParents<PawnGraphics>());
        run.Frames(11 * 60);
        Assert.Equal(speed, motor.CurrentMaxMoveSpeed);
        Assert.Empty(FindAll<AbilityDisplayWidget>());

        // After the last piece the next food lies in the child's hand.
        food.EquipFood("Food_Pizza");
        // The amount is a difference, so 1 minus the balance leaves one piece: a balance of 4
        // gives -3.
        food.ChangeFood("Food_Pizza", 1 - food.GetBalance("Food_Pizza"));
        Eat();
        Assert.Equal("Food_Burger", food.EquippedFood);

        void Eat()
        {
            Input.Devices.Set(Key.D2, true);
            run.Frames(3);
            Input.Devices.Set(Key.D2, false);
            run.Frames(3);
        }
    }

    [Fact]
    public void KeysAndTouchChangePlacesWhileTheGameRuns()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var stick = GameRun.Game.Hud.JoyStick.Entity;
        // The pairs read (touch stick shown, cursor locked), and both halves must flip together.
        Assert.Equal((false, true), (stick.ActiveInScene, Input.CursorLocked));
        Swap();
        Assert.Equal((true, false), (stick.ActiveInScene, Input.CursorLocked));
        Swap();
        Assert.Equal((false, true), (stick.ActiveInScene, Input.CursorLocked));

        void Swap()
        {
            Input.Devices.Set(Key.LeftAlt, true);
            Input.Devices.Set(Key.O, true);
            run.Frames(3);
            Input.Devices.Set(Key.LeftAlt, false);
            Input.Devices.Set(Key.O, false);
            run.Frames(3);
            Assert.True(DeveloperConsole.Current.IsOpen);
            // nameof ties the command to the QuickOptions member, so renaming that member breaks
            // the build here and not the lookup at run time.
            DeveloperConsole.Current.Run("0 Quick", nameof(QuickOptions.Swap_Keys_And_Touch));
            run.Frames(3);
        }
    }
}
