using System.Globalization;
using System.Text.Json.Nodes;

namespace Vorn.Core;

/// <summary>One call of a stack as a report tells it.</summary>
public sealed record StackTraceSpec(string Filename, string Function, int Lineno, bool InApp)
{
    private const string Call = "   at ", Place = " in ", LineMark = ":line ";

    public override string ToString() => $"filename: {Filename}. function {Function}. module . lineno {Lineno}. in_app {InApp}.";

    public JsonObject ToJson() => new() { ["filename"] = Filename, ["function"] = Function, ["module"] = "", ["lineno"] = Lineno, ["in_app"] = InApp };

    /// <summary>From the outermost call to the one that failed.</summary>
    public static List<StackTraceSpec> Parse(string stackTrace)
    {
        var frames = new List<StackTraceSpec>();
        foreach (var line in stackTrace.Split('\n').Select(line => line.TrimEnd('\r')).Reverse())
            if (line.StartsWith(Call, StringComparison.Ordinal) && line.IndexOf(')') is > 0 and var end)
                frames.Add(Read(line[Call.Length..(end + 1)], line[(end + 1)..]));
        return frames;
    }

    private static StackTraceSpec Read(string function, string place)
    {
        var isOwn = !function.StartsWith("Vorn.Engine.", StringComparison.Ordinal) && function.StartsWith("Vorn.", StringComparison.Ordinal);
        if (!place.StartsWith(Place, StringComparison.Ordinal))
            return new("", function, -1, isOwn);
        var mark = place.LastIndexOf(LineMark, StringComparison.Ordinal);
        var file = place[Place.Length..(mark < 0 ? place.Length : mark)];
        // Where the sources lie on the machine that built the game is nobody's business.
        if (file.Replace('\\', '/').LastIndexOf("/src/", StringComparison.Ordinal) is >= 0 and var sources)
            file = file[(sources + 1)..];
        return new(file, function, mark >= 0 && int.TryParse(place[(mark + LineMark.Length)..], CultureInfo.InvariantCulture, out var number) ? number : -1, isOwn);
    }

    /// <summary>Keeps the calls next to the error and the outermost ones, as many as have room; those in between go.</summary>
    public static List<StackTraceSpec> Prune(List<StackTraceSpec> frames, SentryFieldByteSizePruneLimits limits)
    {
        var bottom = EventSize.CountThatFit(Enumerable.Reverse(frames).Select(frame => frame.ToJson()), limits.StackTraceBottomBytes);
        var rest = frames[..^bottom];
        var top = EventSize.CountThatFit(rest.Select(frame => frame.ToJson()), limits.StackTraceTopBytes);
        return [.. rest[..top], .. frames[^bottom..]];
    }
}
