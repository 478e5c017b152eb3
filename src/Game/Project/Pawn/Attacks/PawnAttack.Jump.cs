/*
 * Decides when a touch from above counts as a hit. CheckAttacks runs CheckJumpAttack, which arms
 * the attack once the pawn no longer rises. The motor's collision event and the feet's trigger
 * then both ask AttackIsValid and, if it agrees, end in AttackResult, which disarms for both.
 */
namespace Vorn.Project.Pawn;

/// <summary>The best joke of all: who is landed on is flat for a moment, and the pawn bounces up from it.</summary>
public sealed partial class PawnAttack
{
    private const int FramesBetweenJumpAttacks = 2;

    /// <summary>Seconds off the ground. Stepping down from a kerb hits nobody.</summary>
    private const float LeastFall = 0.25f;
    private const float LevelEnough = 0.5f;

    private PawnAttackConfig? _activeJumpAttackConfig;
    private int _framesSinceLastJumpAttack = FramesBetweenJumpAttacks;
    private bool _jumpAttackReady, _jumpAttackExpended;
    private Vector3 _cachedPawnVelocity;

    /// <summary>The height of the head that was hit.</summary>
    public event Action<float>? OnJumpAttack;

    public PawnAttackConfig? ActiveJumpAttackConfig => _activeJumpAttackConfig;
    public bool JumpAttackedRecently => _framesSinceLastJumpAttack < FramesBetweenJumpAttacks;

    public void Grounded() => (_jumpAttackReady, _jumpAttackExpended) = (false, false);

    /// <summary>A jump attack can happen on the way down, once for each way up.</summary>
    private void CheckJumpAttack()
    {
        _cachedPawnVelocity = _pawnController.Motor.Velocity;
        if (_pawnController.Motor.Modifiers.Dazed)
        {
            Grounded();
            return;
        }
        // A pawn standing still does not rise either and is armed too; LeastFall keeps it from
        // hitting.
        var rises = _cachedPawnVelocity.Y > 0;
        if (_jumpAttackReady && rises)
            Grounded();
        else if (!_jumpAttackReady && !rises && !JumpAttackedRecently && _queuedAttack == null)
        {
            if (ConfigFor(PawnAttackType.Jump) is not { } config)
                return;
            (_activeJumpAttackConfig, _jumpAttackReady, _jumpAttackExpended) = (config, true, false);
        }
        // AttackResult sets this to 0, the next two checks bring it to 2, and the third may arm
        // again.
        _framesSinceLastJumpAttack++;
    }

    private void EvaluateCollisionAsAttack(IAttackable attackable, Vector3 point, Collider collider, float normalY)
    {
        var highest = point.Y < _pawnController.WorldPosition.Y ? _pawnController.WorldPosition : point;
        if (AttackIsValid(attackable, highest, collider, normalY))
            AttackResult(attackable, point, collider);
    }

    /// <summary>
    /// Runs on enter and on stay, so a touch refused at first can still count while it lasts.
    /// </summary>
    private void EvaluateJumpAttackCollision(Collider collider)
    {
        var feet = _pawnController.WorldPosition;
        if ((collider.Entity.GetInParents<IAttackable>() ?? collider.Entity.GetInChildren<IAttackable>()) is { } attackable
            && AttackIsValid(attackable, feet, collider, null))
            AttackResult(attackable, feet, collider);
    }

    public bool AttackIsValid(IAttackable attackable, Vector3 point, Collider collider, float? normalY)
    {
        var motor = _pawnController.Motor;
        if (!_jumpAttackReady || _jumpAttackExpended || JumpAttackedRecently || !attackable.CanBeJumpAttacked
            || motor.Modifiers.Dazed || _cachedPawnVelocity.Y > 0 || motor.TimeSinceGrounded < LeastFall)
            return false;
        // For a goon the slope of the touched surface does not matter.
        if (attackable is GoonAttackable goon)
            return !goon.IsDead;
        // Without a normal, the way from the nearest point of the bounds to the feet replaces it:
        // 0.3 above and 0.3 beside gives 0.71 and passes, 0.2 above and 0.4 beside gives 0.45 and
        // fails. No distance counts as straight above.
        var away = point - collider.Bounds.ClosestPoint(point);
        return (normalY ?? (away.Length() <= 1e-5f ? 1 : away.Unit().Y)) >= LevelEnough;
    }

    /// <summary>
    /// The attack is spent before anyone is told, so a further touch caused by the hit finds it
    /// used.
    /// </summary>
    private void AttackResult(IAttackable attackable, Vector3 point, Collider collider)
    {
        (_framesSinceLastJumpAttack, _jumpAttackReady, _jumpAttackExpended) = (0, false, true);
        OnJumpAttack?.Invoke(collider.Entity.GetInParents<GoonAttackable>()?.MaxY ?? collider.Bounds.Max.Y);
        attackable.Attack(_activeJumpAttackConfig!.AttackInfo(attackable, attackable.Transform.Position, _pawnController.Motor.Rigidbody, point, isJumpAttack: true));
    }
}
