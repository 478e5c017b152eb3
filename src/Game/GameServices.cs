using System.Globalization;
using Vorn.Core.VornBackend;
using Vorn.Core.VornCloudStore;
using Vorn.Services;

namespace Vorn;

/// <summary>The services behind this run of the game. They start beside the first frames, and anew when that has failed.</summary>
public sealed class GameServices : IDisposable
{
    private const string DatabaseName = "rovlex", AddressKey = "ServicesAddress";

    private ServiceOptions _options = new();
    private Task<LocalServices>? _starting;

    /// <summary>None while they start or when they could not.</summary>
    public LocalServices? Running => _starting is { IsCompletedSuccessfully: true } ? _starting.Result : null;

    public void Start(HostOptions options)
    {
        _options = new() { Clock = options.Clock };
        if (options.DataFolder != null)
            _options = _options with { DataFolder = Path.Combine(options.DataFolder, "services") };
        _starting = Task.Run(StartHere);
    }

    /// <summary>Ends when they answer. Until then whoever plays reads why they don't, and can try again.</summary>
    public async Task Connect(PopupViewController popups)
    {
        while (true)
            try
            {
                var services = await _starting!;
                Use(services);
                if (services.WentBackTo is { } date)
                    await popups.OpenAcceptPopupAsync(DescribeDamage(date));
                WatchOver(services, popups).Forget();
                return;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(failure);
                await popups.OpenAcceptPopupAsync(ServiceTrouble.Describe(failure), acceptButtonText: "Try again");
                _starting = Task.Run(StartHere);
            }
    }

    public void Dispose()
    {
        try
        {
            _starting?.Wait();
        }
        catch (AggregateException)
        {
            // Whoever played has read why.
        }
        Running?.Dispose();
    }

    /// <summary>A disk may fill up while somebody plays, and all that follows would be lost without a word.</summary>
    private static async Task WatchOver(LocalServices services, PopupViewController popups)
    {
        for (string? told = null; ; await Frames.Delay(1000))
        {
            var trouble = services.Trouble;
            if (trouble != null && trouble != told)
                try
                {
                    await popups.OpenAcceptPopupAsync(trouble);
                }
                catch (OperationCanceledException)
                {
                    // Another screen has swept it away, and nobody has read it.
                    continue;
                }
            told = trouble;
        }
    }

    private LocalServices StartHere()
    {
        var services = LocalServices.Start(_options);
        // The first exchange costs both sides half a second, whatever it is about. This one keeps nobody waiting.
        new WebRequest($"{services.Address}/database/documents/version-manifests_v1/any").Send();
        return services;
    }

    private static void Use(LocalServices services)
    {
        var address = services.Address;
        // The login is kept under the address, which changes when somebody else has taken the port.
        var before = Preferences.GetText(AddressKey);
        if (before.Length > 0 && before != address)
            AppBackendRequester.MoveLogin(before, address);
        Preferences.Set(AddressKey, address);
        EnvironmentConfig.Use(environment =>
        {
            environment.Value.BackendEnvironmentSetupData.GameServerUrl = address;
            environment.Value.BackendEnvironmentSetupData.MailFile = services.MailFile;
            ref var crashes = ref environment.Value.SentrySetupData.Dns;
            if (!string.IsNullOrEmpty(crashes))
                crashes = new UriBuilder(crashes) { Host = new Uri(address).Host, Port = new Uri(address).Port }.ToString();
        });
        DatabaseApp.Configure(address, DatabaseName);
    }

    private static string DescribeDamage(DateTime wentBackTo) => wentBackTo == DateTime.MinValue
        ? "What was stored on this computer is damaged, and the game begins anew."
        : $"What was stored on this computer was damaged, and the game went back to how it was on {wentBackTo.ToLocalTime().ToString("D", CultureInfo.GetCultureInfo("en-US"))}.";
}
