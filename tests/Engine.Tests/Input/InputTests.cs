/*
 * Checks how raw device events become what a frame sees: presses, touches, actions and repeated
 * keys. The tests feed Input.Devices directly and advance a TestLoop, whose frames sort the events
 * into pressed, held and released. Input is static, so each test opens its own loop and disposes
 * it at the end.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class InputTests
{
    [Fact]
    public void ShortTapsAreSeenForExactlyOneFrame()
    {
        using var test = new TestLoop();
        var jump = InputAction.Create("Jump", "Pawn", "Key.Space", "Pad.South");
        // Down and up arrive before any frame has run. The tap must still show as pressed and held
        // in the next frame, and the finger needs one more frame to report its end.
        Input.Devices.Set(Key.Space, true);
        Input.Devices.Set(Key.Space, false);
        Input.Devices.SetFinger(3, new(5, 6), true);
        Input.Devices.SetFinger(3, new(5, 6), false);
        test.Frames();
        Assert.True(jump.WasPressed && jump.IsHeld && Input.AnyPressed);
        Assert.Equal(TouchPhase.Began, Assert.Single(Input.Touches).Phase);
        test.Frames();
        Assert.False(jump.WasPressed || jump.IsHeld);
        Assert.Equal(TouchPhase.Ended, Assert.Single(Input.Touches).Phase);
        test.Frames();
        Assert.False(Input.AnyHeld);
    }

    [Fact]
    public void TapsWithinOneFrameAreAllSeenUnlessThePictureStoodStill()
    {
        using var test = new TestLoop();
        Assert.Equal((3, false), Pressed(taps: 3, seconds: 0.1f));
        // After a frame of two seconds most of the nine taps are dropped, so a picture that hung
        // does not replay them all.
        Assert.Equal((2, false), Pressed(taps: 9, seconds: 2));
        Input.Devices.Set(MouseButton.Left, true);
        Assert.Equal((1, true), Pressed(taps: 0, seconds: 0.1f));
        // Let go and pressed again between two frames: the button ends up down, yet the new press
        // still has to be counted.
        Input.Devices.Set(MouseButton.Left, false);
        Input.Devices.Set(MouseButton.Left, true);
        Assert.Equal((1, true), Pressed(taps: 0, seconds: 0.1f));

        (int, bool) Pressed(int taps, float seconds)
        {
            for (var i = 0; i < taps; i++)
            {
                Input.Devices.Set(MouseButton.Left, true);
                Input.Devices.Set(MouseButton.Left, false);
            }
            var pressed = 0;
            // WasPressed can report one press per frame, so several taps need several frames to
            // come out. The first frame alone has the length under test.
            for (var i = 0; i < 12; i++)
            {
                test.Frames(seconds: i == 0 ? seconds : 0.02f);
                pressed += Input.WasPressed(MouseButton.Left) ? 1 : 0;
            }
            return (pressed, Input.IsDown(MouseButton.Left));
        }
    }

    [Fact]
    public void ActionsFollowTheirMapTheirSwitchAndTheKeyboardsOwner()
    {
        using var test = new TestLoop();
        var move = InputAction.Create("Move", "Pawn", "Keys.W.A.S.D", "Stick.Left");
        Input.Devices.Set(Key.W, true);
        Input.Devices.Set(Key.D, true);
        test.Frames();
        // W and D together give a vector of length 1, not (1, 1), so walking diagonally is no
        // faster.
        Assert.Equal(MathF.Sqrt(0.5f), move.Value.X, 4);
        Assert.Equal(move.Value.X, move.Value.Y, 4);

        Input.KeyboardTaken = true;
        // W and D are still down, and no frame has passed: a taken keyboard silences them at once,
        // while the stick goes on working.
        Assert.Equal(default, move.Value);
        Input.Devices.Set(PadStick.Left, new(0, -1));
        Assert.Equal(new Vector2(0, -1), move.Value);
        Assert.True(Input.PadIsInHand);
        // A stick that is barely off its centre does not keep the pad in hand once a key is
        // reported.
        Input.Devices.Set(PadStick.Left, new(0, -0.1f));
        Input.Devices.Set(Key.W, true);
        Assert.False(Input.PadIsInHand);
        Input.Map("Pawn").Enabled = false;
        Assert.False(move.IsHeld);
        Assert.Equal(default, move.Value);
        // A binding that names no known key fails when the action is created, not when it is first
        // read.
        Assert.Throws<FormatException>(() => InputAction.Create("X", "Pawn", "Key.Nowhere"));
    }

    [Fact]
    public void HeldKeysRepeatWhileWriting()
    {
        using var test = new TestLoop();
        Input.Devices.Set(Key.Backspace, true);
        var typed = 0;
        for (var i = 0; i < 50; i++)
        {
            test.Frames();
            typed += Input.WasTyped(Key.Backspace) ? 1 : 0;
        }
        // Fifty frames are one second, so while the key stays down it counts as typed about every
        // 0.06 seconds.
        Assert.InRange(typed, 14, 17);
    }
}
