/*
 * Describes a single change in the friend notifications and filters them down to those worth a
 * badge.
 */
namespace Vorn.Project.Storage;

public enum FriendNotificationEventType { Added = 0, Updated = 1, Removed = 2 }

/// <summary>
/// UserId is the key of the entry; for Removed, the state is the last one known.
/// </summary>
public readonly record struct FriendNotificationEvent(
    FriendNotificationEventType FriendNotificationEventType, string UserId, FriendNotificationState FriendNotificationState)
{
    public override string ToString() =>
        $"FriendNotificationEventType: {FriendNotificationEventType}, UserId: {UserId}, FriendNotificationState: {FriendNotificationState}";
}

/// <summary>The news that the friends view shows as badges.</summary>
public readonly struct FriendNotificationUIWrapper(
    Dictionary<string, FriendNotificationState> notifications, IReadOnlySet<FriendNotificationState> shownStates)
{
    /// <summary>
    /// Null in a default wrapper, because default skips this initializer; HasFriendViewNotification
    /// then answers false.
    /// </summary>
    public readonly Dictionary<string, FriendNotificationState>? FriendsViewNotifications =
        notifications.Where(notification => shownStates.Contains(notification.Value)).ToDictionary();

    public bool HasFriendViewNotification => FriendsViewNotifications is { Count: > 0 };
}
