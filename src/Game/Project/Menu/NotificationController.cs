/*
 * Answers whether something new waits, from two sources: the profile's lists of item ids and the
 * storage of friend notifications. Nothing is copied here, so each answer reflects the sources at
 * that moment. Added items only set a flag, which RaiseQueuedEvents turns into a single event;
 * consuming item news raises that event at once. Friend data has an event of its own, passed on
 * from the storage.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Says where something new waits, an item or a friend, and forgets it once the child has looked.</summary>
public sealed class NotificationController
{
    private readonly ProfileController _profileController;
    private readonly GameConfig _gameConfig;
    private readonly FriendListStorage _friendListStorage;
    private bool _mainMenuNotificationQueued;

    public NotificationController(ProfileController profileController, GameConfig gameConfig, FriendListStorage friendListStorage)
    {
        (_profileController, _gameConfig, _friendListStorage) = (profileController, gameConfig, friendListStorage);
        profileController.OnItemAdded += _ => _mainMenuNotificationQueued = true;
    }

    /// <summary>With whether there is anything new at all.</summary>
    public event Action<bool>? OnMainMenuNoticationChanged;

    /// <summary>
    /// Subscribers are handed straight to the storage, so they must be removed with the same
    /// delegate, and they outlive this object if they aren't.
    /// </summary>
    public event Action? OnFriendViewNotificationDataUpdate
    {
        add => _friendListStorage.OnFriendViewNotificationDataUpdate += value;
        remove => _friendListStorage.OnFriendViewNotificationDataUpdate -= value;
    }

    public bool HasMainMenuNotification => HasAnyInventoryNotification || HasFriendNotification;
    public bool HasAnyInventoryNotification => Badges.HasAnyInventoryNotification;
    /// <summary>
    /// Constant, so the navigation bar keeps the CityBook badge off.
    /// </summary>
    public bool HasCityBookNotification => false;
    public bool HasAreaUnlockNotification => Badges.HasAnyAreaUnlockNotification;

    /// <summary>Who has no name for friends can't have any.</summary>
    public bool HasFriendNotification => !_profileController.IsGamerTagAnonymous && _friendListStorage.FriendNotificationUIWrapper.HasFriendViewNotification;

    private NotificationProfileController Badges => _profileController.Notification;

    /// <summary>
    /// Views without a source of news answer false, so listing one in AutoNavigateViewPriotization
    /// has no effect.
    /// </summary>
    public bool HasNotificationForMenuView(MenuView view) => view switch
    {
        MenuView.Friends => HasFriendNotification,
        MenuView.Inventory => HasAnyInventoryNotification,
        _ => false,
    };

    /// <summary>
    /// HasFriendNotification has to be asked first: it stands guard before the dictionary, which is
    /// taken as not null.
    /// </summary>
    public bool HasNotificationForFriend(string friendProfileId) =>
        HasFriendNotification && _friendListStorage.FriendNotificationUIWrapper.FriendsViewNotifications!.ContainsKey(friendProfileId);

    /// <summary>
    /// Answers for the six listed types, each of which has a list in BadgesOf, so the result there
    /// can't be null. Others, Area and Character among them, get two warnings and false.
    /// </summary>
    public bool HasAnyNotificationForItemType(ItemType type)
    {
        if (type is ItemType.Hat or ItemType.Outfit or ItemType.Backpack or ItemType.Vehicle or ItemType.Food or ItemType.Shoe)
            return BadgesOf(type)!.Count > 0;
        Log.Warning($"NotificationController has no implementation for type: {type}");
        Log.Warning("NotificationController got a request for notifications for unspecified type");
        return false;
    }

    /// <summary>News that this character could wear.</summary>
    public bool HasAnyItemTypeNotificationForItemFittingCharacter(ItemType type, CharacterConfig character)
    {
        if (!HasAnyNotificationForItemType(type))
            return false;
        var gear = _gameConfig.GearConfig;
        switch (type)
        {
            case ItemType.Hat: return Fits(gear.GetHatConfigOrNull);
            case ItemType.Outfit: return Fits(gear.GetOutfitConfigOrNull);
            case ItemType.Backpack: return Fits(gear.GetBackpackConfigOrNull);
            case ItemType.Vehicle: return Fits(gear.GetVehicleConfigOrNull);
            case ItemType.Shoe: return Fits(gear.GetShoeConfigOrNull);
            // Food ends up here when it has news: it passes the check above but has no gear config
            // to compare.
            default:
                Log.Warning($"NotificationController has no implementation for type: {type}");
                return false;
        }

        // Looks up each new id as gear of the given type. An id without a config gives null, which
        // isn't true, and so doesn't count.
        bool Fits<TModel>(Func<string, GearItemConfigBase<TModel>?> find) where TModel : class =>
            BadgesOf(type)!.Any(id => find(id)?.GearRestrictions.DoesFitCharacter(character) == true);
    }

    public bool HasNotificationForItem(ItemType type, string itemId)
    {
        // Here Area and Character are answered too, since any type with a list will do. A type
        // without one gives false, and the first warning is kept for values the enum declares.
        if (BadgesOf(type) is { } badges)
            return badges.Contains(itemId);
        if (Enum.IsDefined(type))
            Log.Warning($"NotificationController has no implementation for type: {type}");
        Log.Warning("NotificationController got a request for notifications for unspecified type");
        return false;
    }

    /// <summary>
    /// Without news for the item nothing changes and no event is raised, so it can be called on
    /// every look at an item.
    /// </summary>
    public void ConsumeNotificationForItem(ItemType type, string itemId)
    {
        if (!HasNotificationForItem(type, itemId))
            return;
        Badges.ConsumeNotification(type, itemId);
        FireOnMainMenuNotificationChangedEvent();
    }

    public void ConsumeNotificationsForItemType(ItemType type)
    {
        // Food and Area are left untouched by this bulk call; they can still be consumed one item
        // at a time. The pattern turns away both a missing list and an empty one.
        if (type is ItemType.Food or ItemType.Area || BadgesOf(type) is not { Count: > 0 })
            return;
        Badges.ConsumeNotificationsForItemType(type);
        FireOnMainMenuNotificationChangedEvent();
    }

    /// <summary>
    /// Only acknowledges in the storage, without waiting for the result. The main menu event isn't
    /// raised here.
    /// </summary>
    public void TryConsumeFriendNotification(string friendProfileId)
    {
        if (HasNotificationForFriend(friendProfileId))
            _friendListStorage.AckNotificationFireAndForget(friendProfileId);
    }

    public void FireOnMainMenuNotificationChangedEvent() => OnMainMenuNoticationChanged?.Invoke(HasMainMenuNotification);

    /// <summary>Once a frame: however many items have come, they are told once.</summary>
    public void RaiseQueuedEvents()
    {
        if (!_mainMenuNotificationQueued)
            return;
        // Cleared before the event goes out: an item added by one of the listeners sets it again
        // and is told at the next call, instead of being lost.
        _mainMenuNotificationQueued = false;
        FireOnMainMenuNotificationChangedEvent();
    }

    /// <summary>
    /// Null means that the type has no list at all, unlike an empty list, which means no news. A
    /// new item type needs its line here before HasNotificationForItem can find it.
    /// </summary>
    private IReadOnlyList<string>? BadgesOf(ItemType type) => type switch
    {
        ItemType.Hat => Badges.HatNotificationIds,
        ItemType.Outfit => Badges.OutfitNotificationIds,
        ItemType.Backpack => Badges.BackpackNotificationIds,
        ItemType.Vehicle => Badges.VehicleNotificationIds,
        ItemType.Food => Badges.FoodNotificationIds,
        ItemType.Area => Badges.AreaNotificationIds,
        ItemType.Shoe => Badges.ShoesNotificationIds,
        ItemType.Character => Badges.CharacterNotificationIds,
        _ => null,
    };
}
