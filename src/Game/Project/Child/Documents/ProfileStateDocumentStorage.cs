/*
 * Loads the child's progress and public profile through the shared ProfileStorage, and watches the
 * progress for a change of device. Loading writes this install's id into the document; a listener
 * then compares the remote DeviceId with it. A different id hands the controller over and raises
 * OnDeviceIDChangedOnRemote. The listener rests while the application is paused, so resuming
 * checks the document once before listening again.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>The child's progress. While it is loaded, this notices when another device takes the child over.</summary>
public sealed class ProfileStateDocumentStorage(string documentPathPattern, bool validationEnabled, CloudDocumentClient client)
    : ProfileStorage<ProfileStateDocument>(documentPathPattern, new DiffValidator(validationEnabled), client)
{
    private const string kLogPrefix = "ProfileStateDocumentStorage: ";

    private ListenerRegistration? _documentListener;
    /// <summary>
    /// Outlives a single load, and its subscription isn't removed on release, which is why OnPause
    /// asks IsLoaded.
    /// </summary>
    private ApplicationStateChangeListener? _pauses;

    public event Action? OnDeviceIDChangedOnRemote;

    /// <param name="quickLoad">Gives up at the first failure.</param>
    public async Task<CloudDocumentController<ProfileStateDocument>> Load(string profileGuid, bool quickLoad, CancellationToken ct)
    {
        var controller = await LoadInternal(profileGuid, RequestBehaviourCloudStore.GetDefault(!quickLoad, userAwaitUI: true), ct);
        // Comes after LoadInternal has stamped the document: before that, the former device's id
        // would look like a takeover.
        ListenToDocument();
        // Subscribes once per living instance; doing so on each load would run OnPause several
        // times for one pause.
        if (!Alive(_pauses))
        {
            _pauses = ApplicationStateChangeListener.Instance;
            _pauses.ApplicationPaused += paused => OnPause(paused).Forget();
        }
        return controller;
    }

    public void SaveFullDocumentOnNextWrite() => DocumentController!.SaveFullDocumentOnNextWrite();

    /// <summary>
    /// Also runs at the start of each load, so the listener of the former child is gone before the
    /// next document is fetched.
    /// </summary>
    protected override void Release()
    {
        base.Release();
        StopListening();
    }

    private void ListenToDocument()
    {
        StopListening();
        _documentListener = DocumentReference.Listen(snapshot => CheckDevice(snapshot, "Ignoring update event"));
    }

    private void StopListening()
    {
        _documentListener?.Stop();
        _documentListener = null;
    }

    /// <summary>
    /// With install id "A", a remote "A" is this device's own stamp and is ignored, "B" is a
    /// takeover, and a missing id is only logged. The text in otherwise just completes that log
    /// line.
    /// </summary>
    private void CheckDevice(DocumentSnapshot snapshot, string otherwise)
    {
        if (snapshot.GetText("DeviceId") is not { } remoteId)
        {
            CloudStoreLog.Debug($"{kLogPrefix}{Json.Write(snapshot.Fields)}");
            Log.Error($"{kLogPrefix}Missing DeviceID from remote document. {otherwise}");
            return;
        }
        if (remoteId == UserIdentifier.InstallId)
            return;
        Log.Info($"{kLogPrefix}Different ID detected - invoking OnDeviceIDChangedOnRemote");
        // The controller learns of the new owner before subscribers react to the event.
        DocumentController?.HandOver(remoteId);
        OnDeviceIDChangedOnRemote?.Invoke();
    }

    private async Task OnPause(bool paused)
    {
        if (paused)
        {
            StopListening();
            return;
        }
        if (!IsLoaded)
            return;
        try
        {
            CheckDevice(await DocumentReference.GetSnapshotAsync(), "Bailing");
        }
        catch (DocumentException failure)
        {
            // Being offline is expected on resume and isn't logged; the listener started below
            // catches up later.
            if (!RequestBehaviourCloudStore.IsOffline(failure))
                Log.Exception(failure);
        }
        catch (DatabaseException failure)
        {
            Log.Error($"{kLogPrefix}{failure}");
        }
        finally
        {
            // Also when the service can't be reached yet: the listener connects as soon as it can. Without it, a child that has gone
            // on elsewhere plays here for nothing, and nobody says so.
            if (IsLoaded)
                ListenToDocument();
        }
    }
}

/// <summary>The child's public face.</summary>
public sealed class PublicProfileDocumentStorage(string documentPathPattern, bool validationEnabled, CloudDocumentClient client)
    : ProfileStorage<PublicProfileIdentityDocument>(documentPathPattern, new DiffValidator(validationEnabled), client)
{
    /// <summary>
    /// Has this install's id stamped into the public profile too, but nothing here listens to that
    /// document.
    /// </summary>
    public Task<CloudDocumentController<PublicProfileIdentityDocument>> Load(string profileGuid, CancellationToken ct) =>
        LoadInternal(profileGuid, RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true), ct);
}
