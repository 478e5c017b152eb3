using System.Globalization;
using System.Text;

namespace Vorn.Core;

/// <summary>Lets a tester mail what the game has logged.</summary>
public static class LogProvider
{
    /// <summary>A mail link longer than the system takes would open nothing, so the oldest lines stay behind.</summary>
    private const int MostLetters = 20_000;

    /// <summary>The newest first.</summary>
    public static string GetLogEntries()
    {
        var text = new StringBuilder();
        foreach (var entry in DeveloperConsole.Current.Entries)
            text.Append(entry.Preview).Append('\n').AppendLine();
        return text.ToString();
    }

    public static void SendLogToEmail(string? eMail)
    {
        if (string.IsNullOrEmpty(eMail))
        {
            Log.Error("Email was null or empty!");
            return;
        }
        var entries = GetLogEntries();
        SendMailUtilities.SendEmail(eMail, "PlayerLog " + WallClock.Instance.NowUtc.ToString(CultureInfo.CurrentCulture), entries[..Math.Min(entries.Length, MostLetters)]);
    }
}
