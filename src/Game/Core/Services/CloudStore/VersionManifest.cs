/*
 * Looks up the manifest stored for a game version and turns it into a status.
 * GetRemoteManifestAsync insists on the server and lets its failures reach the caller, while
 * GetManifestWithLocalCacheAsync tries the cache first and answers a database failure with "update
 * required". Both end in ParseVersionManifest, which gives the same answer for a document that is
 * missing or can't be converted.
 */
namespace Vorn.Core.VornCloudStore;

public enum VersionStatus
{
    /// <summary>
    /// Being zero, this is what a new manifest has until its Status is set.
    /// </summary>
    live = 0,
    /// <summary>There is a newer version, but this one will do.</summary>
    updateAvailable = 1,
    updateRequired = 2,
}

/// <summary>Whether a version of the game may be used, and which film a new family sees.</summary>
public sealed class VersionManifest
{
    public VersionStatus Status { get; set; }
    public string? OnboardingVideoURL { get; set; }

    public static VersionManifest FromUpdateRequired() => new() { Status = VersionStatus.updateRequired };
}

public sealed class VersionManifestSystem(CloudDocumentClient client)
{
    private const string kVersionManifestCollection = "version-manifests_v1";

    /// <summary>
    /// Set by GetRemoteManifestAsync alone, and null until that has succeeded once.
    /// </summary>
    public VersionManifest? CachedManifest { get; private set; }

    public async Task<VersionManifest> GetRemoteManifestAsync(string version, CancellationToken ct)
    {
        var document = GetDocument(version);
        var snapshot = await RequestBehaviourCloudStore.GetDefault(retry: false, userAwaitUI: true).ExecuteRequestAsync(async () =>
        {
            var read = await document.GetSnapshotAsync(Source.Server);
            // The token doesn't stop the read itself; it is looked at once the read is done, so a
            // cancelled call leaves CachedManifest as it was.
            ct.ThrowIfCancellationRequested();
            return read;
        });
        return CachedManifest = ParseVersionManifest(snapshot);
    }

    /// <summary>What was seen last is good enough here; it is refreshed meanwhile.</summary>
    public async Task<VersionManifest> GetManifestWithLocalCacheAsync(string version, CancellationToken ct)
    {
        var document = GetDocument(version);
        try
        {
            var cached = await document.GetSnapshotAsync(Source.Cache);
            // Nobody waits for this read, so the answer returned below may be older than what the
            // server holds.
            document.GetSnapshotAsync(Source.Server).Forget();
            return ParseVersionManifest(cached);
        }
        catch (DocumentException)
        {
            // Not seen yet.
        }
        try
        {
            var snapshot = await document.GetSnapshotAsync();
            ct.ThrowIfCancellationRequested();
            return ParseVersionManifest(snapshot);
        }
        catch (Exception failure) when (failure is DocumentException or DatabaseException)
        {
            Log.Exception(failure);
            return VersionManifest.FromUpdateRequired();
        }
    }

    private DocumentReference GetDocument(string version) => client.Db.Document($"{kVersionManifestCollection}/{version}");

    private static VersionManifest ParseVersionManifest(DocumentSnapshot snapshot)
    {
        if (!snapshot.Exists)
            return VersionManifest.FromUpdateRequired();
        try
        {
            return snapshot.ConvertTo<VersionManifest>();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return VersionManifest.FromUpdateRequired();
        }
    }
}
