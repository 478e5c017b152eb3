/*
 * Builds a web application in its constructor, first the singletons, then the middleware, the
 * routes and the start, so a Server that exists is already listening. A call passes the switches,
 * the refusals, the check of its host and the routing before it reaches an endpoint. The endpoints
 * are made here once and draw on the singletons of one container, among them the database whose
 * state the properties pass on.
 */
using System.Net;
using Microsoft.AspNetCore.Http.Json;
using Vorn.Services.Words;

namespace Vorn.Services;

/// <summary>Puts the parts of the services together and lets them listen on the loopback address.</summary>
internal sealed class Server : IDisposable
{
    private readonly WebApplication _app;
    private readonly Switches _switches;
    private readonly Database _database;

    public Server(ServiceOptions options, int port, Switches switches)
    {
        _switches = switches;
        var words = Path.Combine(options.ContentFolder, "words");
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port));
        // ThrowOnBadRequest lets a parameter that can't be read end in a BadHttpRequestException,
        // which Refusals.Catch explains to the game. Without it a bare 400 with no content type
        // would come back, and Catch would turn that into "There is nothing at this address."
        builder.Services
            .AddRoutingCore()
            .Configure<RouteHandlerOptions>(routes => routes.ThrowOnBadRequest = true)
            .Configure<JsonOptions>(json =>
            {
                json.SerializerOptions.PropertyNamingPolicy = Answer.Snake.PropertyNamingPolicy;
                // Otherwise "a" and "A" would be the same field of a document.
                json.SerializerOptions.PropertyNameCaseInsensitive = false;
            })
            .AddSingleton<IHostLifetime, NoLifetime>()
            .AddSingleton(options.Clock)
            .AddSingleton(switches)
            .AddSingleton(_ => new Database(Path.Combine(options.DataFolder, "services.db")))
            .AddSingleton(_ => new Tokens(Tokens.ReadOrMakeKey(Path.Combine(options.DataFolder, "signing.key")), options.Clock))
            .AddSingleton<Vouchers>()
            .AddSingleton<Logins>()
            .AddSingleton<WrongPasswords>()
            .AddSingleton<OutsideLogins>()
            .AddSingleton<DatabaseSignIn>()
            .AddSingleton<DocumentListeners>()
            .AddSingleton<DocumentStore>()
            .AddSingleton(_ => WordBank.Load(words))
            .AddSingleton(_ => VoiceArchive.Open(Path.Combine(words, "voice")))
            .AddSingleton<WordEngine>()
            .AddSingleton<Weeks>()
            .AddSingleton<ReportPage>()
            .AddSingleton(services => new Mailbox(Path.Combine(options.DataFolder, "outbox"), services.GetRequiredService<Vouchers>(), options.Clock, new()));

        _app = builder.Build();
        // A singleton is only made when it is first asked for, so this opens the database before
        // the first call comes in.
        _database = _app.Services.GetRequiredService<Database>();
        // Each step wraps those after it. The switches stand outside Catch, so that a status from
        // FailNext stays bare: further in, a 404 would be given a body. Refuse throws, so it has
        // to run inside Catch, and it comes before an endpoint is chosen.
        _app.Use(next => http => switches.Apply(http, next));
        _app.Use(next => http => Refusals.Catch(http, next));
        _app.Use(next => http => Neighbours.Refuse(http, next));
        _app.UseRouting();

        // What is mapped on this group gets the prefix, as in /v3-1/nuvira/words; what is mapped
        // on _app, such as /voice/{name}, does not.
        var api = _app.MapGroup("/v3-1");
        // Kept because SetPasswordPage is handed this same instance below; the container doesn't
        // know the type.
        var accounts = Make<AccountEndpoints>();
        accounts.Map(api);
        Make<TokenEndpoints>().Map(api);
        Make<ChildEndpoints>().Map(api);
        Make<WordEndpoints>().Map(api, _app);
        Make<AssignmentEndpoints>().Map(api);
        Make<ReportEndpoints>().Map(api, _app);
        Make<DocumentEndpoints>().Map(_app);
        Make<FriendFunctions>().Map(_app);
        Make<DeviceEvents>().Map(_app);
        Make<SetPasswordPage>(accounts).Map(_app);
        Make<AuthorisePage>().Map(_app);
        RulesPages.Map(_app);
        api.MapPost("/nuvira/build-number", () => Answer.Json(new { BuildNumber = typeof(Server).Assembly.GetName().Version!.Major }));
        try
        {
            // If this throws, for instance because the port is taken, the caller gets no Server to
            // dispose, so the application is disposed here.
            _app.Start();
        }
        catch
        {
            ((IDisposable)_app).Dispose();
            throw;
        }
    }

    /// <summary>See <see cref="Database.WentBackTo"/>.</summary>
    public DateTime? WentBackTo => _database.WentBackTo;

    /// <summary>See <see cref="Database.Trouble"/>.</summary>
    public Exception? Trouble => _database.Trouble;

    public Task SetVersionStatus(string version, string status) => _app.Services.GetRequiredService<DocumentStore>()
        .Change((_, changes) => changes.Set(new(Collections.Manifests, version), VersionManifest.Of(status)));

    public string MakeAppleIdentity(string id) => _app.Services.GetRequiredService<OutsideLogins>().MakeAppleIdentity(id);

    public void Dispose()
    {
        // Comes first, so that calls which watch ConnectionsEnd can finish instead of using up the
        // two seconds that the stop may wait.
        _switches.EndConnections();
        _app.StopAsync(TimeSpan.FromSeconds(2)).Wait();
        ((IDisposable)_app).Dispose();
    }

    /// <summary>
    /// Constructor parameters are filled from the given parts where the types fit, the others from
    /// the container. Each call makes a new object.
    /// </summary>
    private T Make<T>(params object[] parts) => ActivatorUtilities.CreateInstance<T>(_app.Services, parts);

    /// <summary>The game decides when to end; a signal to the process is not the web server's business.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        /// <summary>
        /// The host waits for this before it starts to listen, so it must be complete at once.
        /// </summary>
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
