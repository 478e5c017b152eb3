namespace Vorn.Project.Pawn;

/// <summary>The swings of one way of moving. Times in seconds, angles in degrees.</summary>
public sealed class PawnAttackConfig : Asset
{
    [Authored] public TransitMode Mode;
    [Authored] public int DamageOfAttack = 1;

    /// <summary>What the victim is pushed with, and how far upwards.</summary>
    [Authored] public float AttackForce;
    [Authored] public float UpwardsAngle = 15;

    /// <summary>Otherwise only the one that the pawn looks at.</summary>
    [Authored] public bool HitsAllEnemies;

    /// <summary>So long before the end of a swing the next one may be asked for.</summary>
    [Authored] public float InputBufferTime = 0.2f;
    [Authored] public LayerMask AttackableMask;
    [Authored] public List<PawnAttackAction> AttackSequence = [];

    public AttackInfo AttackInfo(IAttackable victim, Vector3 victimPosition, Vector3 attacker)
    {
        var away = (victimPosition - attacker).Flat().Unit();
        var push = Vector3.Transform(away, Quaternion.CreateFromAxisAngle(Vector3.Cross(away, Vector3.UnitY).Unit(), UpwardsAngle * MathF.PI / 180));
        return new() { Victim = victim, Point = victimPosition, ForceToApply = push * AttackForce, DamageOfAttack = DamageOfAttack };
    }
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
}
