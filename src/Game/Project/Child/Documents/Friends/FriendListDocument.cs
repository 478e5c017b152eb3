/*
 * Describes a child's friend list as it is stored, with friends and unseen news both keyed by the
 * other child's guid. The news lives in FriendsNotification as enum values, and
 * FriendsNotificationSerialized converts it to and from numbers on saving and loading.
 */
using System.Text;
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

public enum FriendState
{
    Friends = 0,
    /// <summary>This child has asked the other one.</summary>
    FriendRequestSent = 1,
    FriendRequestReceived = 2,
}

/// <summary>
/// These numbers are what gets stored, so a value must keep its number and new ones need a free
/// one.
/// </summary>
public enum FriendNotificationState { Friends = 0, FriendRequestSent = 1, FriendRequestReceived = 2, FriendBlocked = 3, FriendUnBlocked = 4 }

/// <summary>The other children that a child knows, and what it hasn't seen yet. Only the service's functions change it.</summary>
public sealed class FriendListDocument
{
    public const int kCurrentVersion = 1;

    /// <summary>By the other child's guid.</summary>
    public Dictionary<string, Friend> Friends { get; set; } = [];

    [FilledFrom(null)]
    public Dictionary<string, FriendNotificationState> FriendsNotification { get; set; } = [];

    /// <summary>The stored form of <see cref="FriendsNotification"/>.</summary>
    [FilledFrom(nameof(FriendsNotification))]
    public Dictionary<string, int> FriendsNotificationSerialized
    {
        // A fresh copy at every read; adding to it doesn't reach FriendsNotification.
        get => FriendsNotification.ToDictionary(state => state.Key, state => (int)state.Value);
        set
        {
            // Emptied and refilled rather than replaced, so whoever holds the dictionary sees the
            // new content, and news missing from the stored form disappears.
            FriendsNotification.Clear();
            // The cast accepts any number, so one without a name in the enum passes without an
            // error.
            foreach (var (id, state) in value)
                FriendsNotification.Add(id, (FriendNotificationState)state);
        }
    }

    public override string ToString()
    {
        // Guards against a list that was set to null, and leaves out the news in that case.
        if (Friends == null)
            return "Friends: ";
        var text = new StringBuilder("Friends:\n");
        foreach (var (id, friend) in Friends)
            text.Append($"{id}. {friend}\n");
        text.Append("\nFriendsNotification:\n");
        foreach (var (id, state) in FriendsNotification)
            text.Append($"{id}. {state}\n");
        return text.ToString();
    }
}

public sealed class Friend
{
    public Friend() { }

    public Friend(string gamerTag, bool favorited, FriendState friendState, bool blocked) =>
        (GamerTag, Favorited, FriendState, Blocked) = (gamerTag, favorited, friendState, blocked);

    public string? GamerTag { get; set; }
    public bool Favorited { get; set; }
    public FriendState FriendState { get; set; }
    public bool Blocked { get; set; }

    /// <summary>
    /// Blocked isn't part of the text, so a blocked friend looks like any other in it.
    /// </summary>
    public override string ToString() => $"GamerTag: {GamerTag}, Favorited: {Favorited}, FriendState: {FriendState}";
}
