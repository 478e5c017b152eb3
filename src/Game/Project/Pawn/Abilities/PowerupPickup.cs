namespace Vorn.Project;

/// <summary>Gives whoever collects it an ability for a while. It is always wanted, also when the same one runs already.</summary>
public sealed class PowerupPickup : PickupBase
{
    [Authored] private AbilityConfig _ability = new();
    [Authored] private float _duration = 5;

    public AbilityConfig Ability => _ability;
    public float Duration => Math.Max(0, _duration);

    protected override bool TryPickup(PawnController pawn)
    {
        pawn.NotifyPowerupPickup(this);
        return true;
    }
}
