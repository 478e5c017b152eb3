namespace Vorn.Core.VornCloudStore;

/// <summary>
/// Owns one stored document: the live object that the game changes in place, and what the server is known to hold.
/// Saving sends the difference.
/// </summary>
public sealed class CloudDocumentController<T> : ICloudDocumentController where T : class, new()
{
    private readonly DiffValidator _diffValidator;
    private readonly DocumentDiffChanges _documentDiffChanges = new();
    private readonly CloudDocumentClient _client;
    private DocumentDirectChanges _directChanges = new();
    private int _saveCounter;
    private int _saveCounterAck;
    private int _failedSaves;
    private Dictionary<string, object?> _serverData = [];
    // The live object when it was last compared: edits by path change what is stored, but not the object.
    private Dictionary<string, object?> _seenData = [];
    private DocumentSnapshot _snapshot = null!;
    private bool _saveFullDocumentOnNextWrite;
    private string? _otherDevice;
    private bool _isClosed;

    internal CloudDocumentController(DiffValidator diffValidator, CloudDocumentClient client)
    {
        _diffValidator = diffValidator;
        _client = client;
    }

    public event Action? OnDocumentSaved;
    public event Action? OnDocumentSaving;

    public T Data { get; private set; } = null!;

    public string Path => _snapshot.Reference.Path;
    public bool IsDirty => !_isClosed
        && (_documentDiffChanges.IsSetToDirty || _directChanges.DeltaChangesDetected || !DocumentMapping.IsStill(Data, _seenData));
    public bool HasPendingWrites => _saveCounterAck < _saveCounter;

    /// <summary>Only spares the comparison: changes are noticed without it.</summary>
    public void SetDocumentDirty() => _documentDiffChanges.SetDocumentDirty();

    public void SaveFullDocumentOnNextWrite() => _saveFullDocumentOnNextWrite = _otherDevice == null;

    /// <summary>Another device goes on with the document. From now on only changes are sent: the whole would undo what is written there.</summary>
    public void HandOver(string device)
    {
        // Cut off, this one hears of it late, and its changes are older than what was earned there.
        _isClosed |= HasPendingWrites;
        (_otherDevice, _saveFullDocumentOnNextWrite) = (device, false);
    }

    /// <summary>From now on changes stay in memory.</summary>
    public void StopSaving() => _isClosed = true;

    public void EnableAutoSaving(Action<Exception>? onBackgroundSaveException) =>
        _client.AddDocumentControllerToDocumentSaver(onBackgroundSaveException, this);

    public void DisableAutoSaving() => _client.RemoveDocumentControllerToDocumentSaver(this);

    public void UpdateValueAtPath(string path, object value) => _directChanges.UpdateValueAtPath(path, value);
    public void DeleteValueAtPath(string path) => _directChanges.DeleteValueAtPath(path);
    public void AddEntriesToList(string path, IEnumerable<object?> items) => _directChanges.AddEntriesToList(path, items);
    public void RemoveEntriesFromList(string path, IEnumerable<object?> items) => _directChanges.RemoveEntriesFromList(path, items);

    /// <summary>Loads the document, or makes it. True when it had to be made.</summary>
    internal async Task<bool> Initialize(string path, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        _snapshot = await requestBehaviour.ExecuteRequestAsync(() => Load(path, ct));
        Data = _snapshot.Exists ? _snapshot.ConvertTo<T>() : new T();
        // What the record doesn't name is not in here, so no save ever deletes it.
        _serverData = _seenData = JsonDataToDictionary.ObjectToDictionary(Data);
        return !_snapshot.Exists;
    }

    public Task Save(RequestBehaviourCloudStore requestBehaviour) => requestBehaviour.ExecuteRequestAsync(async () =>
    {
        await Save();
        return true;
    });

    public async Task Save()
    {
        if (_isClosed || (!IsDirty && !_saveFullDocumentOnNextWrite))
            return;
        var save = ++_saveCounter;
        OnDocumentSaving?.Invoke();
        try
        {
            if (_saveFullDocumentOnNextWrite)
                await SaveFullDocument();
            else
                await SaveChanges(save);
        }
        catch (DocumentException failure) when (failure.ErrorCode == DatabaseError.Aborted)
        {
            Log.Info($"Cloud store: {failure.Message} What has changed here since is dropped.");
            StopSaving();
        }
        catch
        {
            _failedSaves++;
            throw;
        }
        // Whatever a failed save has left behind was part of this one.
        _saveCounterAck += 1 + _failedSaves;
        _failedSaves = 0;
        OnDocumentSaved?.Invoke();
    }

    private async Task<DocumentSnapshot> Load(string path, CancellationToken ct)
    {
        CloudStoreLog.Info($"Loading document: /{path}");
        var document = _client.Db.Document(path);
        await document.SendKept();
        var snapshot = await document.GetSnapshotAsync(Source.Server);
        ct.ThrowIfCancellationRequested();
        if (snapshot.Exists)
            return snapshot;
        CloudStoreLog.Info("Document does not exist. Creating...");
        await document.SetAsync(DocumentMapping.ToMap(new T(), asNew: true));
        ct.ThrowIfCancellationRequested();
        return snapshot;
    }

    private async Task SaveFullDocument()
    {
        CloudStoreLog.Info("Saving full document");
        var data = JsonDataToDictionary.ObjectToDictionary(Data);
        _saveFullDocumentOnNextWrite = _documentDiffChanges._isRootDocumentDirty = false;
        // Whatever is saved meanwhile comes after this.
        var before = _serverData;
        _serverData = _seenData = data;
        try
        {
            await Commit((document, batch) => batch.Set(document, data));
        }
        catch
        {
            // If the document has been handed over meanwhile, only the difference to this is sent again.
            _serverData = before;
            SetDocumentDirty();
            SaveFullDocumentOnNextWrite();
            throw;
        }
    }

    private async Task SaveChanges(int save)
    {
        if (_documentDiffChanges.IsSetToDirty && _directChanges.DeltaChangesDetected)
        {
            Log.Warning("Ignoring directDeltaChanges as the entire document is set to dirty. They are a subset and will be saved anyway.");
            _directChanges = new();
        }
        Dictionary<string, object?>? local = null;
        if (_diffValidator.ValidationEnabled)
        {
            _diffValidator.PreUpdate((IDiffValidatorDocument)Data);
            local = JsonDataToDictionary.ObjectToDictionary(Data);
        }
        await (_directChanges.DeltaChangesDetected ? CommitDirectChanges() : CommitAllChanges());
        if (local == null)
            return;
        if (_saveCounter != save)
            Log.Warning("Another save was started which makes validation invalid");
        await _diffValidator.ValidateLocalDocumentAgainstRemoteDocument<T>(Path, local, _client);
    }

    private async Task CommitAllChanges()
    {
        CloudStoreLog.Info("CommitAllChanges");
        var data = JsonDataToDictionary.ObjectToDictionary(Data);
        var changes = _documentDiffChanges.GetDeltaChanges(_serverData, data);
        // This may fail, and must then be tried again: nothing counts as sent before.
        if (_otherDevice != null)
            await LeaveOutTheirs(changes);
        CloudStoreLog.Debug(changes);
        _documentDiffChanges._isRootDocumentDirty = false;
        _seenData = data;
        if (changes.NeedWholeDocument && _otherDevice == null)
        {
            await SaveFullDocument();
            return;
        }
        if (!changes.DeltaChangesDetected)
        {
            CloudStoreLog.Info("No changes detected. Ignoring.");
            return;
        }
        _serverData = data;
        try
        {
            await Commit(changes.CommitChanges, takesOver: changes.deltaData.ContainsKey(nameof(IDiffValidatorDocument.DeviceId)));
        }
        catch
        {
            DictionaryDataDeltaChangeSync.Forget(_serverData, changes);
            SetDocumentDirty();
            throw;
        }
    }

    /// <summary>What the other device has changed, too, stays as it is there: this one may have stood still for an hour before it heard of that.</summary>
    private async Task LeaveOutTheirs(DocumentDeltaChanges changes)
    {
        var stored = await _snapshot.Reference.GetSnapshotAsync(Source.Server);
        // Whoever plays there may have deleted the child.
        if (!stored.Exists)
            return;
        var theirs = _documentDiffChanges.GetDeltaChanges(_serverData, JsonDataToDictionary.ObjectToDictionary(stored.ConvertTo<T>())).deltaData.Keys;
        // Whoever has ended a league here would take a new one away there, of which only parts differ.
        foreach (var path in changes.deltaData.Keys.Where(path => theirs.Any(other => FieldPath.Overlap(path, other))).ToArray())
            changes.deltaData.Remove(path);
    }

    private async Task CommitDirectChanges()
    {
        CloudStoreLog.Info("CommitDirectChanges");
        var edits = _directChanges;
        _serverData = DocumentMapping.ToMap(_serverData);
        edits.SyncServerData(_serverData);
        _directChanges = new();
        try
        {
            await Commit(edits.CommitChanges);
        }
        catch
        {
            DictionaryDataDeltaChangeSync.Forget(_serverData, edits.Changes);
            edits.Append(_directChanges);
            _directChanges = edits;
            throw;
        }
    }

    /// <param name="takesOver">From whoever had the document. All other changes count only while it is this device's.</param>
    private Task Commit(Action<DocumentReference, WriteBatch> fill, bool takesOver = false)
    {
        var batch = _client.Db.StartBatch();
        fill(_snapshot.Reference, batch);
        return batch.CommitAsync(takesOver ? "" : _otherDevice ?? (Data as IDiffValidatorDocument)?.DeviceId ?? "");
    }
}
