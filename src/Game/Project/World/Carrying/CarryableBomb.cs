/*
 * Runs a throwable bomb as a state machine on top of CarryableObject. A throw or a blow arms it;
 * OnLateFrame then lights the fuse, blinks, calls Explode when the time is up and raises
 * OnExploded once the shockwave time has passed as well. Explode also takes the place of a
 * respawn, and further calls do nothing until the bomb is used anew. ResetBomb puts timers,
 * blinking, joint and state back together, and must run between two uses.
 */
namespace Vorn.Project;

/// <summary>
/// A bomb of soot and stars. Thrown it sticks, blinks faster and faster, and throws everything that stands near. It hurts nobody.
/// </summary>
public sealed class CarryableBomb : Component, IAttackable, IContactHandler
{
    public enum BombState { Idle, Armed, Fused, Exploding, Exploded }

    private const float KnockUpwards = 15;

    /// <summary>Blinks a second. More than three can make children ill.</summary>
    private const float SlowestBlink = 0.5f, FastestBlink = 3;

    [Authored] private CarryableObject _carryableObject = null!;
    [Authored] private Collider _collider = null!;
    [Authored] private Body _rigidbody = null!;
    [Authored] private MeshRenderer _bombMeshRenderer = null!;
    [Authored] private Color _blinkColor = new(1, 0, 0);

    /// <summary>How fast it blinks, 0 to 1, over the fuse.</summary>
    [Authored] private Curve _blinkRamp = Curve.Linear((0, 0), (1, 1));
    [Authored] private LayerMask _attackableMask = LayerMask.All;
    [Authored] private LayerMask _stickinessMask = LayerMask.Default;
    [Authored] private FragmentExplosion? _fragmentExplosion;
    [Authored] private float _fuseDuration = 3;
    [Authored] private float _attackedFuseDuration = 0.5f;
    [Authored] private float _shockwaveDuration = 1.5f;
    [Authored] private float _explosionRadius = 3.5f;
    [Authored] private float _explosiveForce = 5;
    [Authored] public Hook OnFuseLit = new();
    [Authored] public Hook OnExplosion = new();

    /// <summary>
    /// Reused for each blast: at most 64 colliders fit, and entries from the returned count onwards
    /// are left over from before.
    /// </summary>
    private readonly Collider[] _near = new Collider[64];
    private DurationTimer _fuseTimer = null!;
    private DurationTimer _shockwaveTimer = null!;
    private Color _originalColor;
    private FixedJoint? _fixedJoint;
    private bool _stickinessActive;
    private float _blink;
    private BombState _state;

    /// <summary>When the dust has settled.</summary>
    public event Action<CarryableBomb>? OnExploded;

    public CarryableObject CarryableObject => _carryableObject;
    public BombState State => _state;
    public bool CanBeJumpAttacked { get; set; }
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.None;

    /// <summary>A blow lights it, unless somebody holds it or it burns already.</summary>
    public void Attack(AttackInfo info)
    {
        if (info.Attacker == this || _state != BombState.Idle || _carryableObject.State is CarryableState.Hidden or CarryableState.PickUp or CarryableState.Carried)
            return;
        // A blow shortens the fuse, a throw keeps what ResetBomb gave. With the defaults a struck
        // bomb burns 0.5 seconds and a thrown one 3.
        _fuseTimer.Reset(_attackedFuseDuration);
        _state = BombState.Armed;
    }

    /// <summary>
    /// Puts back what the bomb itself has changed. The carryable stays Hidden after a blast until a
    /// pick-up or a respawn shows it.
    /// </summary>
    public void ResetBomb()
    {
        _state = BombState.Idle;
        _fuseTimer.Reset(_fuseDuration);
        _shockwaveTimer.Reset(_shockwaveDuration);
        Unstick(freeBody: true);
        (_blink, _bombMeshRenderer.Material.Tint, _bombMeshRenderer.Material.Glow) = (0, _originalColor, 0);
    }

    public void ResetFragments() => _fragmentExplosion?.Reset();

    public void Explode()
    {
        if (_state is BombState.Exploding or BombState.Exploded)
            return;
        // Set before hooks and victims run, so that a call to Explode from one of them ends at the
        // check above.
        _state = BombState.Exploding;
        // Otherwise the child would go on carrying what is not there any more.
        _carryableObject.LeaveHands();
        OnExplosion.Raise();
        var count = Physics.InSphere(Transform.Position, _explosionRadius, _near, _attackableMask);
        // The bomb's own collider is still on and may be among those found, hence the test against
        // this. Alive is asked just before use, since an earlier victim's reaction may have
        // removed a later collider.
        for (var i = 0; i < count; i++)
            if (Alive(_near[i]) && (_near[i].Entity.GetInChildren<IAttackable>() ?? _near[i].Entity.GetInParents<IAttackable>()) is { } victim && victim != this)
                Throw(victim, _near[i].Transform.Position);
        _collider.Enabled = false;
        _rigidbody.IsKinematic = true;
        // Hidden only after LeaveHands, which acts in the Carried state alone.
        _carryableObject.Hide();
    }

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (!_stickinessActive || !_stickinessMask.Contains(contact.Other.Entity.Layer))
            return;
        _stickinessActive = false;
        // On something with a body it hangs by a joint and rides along; on a wall or floor without
        // one it is held still as kinematic. Either way the collider stays off until Unstick.
        if (contact.Other.Body is { } other)
        {
            _fixedJoint ??= Entity.Add<FixedJoint>();
            (_fixedJoint.ConnectedBody, _fixedJoint.Enabled) = (other, true);
        }
        else
            _rigidbody.IsKinematic = true;
        _collider.Enabled = false;
    }

    /// <summary>At once: a rack wakes it and hands it out in the same moment.</summary>
    protected override void OnCreated()
    {
        // A throw that finds no room raises OnDiscarded instead, and so does not light the bomb.
        _carryableObject.OnThrown.Add(() => (_stickinessActive, _state) = (true, BombState.Armed));
        // CarryableObject has made the body kinematic just before this hook; freeing it here would
        // let it fall out of the hands.
        _carryableObject.OnPickedUp.Add(() => Unstick(freeBody: false));
        _carryableObject.OnHandleRespawn += Explode;
        (_fuseTimer, _shockwaveTimer) = (new(_fuseDuration), new(_shockwaveDuration));
        // Read before ResetBomb, which writes this tint back and also needs both timers.
        _originalColor = _bombMeshRenderer.Material.Tint;
        ResetBomb();
    }

    protected override void OnLateFrame()
    {
        // It waits with the goons: whoever reads a question or is in its room can't run away from it.
        if (NpcBehaviourBrain.Instance.IsPaused)
            return;
        // The hook is raised once for each arming, and the fuse begins to run in this same frame.
        if (_state == BombState.Armed)
        {
            OnFuseLit.Raise();
            _state = BombState.Fused;
        }
        if (_state == BombState.Fused)
        {
            Blink();
            _fuseTimer.UpdateTimer();
            if (_fuseTimer.HasElapsed)
                Explode();
        }
        if (_state != BombState.Exploding)
            return;
        _shockwaveTimer.UpdateTimer();
        if (!_shockwaveTimer.HasElapsed)
            return;
        // Set before the event, so that a listener may call ResetBomb without its Idle being
        // overwritten.
        _state = BombState.Exploded;
        OnExploded?.Invoke(this);
    }

    private void Blink()
    {
        // The phase is summed up frame by frame, so a change of speed makes no jump in the colour.
        // A ramp value of 0.5 gives 1.75 blinks a second; the clamp keeps an overshooting curve
        // below the fastest rate.
        _blink += Time.Delta * float.Lerp(SlowestBlink, FastestBlink, Math.Clamp(_blinkRamp.Evaluate(_fuseTimer.GetRatio()), 0, 1));
        // A triangle wave, one blink for each whole number: phase 0 gives 0, 0.25 gives 0.5, 0.5
        // gives 1, 0.75 gives 0.5 and 1 gives 0 again.
        var share = 1 - MathF.Abs(_blink * 2 % 2 - 1);
        _bombMeshRenderer.Material.Tint = Color.Lerp(_originalColor, _blinkColor, share);
        _bombMeshRenderer.Material.Glow = share * 0.8f;
    }

    private void Throw(IAttackable victim, Vector3 at)
    {
        var away = (at - Transform.Position).Unit();
        // Turning about this axis lifts the push by KnockUpwards degrees. Straight above or below
        // the bomb there is no such axis, and the push follows the line to the victim untilted.
        // Its strength is the same at any distance within the radius.
        var axis = Vector3.Cross(away, Vector3.UnitY).Unit();
        victim.Attack(new()
        {
            Attacker = this,
            Victim = victim,
            Point = Transform.Position,
            InterruptsThroughInvulnerability = true,
            DamagesThroughInvulnerability = true,
            InstantKill = true,
            DamageOfAttack = 3,
            ForceToApply = (axis == default ? away : Vector3.Transform(away, Quaternion.CreateFromAxisAngle(axis, KnockUpwards * MathF.PI / 180))) * _explosiveForce,
        });
    }

    private void Unstick(bool freeBody)
    {
        // The joint is switched off and kept for the next time it sticks; it is null until the
        // bomb has first stuck to a body.
        if (_fixedJoint != null)
            (_fixedJoint.Enabled, _fixedJoint.ConnectedBody) = (false, null);
        if (freeBody)
            _rigidbody.IsKinematic = false;
        (_collider.Enabled, _stickinessActive) = (true, false);
    }
}
