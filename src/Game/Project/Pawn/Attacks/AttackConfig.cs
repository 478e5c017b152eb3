namespace Vorn.Project;

/// <summary>How a hazard of the world hits.</summary>
public sealed class AttackConfig : Asset
{
    [Authored] public int DamageOfAttack = 1;
    [Authored] public bool InstantKill;
    [Authored] public bool AttackInterruptsEnemyAttack;
    [Authored] public bool AttackDamagesThroughInvulnerability;

    /// <summary>The length of the push.</summary>
    [Authored] public float Force = 10;
}
