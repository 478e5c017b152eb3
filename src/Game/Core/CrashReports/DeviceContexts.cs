using System.Text.Json.Nodes;

namespace Vorn.Core;

/// <summary>The machine on which it happened. What it doesn't tell is null.</summary>
internal static class DeviceContexts
{
    public static JsonObject Describe() => new()
    {
        ["os"] = With(new() { ["name"] = Device.OperatingSystem }, "version", "build", "kernel_version", "raw_description"),
        ["device"] = With(
            new()
            {
                ["orientation"] = "landscape",
                ["model"] = Device.Model is "n/a" or "unknown" or "System Product Name (System manufacturer)" ? null : Device.Model,
                ["battery_level"] = Device.Battery * 100,
                ["battery_status"] = Device.BatteryState,
                ["memory_size"] = (long)Device.MemoryMegabytes << 20,
                ["device_type"] = Device.Type,
                ["cpu_description"] = Device.Processor,
                ["simulator"] = false,
            },
            "name", "family", "model_id", "arch", "timezone", "boot_time"),
        ["gpu"] = new JsonObject
        {
            ["id"] = 0,
            ["name"] = Device.GraphicsName,
            ["vendor_id"] = "0",
            ["vendor_name"] = Device.GraphicsVendor,
            ["memory_size"] = 0,
            ["multi_threaded_rendering"] = false,
            ["npot_support"] = "Full",
            ["version"] = Device.GraphicsVersion,
            ["api_type"] = "OpenGLCore",
        },
        ["app"] = With(new() { ["build_type"] = IsDebug ? "debug" : "release" }, "app_start_time", "device_app_hash", "app_identifier", "app_name", "app_version", "app_build"),
    };

#if DEBUG
    private const bool IsDebug = true;
#else
    private const bool IsDebug = false;
#endif

    private static JsonObject With(JsonObject known, params string[] unknown)
    {
        foreach (var key in unknown)
            known[key] = null;
        return known;
    }
}
