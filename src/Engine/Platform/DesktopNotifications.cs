/*
 * Shows notifications over D-Bus and reports which one was pressed. Connect opens the bus, checks
 * that a notification service answers and subscribes to its signals before handing out an
 * instance, so Show can't run before the listeners are in place. Show files each notification in
 * _open under the id the service returns, and the signals take it out again.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Reflection;
using Tmds.DBus.Protocol;

namespace Vorn.Engine;

/// <summary>
/// The notifications of a Linux desktop. They go over its session bus and not through a program's arguments, which everybody on
/// the machine can read.
/// </summary>
public sealed class DesktopNotifications : IDisposable
{
    private const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";

    private readonly DBusConnection _bus;
    /// <summary>
    /// Keyed by the service's id. Signals can arrive on other threads while Show adds entries,
    /// hence the concurrent dictionary.
    /// </summary>
    private readonly ConcurrentDictionary<uint, Notification> _open = [];

    private DesktopNotifications(DBusConnection bus) => _bus = bus;

    /// <summary>Told on any thread.</summary>
    public event Action<Notification>? Pressed;

    /// <summary>Somebody may still press one.</summary>
    public bool HasOpenOnes => !_open.IsEmpty;

    /// <summary>None where there is no such desktop.</summary>
    public static async Task<DesktopNotifications?> Connect()
    {
        if (!OperatingSystem.IsLinux() || DBusAddress.Session is not { } address)
            return null;
        var desktop = new DesktopNotifications(new(address));
        try
        {
            await desktop._bus.ConnectAsync();
            // Somebody must be there to show them; on some desktops this call wakes him.
            await desktop._bus.CallMethodAsync(desktop.Write("GetServerInformation"));
            await desktop.Listen("ActionInvoked", id =>
            {
                // Removing before telling means one notification is reported at most once, and an
                // id that isn't in _open is ignored.
                if (desktop._open.TryRemove(id, out var pressed))
                    desktop.Pressed?.Invoke(pressed);
            });
            await desktop.Listen("NotificationClosed", id => desktop._open.TryRemove(id, out _));
            return desktop;
        }
        catch (Exception failure) when (failure is DBusConnectionException or DBusErrorReplyException)
        {
            // A failure after the connection was made would otherwise leave it open, since the
            // caller only gets null.
            desktop.Dispose();
            return null;
        }
    }

    /// <summary>False when nobody shows it.</summary>
    public async Task<bool> Show(Notification notification)
    {
        try
        {
            _open[await _bus.CallMethodAsync(Write(notification), static (message, _) => message.GetBodyReader().ReadUInt32())] = notification;
            return true;
        }
        catch (Exception failure) when (failure is DBusConnectionException or DBusErrorReplyException)
        {
            return false;
        }
    }

    public void Dispose() => _bus.Dispose();

    /// <summary>
    /// Both signals carry the id first in their body, so one reader serves them and anything after
    /// it stays unread.
    /// </summary>
    private async Task Listen(string signal, Action<uint> told) => await _bus.WatchSignalAsync(
        Service, Place, Service, signal, static (message, _) => message.GetBodyReader().ReadUInt32(),
        (Notification<uint> heard) =>
        {
            // No value means the connection closed or the service changed owner. The old ids mean
            // nothing to a new owner, so all are forgotten and HasOpenOnes turns false.
            if (heard.HasValue)
                told(heard.Value);
            else
                _open.Clear();
        },
        ObserverFlags.EmitOnConnectionClosed | ObserverFlags.EmitOnOwnerChanged, emitOnCapturedContext: false);

    private MessageBuffer Write(string question)
    {
        using var writer = _bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, question);
        return writer.CreateMessage();
    }

    private MessageBuffer Write(Notification notification)
    {
        using var writer = _bus.GetMessageWriter();
        // The writes below must follow this signature in order and type. The 0 asks for a new
        // notification instead of replacing one, and the final -1 leaves the display time to the
        // desktop.
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString(Assembly.GetEntryAssembly()?.GetName().Name ?? "");
        writer.WriteUInt32(0);
        writer.WriteString("applications-games");
        writer.WriteString(notification.Title);
        // Desktops read tags in here.
        writer.WriteString(WebUtility.HtmlEncode(notification.Text));
        // Actions go in pairs of key and label; "default" is the one a press on the notification
        // itself invokes.
        writer.WriteArray(new[] { "default", "Play" });
        // There are no hints, but the signature still demands the dictionary, so an empty one is
        // written.
        writer.WriteDictionaryEnd(writer.WriteDictionaryStart());
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }
}
