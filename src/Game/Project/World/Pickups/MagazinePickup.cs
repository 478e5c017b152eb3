namespace Vorn.Project;

/// <summary>A page to find, with what the HUD says about it.</summary>
public sealed class MagazinePickup : PickupBase
{
    [Authored] public Sprite? Icon;
    [Authored] public string PickupText = "";

    protected override bool TryPickup(PawnController pawn) => pawn.TryPickupMagazine?.Invoke(this) == true;
}
