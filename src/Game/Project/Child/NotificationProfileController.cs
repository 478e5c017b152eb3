/*
 * Shows which items carry a badge, by kind, and takes badges away once the child has looked. The
 * lists belong to the loaded progress document, so they follow the child that is loaded and
 * nothing is cached here. Badges are only read and removed in this class, and storage isn't asked
 * to save.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Badges on items that the child has got and not looked at yet.</summary>
public sealed class NotificationProfileController(IProfileStorage<ProfileStateDocument> storage)
{
    private ProfileStateDocument Document => storage.Value!;
    private NotificationState Badges => Document.Notification;

    public IReadOnlyList<string> HatNotificationIds => Badges.Hats;
    public IReadOnlyList<string> OutfitNotificationIds => Badges.Outfits;
    public IReadOnlyList<string> BackpackNotificationIds => Badges.Backpacks;
    public IReadOnlyList<string> ShoesNotificationIds => Badges.Shoes;
    public IReadOnlyList<string> VehicleNotificationIds => Badges.Vehicles;
    public IReadOnlyList<string> CharacterNotificationIds => Badges.Characters;
    public IReadOnlyList<string> FoodNotificationIds => Badges.Foods;
    public IReadOnlyList<string> AreaNotificationIds => Badges.Areas;

    public bool HasAnyHatNotification => Badges.Hats.Count > 0;
    public bool HasAnyOutfitNotification => Badges.Outfits.Count > 0;
    public bool HasAnyBackpackNotification => Badges.Backpacks.Count > 0;
    public bool HasAnyShoesnotification => Badges.Shoes.Count > 0;
    public bool HasAnyVehicleNotification => Badges.Vehicles.Count > 0;
    public bool HasAnyCharacterNotification => Badges.Characters.Count > 0;
    public bool HasAnyFoodNotification => Badges.Foods.Count > 0;
    public bool HasAnyAreaUnlockNotification => Badges.Areas.Count > 0;

    /// <summary>
    /// Food and areas are left out, so a badge on either doesn't light up the inventory.
    /// </summary>
    public bool HasAnyInventoryNotification =>
        HasAnyHatNotification || HasAnyOutfitNotification || HasAnyBackpackNotification || HasAnyShoesnotification || HasAnyVehicleNotification || HasAnyCharacterNotification;

    /// <summary>Areas keep theirs until the child goes there.</summary>
    public void ConsumeNotificationsForItemType(ItemType type)
    {
        // A type that has no badge list is passed over silently here, unlike in
        // ConsumeNotification.
        if (type != ItemType.Area)
            Document.Badges(type)?.Clear();
    }

    public void ConsumeNotification(ItemType type, string id)
    {
        // Areas are accepted here, which makes this the way to clear a single area's badge. An id
        // without a badge changes nothing; only a type without a list is warned about.
        if (Document.Badges(type) is { } badges)
            badges.Remove(id);
        else
            Log.Warning("NotificationProfileController got request to consume notification for unhandled type.");
    }
}
