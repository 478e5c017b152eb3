/*
 * Wraps one child's friend list document, in which "Friends" maps the ids of other children to
 * entries and "FriendsNotification" maps ids to unseen news. The methods alter the JSON object in
 * memory, and the row isn't written until Save is called. Rules about who may do what are left to
 * the caller.
 */
using System.Text.Json.Nodes;

namespace Vorn.Services;

/// <summary>
/// The documents store these as numbers, so renumbering them would change what stored lists mean.
/// </summary>
internal enum FriendState { Friends = 0, RequestSent = 1, RequestReceived = 2 }

/// <summary>One child's stored list of other children, and what it hasn't seen yet.</summary>
internal sealed class FriendList
{
    private readonly DocumentChanges _changes;
    private readonly DocumentPath _path;
    private readonly JsonObject _fields;

    /// <summary>Begins an empty list when the child has none.</summary>
    public FriendList(DocumentChanges changes, string child)
    {
        _changes = changes;
        _path = new(Collections.FriendLists, child);
        _fields = changes.Get(_path) ?? new() { ["Friends"] = new JsonObject(), ["FriendsNotification"] = new JsonObject() };
    }

    private JsonObject Friends => _fields["Friends"]!.AsObject();
    private JsonObject Notifications => _fields["FriendsNotification"]!.AsObject();

    public void Save() => _changes.Set(_path, _fields);

    public bool Knows(string other) => Friends.ContainsKey(other);

    /// <summary>
    /// Without an entry the cast gives null, which equals no state, not even Friends with its 0.
    /// </summary>
    public bool Is(string other, FriendState state) => (int?)Friends[other]?["FriendState"] == (int)state;

    public bool HasBlocked(string other) => (bool?)Friends[other]?["Blocked"] ?? false;

    /// <summary>
    /// The old entry is read before it is replaced, so Favorited and Blocked outlast a change of
    /// state.
    /// </summary>
    public void Set(Child other, FriendState state) => Friends[other.Guid] = new JsonObject
    {
        ["GamerTag"] = other.GamerTag,
        ["Favorited"] = (bool?)Friends[other.Guid]?["Favorited"] ?? false,
        ["FriendState"] = (int)state,
        ["Blocked"] = HasBlocked(other.Guid),
    };

    /// <summary>
    /// The entry has to exist; SetBlocked makes sure of that with Knows.
    /// </summary>
    public void Block(string other, bool blocked) => Friends[other]!["Blocked"] = blocked;

    public void Remove(string other)
    {
        Friends.Remove(other);
        Seen(other);
    }

    public void Notify(string other, FriendState news) => Notifications[other] = (int)news;

    public void Seen(string other) => Notifications.Remove(other);

    /// <summary>A child that is gone leaves every list.</summary>
    public static void ForgetEverywhere(DocumentChanges changes, string child)
    {
        // Ids returns a finished list, so saving inside the loop doesn't disturb it. Lists without
        // the child aren't written, and their listeners hear nothing.
        foreach (var list in changes.Ids(Collections.FriendLists).Select(id => new FriendList(changes, id)).Where(list => list.Knows(child)))
        {
            list.Remove(child);
            list.Save();
        }
    }
}
