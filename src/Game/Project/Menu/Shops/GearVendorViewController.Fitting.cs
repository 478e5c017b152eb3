/*
 * Finds a character to model an item in the gear shop.
 * DetermineSuitableCharacterModelForShowingItem asks GetGearRestrictionsOrNull whom the item fits,
 * tries the candidates in order, and shows the first match wearing it. The profile is only read
 * here; PutOn uses the same restrictions to decide what is worn after a purchase.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Who tries on what, before the mirror.</summary>
public sealed partial class GearVendorViewController
{
    public static GearRestrictions? GetGearRestrictionsOrNull(ItemConfigBase item)
    {
        switch (item)
        {
            case HatConfig hat: return hat.GearRestrictions;
            case OutfitConfig outfit: return outfit.GearRestrictions;
            case BackpackConfig backpack: return backpack.GearRestrictions;
            case VehicleConfig vehicle: return vehicle.GearRestrictions;
            case ShoeConfig shoes: return shoes.GearRestrictions;
            // An item that is no gear is logged and gives null, on which the callers neither show
            // it nor put it on.
            default:
                Log.Error($"Unable to determine suitable character model for {item.PrettyName}, non gear type.");
                return null;
        }
    }

    /// <summary>The one who stands there, else a character of the child's, else whoever the thing was made for.</summary>
    public void DetermineSuitableCharacterModelForShowingItem(ItemConfigBase item)
    {
        if (GetGearRestrictionsOrNull(item) is not { } restrictions)
        {
            Log.Error($"Unable to get gear restrictions for item {item.ItemId}, cannot determine suitable character model.");
            return;
        }
        // Say the figure shown does not fit. The first owned character that fits is taken; if none
        // does, the first one the item is restricted to, in its default gear. With no such entry
        // the figure stays as it is.
        var figure = _pawnGraphicsController!;
        if (figure.CurrentCharacterConfig is { } shown && restrictions.DoesFitCharacter(shown))
        {
            Show(shown, profile.Character.GetGearSetForCharacter(shown));
            if (item.ItemType == ItemType.Backpack)
                figure.PawnGraphics!.IdleBackpack();
            else
                figure.PawnGraphics!.Idle();
        }
        else if (profile.Character.OwnedCharacters.Select(gameConfig.GetCharacterConfigOrNull).OfType<CharacterConfig>().FirstOrDefault(restrictions.DoesFitCharacter) is { } owned)
            Show(owned, profile.Character.GetGearSetForCharacter(owned));
        else if (restrictions.RestrictedToCharacters is [var made, ..])
            Show(made, made.DefaultGearSet);

        void Show(CharacterConfig character, GearSet gear) => figure.RefreshModel(character, gear.CloneWithItem(item));
    }
}
