namespace Vorn.Core.VornCloudStore;

/// <summary>The document database's project, as this device reaches it: its documents, its sign-in and its functions.</summary>
public sealed class DatabaseApp
{
    private DatabaseApp(string address, string projectId)
    {
        ProjectId = projectId;
        var connection = new DatabaseConnection(address);
        Auth = new DatabaseAuth(connection);
        Documents = new DocumentDatabase(connection, Auth);
        Functions = new CloudFunctions(connection);
    }

    public static DatabaseApp? DefaultInstance => GameLoop.Current.Find<DatabaseApp>();

    public string ProjectId { get; }
    public DatabaseAuth Auth { get; }
    public DocumentDatabase Documents { get; }
    public CloudFunctions Functions { get; }

    /// <param name="address">Without a slash at the end.</param>
    public static DatabaseApp Configure(string address, string projectId)
    {
        var app = new DatabaseApp(address, projectId);
        GameLoop.Current.Keep(app);
        return app;
    }
}
