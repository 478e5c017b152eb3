using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Where the progress document keeps each kind of item.</summary>
internal static class ProgressLists
{
    /// <summary>None for what is not gear.</summary>
    public static List<string>? OwnedGear(this ProfileStateDocument document, ItemType type) => type switch
    {
        ItemType.Hat => document.OwnedHats,
        ItemType.Outfit => document.OwnedOutfits,
        ItemType.Backpack => document.OwnedBackpacks,
        ItemType.Shoe => document.OwnedShoes,
        ItemType.Vehicle => document.OwnedVehicles,
        _ => null,
    };

    /// <summary>The items of that kind that the child hasn't looked at yet.</summary>
    public static List<string>? Badges(this ProfileStateDocument document, ItemType type) => type switch
    {
        ItemType.Area => document.Notification.Areas,
        ItemType.Character => document.Notification.Characters,
        ItemType.Hat => document.Notification.Hats,
        ItemType.Outfit => document.Notification.Outfits,
        ItemType.Backpack => document.Notification.Backpacks,
        ItemType.Shoe => document.Notification.Shoes,
        ItemType.Vehicle => document.Notification.Vehicles,
        ItemType.Food => document.Notification.Foods,
        _ => null,
    };
}
