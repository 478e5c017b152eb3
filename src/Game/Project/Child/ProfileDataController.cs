/*
 * Loads and unloads everything that is stored about one child, and answers who that child is.
 * LoadAsync signs in to the database, loads the progress document and, for a child with a gamer
 * tag, the public profile and the friends; only then does IsLoaded become true. UnloadAsync takes
 * this back in a careful order, so that pending writes go out before the sign-out. The identity
 * properties all read _user, which holds the backend's latest answer about the child.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Brings together what is stored about one child: the backend's record, the sign-in to the database and the documents there.</summary>
public sealed class ProfileDataController(AppBackend appBackend, CloudAuthVornClient cloudAuth, CloudDocumentDataManager documentDataManager)
{
    private const string ProfileIdReportKey = "profileID";

    /// <summary>
    /// Set when loading starts, replaced after a change of tag or locale, and null again once
    /// unloading has finished.
    /// </summary>
    private VornUser? _user;

    public bool IsLoaded { get; private set; }
    public string? ProfileGuid => _user?.Guid;
    public string? ProfileName => _user?.Name;
    public string? GamerTag => _user?.GamerTag;
    public string Locale => _user?.Locale ?? "us";
    public bool IsGamerTagAnonymous => string.IsNullOrEmpty(GamerTag);

    public ProfileStateDocumentStorage ProfileStateDocumentStorage => documentDataManager.ProfileProgression;
    public PublicProfileDocumentStorage PublicIdentityDocumentStorage => documentDataManager.PublicProfileStorage;
    public FriendListStorage FriendListStorage => documentDataManager.FriendListStorage;

    /// <param name="quickLoad">Keeps the sign-in of the database and gives up at the first failure.</param>
    public async Task LoadAsync(VornUser user, bool quickLoad, CancellationToken ct)
    {
        // Comes first, since the gamer tag that is asked for below is read from it. If a later
        // step throws, the guid is known but IsLoaded hasn't been set.
        _user = user;
        var guid = user.Guid!;
        SentryWrapper.SetExtraData(ProfileIdReportKey, guid);
        // The documents below are read under this child's sign-in, so it can't wait.
        await SignInWithCustomTokenWithClaimAsync(guid, quickLoad, ct);
        await ProfileStateDocumentStorage.Load(guid, quickLoad, ct);
        // A child without a tag gets neither public profile nor friends here;
        // ClaimAnonymousProfileAndLoadPublicProfileAsync loads them once it has chosen one.
        if (!IsGamerTagAnonymous)
        {
            await LoadPublicProfileAsync(guid, ct);
            ReconciliatedPublicProfileProgressionWithVornData(GamerTag);
        }
        IsLoaded = true;
    }

    public async Task UnloadAsync(CancellationToken ct)
    {
        // Falls first, so that ProfileController.SaveNow stops writing while the documents go
        // away.
        IsLoaded = false;
        SentryWrapper.RemoveExtraData(ProfileIdReportKey);
        await ProfileStateDocumentStorage.UnloadAsync(ct);
        await PublicIdentityDocumentStorage.UnloadAsync(ct);
        FriendListStorage.Unload();
        // Writes still under way belong to this child's sign-in, so they must be through before
        // SignOut.
        await documentDataManager.WaitForPendingWritesAsync(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true));
        // The wait above takes no token, so a cancellation is noticed only here. The sign-in and
        // _user then stay as they are.
        ct.ThrowIfCancellationRequested();
        cloudAuth.SignOut();
        _user = null;
    }

    public void UpdateAllDirtyDocuments() => documentDataManager.UpdateAllDirtyDocuments();

    public async Task SignInWithCustomTokenWithClaimAsync(string profileGuid, bool quickLoad, CancellationToken ct)
    {
        // The token is made for this one guid, and the sign-in then uses it. quickLoad matters
        // only to the second step.
        var token = await cloudAuth.GetCloudStoreTokenWithCustomClaim(profileGuid, ct);
        await cloudAuth.SignInWithCustomTokenWithClaim(profileGuid, token, quickLoad, ct);
    }

    public async Task LoadPublicProfileAsync(string profileGuid, CancellationToken ct)
    {
        await PublicIdentityDocumentStorage.Load(profileGuid, ct);
        await FriendListStorage.Load(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true), ct);
    }

    /// <summary>Friends search by the tag that the backend gave.</summary>
    public void ReconciliatedPublicProfileProgressionWithVornData(string? gamerTag)
    {
        // Checked before anything is changed, so a missing tag leaves the profile as it was.
        if (string.IsNullOrEmpty(gamerTag))
            throw new ArgumentException("gamerTag IsNullOrEmpty.");
        // The public profile must be loaded by now. The tag is stored twice, "RexTheBig" also as
        // "rexthebig", so that a search needn't care about capitals.
        var profile = PublicIdentityDocumentStorage.Value!;
        (profile.GamerTag, profile.GamerTagLowerCase) = (gamerTag, gamerTag.ToLowerInvariant());
        // Replaces only the text and keeps the rest of the player tag.
        profile.PlayerTag = profile.PlayerTag with { Text = gamerTag };
        PublicIdentityDocumentStorage.Save();
    }

    /// <summary>The child has chosen a name for others to see.</summary>
    public async Task ClaimAnonymousProfileAndLoadPublicProfileAsync(string gamerTag, CancellationToken ct)
    {
        // The backend goes first: if it throws, nothing has changed here. The record is then read
        // again, so that IsGamerTagAnonymous is right before the public profile is loaded and gets
        // the tag.
        await appBackend.UpdateGamerTagAsync(gamerTag, ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);
        _user = await appBackend.GetSpecificUserAsync(ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);
        await LoadPublicProfileAsync(ProfileGuid!, ct);
        ReconciliatedPublicProfileProgressionWithVornData(gamerTag);
    }

    /// <summary>
    /// The backend's answer becomes the new record, so Locale changes only once the update has
    /// succeeded.
    /// </summary>
    public async Task<VornUser> UpdateProfileLocaleAsync(string newLocale, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        _user = await appBackend.UpdateUserAsync(new VornUserUpdate { Locale = newLocale.ToUpperInvariant() }, ProfileGuid!, requestBehaviour, ct);
}
