namespace Vorn.Project;

/// <summary>Lies in the world and gives an ability to who touches it, also to who has it already.</summary>
public sealed class PowerupPickup : PickupBase
{
    [Authored] private AbilityConfig _ability = null!;
    [Authored] private float _duration = 5;

    protected override bool TryPickup(PawnController pawn)
    {
        pawn.Abilities.AddAbility(_ability, _duration);
        return true;
    }
}
