/*
 * Checks the motor's rules on a PawnStage: speeding up and braking, jumps and their grace periods,
 * slopes, stairs, pausing, and standing on a rotating platform. Tests build a stage, change the
 * config or add blocks before the pawn gets there, then push, jump and step the loop, reading
 * speed, position and the stage's jump and landing counts. The grace periods and the steepest
 * slope are pinned by pairs of cases, one just inside and one just outside, so a changed limit may
 * need new cases as well.
 */
namespace Vorn.Project.Tests;

public class MotorTests
{
    [Fact]
    public void RunsUpToFullSpeedAndBrakesOnTheSpot()
    {
        using var stage = new PawnStage();
        // The expected 5 m/s after half a second and 10 m/s at the end mean a gain of 10 m/s each
        // second up to the full speed.
        stage.Push(Vector3.UnitZ);
        stage.Seconds(0.5f);
        Assert.Equal(5, stage.Motor.Velocity.Z, 0.3f);
        stage.Seconds(1);
        Assert.Equal(10, stage.Motor.Velocity.Z, 0.1f);
        stage.Push();
        stage.Seconds(0.36f);
        Assert.Equal(0, stage.Motor.Velocity.Length(), 0.25f);
        var place = stage.Position;
        stage.Seconds(2);
        Assert.True(Vector3.Distance(place, stage.Position) < 0.02f);
        Assert.InRange(stage.Position.Y, -0.02f, 0.01f);

        // A push of length 0.5 is a stick held halfway, which gives half of the full 10 m/s.
        stage.Push(new(0.5f, 0, 0));
        stage.Seconds(2);
        Assert.Equal(5, stage.Motor.Velocity.X, 0.1f);
        Assert.True(Vector3.Dot(stage.Pawn.Transform.Forward, Vector3.UnitX) > 0.99f, "It looks where it goes.");
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3.5f)]
    public void AJumpReachesItsHeight(float height)
    {
        using var stage = new PawnStage(config => config.JumpHeight = height);
        var highest = 0f;
        stage.Motor.Jump();
        stage.Seconds(2.5f, () => highest = MathF.Max(highest, stage.Position.Y));
        Assert.Equal(height, highest, 0.12f);
        Assert.Equal((1, 1), (stage.Jumps, stage.Landings));
    }

    [Theory]
    [InlineData(0.8f, 2)]
    [InlineData(1.2f, 1)]
    public void AJumpAskedForBeforeLandingWaitsForTheGround(float before, int jumps)
    {
        // The second request comes 0.76 s or 0.36 s after the first, and the count is taken 0.1 s
        // after the landing. A request 0.8 s early is still remembered then, one 1.2 s early has
        // lapsed. Double jumps are off on a plain stage, so a second jump can come from the ground
        // only.
        using var stage = new PawnStage(config => config.JumpHeight = 3);
        stage.Motor.Jump();
        // Up and down again takes 1.56 s.
        stage.Seconds(1.56f - before);
        stage.Motor.Jump();
        stage.Seconds(before + 0.1f);
        Assert.Equal(jumps, stage.Jumps);
    }

    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(0.6f, 0)]
    public void TheFirstJumpIsStillThereShortlyAfterALedge(float after, int jumps)
    {
        using var stage = new PawnStage();
        // The ledge's top is at 10.5 m, so even 0.6 s after the edge the pawn is far above the
        // floor, and a jump can come only from the grace period, which ends between 0.4 and 0.6 s.
        stage.Block(new(0, 10, 0), new(4, 1, 4));
        stage.Motor.Teleport(new(0, 10.5f, 0), Quaternion.Identity);
        stage.Steps(10);
        stage.Push(Vector3.UnitZ);
        while (stage.Motor.TimeSinceGrounded < after)
            stage.Steps(1);
        stage.Motor.Jump();
        stage.Steps(2);
        Assert.Equal(jumps, stage.Jumps);
    }

    [Fact]
    public void ADoubleJumpNeedsAFirstOneAndIsTheLast()
    {
        using var stage = new PawnStage(config => config.DoubleJumpEnabled = true);
        for (var i = 0; i < 3; i++)
        {
            // The requests are 0.4 s apart: the first leaves the ground, the second is the double
            // jump, and the third must add nothing.
            stage.Motor.Jump();
            stage.Seconds(0.4f);
        }
        Assert.Equal(2, stage.Jumps);
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(40, true)]
    [InlineData(50, false)]
    [InlineData(60, false)]
    [InlineData(75, false)]
    public void SlopesAreClimbedUpToTheSteepest(float degrees, bool climbed)
    {
        using var stage = TownRunTests.Stage();
        stage.Block(new(0, -0.5f, 0), new(200, 1, 200));
        stage.Motor.Teleport(new(0, 0.1f, 0), Quaternion.Identity);
        stage.Steps(10);
        stage.Ramp(new(0, 0, 3), degrees);
        stage.Push(Vector3.UnitZ);
        stage.Seconds(3);
        // The steepest slope that can be climbed lies between 40 and 50 degrees. On a steeper one
        // the pawn may run up a little, but not to 1.5 m.
        if (!climbed)
        {
            Assert.True(stage.Position.Y < 1.5f, $"It climbed to {stage.Position}.");
            return;
        }
        Assert.True(stage.Position.Y > 4, $"It stuck at {stage.Position}.");
        stage.Push();
        stage.Seconds(1);
        var place = stage.Position;
        stage.Seconds(3);
        Assert.True(Vector3.Distance(place, stage.Position) < 0.05f, $"It slides from {place} to {stage.Position}.");
        // Down again it keeps to the ground.
        var (steps, airborne) = (0, 0);
        stage.Push(-Vector3.UnitZ);
        // One second is 50 steps and steps / 10 is a whole number, so at most 4 steps may be in
        // the air.
        stage.Seconds(1, () => (steps, airborne) = (steps + 1, airborne + (stage.Motor.TimeSinceGrounded > 0 ? 1 : 0)));
        Assert.True(airborne < steps / 10, $"{airborne} of {steps} steps in the air.");
    }

    [Theory]
    [InlineData(0.08f)]
    [InlineData(0.2f)]
    [InlineData(0.3f)]
    public void KerbsAndStairsAreTakenWithoutStopping(float height)
    {
        using var stage = new PawnStage(config => config.MaxMoveSpeed = 6);
        // Block i starts at z = 5 + 0.4 * i and reaches up to height * (i + 1), so the six make
        // stairs with treads 0.4 m deep. They are 20 m long, so the pawn still stands on the
        // topmost, at 6 * height, when the run ends.
        for (var i = 0; i < 6; i++)
            stage.Block(new(0, height * (i + 0.5f), 5 + i * 0.4f + 10), new(6, height, 20));
        stage.Push(Vector3.UnitZ);
        stage.Seconds(3);
        Assert.True(stage.Position.Z > 10, $"It stuck at {stage.Position}.");
        Assert.Equal(6 * height, stage.Position.Y, 0.05f);
    }

    [Fact]
    public void PausingKeepsTheSpeedForLater()
    {
        using var stage = new PawnStage();
        stage.Push(Vector3.UnitZ);
        stage.Seconds(2);
        stage.Motor.Active = false;
        var place = stage.Position;
        stage.Seconds(1);
        Assert.Equal(place, stage.Position);
        stage.Motor.Active = true;
        // No step has run since the motor was switched on again, so this is the speed it kept and
        // not one newly gained.
        Assert.Equal(10, stage.Motor.Velocity.Z, 0.1f);

        stage.Motor.Active = false;
        // Killing the speed during the pause must clear the kept one too, or it would come back on
        // resuming.
        stage.Motor.KillVelocity();
        stage.Motor.Active = true;
        Assert.Equal(Vector3.Zero, stage.Motor.Velocity);
    }

    /// <summary>The two directions add up to nothing, and nothing has no direction.</summary>
    [Fact]
    public void OnAPlatformThatLooksTheOtherWayThePawnStandsStill()
    {
        using var stage = new PawnStage(floor: false);
        var lines = new List<LogLine>();
        Log.Written += lines.Add;
        var platform = new Entity("Platform");
        platform.SetActive(false);
        platform.Transform.Position = new(0, -0.5f, 0);
        platform.Add<BoxCollider>().Size = new(10, 1, 10);
        platform.Add<Platforms.RotatingPlatform>().SetUp(platform.Add<Body>(), 0);
        platform.SetActive(true);
        stage.Motor.Teleport(new(0, 0.01f, 0), Quaternion.Identity);
        stage.Steps(20);
        // This quaternion is a half turn about the y axis, so the pawn looks exactly against the
        // platform, which is not turned.
        stage.Motor.SetRotation(new(0, 1, 0, 0));
        stage.Motor.KillVelocity();
        stage.Steps(50);
        // A delegate made anew from the same list and method equals the first, so this does remove
        // it. It happens before the assertions, so a failed one leaves no listener behind.
        Log.Written -= lines.Add;
        Assert.True(stage.Motor.Grounded);
        Assert.Empty(lines);
    }
}
