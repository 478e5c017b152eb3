using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>
/// Ties the body of its entity to another one, or to the world. The two no longer collide. Limits count from the pose
/// in which the joint first woke.
/// </summary>
[Needs(typeof(Body))]
public abstract class Joint : Component
{
    private PhysicsWorld? _world;
    private Body? _own;
    private Body? _tied;
    private Quaternion? _restPose;

    [Authored] public Body? ConnectedBody { get; set; }

    /// <summary>Where the two hold together, relative to this entity.</summary>
    [Authored] public Vector3 Anchor { get; set; }

    /// <summary>Lets the limits count from how both are turned now, though the joint may sleep for long yet.</summary>
    public void TakeRestPose() =>
        _restPose = Quaternion.Conjugate(ConnectedBody?.Transform.Rotation ?? Quaternion.Identity) * Transform.Rotation;

    protected internal override void OnEnabled()
    {
        _world = PhysicsWorld.Current;
        _own = Get<Body>();
        _world.JointsToBuild.Add(this);
    }

    protected internal override void OnDisabled()
    {
        _world!.JointsToBuild.Remove(this);
        if (_tied != null)
            _world.Ignore(_own!, _tied, false);
        _tied = null;
        Untie();
        _own!.Wake();
    }

    /// <summary>Just before a step, when all colliders are in place.</summary>
    internal void Build()
    {
        var connected = Life.Alive(ConnectedBody) && ConnectedBody.IsRunning ? ConnectedBody : null;
        _own!.SettleMass();
        connected?.SettleMass();
        var other = connected?.Rigid ?? _world!.Simulation.NullBody;
        var own = _own.Rigid;
        if (connected != null)
        {
            _tied = connected;
            _world!.Ignore(_own, connected, true);
        }
        var pose = own.Orientation;
        _restPose ??= Quaternion.Conjugate(other.Orientation) * (Quaternion)pose;
        var anchor = _own.Position + Vector3.Transform(Anchor * Transform.WorldScale, _own.Rotation);
        Tie(_world!, other, own, anchor, _own.Rotation, Quaternion.Normalize(other.Orientation * _restPose.Value));
    }

    /// <param name="rest">How the own body would be turned now, had neither moved against the other.</param>
    private protected abstract void Tie(PhysicsWorld world, RigidBody other, RigidBody own, Vector3 anchor, Quaternion turn, Quaternion rest);

    private protected abstract void Untie();

    private protected void Wake() => _own?.Wake();

    /// <summary>Sets up a constraint whose zero is the rest pose.</summary>
    private protected static void AtRest(RigidBody own, Quaternion rest, Action initialize)
    {
        var turn = own.Orientation;
        own.Orientation = rest;
        initialize();
        own.Orientation = turn;
    }
}

/// <summary>Holds both exactly as they are when it wakes.</summary>
public sealed class FixedJoint : Joint
{
    private WeldJoint? _weld;

    private protected override void Tie(PhysicsWorld world, RigidBody other, RigidBody own, Vector3 anchor, Quaternion turn, Quaternion rest) =>
        _weld = new(world.Simulation, other, own, anchor);

    private protected override void Untie()
    {
        _weld?.Remove();
        _weld = null;
    }
}

/// <summary>A door: turns about one axis between two angles, by hand or by motor.</summary>
public sealed class HingeJoint : Joint
{
    private Jitter2.Dynamics.Constraints.HingeJoint? _hinge;
    private float _lowest = -180;
    private float _highest = 180;
    private bool _hasMotor;
    private float _motorSpeed;
    private float _motorForce = 10;

    /// <summary>Relative to this entity.</summary>
    [Authored] public Vector3 Axis { get; set; } = Vector3.UnitY;

    /// <summary>In degrees.</summary>
    [Authored]
    public float Lowest
    {
        get => _lowest;
        set => Change(ref _lowest, value);
    }

    [Authored]
    public float Highest
    {
        get => _highest;
        set => Change(ref _highest, value);
    }

    [Authored]
    public bool HasMotor
    {
        get => _hasMotor;
        set => Change(ref _hasMotor, value);
    }

    /// <summary>In degrees a second.</summary>
    [Authored]
    public float MotorSpeed
    {
        get => _motorSpeed;
        set => Change(ref _motorSpeed, value);
    }

    [Authored]
    public float MotorForce
    {
        get => _motorForce;
        set => Change(ref _motorForce, value);
    }

    /// <summary>Degrees from the pose in which the joint first woke.</summary>
    public float Angle => _hinge == null ? 0 : (float)_hinge.HingeAngle.Angle * 180 / MathF.PI;

    private protected override void Tie(PhysicsWorld world, RigidBody other, RigidBody own, Vector3 anchor, Quaternion turn, Quaternion rest)
    {
        AtRest(own, rest, () => _hinge = new(world.Simulation, other, own, anchor, Vector3.Normalize(Vector3.Transform(Axis, rest)),
            AngularLimit.FromDegree(Lowest, Highest), JointDrive.Motor));
        _hinge!.HingeAngle.LimitSoftness = 0;
        Apply();
    }

    private protected override void Untie()
    {
        _hinge?.Remove();
        _hinge = null;
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        Apply();
    }

    private void Apply()
    {
        if (_hinge?.Motor is not { } motor)
            return;
        _hinge.HingeAngle.Limit = AngularLimit.FromDegree(Lowest, Highest);
        motor.IsEnabled = HasMotor;
        motor.TargetVelocity = MotorSpeed * MathF.PI / 180;
        motor.MaximumTorque = MotorForce;
        Wake();
    }
}

/// <summary>A shoulder or a neck: swings inside a cone and twists a little.</summary>
public sealed class BallJoint : Joint
{
    private readonly List<Constraint> _constraints = [];
    private Jitter2.World? _simulation;

    /// <summary>Along the limb, relative to this entity.</summary>
    [Authored] public Vector3 Axis { get; set; } = Vector3.UnitY;

    /// <summary>Degrees to each side.</summary>
    [Authored] public float Swing { get; set; } = 45;
    [Authored] public float Twist { get; set; } = 20;

    private protected override void Tie(PhysicsWorld world, RigidBody other, RigidBody own, Vector3 anchor, Quaternion turn, Quaternion rest)
    {
        _simulation = world.Simulation;
        var ball = world.Simulation.CreateConstraint<BallSocket>(other, own);
        ball.Initialize(anchor);
        var cone = world.Simulation.CreateConstraint<ConeLimit>(other, own);
        var twist = world.Simulation.CreateConstraint<TwistAngle>(other, own);
        AtRest(own, rest, () =>
        {
            JVector axis = Vector3.Normalize(Vector3.Transform(Axis, rest));
            cone.Initialize(axis, AngularLimit.FromDegree(0, Swing));
            twist.Initialize(axis, axis, AngularLimit.FromDegree(-Twist, Twist));
        });
        _constraints.AddRange([ball, cone, twist]);
    }

    private protected override void Untie()
    {
        foreach (var constraint in _constraints)
            if (constraint.IsValid)
                _simulation!.Remove(constraint);
        _constraints.Clear();
    }
}
