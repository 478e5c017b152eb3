namespace Vorn.Core;

public enum DeviceOS { Unknown, Android, iOS, StandaloneWindows, Chromebook }

/// <summary>The kind of device decides between touch and desktop. A desktop of any make is the desktop kind.</summary>
public static class PlatformDetectionUtilities
{
    /// <summary>Plays another device on this one; for trying out the touch layout.</summary>
    public static void Pretend(DeviceOS? device) => GameLoop.Current.GetLasting<Pretence>().Device = device;

    public static DeviceOS GetDeviceOS() => GameLoop.Current.GetLasting<Pretence>().Device ?? DeviceOS.StandaloneWindows;

    public static bool IsIOSPlatform() => GetDeviceOS() == DeviceOS.iOS;

    public static bool IsChromebook() => GetDeviceOS() == DeviceOS.Chromebook;

    private sealed class Pretence
    {
        public DeviceOS? Device;
    }
}
