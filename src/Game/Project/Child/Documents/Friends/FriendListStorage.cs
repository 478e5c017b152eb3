/*
 * Keeps the child's friend list in step with the cloud and reads other children's public profiles.
 * Load fetches the list, has it created when there is none, then attaches a listener. From there
 * each snapshot of an existing document replaces FriendListDocument, is compared with the list
 * before it and is announced through the events. The badges derive from that document and are
 * rebuilt when a notification entry differs. GetPublicProfilesOfFriends needs a loaded list; the
 * lookups by id or gamer tag don't.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>The child's friend list as it is right now, and the door to other children's public profiles.</summary>
public sealed partial class FriendListStorage(
    string documentPathPattern, string publicProfileCollection, CloudDocumentClient client, CloudAuthVornClient auth, CloudFunctions functions)
{
    /// <summary>
    /// The states that earn a badge; RebuildBadges filters out entries in other states.
    /// </summary>
    private readonly HashSet<FriendNotificationState> _uiFriendNotificationStates = [FriendNotificationState.FriendRequestReceived, FriendNotificationState.Friends];
    private bool _loading;
    private ListenerRegistration? _listenerRegistration;

    public event Action? OnFriendRequestSent;
    public event Action? OnFriendAccepted;
    public event Action? OnFriendViewNotificationDataUpdate;
    /// <summary>
    /// Raised by the listener only, after the document and its badges are up to date; Load returns
    /// the list instead.
    /// </summary>
    public event Action<FriendListDocument>? OnFriendListChanged;

    public FriendListDocument? FriendListDocument { get; private set; }
    public FriendNotificationUIWrapper FriendNotificationUIWrapper { get; private set; }

    public string DocumentPath => string.Format(documentPathPattern, auth.ProfileId);

    public async Task<FriendListDocument> Load(RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        if (_loading)
            Log.Error("Already loading document");
        _loading = true;
        try
        {
            Log.Info(DocumentPath);
            // One reference serves the read and the listener, so both stay with the same child
            // even if auth.ProfileId changes during the await.
            var document = client.Db.Document(DocumentPath);
            FriendListDocument = await LoadFriendData(document, false, requestBehaviour, ct);
            // One that a cancelled load has left behind would go on to write another child's list into this one.
            RemoveListener();
            // Attached after FriendListDocument is set: with nothing to compare against, the first
            // snapshot would report each entry as Added.
            _listenerRegistration = document.Listen(OnDocumentChanged);
            // Needed here because a snapshot equal to the loaded list yields no differences, and
            // so no rebuild.
            RebuildBadges();
            ct.ThrowIfCancellationRequested();
            return FriendListDocument;
        }
        finally
        {
            _loading = false;
        }
    }

    public void Unload()
    {
        RemoveListener();
        (FriendListDocument, FriendNotificationUIWrapper) = (null, default);
    }

    public void OnQuit() => RemoveListener();

    public Task<PublicProfileIdentityDocument?> LoadPublicProfile(string profileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        var document = client.Db.Document($"{publicProfileCollection}/{profileId}");
        return requestBehaviour.ExecuteRequestAsync(async () =>
        {
            var snapshot = await document.GetSnapshotAsync();
            // The token doesn't stop the read; it only keeps a late result from being returned.
            ct.ThrowIfCancellationRequested();
            return snapshot.Exists ? snapshot.ConvertTo<PublicProfileIdentityDocument>() : null;
        });
    }

    /// <summary>The child with this gamer tag, or nobody.</summary>
    public async Task<(string? ProfileId, PublicProfileIdentityDocument? Profile)> QueryPublicProfileCollection(
        string gamerTag, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        // The same in every language: a Turkish device must find "IRIS", too.
        var found = await requestBehaviour.ExecuteRequestAsync(() =>
            Read(client.Db.WhereEqualTo(publicProfileCollection, nameof(PublicProfileIdentityDocument.GamerTagLowerCase), gamerTag.ToLowerInvariant()), ct));
        // If several profiles match, the first one returned wins.
        return found.Count > 0 ? (found[0].Id, found[0].ConvertTo<PublicProfileIdentityDocument>()) : (null, null);
    }

    /// <summary>
    /// Don't pair the result with the friend list by position: it holds what the query returned, in
    /// the query's order.
    /// </summary>
    public async Task<List<PublicProfileIdentityDocument>> GetPublicProfilesOfFriends(RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        var friends = GetFriendUserGuids().ConvertAll(id => client.Db.Document($"{publicProfileCollection}/{id}"));
        if (friends.Count == 0)
            return [];
        // The query starts inside the lambda, so running the request again starts a new query
        // instead of awaiting the old task.
        var found = await requestBehaviour.ExecuteRequestAsync(() => Read(client.Db.WhereIdIn(publicProfileCollection, friends), ct));
        return [.. found.Select(snapshot => snapshot.ConvertTo<PublicProfileIdentityDocument>())];
    }

    private static async Task<IReadOnlyList<DocumentSnapshot>> Read(Task<IReadOnlyList<DocumentSnapshot>> query, CancellationToken ct)
    {
        var found = await query;
        ct.ThrowIfCancellationRequested();
        return found;
    }

    /// <summary>
    /// Calls itself once at most: a missing document is created and read again with afterCreate
    /// set, and if it is still missing the second pass throws. The function's answer is only
    /// logged; the second read decides.
    /// </summary>
    private async Task<FriendListDocument> LoadFriendData(
        DocumentReference document, bool afterCreate, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        var snapshot = await requestBehaviour.ExecuteRequestAsync(() => document.GetSnapshotAsync());
        if (snapshot.Exists)
            return snapshot.ConvertTo<FriendListDocument>();
        Log.Warning("No friend list yet");
        if (afterCreate)
            throw new Exception("Friend list is currently unavailable. Please check back later");
        Log.Info($"{await ForceCreateFriendDoc(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true), ct)}");
        return await LoadFriendData(document, true, requestBehaviour, ct);
    }

    /// <summary>
    /// Failures, including those of subscribers, end in the log and don't reach the listener. A
    /// missing document leaves the last known list in place.
    /// </summary>
    private void OnDocumentChanged(DocumentSnapshot snapshot)
    {
        try
        {
            if (!snapshot.Exists)
            {
                Log.Error("Friendlist does not exist");
                return;
            }
            var previous = FriendListDocument?.FriendsNotification ?? [];
            FriendListDocument = snapshot.ConvertTo<FriendListDocument>();
            // The new document must already be assigned, since each event rebuilds the badges from
            // FriendListDocument and not from the arguments.
            GenerateFriendNotificationEvents(previous, FriendListDocument.FriendsNotification);
            CloudStoreLog.Debug(FriendListDocument);
            OnFriendListChanged?.Invoke(FriendListDocument);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>
    /// From {A: FriendRequestReceived, B: Friends} to {A: Friends, C: FriendRequestReceived} come
    /// Updated A with Friends, Removed B with its last state Friends, and Added C. That is three
    /// badge rebuilds; equal dictionaries cause none.
    /// </summary>
    private void GenerateFriendNotificationEvents(Dictionary<string, FriendNotificationState> previous, Dictionary<string, FriendNotificationState> current)
    {
        foreach (var (id, state) in previous)
            if (!current.TryGetValue(id, out var now))
                InvokeFriendNotificationEvent(FriendNotificationEventType.Removed, id, state);
            else if (now != state)
                InvokeFriendNotificationEvent(FriendNotificationEventType.Updated, id, now);
        foreach (var (id, state) in current)
            if (!previous.ContainsKey(id))
                InvokeFriendNotificationEvent(FriendNotificationEventType.Added, id, state);
    }

    private void InvokeFriendNotificationEvent(FriendNotificationEventType type, string id, FriendNotificationState state)
    {
        Log.Info($"Friend notification event: {new FriendNotificationEvent(type, id, state)}");
        RebuildBadges();
    }

    /// <summary>
    /// FriendListDocument must be set. The wrapper holds a filtered copy, so it has to be built
    /// anew after a change.
    /// </summary>
    private void RebuildBadges()
    {
        FriendNotificationUIWrapper = new(FriendListDocument!.FriendsNotification, _uiFriendNotificationStates);
        OnFriendViewNotificationDataUpdate?.Invoke();
    }

    /// <summary>
    /// Only confirmed friends count; entries in another FriendState are left out.
    /// </summary>
    private List<string> GetFriendUserGuids() =>
        [.. FriendListDocument!.Friends.Where(friend => friend.Value.FriendState == FriendState.Friends).Select(friend => friend.Key)];

    private void RemoveListener()
    {
        _listenerRegistration?.Stop();
        _listenerRegistration = null;
    }
}
