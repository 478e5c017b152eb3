namespace Vorn.Core;

public enum DeviceOS { Unknown, Android, iOS, StandaloneWindows, Chromebook }

/// <summary>The kind of device decides between touch and desktop. A desktop of any make is the desktop kind.</summary>
public static class PlatformDetectionUtilities
{
    private static DeviceOS? _deviceOS;

    /// <summary>Plays another device on this one; for trying out the touch layout.</summary>
    public static void Pretend(DeviceOS? device) => _deviceOS = device;

    public static DeviceOS GetDeviceOS() => _deviceOS ??= DeviceOS.StandaloneWindows;

    public static bool IsIOSPlatform() => GetDeviceOS() == DeviceOS.iOS;

    public static bool IsChromebook() => GetDeviceOS() == DeviceOS.Chromebook;
}
