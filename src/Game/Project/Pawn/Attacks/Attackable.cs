/*
 * Reports a hit to the wired hook and hands it on to the health component, which does the
 * counting; without one, the hook is the only effect.
 */
namespace Vorn.Project;

/// <summary>A target that designers place.</summary>
public sealed class Attackable : Component, IAttackable
{
    [Authored] private AttackInfo.CharacterType _characterType = AttackInfo.CharacterType.Object;
    [Authored] private AttackableHealth? _attackableHealthOrNull;
    [Authored] public Hook OnAttacked = new();

    [Authored] public bool CanBeJumpAttacked { get; set; } = true;
    public AttackInfo.CharacterType CharacterType => _characterType;

    public void Attack(AttackInfo info)
    {
        // Raised before the health is lowered, so listeners still find the old hit points.
        OnAttacked.Raise();
        _attackableHealthOrNull?.Attack(info);
    }

    public void CounterAttack(AttackInfo info) => throw new NotImplementedException($"{Name} does not hit back.");

    // Where the pawn's swings look for targets.
    protected override void OnEnabled() => Entity.Layer = GameLayers.Attackable;
}
