using System.Diagnostics;

namespace Vorn.Engine;

/// <summary>Opens addresses outside the game, with whatever the desktop has for them.</summary>
public static class Browser
{
    /// <summary>Replaceable, for tests and for machines without a desktop.</summary>
    public static Action<Uri> Opener { get => Here.Opener; set => Here.Opener = value; }

    /// <summary>Hears of an address for which this machine has no program, so that somebody is told.</summary>
    public static Action<Uri>? Unopened { get => Here.Unopened; set => Here.Unopened = value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    /// <summary>Addresses of the web, of mail and of the device's store only; anything else and every failure is a line in the log.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto" or "market"))
        {
            Log.Warning("Only absolute web, mail and store addresses can be opened.");
            return false;
        }
        try
        {
            Opener(uri);
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"The address of {uri.Host} can't be opened: {failure.Message}");
            Unopened?.Invoke(uri);
            return false;
        }
    }

    private static void Start(Uri address)
    {
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open") { ArgumentList = { address.AbsoluteUri } };
        Process.Start(start)?.Dispose();
    }

    private sealed class State
    {
        public Action<Uri> Opener = Start;
        public Action<Uri>? Unopened;
    }
}
