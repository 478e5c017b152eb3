/*
 * Gives each test its own services, data folders, registered account and first child, and removes
 * them afterwards. The constructor order matters: the data folder is set before the client exists,
 * and the services must run before Connect can use their address. Tests wait through Wait, which
 * turns the frame loop instead of blocking.
 */
using Vorn.Core.Tests;
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Services;

namespace Vorn.Project.Tests;

/// <summary>Base of tests that speak with the real client to the real local services, in a world of their own.</summary>
public abstract class BackendTest : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("words").FullName;

    protected BackendTest()
    {
        DataFolder.Use(_folder + "/game");
        Services = LocalServices.Start(new() { DataFolder = _folder + "/services" });
        Backend = Connect();
        Wait(Backend.RegisterAnonymousAsync(null, RequestBehaviourVorn.GetNoErrorHandling(), default));
        Child = AddChild("Ada");
    }

    protected LocalServices Services { get; }
    protected AppBackend Backend { get; private set; }

    /// <summary>Guid of a child of nine.</summary>
    protected string Child { get; }

    protected string AddChild(string name) =>
        Wait(Backend.AddUserAsync(new VornUser { Name = name, ReadingAge = 9, Locale = "US" }, RequestBehaviourVorn.GetNoErrorHandling(), default)).Guid!;

    protected override void StartProcessAgain()
    {
        base.StartProcessAgain();
        // Only the client is new; services and folder stay, so what was saved before the restart
        // can be found again.
        Backend = Connect();
    }

    protected T Wait<T>(Task<T> task)
    {
        Wait((Task)task);
        return task.Result;
    }

    protected void Wait(Task task)
    {
        // Continuations come back to the loop that this thread runs. Blocking here would leave
        // them without a turn.
        FramesUntil(() => task.IsCompleted);
        // Throws the failure of the task, if there is one, in the test itself.
        task.GetAwaiter().GetResult();
    }

    private AppBackend Connect() => AppBackend.Initialize(new("3", "1.0.0", Services.Address, 10, debugMode: false), default);

    public override void Dispose()
    {
        base.Dispose();
        AppBackend.Destroy();
        Services.Dispose();
        // Last, because game and services both keep their data below this folder.
        Directory.Delete(_folder, recursive: true);
    }
}
