/*
 * Builds the one document client and the storages that share it, and makes them reachable through
 * Instance. Initialize must run before anything else: it prepares the client, keeps the manager in
 * the game loop and then creates the storages. The paths are patterns with a place for an id,
 * which a storage fills in when it loads.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>Owns the document client and every storage of the game.</summary>
public sealed class CloudDocumentDataManager
{
    private readonly CloudDocumentClient _client = new(isPersistenceEnabled: false);
    private readonly CloudAuthVornClient _auth;
    private readonly CloudFunctions _functions;
    private readonly bool _validationModeEnabled;

    private CloudDocumentDataManager(CloudAuthVornClient auth, CloudFunctions functions, bool validationModeEnabled)
    {
        _auth = auth;
        _functions = functions;
        _validationModeEnabled = validationModeEnabled;
    }

    public static bool HasInstance => Instance != null;
    /// <summary>
    /// Looked up in the game loop at each call, so it is null until Initialize has put the manager
    /// there.
    /// </summary>
    public static CloudDocumentDataManager? Instance => GameLoop.Current.Find<CloudDocumentDataManager>();

    /// <summary>
    /// Null in spite of its type until SetUpStorages has run, as are the storages below.
    /// </summary>
    public ProfileStateDocumentStorage ProfileProgression { get; private set; } = null!;
    public PublicProfileDocumentStorage PublicProfileStorage { get; private set; } = null!;
    public AccountStorage AccountStorage { get; private set; } = null!;
    public FriendListStorage FriendListStorage { get; private set; } = null!;
    public VersionManifestSystem VersionManifests { get; private set; } = null!;

    public static CloudDocumentDataManager Initialize(
        TimeSpan idleTimeBeforeSave, DatabaseLogLevel logLevel, CloudAuthVornClient auth, DatabaseApp app, bool validationModeEnabled)
    {
        var manager = new CloudDocumentDataManager(auth, app.Functions, validationModeEnabled);
        // The storages get this client, so it is initialized before they are built.
        manager._client.Initialize(idleTimeBeforeSave, logLevel, app);
        GameLoop.Current.Keep(manager);
        manager.SetUpStorages();
        return manager;
    }

    /// <summary>Ends when the database has acknowledged everything that this device has written.</summary>
    public Task WaitForPendingWritesAsync(RequestBehaviourCloudStore requestBehaviour) => requestBehaviour.ExecuteRequestAsync(async () =>
    {
        // The wait has no result of its own, so true is returned for the request to pass on.
        await _client.Db.WaitForPendingWritesAsync();
        return true;
    });

    public void UpdateAllDirtyDocuments() => _client.UpdateAllDirtyDocuments();

    private void SetUpStorages()
    {
        // A fixed name, while the others take their version from the document class: version 1
        // gives accounts_v1. Raising such a constant sends the storage to a new collection, where
        // the earlier documents aren't found.
        const string Progress = "profile-progression_v1";
        var publicProfiles = $"public-profile-identity_v{PublicProfileIdentityDocument.kCurrentVersion}";
        var accounts = $"accounts_v{AccountDocument.kCurrentVersion}";
        var friendLists = $"profile-friend-list_v{FriendListDocument.kCurrentVersion}";

        VersionManifests = new(_client);
        ProfileProgression = new(Progress + "/{0}", _validationModeEnabled, _client);
        PublicProfileStorage = new(publicProfiles + "/{0}", _validationModeEnabled, _client);
        AccountStorage = new(accounts + "/{0}", _client);
        // Gets the bare name of the public profile collection, without a place for an id, and the
        // sign-in and functions with which it calls the service.
        FriendListStorage = new(friendLists + "/{0}", publicProfiles, _client, _auth, _functions);
    }
}
