namespace Vorn.Project;

/// <summary>One hit on one victim.</summary>
public sealed class AttackInfo
{
    /// <summary>What an attacker has touched.</summary>
    public enum CharacterType { None, Goon, Pawn, Object, StreetCleaner }

    private const float KnockBackAngle = 15;

    /// <summary>None for hazards, falls and thrown things.</summary>
    public IAttackable? Attacker;
    public required IAttackable Victim;
    public Vector3 Point;
    public bool InterruptsThroughInvulnerability;
    public bool DamagesThroughInvulnerability;
    public bool InstantKill;

    /// <summary>A change of speed in metres a second, whatever the victim weighs.</summary>
    public Vector3 ForceToApply;
    public int DamageOfAttack;
    public bool AllowCounterAttacks;
    public bool CausesStumble = true;
    public bool IsJumpAttack;

    /// <summary>The level part of a direction, tilted upwards; none for a direction that only goes up or down.</summary>
    public static Vector3 KnockBackVector(Vector3 direction, float upwards = KnockBackAngle)
    {
        var flat = direction.Flat().Unit();
        var (sine, cosine) = MathF.SinCos(upwards * MathF.PI / 180);
        return flat == default ? default : flat * cosine + Vector3.UnitY * sine;
    }

    /// <summary>How fast a body runs into what it touches; a graze along a wall is none.</summary>
    public static float ApproachSpeed(Vector3 normal, Vector3 velocity) =>
        -Vector3.Dot(normal.Flat().Unit(), velocity.Flat().Unit()) * velocity.Length();
}
