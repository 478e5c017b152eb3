using System.Text.Json.Nodes;

namespace Vorn.Services;

/// <summary>Says whether a version of the game may still be used. Any version is live that nobody has said otherwise about.</summary>
internal static class VersionManifest
{
    public static JsonObject Default => Of("live");

    public static JsonObject Of(string status) => new() { ["Status"] = status };
}
