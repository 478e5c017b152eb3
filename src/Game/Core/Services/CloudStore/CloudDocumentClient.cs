namespace Vorn.Core.VornCloudStore;

/// <summary>The one holder of the database, from which documents get their controllers and their saver.</summary>
public sealed class CloudDocumentClient(bool isPersistenceEnabled)
{
    private DocumentsSaver _documentsSaver = null!;

    /// <summary>Whether the database keeps a copy on disk between two runs.</summary>
    public readonly bool IsPersistenceEnabled = isPersistenceEnabled;

    public DocumentDatabase Db { get; private set; } = null!;

    public void Initialize(TimeSpan idleTimeBeforeSave, DatabaseLogLevel logLevel, DatabaseApp app)
    {
        Db = app.Documents;
        var host = new Entity($"{typeof(DocumentsSaver).FullName} (Singleton)");
        _documentsSaver = host.Add<DocumentsSaver>();
        _documentsSaver.Init(idleTimeBeforeSave);
        KeepAcrossScenes(host);
        CloudStoreLog.Level = logLevel;
        CloudStoreLog.Info($"The document database is {app.ProjectId}");
    }

    /// <summary>The controller of a document, and whether the document had to be made.</summary>
    public async Task<(CloudDocumentController<T> Controller, bool Created)> GetCloudDocumentController<T>(
        string path, DiffValidator diffValidator, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct) where T : class, new()
    {
        var controller = new CloudDocumentController<T>(diffValidator, this);
        var created = await controller.Initialize(path, requestBehaviour, ct);
        return (controller, created);
    }

    public void AddDocumentControllerToDocumentSaver(Action<Exception>? onBackgroundSaveException, ICloudDocumentController controller) =>
        _documentsSaver.AddDocumentController(onBackgroundSaveException, controller);

    public void RemoveDocumentControllerToDocumentSaver(ICloudDocumentController controller) => _documentsSaver.RemoveDocumentController(controller);

    public void UpdateAllDirtyDocuments() => _documentsSaver.UpdateAll();
}

/// <summary>The start-up check that this device can use the database at all.</summary>
public static class VornCloudStore
{
    public static Task<DatabaseApp> Initialize() => DatabaseApp.DefaultInstance is { } app
        ? Task.FromResult(app)
        : Task.FromException<DatabaseApp>(new InvalidOperationException("Could not resolve all dependencies of the document database: NotConfigured"));
}
