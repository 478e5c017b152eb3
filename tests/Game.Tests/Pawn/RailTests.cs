/*
 * Checks rails and wires at three depths: the answers a GrindObject gives about its own shape, the
 * speed at which GrindingState lets a ride begin, and whole rides of a pawn through PawnStage or a
 * full GameLoop. Rail builds the object from knots, and a ride then starts through GrindOn or
 * through IntersectWithGrindObject, called by hand. The pawn needs some speed before that call
 * unless the rail has a motor, since a slow arrival on a plain rail is refused.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

public class RailTests
{
    private static GrindObject Rail(bool isZipline, bool loop, float motorSpeed, params Vector3[] knots)
    {
        var entity = new Entity("Rail");
        // The order of the arguments is the order along the rail, and the knots hang below the
        // entity before SetUp and Configure run.
        foreach (var knot in knots)
            new Entity("Knot", entity.Transform).Transform.Position = knot;
        var rail = entity.Add<GrindObject>();
        rail.SetUp(isZipline, loop, motorSpeed);
        rail.Configure(rail);
        return rail;
    }

    [Fact]
    public void ARailAnswersWithTheNearestPointAndTheWayThatFitsTheTravel()
    {
        using var stage = new PawnStage();
        var rail = Rail(false, false, 0, new(0, 1, 0), new(0, 1, 10), new(10, 1, 10));
        // The point lies 0.375 m beside the first piece, which still counts as on the rail, while
        // 0.3751 is outside. Of the two ways along the rail, the one that fits the travel comes
        // back.
        var result = rail.GetGrindResult(new(0.375f, 1, 4), -Vector3.UnitZ);
        Assert.Equal(new(new(0, 1, 4), -Vector3.UnitZ, false), result);
        Assert.True(rail.GetGrindResult(new(0.3751f, 1, 4), Vector3.UnitZ).Outside);
        // Travel at a right angle favours neither way, so this pins the tie: -Z, against the order
        // of the knots.
        Assert.Equal(-Vector3.UnitZ, rail.GetGrindResult(new(0, 1, 4), Vector3.UnitX).GrindDirection);
        // Nearer to the line from the last knot to the first, which only a loop has.
        Assert.True(rail.GetGrindResult(new(6, 1, 6), Vector3.UnitX).Outside);
        // The closing line from (10, 1, 10) to (0, 1, 0) passes through this very point. Without
        // it the nearest piece is the one at Z = 10, which is 4 m away.
        Assert.False(Rail(false, true, 0, new(0, 1, 0), new(0, 1, 10), new(10, 1, 10)).GetGrindResult(new(6, 1, 6), Vector3.UnitX).Outside);

        var root = new Entity("Root").Add<GrindObjectRoot>();
        // The second rail is listed from its far end, so the root has to turn it round to get 0,
        // 5, 6, 12 instead of jumping from 5 to 12.
        var (a, b) = (Rail(false, false, 0, new(0, 0, 0), new(0, 0, 5)), Rail(false, false, 7, new(0, 0, 12), new(0, 0, 6)));
        a.Transform.SetParent(root.Transform);
        b.Transform.SetParent(root.Transform);
        Assert.Equal([0, 5, 6, 12], root.BuildPath().Select(knot => knot.Position.Z));
        // Only this rail has a motor, and touching it must hand its speed of 7 to the whole root.
        b.TryTriggerGrindOnObject(stage.Pawn.CapsuleCollider ?? stage.Pawn.Get<CapsuleCollider>()!);
        Assert.Equal((7, true), (root.MotorSpeed, root.IsMotorised));
    }

    [Theory]
    [InlineData(1.9f, false, 0, 0)]
    [InlineData(4, false, 0, 8)]
    [InlineData(9.5f, false, 0, 10)]
    [InlineData(14, false, 0, 10)]
    [InlineData(4, false, 12, 12)]
    [InlineData(0.5f, true, 0, 1.5f)]
    public void ARideBeginsAtTheSpeedThatFits(float arrival, bool isZipline, float motorSpeed, float speed)
    {
        using var stage = new PawnStage();
        var offset = stage.Motor.GetGrindAttachOffset(isZipline);
        // Shifting the rail by the attach offset makes a pawn at the origin fit it exactly, 1 m
        // after its start.
        var rail = Rail(isZipline, false, motorSpeed, offset + new Vector3(0, 0, -1), offset + new Vector3(0, 0, 50));
        var state = stage.Motor.GrindingState;
        // An expected speed of 0 stands for a refusal: 1.9 is too slow for a plain rail, though a
        // wire accepts 0.5.
        Assert.Equal(speed > 0, state.GrindOn(rail, stage.Config, offset, 5, new(0, 0, arrival)));
        Assert.Equal(speed, state.Velocity.Z, 0.001f);
        // This must fail even in the row where no ride began, although 9 is faster than the 4 that
        // another row accepts.
        Assert.False(state.GrindOn(rail, stage.Config, offset, 1, new(0, 0, 9)));
    }

    [Fact]
    public void ALevelRailHoldsItsRiderAtEightAndAJumpLeavesIt()
    {
        using var stage = new PawnStage();
        var rail = Rail(false, false, 0, new(0, 0.1f, 0), new(0, 0.1f, 30), new(5, 0.1f, 33), new(30, 0.1f, 33));
        stage.Push(Vector3.UnitZ);
        stage.Seconds(0.5f);
        stage.Pawn.IntersectWithGrindObject(rail);
        var before = stage.Position;
        stage.Seconds(2, () =>
        {
            // Distance per step divided by the step's length is the speed really travelled, so a
            // sudden shift onto the rail would show up here, even if Velocity looked right.
            Assert.InRange((stage.Position - before).Length() / Time.StepLength, 4.9f, 9);
            before = stage.Position;
        });
        Assert.True(stage.Motor.IsGrinding);
        Assert.Equal(8, stage.Motor.Velocity.Length(), 0.01f);
        Assert.Equal(0, stage.Position.X, 0.01f);
        // Round a bend of 59 degrees.
        stage.Seconds(3);
        Assert.Equal(8, stage.Motor.Velocity.X, 0.1f);
        stage.Motor.Jump();
        stage.Steps(3);
        Assert.False(stage.Motor.IsGrinding);
        Assert.True(stage.Motor.Velocity is { X: > 7, Y: > 5 });
    }

    /// <summary>Not a wall beside the rail, though, towards which the rider leans.</summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1.31f, 10, 0)]
    public void AnObstacleEndsTheRide(float beside, float length, int expected)
    {
        using var stage = new PawnStage();
        var rail = Rail(false, false, 0, new(0, 0.1f, 0), new(0, 0.1f, 30));
        // The front face is at Z = 14.5 in both rows. The long wall's side is at X = 0.31, close
        // beside the rail but not across it.
        stage.Block(new(beside, 1, 14.5f + length / 2), new(2, 2, length));
        var hits = 0;
        stage.Motor.OnGrindingHit += () => hits++;
        stage.Push(Vector3.UnitZ);
        stage.Seconds(0.5f);
        stage.Pawn.IntersectWithGrindObject(rail);
        stage.Push(new(0.7f, 0, 0.7f));
        stage.Seconds(2.5f);
        Assert.Equal(expected, hits);
        Assert.Equal(expected == 0, stage.Position.Z > 15);
    }

    [Fact]
    public void WhoLetsGoOfAWireIsNotCaughtAgainAtOnce()
    {
        using var stage = new PawnStage();
        stage.Motor.Teleport(new(0, 20, 0), Quaternion.Identity);
        var wire = Rail(true, false, 12, new(0, 21.75f, 0), new(0, 21.75f, 90));
        stage.Pawn.IntersectWithGrindObject(wire);
        stage.Seconds(1);
        Assert.True(stage.Motor.IsZiplining);
        Assert.Equal(20, stage.Position.Y, 0.05f);
        stage.Motor.Jump();
        stage.Steps(1);
        Assert.False(stage.Motor.IsGrinding);
        // Letting go of a wire gives no lift, unlike a jump from a rail, but the speed along it is
        // kept.
        Assert.True(stage.Motor.Velocity is { Y: <= 0, Z: > 11 });
        stage.Pawn.IntersectWithGrindObject(wire);
        Assert.False(stage.Motor.IsGrinding);
        // Half a second of game time later it may.
        for (var i = 0; i < 30; i++)
            stage.Loop.Frame(0.02f);
        stage.Pawn.IntersectWithGrindObject(wire);
        Assert.True(stage.Motor.IsGrinding);
    }

    /// <summary>On a slow machine the rider stands on the ground in the next picture, without having been seen in the air.</summary>
    [Fact]
    public void ARailIsHeardOnlyWhileItIsRidden()
    {
        using var loop = new GameLoop();
        var pawn = AuthoredChild.Make();
        var sound = pawn.GetAllInChildren<AudioSource>().Find(static source => source.Name == "Loop")!;
        pawn.Motor.Rigidbody.Velocity = new(0, 0, 9);
        loop.Frame(0.1f);
        pawn.IntersectWithGrindObject(Rail(false, false, 0, new(0, 0.05f, 0), new(0, 0.05f, 12)));
        loop.Frame(0.1f);
        Assert.True(pawn.Motor.IsGrinding && sound.IsPlaying);
        // Two seconds at about 9 m/s are more than the 12 m of rail, so the ride ends by itself.
        for (var i = 0; i < 20; i++)
            loop.Frame(0.1f);
        Assert.False(pawn.Motor.IsGrinding || sound.IsPlaying);
    }
}
