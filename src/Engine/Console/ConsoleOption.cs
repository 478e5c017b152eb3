using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorn.Engine;

/// <summary>One line of the developer console: a value that is read and perhaps set, or something to run.</summary>
public sealed partial class ConsoleOption
{
    public required string Name { get; init; }
    public required string Category { get; init; }

    /// <summary>Lower ones stand first; equal ones keep their order.</summary>
    public int Sort { get; init; }

    /// <summary>Type of the value; none for something to run.</summary>
    public Type? Type { get; init; }
    public Func<object?>? Get { get; init; }
    public Action<object?>? Set { get; init; }
    public Action? Run { get; init; }

    public double Least { get; init; } = double.NegativeInfinity;
    public double Most { get; init; } = double.PositiveInfinity;
    public double Step { get; init; } = 1;

    /// <summary>The name as one reads it: "Reload_Area" and "DaysPlayed" are words.</summary>
    public string Title => CapitalInside().Replace(Name, static match => " " + match.Value.ToLowerInvariant()).Replace('_', ' ');

    public bool IsNumber => Type != null && Type != typeof(bool) && Type != typeof(char) && Type is { IsPrimitive: true };

    public string Text => Get?.Invoke() switch
    {
        null => "none",
        float number => number.ToString("0.###", CultureInfo.InvariantCulture),
        double number => number.ToString("0.###", CultureInfo.InvariantCulture),
        var value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    [GeneratedRegex("(?<=[a-z])[A-Z](?![A-Z])")]
    private static partial Regex CapitalInside();

    /// <summary>Takes any value that can be turned into the option's type, and keeps a number between its ends.</summary>
    public void Write(object? value)
    {
        if (Set == null || Type == null)
            throw new InvalidOperationException($"{Category}/{Name} can't be set.");
        if (IsNumber)
            value = Math.Clamp(Convert.ToDouble(value, CultureInfo.InvariantCulture), Least, Most);
        Set(Type.IsEnum && value is string name ? Enum.Parse(Type, name) : Type.IsInstanceOfType(value) ? value : Convert.ChangeType(value, Type, CultureInfo.InvariantCulture));
    }
}

/// <summary>A set of options that comes and goes as a whole.</summary>
public interface IOptionContainer
{
    string Category { get; }

    /// <summary>Options are added and removed while the set is in the console; it then raises the two events.</summary>
    bool IsDynamic { get; }

    event Action<ConsoleOption> Added;
    event Action<ConsoleOption> Removed;

    IEnumerable<ConsoleOption> GetOptions();
}

/// <param name="IsPrivate">Shown on the screen only, never copied or sent.</param>
public sealed record ConsoleInfo(string Section, string Title, Func<string> Value, bool IsPrivate);

public sealed record ConsoleEntry(LogLine Line, DateTime Time)
{
    private const int MostLetters = 160;

    /// <summary>The first line, shortened.</summary>
    public string Preview
    {
        get
        {
            var first = Line.Message.AsSpan().Trim();
            var end = first.IndexOf('\n');
            first = end < 0 ? first : first[..end].TrimEnd();
            return first.Length <= MostLetters ? first.ToString() : string.Concat(first[..(MostLetters - 1)], "…");
        }
    }
}
