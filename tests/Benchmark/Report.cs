using System.Diagnostics;

namespace Vorn.Benchmark;

/// <summary>Measured values and their limits.</summary>
internal sealed class Report
{
    private readonly List<(string What, double Value, double Limit, string Unit)> _rows = [];

    public void Add(string what, double value, double limit, string unit) => _rows.Add((what, value, limit, unit));

    /// <summary>Answers how many limits were passed over.</summary>
    public int Print()
    {
        foreach (var (what, value, limit, unit) in _rows)
            Console.WriteLine($"{(value <= limit ? "good" : "SLOW")}  {what,-62} {value,8:0.000} {unit,-6} at most {limit:0.###}");
        return _rows.Count(row => row.Value > row.Limit);
    }

    /// <summary>The middle of many runs in milliseconds: others who use the machine disturb a few of them only.</summary>
    public static double Median(int runs, Action run)
    {
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            var started = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[runs / 2];
    }
}
