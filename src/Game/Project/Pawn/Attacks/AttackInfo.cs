namespace Vorn.Project;

/// <summary>Anything that can be hit.</summary>
public interface IAttackable
{
    Transform Transform { get; }
    AttackInfo.CharacterType CharacterType { get; }
    void Attack(AttackInfo attack);
}

/// <summary>One hit on one victim.</summary>
public sealed class AttackInfo
{
    public enum CharacterType { None, Goon, Pawn, Object, StreetCleaner }

    public IAttackable? Attacker;
    public required IAttackable Victim;
    public Vector3 Point;

    /// <summary>A change of speed in metres a second.</summary>
    public Vector3 ForceToApply;
    public int DamageOfAttack = 1;
    public bool CausesStumble = true;
    public bool IsJumpAttack;
}
