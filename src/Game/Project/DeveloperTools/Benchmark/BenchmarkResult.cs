/*
 * Collects one row of figures for each measured area and renders them twice: as plain text for the
 * log and as a message with a table for the chat. BenchmarkTool creates the result, adds a row
 * whenever an area is done, and asks for the text at the end. Date, version and platform are read
 * when the object is created, so they tell of the time of creation and not of the time of posting.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>What was measured, on which device, and whether it is good enough to play.</summary>
public sealed class BenchmarkResult
{
    /// <summary>
    /// Both limits must be kept: the average may equal 25, but the percentile must stay below 40
    /// ms, which is the length of one frame at 25 fps.
    /// </summary>
    private const float LeastFps = 25;
    private const float MostMilliseconds = 40;
    private const string Fence = "```";

    private readonly string _date = GameLoop.Current.Clock.GetLocalNow().ToString("dd-MM-yyyy HH:mm", CultureInfo.InvariantCulture);
    private readonly string _version =
        $"{EnvironmentConfig.BuildInfo.Version.AsShortVersion}-{EnvironmentConfig.BuildInfo.BuildEnvironmentData.BuildNumber}-{EnvironmentConfig.BuildInfo.BuildEnvironmentData.ShortRevisionId}";
    private readonly string _platform = PlatformDetectionUtilities.GetDeviceOS().ToString();

    public List<AreaResult> AreaResults { get; } = [];

    public void AddAreaResult(string areaName, float percentileMilliseconds, float averageFps) =>
        AreaResults.Add(new(SanitizeAreaName(areaName), averageFps, percentileMilliseconds));

    /// <summary>What every area's name begins with tells nothing.</summary>
    public static string SanitizeAreaName(string name) =>
        name.Contains("areaconfig_", StringComparison.OrdinalIgnoreCase) ? name["areaconfig_".Length..]
        : name.Contains("area_", StringComparison.OrdinalIgnoreCase) ? name["area_".Length..]
        : name;

    public override string ToString() => Header() + Results();

    /// <summary>The same for a chat: the device, and a table with a mark for each area.</summary>
    public SlackMessage AsSlackMessage() => new() { Blocks = [SlackBlock.CreateContext(HeaderMarkdown()), SlackBlock.CreateContext(MarkdownResults())] };

    public string MarkdownResults()
    {
        // The longest name sets the column width; DefaultIfEmpty gives 0 when no area was
        // measured, where Max alone would throw.
        var width = AreaResults.Select(area => area.AreaName.Length).DefaultIfEmpty().Max();
        // Rows are sorted by name here, while the plain text keeps the order of measuring. A name
        // is padded to width + 8, which matches the header's width + 4 and its four spaces: with a
        // longest name of 10, both columns begin at 18. The last rate is the percentile turned
        // round, so 40 ms reads as 25 fps.
        var rows = AreaResults.OrderBy(area => area.AreaName, StringComparer.Ordinal).Select(area => string.Create(
            CultureInfo.InvariantCulture,
            $"{area.AreaName.PadRight(width + 8)}{area.AverageFps:00.00}      {area.PercentileMilliseconds:00.00} ms {1000 / area.PercentileMilliseconds:00} fps   {(area.IsGood ? "✅" : "❌")}\n"));
        return $"{Fence}{"Area".PadRight(width + 4)}    Avg Fps    98th %ile         Result\n{string.Concat(rows)}{Fence}";
    }

    private string Header() =>
        $"Benchmark Results ({AreaResults.Count}) - {_date}\nPlatform: {_platform} | Device {Device.Model} | CPU: {Device.Processor} | GPU: {Device.GraphicsName}\nVersion: {_version}\n";

    private string Results() => string.Join('\n', AreaResults);

    private string HeaderMarkdown() =>
        $"*{_date}* | *Device:* {Device.Model} | *Platform*: {_platform} | *CPU*: {Device.Processor} | *GPU*: {Device.GraphicsName} | *Version*: {_version}";

    public sealed record AreaResult(string AreaName, float AverageFps, float PercentileMilliseconds)
    {
        public bool IsGood => AverageFps >= LeastFps && PercentileMilliseconds < MostMilliseconds;

        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"Avg Fps: {AverageFps:00:00}, 98th %ile: {PercentileMilliseconds:00:00}, {AreaName}");
    }
}
