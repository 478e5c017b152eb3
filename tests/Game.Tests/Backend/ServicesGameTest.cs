/*
 * Runs the backend services inside the test process and connects the game's client to them, so
 * derived tests send real requests. The constructor makes one temporary folder, gives the services
 * and each device a subfolder of it, and puts services and game loop on one clock. A second base
 * class registers a family with a child on top of that. Error popups answer by themselves and keep
 * their text, so no request waits for a player.
 */
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Core.VornCloudStore;
using Vorn.Services;

namespace Vorn.Core.Tests.Backend;

/// <summary>The game's real client against the real services, both in this process.</summary>
public abstract class ServicesGameTest : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vorn-").FullName;

    protected ServicesGameTest()
    {
        Services = LocalServices.Start(new ServiceOptions { DataFolder = Path.Combine(_folder, "services"), Clock = ServicesClock });
        Loop.Clock = ServicesClock;
        // The device is chosen before the client starts, because the login the client uses belongs
        // to the device's preferences.
        UseDevice("first");
        RequestBehaviourBase.Initialize(Popups, new NoAwaitUI());
        Backend = StartBackend();
    }

    protected DeviceClock ServicesClock { get; } = new(runs: true);
    protected LocalServices Services { get; }
    protected PressedPopups Popups { get; } = new();
    protected AppBackend Backend { get; set; }
    protected static CancellationToken None => CancellationToken.None;
    protected static RequestBehaviourVorn Default => RequestBehaviourVorn.GetDefault();

    /// <summary>
    /// The services stop before the folder is deleted, since files they still hold open could make
    /// the recursive delete fail.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        Services.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Only the game side starts anew: services and device folder stay, so the new client meets
    /// what the old one left behind. The shared clock is set again before that client starts.
    /// </summary>
    protected override void StartProcessAgain()
    {
        base.StartProcessAgain();
        Loop.Clock = ServicesClock;
        Backend = StartBackend();
    }

    /// <summary>Each device has its own preferences, and with them its own login.</summary>
    protected void UseDevice(string name) => DataFolder.Use(Path.Combine(_folder, name));

    protected AppBackend StartBackend() =>
        AppBackend.Initialize(new AppBackendRequester("3", "1.2.3", Services.Address, customTimeOutInSeconds: 10, debugMode: true), None);

    /// <summary>Gives the guid of a new child of nine.</summary>
    protected string AddChild(string name) => Run(Backend.AddUserAsync(new VornUser { Name = name, ReadingAge = 9, Locale = "US" }, Default, None)).Guid!;

    /// <summary>
    /// Without a child the token is the family's own. With one, the guid goes both into the token
    /// request and into the sign-in, and the two must name the same child.
    /// </summary>
    protected (DatabaseApp App, CloudAuthVornClient Auth) SignInToDatabase(string? child = null)
    {
        var app = DatabaseApp.Configure(Services.Address, "test-project");
        var auth = CloudAuthVornClient.Initialize(Backend.AppBackendRequester, app);
        if (child == null)
            Run(auth.SignInWithCustomToken(Run(auth.GetCloudStoreToken(None)), None));
        else
            Run(auth.SignInWithCustomTokenWithClaim(child, Run(auth.GetCloudStoreTokenWithCustomClaim(child, None)), false, None));
        return (app, auth);
    }
}

/// <summary>A family with one child has registered.</summary>
public abstract class ChildTest : ServicesGameTest
{
    protected ChildTest()
    {
        // Registration comes first, because the child is added to the account it creates.
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        Child = AddChild("Ada");
    }

    /// <summary>Her guid.</summary>
    protected string Child { get; }
}

/// <summary>Keeps what the player is shown, and presses the button after doing what the test wants done before.</summary>
public sealed class PressedPopups : IErrorHandlingUI
{
    public List<string> Shown { get; } = [];
    public Action BeforePress { get; set; } = () => { };

    public Task ShowErrorPopup(string message, string? optionalButtonText = null)
    {
        // "Oops" with the button "Retry" is kept as "Oops [Retry]"; without a button text it
        // becomes "Oops []".
        Shown.Add($"{message} [{optionalButtonText}]");
        // Runs before the task is handed back, so what the test changes here is in place when the
        // caller goes on.
        BeforePress();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Accepts at once and leaves no entry in the list of shown messages.
    /// </summary>
    public Task<bool> ShowAcceptDeclineErrorPopupAsync(string message, string title, string acceptButtonText, string declineButtonText) => Task.FromResult(true);
}
