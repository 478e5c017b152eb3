using System.Globalization;
using System.Text;

namespace Vorn.Project;

/// <summary>What was measured, on which device, and whether it is good enough to play.</summary>
public sealed class BenchmarkResult
{
    private const float LeastFps = 25;
    private const float MostMilliseconds = 40;
    private const float Share = 0.98f;

    private readonly List<AreaResult> _areaResults = [];
    private readonly DateTimeOffset _date = GameLoop.Current.Clock.GetLocalNow();

    public IReadOnlyList<AreaResult> AreaResults => _areaResults;

    /// <param name="frameTimes">In seconds.</param>
    public void AddAreaResult(string areaName, IReadOnlyCollection<float> frameTimes) =>
        _areaResults.Add(new(areaName, frameTimes.Average(time => 1 / time), Percentile([.. frameTimes], Share) * 1000));

    /// <summary>The value that this share of a sequence doesn't exceed; between two values it lies between them.</summary>
    public static float Percentile(float[] sequence, float share)
    {
        Array.Sort(sequence);
        var place = (sequence.Length - 1) * share;
        var below = (int)place;
        return below + 1 >= sequence.Length ? sequence[^1] : float.Lerp(sequence[below], sequence[below + 1], place - below);
    }

    public override string ToString()
    {
        var build = EnvironmentConfig.BuildInfo;
        var width = _areaResults.Select(area => area.AreaName.Length).DefaultIfEmpty().Max() + 8;
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"Benchmark Results ({_areaResults.Count}) - {_date:dd-MM-yyyy HH:mm}\n");
        text.Append(CultureInfo.InvariantCulture, $"Device {Device.Model} | CPU: {Device.Processor} | GPU: {Device.GraphicsName}\nVersion: {build.AsLongVersion}\n");
        text.Append(CultureInfo.InvariantCulture, $"{"Area".PadRight(width)}Avg Fps    98th %ile         Result\n");
        foreach (var area in _areaResults.OrderBy(area => area.AreaName, StringComparer.Ordinal))
            text.Append(CultureInfo.InvariantCulture,
                $"{area.AreaName.PadRight(width)}{area.AverageFps:00.00}      {area.PercentileMilliseconds:00.00} ms {1000 / area.PercentileMilliseconds:00} fps   {(area.IsGood ? "✅" : "❌")}\n");
        return text.ToString();
    }

    public sealed record AreaResult(string AreaName, float AverageFps, float PercentileMilliseconds)
    {
        public bool IsGood => AverageFps >= LeastFps && PercentileMilliseconds < MostMilliseconds;
    }
}
