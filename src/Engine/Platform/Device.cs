using System.Globalization;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>What is known about this machine. Unknown texts read "unknown", unknown numbers 0.</summary>
public static class Device
{
    private const string Unknown = "unknown";

    public static string OperatingSystem { get; } = RuntimeInformation.OSDescription;
    public static string Model { get; } = FirstLine("/sys/class/dmi/id/product_name") ?? Unknown;
    public static string Processor { get; } = ReadProcessor();
    public static int ProcessorCount => Environment.ProcessorCount;
    public static int MemoryMegabytes { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static string Type => "Desktop";

    /// <summary>0 to 1, or -1 without a battery.</summary>
    public static float Battery =>
        float.TryParse(FirstLine("/sys/class/power_supply/BAT0/capacity"), CultureInfo.InvariantCulture, out var percent) ? percent / 100 : -1;

    public static string BatteryState => FirstLine("/sys/class/power_supply/BAT0/status") ?? Unknown;

    /// <summary>Filled by the window once it is open.</summary>
    public static string GraphicsName { get; internal set; } = Unknown;
    public static string GraphicsVendor { get; internal set; } = Unknown;
    public static string GraphicsVersion { get; internal set; } = Unknown;

    /// <summary>A desktop stays awake as long as somebody plays, and may sleep once nobody does; kept so that the wish can be looked at.</summary>
    public static bool StaysAwake { get; set; }

    private static string ReadProcessor()
    {
        const string Key = "model name";
        try
        {
            var line = File.Exists("/proc/cpuinfo") ? File.ReadLines("/proc/cpuinfo").FirstOrDefault(line => line.StartsWith(Key, StringComparison.Ordinal)) : null;
            return line?[(line.IndexOf(':') + 1)..].Trim() ?? RuntimeInformation.ProcessArchitecture.ToString();
        }
        catch (IOException)
        {
            return Unknown;
        }
    }

    private static string? FirstLine(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadLines(path).FirstOrDefault()?.Trim() : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
