namespace Vorn.Project.Pawn;

/// <summary>What a street cleaner's jet does to a child without an umbrella.</summary>
public sealed class PawnStreetCleanerInteractableConfig : Asset
{
    [Authored] public AbilityConfig? ZapDebuffAbility;
    [Authored] public float ZapDebuffDuration = 2;
}
