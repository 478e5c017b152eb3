/*
 * Puts a pawn with a named feel through a short drill and checks that one measured number lies
 * within a range. MovingFeelsAsItDid builds the stage, lays a floor and lets the pawn settle;
 * Measure then chooses the drill by the text in the data row, adds obstacles or paving, works the
 * stick and reads the motor. That text ties the rows to the switch, so both have to change
 * together. Pave, Until and Highest act on the same stage as the drill that calls them.
 */
namespace Vorn.Project.Tests;

/// <summary>What a child would feel at once if it changed, measured with the shipped values.</summary>
public class FeelTests
{
    /// <summary>
    /// Both bounds are inclusive, so a run that never leaves the ground passes the crest row with 0
    /// steps.
    /// </summary>
    [Theory]
    [InlineData("OnFoot", "full speed", 9.8f, 10.2f)]
    [InlineData("OnFoot", "seconds to full speed", 0.25f, 0.6f)]
    [InlineData("OnFoot", "seconds to stop", 0.2f, 0.5f)]
    [InlineData("OnFoot", "seconds to turn back", 0.25f, 0.45f)]
    [InlineData("OnFoot", "height of a jump", 1.85f, 2.15f)]
    [InlineData("OnFoot", "steps in the air over a crest", 0, 3)]
    [InlineData("OnFoot", "seconds a pad waits for a jump", 0.15f, 0.22f)]
    [InlineData("OnFoot", "slowest past a lamp", 8, 10.2f)]
    [InlineData("OnFoot", "slowest between a lamp and a wall", 8, 10.2f)]
    [InlineData("OnFoot", "slowest along a house past a flower pot", 6, 10.2f)]
    [InlineData("OnFoot", "full speed on Mud", 5.5f, 6.5f)]
    [InlineData("OnFoot", "full speed on a platform", 9.5f, 10.2f)]
    [InlineData("OnFoot", "metres slid on Ice", 3, 6)]
    [InlineData("OnWheels", "full speed", 13.5f, 14.5f)]
    [InlineData("OnWheels", "full speed on Sand", 7, 9)]
    [InlineData("OnWheels", "seconds to full speed", 0.8f, 2)]
    [InlineData("OnWheels", "seconds to turn back", 0.6f, 0.8f)]
    [InlineData("OnWheels", "height of a jump", 1.85f, 2.15f)]
    [InlineData("OnWheels", "full speed on Snow", 7, 10)]
    [InlineData("OnWheels", "metres aside in a turn", 7, 9)]
    [InlineData("OnSkateboard", "full speed", 13.5f, 14.5f)]
    [InlineData("OnSkateboard", "seconds to turn back", 0.4f, 0.5f)]
    [InlineData("OnSkateboard", "metres aside in a turn", 5, 6.5f)]
    [InlineData("OnSkateboard", "height of a jump", 2.45f, 2.75f)]
    [InlineData("OnSledge", "full speed", 13.5f, 14.5f)]
    [InlineData("OnSledge", "full speed on Snow", 16.5f, 17.5f)]
    [InlineData("OnSledge", "height of a jump", 1.85f, 2.15f)]
    public void MovingFeelsAsItDid(string feel, string what, float least, float most)
    {
        using var stage = TownRunTests.Stage(feel);
        // The block is 1 m thick and centred at -0.5, which puts its top at y = 0, so the pawn's
        // height can be read as it is.
        stage.Block(new(0, -0.5f, 0), new(400, 1, 400));
        stage.Motor.Teleport(new(0, 0.05f, 0), Quaternion.Identity);
        stage.Steps(20);
        Assert.InRange(Measure(stage, what), least, most);
    }

    private static float Measure(PawnStage stage, string what)
    {
        var motor = stage.Motor;
        switch (what)
        {
            // Other cases jump here once they have changed the ground, so this drill must not lay
            // any ground itself.
            case "full speed":
                stage.Push(Vector3.UnitZ);
                stage.Seconds(4);
                return motor.Velocity.Z;
            case "full speed on a platform":
                // The top lies at 0.05 and the strip runs from z = -10 to 110, so four seconds at
                // 10 m/s, about 40 m, end on it. The entity is off while body and platform are
                // joined and goes live when both are set up.
                var platform = stage.Block(new(0, 0, 50), new(4, 0.1f, 120)).Entity;
                platform.SetActive(false);
                platform.Add<Body>();
                platform.Add<Platforms.MovingPlatform>().SetUp(platform.Get<Body>()!, []);
                platform.SetActive(true);
                stage.Motor.Teleport(new(0, 0.1f, 0), Quaternion.Identity);
                goto case "full speed";
            case "full speed on Mud" or "full speed on Sand" or "full speed on Snow":
                // "full speed on " is 14 characters long, so the rest is the ground's name, such
                // as "Mud".
                Pave(what[14..]);
                goto case "full speed";
            case "metres slid on Ice":
                Pave("Ice");
                stage.Push(Vector3.UnitZ);
                stage.Seconds(4);
                stage.Push();
                // The slide counts from the moment the stick is let go; the run-up before it is
                // left out.
                var from = stage.Position.Z;
                stage.Seconds(4);
                return stage.Position.Z - from;
            case "seconds to full speed":
                stage.Push(Vector3.UnitZ);
                return Until(() => motor.Velocity.Z > motor.CurrentMaxMoveSpeed * 0.95f);
            case "slowest past a lamp" or "slowest between a lamp and a wall":
                // The lamp stands in the pawn's straight path. The wall's near face is at x = 0.7
                // and the lamp ends at 0.175, which leaves 0.525 m, less than the capsule's width
                // of 0.6 m, so that side is closed.
                stage.Block(new(0, 2, 20), new(0.35f, 4, 0.35f));
                if (what.Contains("wall"))
                    stage.Block(new(1.2f, 2, 20), new(1, 4, 8));
                stage.Push(Vector3.UnitZ);
                // The first second is the run-up; if it counted, the slowest speed would be that
                // of the start.
                stage.Seconds(1);
                var slowest = float.MaxValue;
                stage.Seconds(2, () => slowest = MathF.Min(slowest, motor.Velocity.Z));
                return slowest;
            case "slowest along a house past a flower pot":
                // The house's face is at x = 1, and the slanted push keeps the pawn against it,
                // its middle near x = 0.7. The pot reaches from x = 0.3 to 0.9 and so stands in
                // the way.
                stage.Block(new(5, 3, 0), new(8, 6, 100));
                stage.Block(new(0.6f, 0.3f, 20), new(0.6f, 0.6f, 0.6f));
                stage.Push(new Vector3(0.3f, 0, 1).Unit());
                stage.Seconds(1);
                var least = float.MaxValue;
                stage.Seconds(2, () => least = MathF.Min(least, motor.Velocity.Z));
                return least;
            case "seconds to stop":
                stage.Push(Vector3.UnitZ);
                stage.Seconds(4);
                stage.Push();
                return Until(() => motor.Velocity.Length() < 0.1f);
            case "seconds to turn back":
                stage.Push(Vector3.UnitZ);
                stage.Seconds(2);
                stage.Push(-Vector3.UnitZ);
                // This waits for the look, not the speed: -0.99 means facing within about 8
                // degrees of straight back.
                return Until(() => stage.Pawn.Transform.Forward.Z < -0.99f);
            case "metres aside in a turn":
                stage.Push(Vector3.UnitZ);
                stage.Seconds(3);
                // The way still covered along z after the stick points to x shows how wide the
                // turn is.
                var corner = stage.Position.Z;
                stage.Push(Vector3.UnitX);
                stage.Seconds(3);
                return stage.Position.Z - corner;
            case "height of a jump":
                motor.Jump();
                return Highest(2);
            case "steps in the air over a crest":
                stage.Ramp(new(0, 0, 4), 20, 8);
                // The ramp is 8 m long at 20 degrees (pi / 9), so its upper end is at y = 2.74 and
                // z = 11.52. The flat block starts there with its top at the same height, and the
                // crest is a bend without a step.
                stage.Block(new(0, 8 * MathF.Sin(MathF.PI / 9) - 0.5f, 4 + 8 * MathF.Cos(MathF.PI / 9) + 10), new(8, 1, 20));
                stage.Push(Vector3.UnitZ);
                var airborne = 0;
                stage.Seconds(2.5f, () => airborne += motor.TimeSinceGrounded > 0 ? 1 : 0);
                return airborne;
            case "seconds a pad waits for a jump":
                // Tries later and later jumps, one step of 0.02 s apart. A jump in time reaches
                // for 12 m and a late one for 5 m, so a peak below 8 m means too late, and the
                // wait before it was the last that worked.
                for (var wait = 0.02f; ; wait += 0.02f)
                {
                    motor.EjectionImpact(new() { RegularEjectionTargetY = 5, TimedEjectionTargetY = 12, TimedJumpEnabled = true });
                    stage.Seconds(wait);
                    motor.Jump();
                    if (Highest(4) < 8)
                        return wait - 0.02f;
                }
            default:
                throw new ArgumentOutOfRangeException(nameof(what), what, null);
        }

        void Pave(string ground)
        {
            // The paving's top is at 0.05, just above the floor, so the pawn stands on it and not
            // on the floor. First throws if no ground has that name.
            stage.Block(new(0, -0.45f, 0), new(200, 1, 200)).Entity.Add<GroundModifier>().SetUp(stage.Config.GroundBehaviours.Values.First(entry => entry.Id!.Name == ground).Id!);
            stage.Motor.Teleport(new(0, 0.1f, 0), Quaternion.Identity);
        }

        float Until(Func<bool> isSo)
        {
            // Asks before it steps, so something already true takes 0 seconds. After 500 steps the
            // answer is infinity, which lies above each row's upper bound and fails the test.
            for (var steps = 0; steps < 500; steps++)
            {
                if (isSo())
                    return steps * Time.StepLength;
                stage.Steps(1);
            }
            return float.PositiveInfinity;
        }

        float Highest(float seconds)
        {
            var highest = 0f;
            stage.Seconds(seconds, () => highest = MathF.Max(highest, stage.Position.Y));
            return highest;
        }
    }
}
