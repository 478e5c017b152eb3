/*
 * Checks what hinges, fixed joints and ball joints do to bodies over many simulated steps. Each
 * test builds its scene on a new Playground, adds joint components to bodies, advances the world
 * with Steps and compares angles, positions or speeds within a tolerance. Disposing the Playground
 * can also fail a test for a logged exception, so the log is part of the result.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class JointTests
{
    [Fact]
    public void ADoorStopsAtItsLimitsAndFollowsItsMotor()
    {
        using var stage = new Playground(floor: false);
        var door = stage.Crate(new(0.5f, 1, 0), setUp: body => (body.UsesGravity, body.Mass) = (false, 20));
        // The anchor is local to the door, half a metre left of its centre at x 0.5, so the pivot
        // lies at (0, 1, 0).
        var hinge = door.Entity.Add<HingeJoint>();
        (hinge.Anchor, hinge.Lowest, hinge.Highest) = (new(-0.5f, 0, 0), -10, 60);
        (hinge.HasMotor, hinge.MotorSpeed, hinge.MotorForce) = (true, 45, 50);
        // 50 steps make one second, which turns the door by about 45 degrees. The next 100 would
        // bring it to 135, so an angle of 60 shows the limit holding against the motor.
        stage.Steps(50);
        Assert.InRange(hinge.Angle, 40, 46);
        stage.Steps(100);
        Assert.Equal(60, hinge.Angle, 0.5f);

        // Its angles count from the same pose after it was away.
        door.Entity.SetActive(false);
        door.Entity.SetActive(true);
        hinge.MotorSpeed = -90;
        // The way from 60 back to -10 is 70 degrees, less than one second at this speed; the
        // remaining steps press against the lower limit.
        stage.Steps(150);
        Assert.Equal(-10, hinge.Angle, 0.5f);
        Assert.Equal(0.5f, Vector3.Distance(door.Position, new(0, 1, 0)), 0.01f);
    }

    [Fact]
    public void ABombSticksToWhatCarriesItAndFallsWhenLetGo()
    {
        using var stage = new Playground();
        var hand = stage.Crate(new(0, 3, 0), setUp: body => body.IsKinematic = true);
        var bomb = stage.Crate(new(0.8f, 3, 0), 0.4f);
        var joint = bomb.Entity.Add<FixedJoint>();
        joint.ConnectedBody = hand;
        // The hand ends at x 0.5 and the bomb begins at 0.6, so no contact pushes it: the joint
        // alone takes it along the 5 metres.
        stage.Steps(100, () => hand.MoveTo(hand.Position + new Vector3(0, 0, 0.05f)));
        Assert.True(Vector3.Distance(bomb.Position, hand.Position + new Vector3(0.8f, 0, 0)) < 0.02f);
        Life.Destroy(joint);
        stage.Loop.Frame(0.02f);
        stage.Steps(60);
        Assert.True(bomb.Position.Y < 0.5f);
    }

    [Fact]
    public void AJointThatCantHoldKeepsNobodyElseFromFalling()
    {
        using var stage = new Playground();
        stage.Crate(new(5, 1, 0), setUp: body => body.Enabled = false).Entity.Add<FixedJoint>();
        var crate = stage.Crate(new(0, 3, 0));
        stage.Steps(50);
        Assert.True(crate.Position.Y < 1);
        Assert.Single(stage.Lines);
        // Dispose searches this log for exceptions, so the expected line is removed once it has
        // been counted.
        stage.Lines.Clear();
    }

    [Fact]
    public void ARagdollFollowsItsBonesThenFallsInOnePiece()
    {
        using var stage = new Playground();
        var figure = new Entity("Figure");
        figure.Transform.Position = new(0, 1, 0);
        var hip = Bone(figure.Transform, "Hip", new(0, 0, 0), 0.2f);
        var chest = Bone(hip.Transform, "Chest", new(0, 0.45f, 0), 0.2f);
        var head = Bone(chest.Transform, "Head", new(0, 0.4f, 0), 0.15f);
        var arm = Bone(chest.Transform, "Arm", new(0.4f, 0.1f, 0), 0.1f);
        Body[] bones = [hip, chest, head, arm];

        figure.Transform.Position = new(5, 1.5f, 0);
        figure.Transform.WorldAngles = new(0, 90, 0);
        stage.Steps(10);
        // The chest is straight above the hip, so the quarter turn leaves it in place: 1.5 + 0.45
        // = 1.95.
        Assert.Equal(new(5, 1.95f, 0), chest.Position);

        foreach (var bone in bones)
            bone.IsKinematic = false;
        hip.Velocity = new(3, 0, 0);
        stage.Steps(250);
        Assert.All(bones, bone => Assert.InRange(bone.Position.Y, 0, 1));
        Assert.Equal(0.45f, Vector3.Distance(hip.Position, chest.Position), 0.05f);
        Assert.Equal(0.4f, Vector3.Distance(head.Position, chest.Position), 0.05f);
        // The entities lie where their bodies lie, whoever stands below whom.
        Assert.All(bones, bone => Assert.True(Vector3.Distance(bone.Position, bone.Transform.Position) < 1e-4f));
        Assert.All(bones, bone => Assert.True(bone.Velocity.Length() < 0.3f));

        // Builds one bone while its entity is inactive, so that body, collider and joint are set
        // up before they take effect. The joint sits halfway to the parent: a chest at 0.45 gets
        // the anchor -0.225. The hip gets none, because the figure above it has no body.
        static Body Bone(Transform parent, string name, Vector3 at, float radius)
        {
            var entity = new Entity(name, parent);
            entity.SetActive(false);
            entity.Transform.LocalPosition = at;
            var body = entity.Add<Body>();
            (body.IsKinematic, body.Mass) = (true, 5);
            entity.Add<SphereCollider>().Radius = radius;
            if (parent.Get<Body>() is { } above)
            {
                var joint = entity.Add<BallJoint>();
                (joint.ConnectedBody, joint.Anchor) = (above, -at / 2);
            }
            entity.SetActive(true);
            return body;
        }
    }
}
