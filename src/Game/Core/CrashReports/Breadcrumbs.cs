using System.Text.Json.Nodes;

namespace Vorn.Core;

public sealed class BreadcrumbData
{
    public int Count = 1;
    public required string Level;
    public required string Type;
    public required LogKind LogType;
    public required string Message;
    public required int TimeFrameCount;
    public required string Timestamp;

    public JsonObject ToJson() => new()
    {
        ["timestamp"] = Timestamp,
        ["type"] = Type,
        ["message"] = Count == 1 ? $"[{TimeFrameCount}] {Message}" : $"[{TimeFrameCount}][Count:{Count}] {Message}",
        ["category"] = LogType.ReportName(),
        ["level"] = Level,
    };
}

/// <summary>The latest lines of the log, which tell what led to an error.</summary>
/// <param name="most">When one more comes, the oldest goes.</param>
/// <param name="collapses">The same line again is counted instead of kept twice.</param>
public sealed class Breadcrumbs(int most, bool collapses)
{
    private readonly Queue<BreadcrumbData> _ring = new(most);
    private BreadcrumbData? _newest;

    public void Add(BreadcrumbData breadcrumb)
    {
        if (collapses && _newest?.Message == breadcrumb.Message)
        {
            _newest.Count++;
            return;
        }
        if (_ring.Count == most)
            _ring.Dequeue();
        _ring.Enqueue(_newest = breadcrumb);
    }

    /// <summary>The oldest first.</summary>
    public JsonArray ToJson() => new([.. _ring.Select(breadcrumb => breadcrumb.ToJson())]);
}
