using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// The game's services on this machine. Of all processes that start them on the same data folder one serves the others;
/// when it ends, another one takes its place at the same address.
/// </summary>
public sealed class LocalServices : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15), PatienceWithPort = TimeSpan.FromSeconds(5);

    private readonly ServiceOptions _options;
    private readonly CancellationTokenSource _closed = new();
    private readonly Task _standby = Task.CompletedTask;
    private FileStream? _lock;
    private Server? _server;

    private LocalServices(ServiceOptions options)
    {
        _options = options;
        PrivateFile.CreateFolder(options.DataFolder);
        for (var start = options.Clock.GetTimestamp(); ; Thread.Sleep(50))
            try
            {
                if (TryServe())
                    return;
                if (!File.Exists(ServingMark))
                    throw new IOException($"Another process holds {options.DataFolder}, but doesn't serve.");
                _standby = Task.Run(StandBy);
                return;
            }
            catch (Exception failure) when (failure is IOException or SqliteException && !ServiceTrouble.IsLasting(failure) && options.Clock.GetElapsedTime(start) < Patience)
            {
                // The other is just beginning or ending, or somebody uses a file or the port for a moment.
                if (failure.InnerException is AddressInUseException && options.Clock.GetElapsedTime(start) > PatienceWithPort)
                    WritePort(ChoosePort());
            }
    }

    /// <summary>Where the services answer, without a slash at the end.</summary>
    public string Address => $"http://{IPAddress.Loopback}:{ReadPort()}";

    /// <summary>No mail leaves this computer: they can be read in this page, which a browser opens.</summary>
    public string MailFile => Path.Combine(_options.DataFolder, "outbox.html");

    /// <summary>False while another process serves this one.</summary>
    public bool RunsHere => _server != null;

    /// <summary>Set when stored data were damaged: from when the copy is that took their place, or the first of all dates when there was none.</summary>
    public DateTime? WentBackTo => _server?.WentBackTo;

    /// <summary>Set while nothing can be stored: why, in words for whoever plays.</summary>
    public string? Trouble => ServiceTrouble.DescribeLoss(_server?.Trouble);

    /// <summary>For tests; they work only while the services run here.</summary>
    public Switches Switches { get; } = new();

    public static LocalServices Start(ServiceOptions? options = null) => new(options ?? new());

    /// <summary>Says about a version of the game that it is "live", or that there is an "updateAvailable" or "updateRequired".</summary>
    public Task SetVersionStatus(string version, string status) => Server.SetVersionStatus(version, status);

    /// <summary>What the Apple dialog would hand to the game for this person.</summary>
    public string MakeAppleIdentity(string id) => Server.MakeAppleIdentity(id);

    public void Dispose()
    {
        _closed.Cancel();
        _standby.Wait();
        if (_server != null)
            File.Delete(ServingMark);
        _server?.Dispose();
        _lock?.Dispose();
    }

    private Server Server => _server ?? throw new InvalidOperationException("The services run in another process.");

    private string PortFile => Path.Combine(_options.DataFolder, "port");

    /// <summary>There while whoever holds the lock serves. Until then, somebody else's services may answer at the port.</summary>
    private string ServingMark => Path.Combine(_options.DataFolder, "serving");

    private int ReadPort() => int.Parse(File.ReadAllText(PortFile), CultureInfo.InvariantCulture);

    /// <summary>Whoever holds the lock serves. The system frees it when a process ends, however it ends.</summary>
    private bool TryServe()
    {
        try
        {
            _lock ??= new FileStream(Path.Combine(_options.DataFolder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException failure) when (!ServiceTrouble.IsLasting(failure))
        {
            return false;
        }
        File.Delete(ServingMark);
        // Other users of this machine have services of their own: each folder has its port, and keeps it while it can.
        if (!File.Exists(PortFile) || !ushort.TryParse(File.ReadAllText(PortFile), CultureInfo.InvariantCulture, out _))
            WritePort(ChoosePort());
        try
        {
            _server = new(_options, ReadPort(), Switches);
            File.WriteAllText(ServingMark, "");
            return true;
        }
        catch
        {
            // Whoever tries next needs both.
            _server?.Dispose();
            _lock.Dispose();
            (_server, _lock) = (null, null);
            throw;
        }
    }

    private void WritePort(int port) => File.WriteAllText(PortFile, port.ToString(CultureInfo.InvariantCulture));

    private static int ChoosePort()
    {
        // Below the numbers that systems give to outgoing connections, so that it stays free while nobody serves.
        while (true)
        {
            var port = Random.Shared.Next(20_000, 32_000);
            try
            {
                using var probe = new TcpListener(IPAddress.Loopback, port);
                probe.Start();
                return port;
            }
            catch (SocketException)
            {
                // Taken. Another one will do.
            }
        }
    }

    private async Task StandBy()
    {
        while (!_closed.IsCancellationRequested)
        {
            try
            {
                if (TryServe())
                    return;
                await Task.Delay(500, _closed.Token);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception failure)
            {
                // The port may need a moment until the system gives it back.
                Console.Error.WriteLine($"The services can't take over yet: {failure.Message}");
                await Task.Delay(500);
            }
        }
    }
}
