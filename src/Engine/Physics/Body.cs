using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Vorn.Engine;

[Flags]
public enum BodyAxes
{
    None = 0,
    PositionX = 1, PositionY = 2, PositionZ = 4, Position = 7,
    RotationX = 8, RotationY = 16, RotationZ = 32, Rotation = 56,
    All = 63,
}

public enum ForceKind
{
    /// <summary>Newtons during this step.</summary>
    Force,
    /// <summary>The same for every mass.</summary>
    Acceleration,
    /// <summary>A blow, in newton seconds.</summary>
    Impulse,
    VelocityChange,
}

/// <summary>
/// Lets its entity move by the laws of physics, together with all colliders on it and below it. Kinematic, it goes
/// only where code puts it: <see cref="MoveTo"/> carries and pushes others along, setting a pose jumps there.
/// </summary>
public sealed partial class Body : Component, IMovedPart
{
    private readonly List<RigidBodyShape> _parts = [];
    private PhysicsWorld? _world;
    private RigidBody? _rigid;
    private Action? _watch;
    private bool _isMassStale;
    private Vector3 _massCenter;

    private bool _isKinematic;
    private bool _usesGravity = true;
    private bool _canSleep = true;
    private bool _isFast;
    private BodyAxes _frozen;
    private float _mass = 1;
    private float _drag;
    private float _angularDrag = 0.05f;
    private Vector3? _centerOfMass;

    [Authored]
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            if (_isKinematic == value)
                return;
            _isKinematic = value;
            (_targetPosition, _targetRotation) = (null, null);
            ApplySettings();
            if (value && _rigid != null)
                (_rigid.Velocity, _rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
        }
    }

    [Authored]
    public bool UsesGravity
    {
        get => _usesGravity;
        set => Change(ref _usesGravity, value);
    }

    /// <summary>In kilograms.</summary>
    [Authored]
    public float Mass
    {
        get => _mass;
        set
        {
            _mass = MathF.Max(value, 1e-3f);
            RefreshMass();
        }
    }

    /// <summary>Share of the speed that is lost in a second.</summary>
    [Authored]
    public float Drag
    {
        get => _drag;
        set => Change(ref _drag, value);
    }

    [Authored]
    public float AngularDrag
    {
        get => _angularDrag;
        set => Change(ref _angularDrag, value);
    }

    /// <summary>Axes of the world along or about which the simulation does not move the body.</summary>
    [Authored]
    public BodyAxes Frozen
    {
        get => _frozen;
        set => Change(ref _frozen, value);
    }

    [Authored]
    public bool CanSleep
    {
        get => _canSleep;
        set => Change(ref _canSleep, value);
    }

    /// <summary>Never flies through thin walls; costs several times as much.</summary>
    [Authored]
    public bool IsFast
    {
        get => _isFast;
        set => Change(ref _isFast, value);
    }

    /// <summary>Shown between two steps where it would be by then, so that it does not judder.</summary>
    [Authored] public bool Interpolates { get; set; }

    /// <summary>Relative to the entity. Without a value it follows from the colliders.</summary>
    [Authored]
    public Vector3? CenterOfMass
    {
        get => _centerOfMass;
        set
        {
            _centerOfMass = value;
            RefreshMass();
        }
    }

    public Vector3 WorldCenterOfMass => Rigid.Position;

    /// <summary>For a kinematic body: how fast it was moved in the last step.</summary>
    public Vector3 Velocity
    {
        get => _rigid?.Velocity ?? default;
        set
        {
            if (!IsKinematic && IsFinite(value))
                Rigid.Velocity = value;
        }
    }

    /// <summary>In radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => _rigid?.AngularVelocity ?? default;
        set
        {
            if (!IsKinematic && IsFinite(value))
                Rigid.AngularVelocity = value;
        }
    }

    public bool IsAsleep => _rigid is not { IsActive: true };

    internal int Depth { get; private set; }
    internal Vector3 VelocityBefore { get; private set; }
    internal Vector3 SpinBefore { get; private set; }
    internal List<RigidBodyShape> Parts => _parts;

    /// <summary>Made on first use, because colliders and joints may wake before the body does.</summary>
    internal RigidBody Rigid
    {
        get
        {
            if (_rigid != null)
                return _rigid;
            if (!Entity.ActiveInScene || !Enabled)
                throw new InvalidOperationException($"The body of {Entity.Name} is not active.");
            _world = PhysicsWorld.Current;
            _rigid = _world.Simulation.CreateRigidBody();
            ApplySettings();
            _rigid.Position = Transform.Position;
            _rigid.Orientation = Transform.Rotation;
            _before = _after = _shown = (Transform.Position, Transform.Rotation);
            Depth = CountDepth();
            _world.Add(this);
            Transform.Moved += _watch ??= OnTransformMoved;
            RefreshMass();
            return _rigid;
        }
    }

    public void Push(Vector3 force, ForceKind kind = ForceKind.Force) => Velocity += force * Scale(kind);

    /// <summary>At a point of the world; off the centre of mass it also turns the body.</summary>
    public void PushAt(Vector3 force, Vector3 point, ForceKind kind = ForceKind.Force)
    {
        if (!IsKinematic && IsFinite(force))
            Rigid.ApplyImpulse(force * (Scale(kind) * Mass), point);
    }

    public void Twist(Vector3 torque, ForceKind kind = ForceKind.Force)
    {
        if (!IsKinematic && IsFinite(torque))
            Rigid.AngularVelocity += kind is ForceKind.Acceleration or ForceKind.VelocityChange
                ? torque * Scale(kind)
                : JVector.Transform(torque * (Scale(kind) * Mass), Rigid.InverseInertia);
    }

    /// <summary>A blow away from <paramref name="center"/> that fades to nothing at <paramref name="radius"/>.</summary>
    /// <param name="lift">Moves the centre down, so that bodies fly up.</param>
    public void Blast(float strength, Vector3 center, float radius, float lift = 0)
    {
        var away = WorldCenterOfMass - center;
        var distance = away.Length();
        if (IsKinematic || distance >= radius)
            return;
        away.Y += lift;
        var direction = away.LengthSquared() > 1e-8f ? Vector3.Normalize(away) : Vector3.UnitY;
        Push(direction * (strength * (1 - distance / radius)), ForceKind.Impulse);
    }

    public void Sleep()
    {
        (Velocity, AngularVelocity) = (default, default);
        _rigid?.SetActivationState(false);
    }

    public void Wake() => _rigid?.SetActivationState(true);

    protected internal override void OnEnabled()
    {
        _ = Rigid;
        // Colliders that woke earlier stand in the level until now.
        foreach (var collider in GetAllInChildren<Collider>())
            if (collider.IsRunning && collider.Body != this)
                collider.Rebuild();
    }

    protected internal override void OnDisabled()
    {
        if (_rigid == null)
            return;
        Transform.Moved -= _watch;
        _world!.Remove(this);
        if (Entity.ActiveInScene)
            foreach (var collider in GetAllInChildren<Collider>())
                collider.Rebuild();
        _world.Simulation.Remove(_rigid);
        _parts.Clear();
        // The next time begins anew, also with the middle of what it weighs.
        (_rigid, _world, _isMassStale, _massCenter) = (null, null, false, default);
    }

    internal void Add(RigidBodyShape[] parts)
    {
        foreach (var part in parts)
            if (part is ConvexPart convex)
                convex.Place(convex.Home - _massCenter, convex.HomeRotation);
        Rigid.AddShapes(parts, MassInertiaUpdateMode.Preserve);
        _parts.AddRange(parts);
        RefreshMass();
    }

    internal void Remove(RigidBodyShape[] parts)
    {
        if (_rigid == null)
            return;
        foreach (var part in parts)
        {
            _rigid.RemoveShape(part, MassInertiaUpdateMode.Preserve);
            _parts.Remove(part);
        }
        RefreshMass();
    }

    internal void KeepVelocity() => (VelocityBefore, SpinBefore) = (_rigid!.Velocity, _rigid.AngularVelocity);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ApplySettings();
    }

    private void ApplySettings()
    {
        if (_rigid == null)
            return;
        _rigid.MotionType = IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        _rigid.AllowedMotion = IsKinematic ? MotionAxes.All : Allowed();
        _rigid.AffectedByGravity = UsesGravity && !IsKinematic;
        // What gravity has already added for the next step would still arrive.
        _rigid.Data.DeltaVelocity = JVector.Zero;
        _rigid.Damping = (Math.Clamp(Drag * Time.StepLength, 0, 1), Math.Clamp(AngularDrag * Time.StepLength, 0, 1));
        _rigid.DeactivationTime = CanSleep ? TimeSpan.FromSeconds(0.5) : TimeSpan.MaxValue;
        _rigid.EnableCcd = IsFast && !IsKinematic;
    }

    private MotionAxes Allowed()
    {
        var allowed = MotionAxes.None;
        ReadOnlySpan<MotionAxes> axes = [MotionAxes.LinearX, MotionAxes.LinearY, MotionAxes.LinearZ, MotionAxes.AngularX, MotionAxes.AngularY, MotionAxes.AngularZ];
        for (var i = 0; i < axes.Length; i++)
            if (((int)Frozen >> i & 1) == 0)
                allowed |= axes[i];
        return allowed;
    }

    private void RefreshMass()
    {
        if (_rigid == null || _isMassStale)
            return;
        _isMassStale = true;
        _world!.Moved.Add(this);
    }

    /// <summary>The simulation turns a body about its centre of mass, so the shapes are laid around that.</summary>
    internal void SettleMass()
    {
        if (!_isMassStale)
            return;
        _isMassStale = false;
        var isSolid = _parts.Count > 0 && _parts.TrueForAll(static part => part is ConvexPart);
        var center = CenterOfMass ?? (isSolid ? MiddleOfMass() : Vector3.Zero);
        if (center != _massCenter)
        {
            _massCenter = center;
            _rigid!.Position = _after.Position + Vector3.Transform(center, _after.Rotation);
            foreach (var part in _parts)
                if (part is ConvexPart convex)
                {
                    convex.Place(convex.Home - center, convex.HomeRotation);
                    _world!.Simulation.DynamicTree.Update(part);
                }
        }
        if (isSolid || _parts.Count == 0)
            _rigid!.SetMassInertia(Mass);
    }

    private Vector3 MiddleOfMass()
    {
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var part in _parts)
        {
            part.CalculateMassInertia(out _, out var middle, out var mass);
            sum += ((Vector3)middle + _massCenter) * mass;
            weight += mass;
        }
        return sum / weight;
    }

    private float Scale(ForceKind kind) => kind switch
    {
        ForceKind.Force => Time.StepLength / Mass,
        ForceKind.Acceleration => Time.StepLength,
        ForceKind.Impulse => 1 / Mass,
        _ => 1,
    };
}
