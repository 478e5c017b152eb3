namespace Vorn.Project.Pawn;

public enum PawnAttackType
{
    HighVelocity,

    /// <summary>Landing on somebody.</summary>
    Jump,

    /// <summary>The brush.</summary>
    Interact,
}

/// <summary>One way of hitting while on foot or on wheels. Times in seconds, angles in degrees.</summary>
public sealed class PawnAttackConfig : Asset
{
    [Authored] public TransitMode Mode;
    [Authored] public PawnAttackType Type;
    [Authored] public int DamageOfAttack = 1;

    /// <summary>What the victim is pushed with, and how far upwards.</summary>
    [Authored] public float AttackForce;
    [Authored] public float UpwardsAngle = 15;
    [Authored] public bool AttackInterruptsEnemyAttack;
    [Authored] public bool AttackDamagesThroughInvulnerability;

    /// <summary>Otherwise only the one that the pawn looks at.</summary>
    [Authored] public bool HitsAllEnemies;

    /// <summary>So long before the end of a swing the next one may be asked for.</summary>
    [Authored] public float InputBufferTime = 0.2f;
    [Authored] public LayerMask AttackableMask;

    /// <summary>Nobody is hit through these.</summary>
    [Authored] public LayerMask ObstacleMask;
    [Authored] public List<PawnAttackAction> AttackSequence = [];

    /// <summary>Twice as fast at 2.</summary>
    [Authored] private float AttackSpeedModifier = 1;

    public float Speed => Math.Clamp(AttackSpeedModifier, 0.1f, 2);

    public AttackInfo AttackInfo(IAttackable victim, Vector3 victimPosition, Body attacker, Vector3 point, bool isJumpAttack = false) => new()
    {
        Attacker = attacker.Get<IAttackable>(),
        Victim = victim,
        Point = point,
        InterruptsThroughInvulnerability = AttackInterruptsEnemyAttack,
        DamagesThroughInvulnerability = AttackDamagesThroughInvulnerability,
        ForceToApply = Project.AttackInfo.KnockBackVector(victimPosition - attacker.Position, UpwardsAngle) * AttackForce,
        DamageOfAttack = DamageOfAttack,
        IsJumpAttack = isJumpAttack,
    };
}

/// <summary>One swing of a combo.</summary>
[AuthoredRecord]
public sealed class PawnAttackAction
{
    public float Range;
    public float Angle;

    /// <summary>Level is 0, downwards positive.</summary>
    public float UpperAngle = 45;
    public float LowerAngle = -45;

    /// <summary>Until the next swing may start, and from then on as long as it still continues the combo.</summary>
    public float Backswing;
    public float AttackWindow;
    public float SfxPitchModifier = 1;
    public Color VisualizerColor = Color.Red;
}
