using System.ComponentModel;
using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using Microsoft.Win32;

namespace Vorn.Engine;

/// <summary>
/// Links that open the game. A second start hands its link to the running game. What a link carries may be a secret:
/// it is never logged and never written to a file.
/// </summary>
public static class AppLinks
{
    private const string SocketName = "links.socket";
    private const int LongestLink = 8 * 1024;

    private static Listeners Current => GameLoop.Current.Get<Listeners>();

    private static State Here => GameLoop.Current.GetLasting<State>();

    /// <summary>Links with any other scheme are ignored.</summary>
    public static string Scheme { get => Here.Scheme; set => Here.Scheme = value; }

    /// <summary>Links that came before are handed over inside this call.</summary>
    public static void Subscribe(Action<IReadOnlyDictionary<string, string>> listener)
    {
        Current.Listener += listener;
        foreach (var link in Here.Unheard.ToArray())
            listener(link);
        Here.Unheard.Clear();
    }

    public static void Unsubscribe(Action<IReadOnlyDictionary<string, string>> listener) => Current.Listener -= listener;

    public static bool IsLink(string text) =>
        Scheme.Length > 0 && Uri.TryCreate(text, UriKind.Absolute, out var uri) && uri.Scheme.Equals(Scheme, StringComparison.OrdinalIgnoreCase);

    /// <summary>As if this link had just been followed.</summary>
    public static void Feed(string address)
    {
        if (!IsLink(address))
        {
            Log.Warning("A link that isn't the game's own was ignored.");
            return;
        }
        var pairs = new Dictionary<string, string>();
        foreach (var pair in new Uri(address).Query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            pairs[Decode(parts[0])] = parts.Length > 1 ? Decode(parts[1]) : "";
        }
        if (Current.Listener is { } listener)
            listener(pairs);
        else
            Here.Unheard.Add(pairs);
    }

    /// <summary>Takes links from later starts of the game, until the token is cancelled.</summary>
    public static void Listen(CancellationToken token)
    {
        var path = DataFolder.Of(SocketName);
        Socket? socket = null;
        try
        {
            // Some systems have no sockets of this kind and say so here.
            socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            File.Delete(path);
            socket.Bind(new UnixDomainSocketEndPoint(path));
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            socket.Listen();
        }
        catch (Exception failure) when (failure is SocketException or IOException or ArgumentException)
        {
            socket?.Dispose();
            Log.Warning($"Links from outside can't be received: {failure.Message}");
            return;
        }
        Accept(socket, token).Forget();
    }

    /// <summary>
    /// Tells the desktop that this program opens such links: pages and mails answer with them.
    /// On a Mac the Info.plist of its folder does it.
    /// </summary>
    /// <param name="arguments">Whose game a link opens.</param>
    public static void Register(params IEnumerable<string> arguments)
    {
        if (Environment.ProcessPath is not { } program)
            return;
        try
        {
            if (OperatingSystem.IsWindows())
            {
                using var scheme = Registry.CurrentUser.CreateSubKey($@"Software\Classes\{Scheme}");
                scheme.SetValue("URL Protocol", "");
                using var command = scheme.CreateSubKey(@"shell\open\command");
                command.SetValue("", string.Join(' ', arguments.Prepend(program).Append("%1").Select(static part => $"\"{part}\"")));
            }
            else if (OperatingSystem.IsLinux())
            {
                var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "applications");
                var entry = $"{Scheme}-links.desktop";
                DesktopEntry.Write(Path.Combine(folder, entry), [program, .. arguments], "%u", $"MimeType=x-scheme-handler/{Scheme};");
                Process.Start(new ProcessStartInfo("xdg-mime") { ArgumentList = { "default", entry, $"x-scheme-handler/{Scheme}" } })?.Dispose();
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or Win32Exception)
        {
            Log.Warning($"The desktop can't be told of the game's links: {failure.Message}");
        }
    }

    /// <summary>Gives a link to the game that already runs with this data folder, or nothing, and it comes forward. False when there is none.</summary>
    public static bool HandOver(string address)
    {
        try
        {
            using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            socket.Connect(new UnixDomainSocketEndPoint(DataFolder.Of(SocketName)));
            Window.LetOthersComeForward();
            socket.Send(Encoding.UTF8.GetBytes(address));
            return true;
        }
        catch (Exception failure) when (failure is SocketException or ArgumentException)
        {
            return false;
        }
    }

    private static async Task Accept(Socket socket, CancellationToken token)
    {
        using var _ = socket;
        // At once: the loop may have no frame left in which this would go on.
        using var end = token.Register(socket.Dispose);
        while (true)
        {
            using var caller = await socket.AcceptAsync(token);
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(TimeSpan.FromSeconds(2));
            var (link, length) = (new byte[LongestLink], 0);
            try
            {
                while (length < LongestLink && await caller.ReceiveAsync(link.AsMemory(length), patience.Token) is > 0 and var more)
                    length += more;
                Window.ComeForward();
                if (length > 0)
                    Feed(Encoding.UTF8.GetString(link, 0, length));
            }
            catch (Exception failure) when (failure is SocketException or OperationCanceledException && !token.IsCancellationRequested)
            {
                Log.Warning("A link from outside did not arrive whole.");
            }
        }
    }

    private static string Decode(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));

    /// <summary>Who listens ends with its loop.</summary>
    private sealed class Listeners
    {
        public Action<IReadOnlyDictionary<string, string>>? Listener;
    }

    private sealed class State
    {
        public string Scheme = "";
        public List<IReadOnlyDictionary<string, string>> Unheard { get; } = [];
    }
}
