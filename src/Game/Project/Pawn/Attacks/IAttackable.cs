namespace Vorn.Project;

/// <summary>Whatever can be hit: the pawn, goons, street cleaners, bombs, crates.</summary>
public interface IAttackable
{
    /// <summary>A jump on its head counts as a hit.</summary>
    bool CanBeJumpAttacked { get; set; }
    Transform Transform { get; }
    AttackInfo.CharacterType CharacterType { get; }

    /// <summary>The receiver may keep the record.</summary>
    void Attack(AttackInfo info);

    void CounterAttack(AttackInfo info) { }
}
