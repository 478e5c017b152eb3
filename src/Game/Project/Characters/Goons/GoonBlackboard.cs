using Vorn.Project.TriggerSystem;

namespace Vorn.Project.AI.BehaviourTree;

/// <summary>What one goon knows: its senses, collisions and wounds write, its tree reads.</summary>
public sealed class GoonBlackboard
{
    /// <summary>No ground near.</summary>
    public const uint NoArea = 100000;

    [Authored] private int _maximumHitPoints = 1;

    private bool wasDeadLastCheck;

    public event Action? OnDeath;

    public bool RagdollEnabled { get; set; }

    /// <summary>The fallen doll lies on the ground.</summary>
    public bool RagdollIsStill { get; set; }

    /// <summary>0 while it does not scrape the ground.</summary>
    public double BuildupStartTime { get; set; }
    public bool CollidedWithEnvironment { get; set; }
    public bool CollidedWithPawn { get; set; }
    public bool CollidedWithGoon { get; set; }
    public bool ProximityTriggered { get; set; }
    public TriggerEventSignal ProximityTriggerEventSignal { get; set; }
    public IAttackable? ProximityAttackTarget { get; set; }
    public Vector3 Home { get; set; }
    public uint HomeArea { get; set; }
    public bool InPatrolMode { get; set; }
    public Vector3 LastKnownPositionOfPawn { get; set; }

    /// <summary>In which frame it looked for the pawn last.</summary>
    public long SightFrame { get; set; } = -1;
    public bool SeesPawn { get; set; }

    /// <summary>In the middle of a charge: what it touches, it hits.</summary>
    public bool AttackIsValid { get; set; }
    public bool AttackHit { get; set; }
    public IAttackable? LastAttackedCharacter { get; set; }
    public GoonCollision? LastCollision { get; set; }
    public bool WasAttacked { get; set; }
    public AttackInfo? AttackInfo { get; set; }
    public int DamageSuffered { get; set; }
    public bool WasOnBack { get; set; }
    public bool AttackSequenceLocked { get; set; }

    /// <summary>When it was first found dead.</summary>
    public double DeathTime { get; private set; }
    public bool ShouldBeKilledImmediately { get; private set; }

    /// <summary>In combat: as long as one goon is, no wall can be used.</summary>
    public bool CanInterruptWordGames { get; set; }
    public bool AttackIsForced { get; set; }
    public ToggleAttackIsForced.ForcedAttackType ForcedAttackType { get; set; }

    public int MaximumHitPoints => _maximumHitPoints;
    public bool IsInvulnerable => IsDead;
    public bool IsVulnerable => !IsDead;

    public bool IsDead
    {
        get
        {
            var isDead = _maximumHitPoints - DamageSuffered <= 0;
            if (isDead && !wasDeadLastCheck)
                DeathTime = Time.Now;
            return wasDeadLastCheck = isDead;
        }
    }

    /// <summary>Lost for the game: fallen into water, or stuck where nobody gets up.</summary>
    public void KillImmediately() => (ShouldBeKilledImmediately, DamageSuffered) = (true, _maximumHitPoints);

    /// <summary>Its tree may attack now, whomever it senses.</summary>
    public void ForceAttack()
    {
        Engine.Log.Warning("Attack forced by graffiti object");
        (ForcedAttackType, AttackIsForced, AttackSequenceLocked) = (ToggleAttackIsForced.ForcedAttackType.Default, true, false);
    }

    public void InvokeOnDeath() => OnDeath?.Invoke();
}

/// <summary>What is kept of a contact: whom it was with, and where.</summary>
public sealed record GoonCollision(Collider Other, Vector3? Point);
