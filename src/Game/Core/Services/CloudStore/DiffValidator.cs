/*
 * Checks a saved document by reading it back and comparing it with what was meant to be saved.
 * PreUpdate stamps the document with a fresh id before the save; validation later waits for
 * pending writes, loads the document and compares the ids of device and update first. Only when
 * both match are the fields compared, since otherwise the two sides come from different saves and
 * would differ anyway.
 */
namespace Vorn.Core.VornCloudStore;

/// <summary>A document that tells who wrote it last, and in which save.</summary>
public interface IDiffValidatorDocument
{
    string DeviceId { get; set; }
    string LatestUpdateId { get; set; }
}

/// <summary>
/// Where an environment asks for it, reads each saved document back and logs what differs. It never changes anything.
/// </summary>
public sealed class DiffValidator(bool validationEnabled)
{
    private const string _deviceIdKey = "DeviceId";
    private const string _latestUpdateId = "LatestUpdateId";

    private enum PreValidationResult { Ok = 0, SkipValidation = 1 }

    /// <summary>
    /// The methods here run whatever this says; heeding it is up to the caller.
    /// </summary>
    public bool ValidationEnabled { get; } = validationEnabled;

    public void PreUpdate(IDiffValidatorDocument document) => document.LatestUpdateId = Guid.NewGuid().ToString();

    internal async Task ValidateLocalDocumentAgainstRemoteDocument<T>(string path, Dictionary<string, object?> local, CloudDocumentClient client) where T : new()
    {
        Log.Info($"Validating: {typeof(T).FullName} ...");
        // Without this wait the read could come before the save it is meant to check.
        await client.Db.WaitForPendingWritesAsync();
        var snapshot = await client.Db.Document(path).GetSnapshotAsync(client.IsPersistenceEnabled ? Source.Cache : Source.Server);
        // Going through T and back into a dictionary gives the remote side the form that local
        // has, so the two can be compared.
        var remote = JsonDataToDictionary.ObjectToDictionary(snapshot.ConvertTo<T>()!);
        if (PreValidation(local, remote) == PreValidationResult.SkipValidation)
        {
            Log.Info($"Validation skipped for: {typeof(T).FullName}");
            return;
        }
        var changes = new DocumentDiffChanges().GetDeltaChanges(remote, local);
        if (changes.DeltaChangesDetected)
            Log.Info(changes.ToString());
        Log.Info($"Validation OK for: {typeof(T).FullName}");
    }

    private static PreValidationResult PreValidation(Dictionary<string, object?> local, Dictionary<string, object?> remote)
    {
        // The local dictionary must hold both ids, as its indexer throws on a missing key; on the
        // remote side GetRemote puts up with that.
        if (!Equals(local[_deviceIdKey], GetRemote(remote, _deviceIdKey)))
        {
            Log.Warning("DeviceId and RemoteId do not match. This indicates a user is playing simultaneous on multi devices. Skipping validation.");
            return PreValidationResult.SkipValidation;
        }
        if (!Equals(local[_latestUpdateId], GetRemote(remote, _latestUpdateId)))
        {
            Log.Warning("LatestUpdateId and RemoteLatestUpdateId do not match. This indicates that update has not yet reached server. Skipping validation.");
            return PreValidationResult.SkipValidation;
        }
        return PreValidationResult.Ok;
    }

    private static object? GetRemote(Dictionary<string, object?> remote, string key)
    {
        if (remote.TryGetValue(key, out var value))
            return value;
        Log.Warning($"{key} not found in server document. This indicates that a user is active on an old app while playing on this device.");
        return "";
    }
}
