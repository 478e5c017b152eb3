/*
 * Holds four small components that don't depend on each other: a statue that turns to the pawn, a
 * player for celebration effects, a lock for axes of a transform, and a burst of particles on a
 * trigger. Each remembers what it needs in OnCreated or in authored fields, and then works from
 * its own step, late frame or trigger callback.
 */
namespace Vorn.Project;

/// <summary>Follows the pawn with its eyes while it is awake to it, and looks back ahead afterwards.</summary>
public sealed class StatueFacePawn : Component
{
    private bool _active;
    private PawnController? _pawn;
    private Quaternion _originalLookDirection;

    public void Activate() => _active = true;
    public void Deactivate() => _active = false;

    protected override void OnCreated() => (_pawn, _originalLookDirection) = (FindFirst<PawnController>(), Transform.Rotation);

    protected override void OnStep()
    {
        // Only the level part counts, so the statue turns without tilting. It is zero when there
        // is no pawn to look at.
        var way = _active && Alive(_pawn) ? (_pawn.WorldPosition - Transform.Position).Flat() : default;
        if (!_active)
            Transform.Rotation = _originalLookDirection;
        else if (way.LengthSquared() > 1e-6f)
            Transform.Rotation = Angles.Facing(way, Vector3.UnitY);
    }
}

/// <summary>Lets off everything below it at once.</summary>
public sealed class CelebrationVFXPlayer : Component
{
    [Authored] private Entity? _vfxParent;
    [Authored] private ClipPlayer[] _animationComponents = [];
    [Authored] private ParticleSystem[] _particleSystems = [];

    /// <summary>
    /// Replaces both authored lists with what is found below the parent, so entries made by hand
    /// are lost. OnCreated plays only what the lists hold by then.
    /// </summary>
    public void GetVFXComponentsInChildren()
    {
        if (_vfxParent == null)
        {
            Log.Error($"VFX parent not assigned to {Name}.", this);
            return;
        }
        (_animationComponents, _particleSystems) = ([.. _vfxParent.GetAllInChildren<ClipPlayer>()], [.. _vfxParent.GetAllInChildren<ParticleSystem>()]);
        if (_animationComponents.Length == 0)
            Log.Warning("Couldnt find any animation components in children!", this);
        if (_particleSystems.Length == 0)
            Log.Warning("Couldnt find any particle systems in children!", this);
    }

    protected override void OnCreated()
    {
        foreach (var animation in _animationComponents)
            animation.Play();
        foreach (var particles in _particleSystems)
            particles.Play();
    }
}

/// <summary>Keeps some axes of its place and turn as they were, or at 0, whatever it hangs on.</summary>
public sealed class LockTransform : Component
{
    [Authored] private bool _zeroLockedPositionFields;
    [Authored] private bool _lockTranslateX;
    [Authored] private bool _lockTranslateY;
    [Authored] private bool _lockTranslateZ;
    [Authored] private bool _zeroLockedRotationFields;
    [Authored] private bool _lockRotateX;
    [Authored] private bool _lockRotateY;
    [Authored] private bool _lockRotateZ;

    private Vector3 _initialPosition, _initialRotation;

    /// <summary>
    /// World values, so a locked axis stays put even when the parent moves or turns.
    /// </summary>
    protected override void OnCreated() => (_initialPosition, _initialRotation) = (Transform.Position, Transform.WorldAngles);

    protected override void OnLateFrame()
    {
        var (position, rotation) = (Transform.Position, Transform.WorldAngles);
        // With only Y locked at 1, a position of (3, 5, 2) becomes (3, 1, 2); if locked fields are
        // zeroed it becomes (3, 0, 2).
        var wanted = Lock(position, _zeroLockedPositionFields ? default : _initialPosition, _lockTranslateX, _lockTranslateY, _lockTranslateZ);
        // Differences under a hundredth of a millimetre are left alone, which spares needless
        // writes to the transform.
        if (Vector3.DistanceSquared(wanted, position) > 1e-10f)
            Transform.Position = wanted;
        wanted = Lock(rotation, _zeroLockedRotationFields ? default : _initialRotation, _lockRotateX, _lockRotateY, _lockRotateZ);
        if (Vector3.DistanceSquared(wanted, rotation) > 1e-10f)
            Transform.WorldAngles = wanted;

        static Vector3 Lock(Vector3 now, Vector3 locked, bool x, bool y, bool z) => new(x ? locked.X : now.X, y ? locked.Y : now.Y, z ? locked.Z : now.Z);
    }
}

/// <summary>A puff when the player walks in: leaves, dust, confetti.</summary>
public sealed class ParticlePlayOnTrigger : Component, ITriggerHandler
{
    [Authored] private ParticleSystem? _particles;
    [Authored] private float _cooldown = 0.4f;

    /// <summary>
    /// Infinitely long ago, so the first entry never falls within the cooldown.
    /// </summary>
    private double _lastPlayed = double.NegativeInfinity;

    void ITriggerHandler.OnTriggerEnter(Collider other)
    {
        if (other.Entity.Tag != "Player" || !Alive(_particles) || Time.Now - _lastPlayed <= _cooldown)
            return;
        // OnCreated switched emission off, so it has to be on again before playing.
        _particles.Emitting = true;
        _particles.Play();
        _lastPlayed = Time.Now;
        Tweens.After(_particles.Duration, DisableParticles, this);
    }

    protected override void OnCreated() => _particles?.Emitting = false;

    private void DisableParticles() => _particles?.Emitting = false;
}
