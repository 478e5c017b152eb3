/*
 * Plays the authored player through simulated keys, mouse, fingers and sticks and checks where the
 * pawn goes and what the camera shows. xUnit makes a new instance for each test case, so the
 * constructor builds a fresh loop, floor, player and HUD, and Dispose ends them. Content has to be
 * opened before a template is asked for, and the input has to be constructed and enabled before a
 * key can act. Tests set a device's state, let Frames run, then read the motor or the main camera;
 * IsLeftOut tells whether the camera leaves a point undrawn.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>The authored player with keys under its fingers.</summary>
public sealed class PlayerTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Entity _player;
    private readonly PawnMotor _motor;
    private readonly GameInput _input;
    private readonly PawnInputController _controller;

    public PlayerTests()
    {
        GameLayers.Define();
        // The templates come from the repository's content folder, and their components from the
        // assembly that holds PawnController.
        Content.Open([Path.Combine(PawnStage.Root, "content")], typeof(PawnController).Assembly);
        var floor = new Entity("Floor").Add<BoxCollider>();
        (floor.Size, floor.Center) = (new(100, 1, 100), new(0, -0.5f, 0));
        _player = Instantiate(Content.Current.Template("Player"));
        var hud = Instantiate(Content.Current.Template("Hud")).Get<HudView>()!;
        (_motor, _input, _controller) = (_player.GetInChildren<PawnMotor>()!, _player.GetInChildren<GameInput>()!, _player.GetInChildren<PawnInputController>()!);
        _input.Construct(hud, _player.GetInChildren<PawnController>()!, _controller);
        // The pawn's actions have to be enabled, nothing may be held back and the controller has
        // to be in control; the tests below show that lacking either of the last two keeps the
        // pawn still.
        _input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        _input.SetDisabledInputState(GameInput.DisabledInput.None, "test");
        _controller.InControl = true;
        // Half a second lets pawn and camera settle, so that tests start from rest.
        Frames(0.5f);
    }

    public void Dispose() => _loop.Dispose();

    private void Frames(float seconds)
    {
        // A part of a frame counts as a whole one: 0.016 s is 0.96 frames and runs one, 0.02 s is
        // 1.2 and runs two.
        for (var i = 0; i < seconds * 60; i++)
            _loop.Frame(1 / 60f);
    }

    /// <summary>Bumps and rails are felt in the picture, and only for that moment.</summary>
    [Fact]
    public void TheCameraShakesForAMoment()
    {
        var (camera, shake) = (_controller.FreeLookCamera!, CameraShake.Instance!);
        shake.BeginCameraShake(3);
        shake.SetEndCameraShakeTime(0.3f);
        // Half of the 0.3 s has passed, so the shake should have faded to about half of its 3.
        Frames(0.15f);
        Assert.InRange(camera.NoiseAmplitude, 1, 2);
        Frames(0.2f);
        // By now the shake is over. Setting a new end time must not bring it back.
        shake.SetEndCameraShakeTime(0.1f);
        Frames(0.05f);
        Assert.Equal(0, camera.NoiseAmplitude);
    }

    [Fact]
    public void KeysMoveThePawnAsTheCameraSeesIt()
    {
        Input.Devices.Set(Key.W, true);
        Frames(1);
        Assert.True(_motor.Rigidbody.Position.Z > 4);
        Assert.True(Camera.Main!.Transform.Position.Z < _motor.Rigidbody.Position.Z - 3, "The camera comes along behind.");
        Input.Devices.Set(Key.Space, true);
        Frames(0.3f);
        Assert.True(_motor.Rigidbody.Position.Y > 1);
        Input.Devices.Set(Key.Space, false);
        Input.Devices.Set(Key.W, false);
        // Long enough to come down from the jump and to brake.
        Frames(1.5f);
        Assert.Equal(0, _motor.Velocity.Length(), 0.01f);

        // The mouse turns the camera, and the next run goes where it looks.
        _input.CaptureMouseAndUpdateHudElements();
        var heading = _controller.FreeLookCamera!.Heading.Value;
        // A move of 300 turns the camera by 90 degrees, from looking along +z to looking along +x,
        // which is where W must lead next.
        Input.Devices.MoveMouseBy(new(300, 0));
        Frames(0.1f);
        Assert.Equal(90, _controller.FreeLookCamera.Heading.Value - heading, 1);
        Input.Devices.Set(Key.W, true);
        Frames(0.5f);
        Assert.True(_motor.Velocity is { X: > 3, Z: < 1 }, $"{_motor.Velocity}");
    }

    [Theory]
    [InlineData(96)]
    [InlineData(264)]
    public void AFingerTurnsTheCameraByInchesOnEveryScreen(float dots)
    {
        FindFirst<HudView>()!.Entity.SetActive(false);
        Screen.DotsPerInch = dots;
        var heading = _controller.FreeLookCamera!.Heading.Value;
        for (var i = 0; i <= 20; i++)
        {
            // Over 21 frames the finger goes from 800 to 800 + dots, which is one inch on a screen
            // with that many dots per inch. The turn must therefore be the same in both cases,
            // namely HeadingSpeed.
            Input.Devices.SetFinger(1, new(800 + dots * i / 20, 500), true);
            _loop.Frame(1 / 60f);
        }
        Input.Devices.SetFinger(1, new(800 + dots, 500), false);
        Frames(0.1f);
        Assert.Equal(_controller.FreeLookCamera.HeadingSpeed, _controller.FreeLookCamera.Heading.Value - heading, 1);
    }

    [Fact]
    public void AHeldKeyFollowsTheMouseButNotTheCameraThatSwingsBack()
    {
        _input.CaptureMouseAndUpdateHudElements();
        Input.Devices.Set(Key.W, true);
        Frames(0.5f);
        Input.Devices.MoveMouseBy(new(300, 0));
        Frames(1);
        Assert.True(_motor.Velocity is { X: > 8, Z: < 1 and > -1 }, $"W leads where the mouse looks, not {_motor.Velocity}.");

        // The camera comes behind a run to the side, and the run stays straight.
        Input.Devices.Set(Key.W, false);
        // With the camera looking along +x, D leads to its right, along -z. In four seconds the
        // camera swings round to look along -z as well. If the held key were read against the
        // camera in each frame, the run would curve away with it.
        Input.Devices.Set(Key.D, true);
        Frames(4);
        Assert.True(_motor.Velocity is { Z: < -9, X: < 1 and > -1 }, $"{_motor.Velocity}");
        Assert.True(Camera.Main!.Transform.Forward.Z < -0.85f, $"{Camera.Main.Transform.Forward}");

        // Another key counts from what the child sees now.
        Input.Devices.Set(Key.D, false);
        // W is a new key, so it is read against the camera as it stands now, and the run goes on
        // along -z.
        Input.Devices.Set(Key.W, true);
        Frames(0.5f);
        Assert.True(_motor.Velocity.Z < -9, $"{_motor.Velocity}");

        // W is still held. The journey turns the pawn to 90 degrees, and the key must count from
        // there, along +x, and not from the old heading.
        _motor.Teleport(new(0, 0.1f, 0), Angles.ToRotation(0, 90, 0));
        Frames(1);
        Assert.True(_motor.Velocity is { X: > 8, Z: < 1 and > -1 }, $"A key held through a journey leads on from there, not {_motor.Velocity}.");
    }

    [Fact]
    public void AStickTurnsTheCameraAsFastAsAChildCanFollow()
    {
        // These are the axis objects themselves and not their numbers, so later reads of Value
        // show the turned camera.
        var (heading, height) = (_controller.FreeLookCamera!.Heading, _controller.FreeLookCamera.Height);
        var before = heading.Value;
        Input.Devices.Set(PadStick.Right, new(1, 0));
        Frames(1);
        Assert.Equal(180, heading.Value - before, 10);
        Input.Devices.Set(PadStick.Right, default);
        // A moment for the turning to die down, so that the next second shows whether the camera
        // rests when the stick does.
        Frames(0.1f);
        before = heading.Value;
        Frames(1);
        Assert.Equal(before, heading.Value, 1f);
        Input.Devices.Set(PadStick.Right, new(0, 1));
        Frames(0.5f);
        // Measures how far the height has gone from 0.5, up or down alike.
        Assert.InRange(MathF.Abs(height.Value - 0.5f), 0.15f, 0.35f);
    }

    /// <param name="room">Metres from the child to a high wall.</param>
    /// <param name="ceiling">Above its feet.</param>
    /// <param name="heading">0 with its back to the wall, 90 along it.</param>
    /// <param name="looksThrough">The wall stands between the child and the camera, and is not drawn there.</param>
    [Theory]
    [InlineData(0.35f, 9, 0, true)]
    [InlineData(0.35f, 9, 40, true)]
    [InlineData(0.35f, 2.2f, 0, true)]
    [InlineData(1.5f, 9, 0, true)]
    [InlineData(0.35f, 9, 84, false)]
    [InlineData(7, 9, 0, false)]
    public void AChildSeesItselfFromHeadToFootWhereverAWallIs(float room, float ceiling, float heading, bool looksThrough)
    {
        // The wall is 10 m thick and its front is at z = -room. The ceiling block is 1 m thick, so
        // its underside is exactly at the given height.
        Block(new(0, 0, -room - 5), new(90, 20, 10));
        Block(new(0, ceiling + 0.5f, 0), new(20, 1, 20));
        _motor.Teleport(default, Angles.ToRotation(0, heading, 0));
        Frames(1);
        var camera = Camera.Main!;
        AssertIsSeen();
        Assert.Equal(looksThrough, camera.SeesFrom > 0.1f);
        // 0 degrees looks along +z and 90 along +x. A wall close behind must not push the camera
        // aside from the pawn's heading.
        Assert.Equal(heading, MathF.Atan2(camera.Transform.Forward.X, camera.Transform.Forward.Z) * 180 / MathF.PI, 1f);

        // Away from the wall, without a leap.
        Input.Devices.Set(Key.W, true);
        for (var i = 0; i < 120; i++)
        {
            // The camera's place is taken relative to the child, so the run itself does not count,
            // just a leap of the camera against it.
            var before = camera.Transform.Position - _motor.Transform.Position;
            Frames(1 / 60f);
            Assert.True(Vector3.Distance(before, camera.Transform.Position - _motor.Transform.Position) < 0.3f, $"{before} {camera.Transform.Position}");
            AssertIsSeen();
        }
        Assert.Equal(0, camera.SeesFrom, 0.1f);

        void AssertIsSeen()
        {
            // Three heights stand for feet, middle and head.
            foreach (var height in (ReadOnlySpan<float>)[0.1f, 1, 1.9f])
            {
                var part = _motor.Transform.Position + new Vector3(0, height, 0);
                var seen = camera.WorldToScreen(part);
                // The z of a screen point is its depth. A part has to lie inside the picture and
                // at least 0.3 m beyond the depth where drawing begins.
                Assert.True(seen.X > 0 && seen.X < Screen.Width && seen.Y > 0 && seen.Y < Screen.Height && seen.Z > camera.SeesFrom + 0.3f, $"{height} m: {seen}");
                // Finds where the line of sight enters the drawn part. With SeesFrom at 2 m and
                // the part 5 m deep, that is 2 / 5 of the way. From there on nothing but the
                // pawn's own body may be in between.
                var from = Vector3.Lerp(camera.Transform.Position, part, camera.SeesFrom / seen.Z);
                Assert.False(Physics.Line(from, part, out var hit, LayerMask.Default) && hit.Body != _motor.Rigidbody, $"{height} m");
            }
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void WhoLooksThroughAHouseLooksThroughItsRowAsWell(float heading)
    {
        // Five houses form a front at z = -0.4 from x = -25 to 25. The sixth, from x = 25 to 35,
        // reaches out to z = 4.
        for (var x = -20; x <= 20; x += 10)
            Block(new(x, 0, -5), new(10, 20, 9.2f));
        Block(new(30, 0, -3), new(10, 20, 14));
        _motor.Teleport(new(-4.8f, 0, 0), Angles.ToRotation(0, heading, 0));
        Frames(1);
        // Frames of windows stand out a little; the last house stands out into the street.
        Assert.True(IsLeftOut(new(-24, 1.5f, -0.3f)) && IsLeftOut(new(24, 1.5f, -0.3f)) && !IsLeftOut(new(28, 1.5f, 1)));
        Assert.False(IsLeftOut(new(0, 0, -0.3f)), "The floor stays.");
    }

    /// <summary>With its back to one row the child sees the other one whole; out of the corner it looks through both.</summary>
    [Theory]
    [InlineData(0, true, false)]
    [InlineData(45, false, false)]
    [InlineData(90, false, true)]
    public void InACornerNoRowIsSeenFromInside(float heading, bool seesWest, bool seesSouth)
    {
        // The west row's front is at x = 0 and the south row's at z = 0, so they meet at the
        // origin, and the child stands 0.8 m from both.
        Block(new(-5, 0, 15), new(10, 20, 30));
        Block(new(15, 0, -5), new(30, 20, 10));
        // It ends at the other row.
        var awning = new Entity("Awning") { Layer = GameLayers.IgnoredByVCamCollider, IsStatic = true }.Add<BoxCollider>();
        (awning.Transform.Position, awning.Size) = (new(0.7f, 3, 4), new(1.4f, 0.1f, 8));
        _motor.Teleport(new(0.8f, 0, 0.8f), Angles.ToRotation(0, heading, 0));
        Frames(1);
        // The wall at the end of each row, its front in the corner, and the frame of a window farther on.
        foreach (var (across, along) in new[] { (-1.5f, 0f), (0, 0.4f), (0.2f, 6) })
        {
            Assert.Equal(seesWest, IsDrawn(new(across, 1.5f, along)));
            Assert.Equal(seesSouth, IsDrawn(new(along, 1.5f, across)));
        }
        // The awning hangs along the west row and must come and go with it, although it also
        // touches the south row.
        Assert.Equal(seesWest, IsDrawn(new(1.2f, 3, 5)));

        // A point can be missing in two ways: it lies nearer than the depth where drawing begins,
        // or in a volume that is left out.
        static bool IsDrawn(Vector3 at) => Camera.Main!.WorldToScreen(at).Z > Camera.Main.SeesFrom && !IsLeftOut(at);
    }

    /// <summary>The camera behind it stands in no house.</summary>
    [Fact]
    public void AWallThatStandsByItselfIsLookedThroughToItsTop()
    {
        // The wall is 4.6 m wide and 4 m high and stands on the floor. The first point tested is
        // just inside its upper corner, the second lies well past its end.
        Block(new(0, 2, -0.7f), new(4.6f, 4, 0.5f));
        _motor.Teleport(default, Angles.ToRotation(0, 20, 0));
        Frames(1);
        Assert.True(IsLeftOut(new(-2.2f, 3.9f, -0.7f)) && !IsLeftOut(new(-5, 1, -0.7f)));
    }

    [Fact]
    public void UnderALowBridgeTheCameraStoops()
    {
        // The underside is at 2.6 m and the bridge spans z = 10 to 14, so the run to z = 18 leads
        // under it and out again.
        Block(new(0, 3.1f, 12), new(20, 1, 4));
        Input.Devices.Set(Key.W, true);
        for (; _motor.Rigidbody.Position.Z < 18; Frames(0.05f))
        {
            var (camera, child) = (Camera.Main!, _motor.Rigidbody.Position);
            // Looking through the bridge or creeping close to the child would be the easy ways
            // out, and neither is allowed here.
            Assert.True(camera.SeesFrom == 0 && Vector3.Distance(camera.Transform.Position, child) > 4.5f, $"{camera.Transform.Position} {child}");
            Assert.False(Physics.Line(camera.Transform.Position, child + new Vector3(0, 1.5f, 0), out _, LayerMask.Default), $"{camera.Transform.Position} {child}");
        }
    }

    [Fact]
    public void OneSeesWhereALongFallWillEnd()
    {
        var level = Pitch();
        Input.Devices.Set(Key.Space, true);
        // An ordinary jump must leave the camera's tilt alone; the fall from 14 m has to tip it
        // more than 10 degrees further down.
        Assert.Equal(level, SteepestUntilLanded(), 1f);
        _motor.Teleport(new(0, 14, 0), Quaternion.Identity);
        Assert.True(SteepestUntilLanded() > level + 10);
        Frames(1.5f);
        Assert.Equal(level, Pitch(), 1f);

        // The angle below the horizon in degrees, positive when the camera looks down.
        float Pitch() => MathF.Asin(-Camera.Main!.Transform.Forward.Y) * 180 / MathF.PI;

        float SteepestUntilLanded()
        {
            var steepest = 0f;
            // 120 frames are two seconds, and a free fall from 14 m takes about 1.7.
            for (var i = 0; i < 120; i++)
            {
                Frames(0.016f);
                steepest = MathF.Max(steepest, Pitch());
            }
            return steepest;
        }
    }

    /// <summary>
    /// A volume to look through can also cover things that have to remain, such as the floor, so a
    /// point in one of the Stays volumes counts as drawn.
    /// </summary>
    private static bool IsLeftOut(Vector3 at) => Camera.Main!.LooksThrough.Any(wall => wall.Contains(at)) && !Camera.Main.Stays.Any(house => house.Contains(at));

    private static void Block(Vector3 center, Vector3 size)
    {
        var box = new Entity("Wall").Add<BoxCollider>();
        (box.Transform.Position, box.Size) = (center, size);
    }

    [Fact]
    public void WhatIsSwitchedOffStaysStill()
    {
        Assert.True(_input.IsInputEnabled(GameInput.DisabledInput.Jump));
        _input.SetDisabledInputState(GameInput.DisabledInput.AllButCameraPan, "popup");
        // This replaces the popup's setting and does not add to it: Movement leaves jumping
        // enabled, so the jump that AllButCameraPan had blocked is free again.
        _input.SetDisabledInputState(GameInput.DisabledInput.Movement, "tutorial");
        Assert.True(_input.IsInputEnabled(GameInput.DisabledInput.Jump), "The last caller wins.");
        Input.Devices.Set(Key.W, true);
        Frames(0.5f);
        Assert.Equal(0, _motor.Velocity.Length(), 0.01f);
        Input.Devices.Set(Key.W, false);

        _input.CaptureMouseAndUpdateHudElements();
        _input.SetDisabledInputState(GameInput.DisabledInput.All, "tutorial");
        // Mouse moves made while input is off must not be saved up; the next turn, with input on
        // again, is 90 degrees and not 180.
        Assert.Equal(0, Turn(), 0.1f);
        _input.SetDisabledInputState(GameInput.DisabledInput.None, "tutorial");
        Assert.Equal(90, Turn(), 1);

        Input.Devices.Set(Key.W, true);
        // Without control the pawn ignores the held key, even though no input is disabled by then.
        _controller.InControl = false;
        Assert.False(_input.IsInputEnabled(GameInput.DisabledInput.Jump));
        Frames(0.5f);
        Assert.Equal(0, _motor.Velocity.Length(), 0.01f);
        Assert.Throws<ArgumentOutOfRangeException>(() => _input.SetActionMapEnabledState((GameInput.ActionMaps)3, true));

        float Turn()
        {
            var heading = _controller.FreeLookCamera!.Heading.Value;
            Input.Devices.MoveMouseBy(new(300, 0));
            Frames(0.1f);
            return _controller.FreeLookCamera.Heading.Value - heading;
        }
    }

    [Fact]
    public void AKeyAnswersOnlyThePopupOnTop()
    {
        var popups = new PopupViewController(ScreenViewController.Instance, Content.Current.Template("DefaultPopup").Get<PopupView>()!);
        _input.HookUp(popups);
        var answers = new List<string>();
        // An accept popup has one answer and a query popup has two. The query is opened last and
        // so lies on top.
        popups.OpenAcceptPopup("below", () => answers.Add("below"));
        Frames(1);
        popups.OpenQueryPopup("above", () => answers.Add("yes"), () => answers.Add("no"));
        Frames(1);
        Assert.False(_input.IsInputEnabled(GameInput.DisabledInput.Jump));
        // Escape says no to the query and closes it, and the one below must not hear the same
        // press. Enter then reaches that one.
        Press(Key.Escape);
        Assert.Equal(["no"], answers);
        Press(Key.Enter);
        Assert.Equal(["no", "below"], answers);
        popups.OpenAcceptPopup("alone", () => answers.Add("read"));
        Frames(1);
        // With a single answer to give, Escape counts as having read it.
        Press(Key.Escape);
        Assert.Equal(["no", "below", "read"], answers);
        Assert.True(_input.IsInputEnabled(GameInput.DisabledInput.Jump));

        void Press(Key key)
        {
            Input.Devices.Set(key, true);
            Frames(0.1f);
            Input.Devices.Set(key, false);
            // A second lets the answered popup go before the next key is pressed.
            Frames(1);
        }
    }

    [Theory]
    [InlineData(0.05f, 0, false, false)]
    [InlineData(0.2f, 0.125f, true, false)]
    [InlineData(0.5f, 0.5f, true, false)]
    [InlineData(0.95f, 1, true, true)]
    public void TheStickOnTheScreenGrowsFromItsDeadZone(float pushed, float strength, bool moves, bool full)
    {
        var stick = FindFirst<HudView>()!.JoyStick;
        var rect = stick.Background!.Rect;
        // The pretended device is shared state, so the finally block takes it back even if an
        // assertion fails.
        PlatformDetectionUtilities.Pretend(DeviceOS.Android);
        try
        {
            _input.CaptureMouseAndUpdateHudElements();
            Frames(0.1f);
            var center = rect.WorldCenter;
            // Half the background's width on the screen, scale included, is the way from the
            // centre to a full push.
            var half = rect.ActualSize.X / 2 * rect.Transform.WorldScale.X;
            Input.Devices.SetFinger(1, new(center.X, center.Y), true);
            Frames(0.02f);
            Input.Devices.SetFinger(1, new(center.X, center.Y + pushed * half), true);
            Frames(0.02f);
            // Between the dead zone of 0.1 and the full zone from 0.9 the strength grows evenly:
            // (0.2 - 0.1) / 0.8 = 0.125 and (0.5 - 0.1) / 0.8 = 0.5. At 0.95 it is capped at 1,
            // and at 0.05 the stick is held down but gives 0.
            var state = stick.GetState(0.1f, 0.9f);
            Assert.Equal((true, moves, full), (state.IsDown, state.IsOutsideDeadZone, state.InMaxZone));
            Assert.Equal(strength, state.Direction.Y, 0.01f);
            Input.Devices.SetFinger(1, new(center.X, center.Y), false);
            Frames(0.02f);
            Assert.False(stick.GetState(0.1f, 0.9f).IsDown);
        }
        finally
        {
            PlatformDetectionUtilities.Pretend(null);
        }
    }
}
