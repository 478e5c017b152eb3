using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vorn;

/// <summary>
/// Shows reminders while nobody plays. A game that ends leaves it behind as a small process, and the desktop starts it anew with the
/// next login. There is never more than one. It ends when nothing is planned any more, and when a game runs again.
/// </summary>
public sealed class ReminderWatch(TimeProvider clock, Func<Notification, Task<bool>> show)
{
    public const string Argument = "--remind";

    /// <summary>A computer that goes to sleep stops a long wait, so there are only short ones.</summary>
    private static readonly TimeSpan Nap = TimeSpan.FromMinutes(1);

    private static string LoginEntry => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify), "autostart", "rovlex-reminders.desktop");

    /// <summary>For the end of a game.</summary>
    /// <param name="arguments">What the game was started with.</param>
    public static void LeaveBehind(string[] arguments)
    {
        if (!OperatingSystem.IsLinux())
            return;
        if (Notifications.Pending.Count == 0)
        {
            ForgetLogin();
            return;
        }
        // What a link carries is a secret and has done its work.
        arguments = [.. arguments.Where(argument => !AppLinks.IsLink(argument)), Argument];
        try
        {
            // Somebody who plays elsewhere for once is not the one who logs in here.
            if (arguments.Length == 1)
                DesktopEntry.Write(LoginEntry, [Environment.ProcessPath!, Argument], "", $"TryExec={Environment.ProcessPath}");
            Start(arguments);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or System.ComponentModel.Win32Exception)
        {
            Log.Warning($"Reminders wait for the next start: {failure.Message}");
        }
    }

    public static async Task Run(string[] arguments)
    {
        using var only = Claim();
        if (only == null)
            return;
        // The terminal in which the game was started may be closed.
        using var stays = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = true);
        using var desktop = await FindDesktop();
        if (desktop == null)
            return;
        var pressed = new TaskCompletionSource<Notification>(TaskCreationOptions.RunContinuationsAsynchronously);
        desktop.Pressed += notification => pressed.TrySetResult(notification);
        var watch = new ReminderWatch(TimeProvider.System, desktop.Show);
        while (await watch.ShowWhatIsDue())
        {
            if (Notifications.Pending.Count == 0 && !desktop.HasOpenOnes)
            {
                ForgetLogin();
                return;
            }
            if (await Task.WhenAny(pressed.Task, Task.Delay(Nap)) != pressed.Task)
                continue;
            using (UserIdentifier.KeepFree())
                Notifications.OpenAtNextStart(await pressed.Task);
            Start(arguments.Where(argument => argument != Argument));
            return;
        }
    }

    /// <summary>False when a game runs, which shows them itself.</summary>
    public async Task<bool> ShowWhatIsDue()
    {
        // The list must not change under the hands of a game that begins just now.
        using var free = UserIdentifier.KeepFree();
        if (free == null)
            return false;
        Notifications.Refresh();
        // After days without the computer only the latest of a kind still says something.
        foreach (var notification in Notifications.TakeDue(clock.GetUtcNow().UtcDateTime).GroupBy(due => due.Channel).Select(channel => channel.MaxBy(due => due.Due)!))
            if (!await show(notification))
                Notifications.PutBack(notification);
        return true;
    }

    /// <summary>Right after a login it may still be coming up.</summary>
    private static async Task<DesktopNotifications?> FindDesktop()
    {
        for (var tries = 1; ; tries++)
        {
            if (await DesktopNotifications.Connect() is { } desktop)
                return desktop;
            if (tries == 3)
                return null;
            await Task.Delay(Nap);
        }
    }

    private static void ForgetLogin()
    {
        if (File.Exists(LoginEntry))
            File.Delete(LoginEntry);
    }

    private static FileStream? Claim()
    {
        try
        {
            return new(DataFolder.Of("reminding"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Without this process's own console, which is soon gone.</summary>
    private static void Start(IEnumerable<string> arguments) => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments)
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
        RedirectStandardError = true,
    })?.Dispose();
}
