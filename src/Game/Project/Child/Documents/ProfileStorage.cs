/*
 * Manages the life of one cloud document: load, change in place, save and release. LoadInternal
 * releases the former document, obtains a controller for the new one, turns on auto saving, passes
 * its save events on and stamps the device id. Callers then change Value, and Save or
 * SaveInBackground marks it as dirty. UnloadAsync writes what is left before it lets go. Members
 * that go through Loaded throw while nothing is loaded.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

public interface IStorage
{
    event Action? OnStorageSaved;
}

/// <summary>What the profile's controllers see of a child's document.</summary>
public interface IProfileStorage<out T> : IStorage
{
    /// <summary>The live document, changed in place.</summary>
    T? Value { get; }
    void Save();
    /// <summary>
    /// Marks the document, which spares a comparison. Whoever changes it needn't: all changes are noticed, and written when the
    /// player pauses or leaves, and after some seconds at the latest.
    /// </summary>
    void SaveInBackground();
}

/// <summary>Holds one document of the child that is loaded.</summary>
public abstract class ProfileStorage<T> : IProfileStorage<T> where T : class, IDiffValidatorDocument, new()
{
    private readonly DiffValidator _diffValidator;
    private readonly CloudDocumentClient _client;
    private CloudDocumentController<T>? _documentController;
    /// <summary>
    /// Read anew each time a path is built, so SetupTestMode has to run before the load; a
    /// controller that exists already keeps its document.
    /// </summary>
    private string _documentPathPattern;

    protected ProfileStorage(string documentPathPattern, DiffValidator diffValidator, CloudDocumentClient client)
    {
        _documentPathPattern = documentPathPattern;
        _diffValidator = diffValidator;
        _client = client;
    }

    public event Action? OnStorageSaved;
    public event Action? OnStorageSaving;
    /// <summary>A save in the background has failed.</summary>
    public event Action<Exception>? OnStorageSavedException;

    /// <summary>
    /// Keeps its last value after a release, so ask IsLoaded whether a document is there.
    /// </summary>
    public string ProfileId { get; private set; } = "";
    public virtual T? Value => _documentController?.Data;
    /// <summary>
    /// Already true while LoadInternal still awaits the device stamp.
    /// </summary>
    public bool IsLoaded => _documentController != null;
    public bool HasPendingWrites => _documentController?.HasPendingWrites ?? false;
    public CloudDocumentController<T>? DocumentController => _documentController;

    protected DocumentReference DocumentReference => _client.Db.Document(DocumentPath);

    private string DocumentPath => string.Format(_documentPathPattern, ProfileId);

    public void SetupTestMode(string testDocumentPathPattern) => _documentPathPattern = testDocumentPathPattern;

    /// <summary>
    /// Doesn't wait for the write; OnStorageSaved tells when it is done. UnloadAsync is the one to
    /// await.
    /// </summary>
    public virtual void Save()
    {
        var controller = Loaded;
        controller.SetDocumentDirty();
        controller.Save().Forget();
    }

    public virtual void SaveInBackground() => Loaded.SetDocumentDirty();

    /// <summary>From now on changes stay in memory: a newer version of the game has written what is stored.</summary>
    public void KeepStoredDocument() => Loaded.StopSaving();

    /// <summary>
    /// Releases only after the save has succeeded: if it throws or the token is cancelled, the
    /// document stays loaded and the call can be repeated.
    /// </summary>
    public async Task UnloadAsync(CancellationToken ct)
    {
        if (_documentController == null)
            return;
        await _documentController.Save(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true));
        ct.ThrowIfCancellationRequested();
        Release();
    }

    public void UpdateValueAtPath(string path, object value) => Loaded.UpdateValueAtPath(path, value);
    public void DeleteValueAtPath(string path) => Loaded.DeleteValueAtPath(path);
    public void AddEntriesToList(string path, IEnumerable<object?> items) => Loaded.AddEntriesToList(path, items);
    public void RemoveEntriesFromList(string path, IEnumerable<object?> items) => Loaded.RemoveEntriesFromList(path, items);

    /// <summary>
    /// Guards the members that change or save, so that a change without a document fails loudly
    /// instead of getting lost.
    /// </summary>
    private CloudDocumentController<T> Loaded =>
        _documentController ?? throw new Exception("Attempt at saving profile when none were loaded - should never happen.");

    protected async Task<CloudDocumentController<T>> LoadInternal(string profileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        ProfileId = profileId;
        // Comes before the fetch, so a failed load leaves nothing loaded rather than the former
        // child's document under the new ProfileId.
        Release();
        (var controller, var created) = await _client.GetCloudDocumentController<T>(DocumentPath, _diffValidator, requestBehaviour, ct);
        _documentController = controller;
        controller.EnableAutoSaving(failure => OnStorageSavedException?.Invoke(failure));
        controller.OnDocumentSaving += RaiseSaving;
        controller.OnDocumentSaved += RaiseSaved;
        // The document was created before RaiseSaved was attached, so its first write is announced
        // by hand.
        if (created)
            RaiseSaved();
        // Follows the event wiring, so that this save is reported like the others.
        await StampDevice(controller);
        return controller;
    }

    /// <summary>
    /// Runs on each load as well, even with nothing loaded; overrides must cope with that. It makes
    /// no call to save, which is why UnloadAsync saves first.
    /// </summary>
    protected virtual void Release()
    {
        if (_documentController == null)
            return;
        Log.Warning("Disabling auto saving for existing document");
        _documentController.DisableAutoSaving();
        // Detached so that a late save of the old controller isn't announced as one of the next
        // document.
        _documentController.OnDocumentSaved -= RaiseSaved;
        _documentController.OnDocumentSaving -= RaiseSaving;
        _documentController = null;
    }

    /// <summary>Tells every other device that the child plays here now.</summary>
    private static async Task StampDevice(CloudDocumentController<T> controller)
    {
        // A document that already carries this install's id costs no write.
        if (controller.Data.DeviceId == UserIdentifier.InstallId)
            return;
        controller.Data.DeviceId = UserIdentifier.InstallId;
        controller.SetDocumentDirty();
        await controller.Save(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true));
    }

    private void RaiseSaving() => OnStorageSaving?.Invoke();
    private void RaiseSaved() => OnStorageSaved?.Invoke();
}
