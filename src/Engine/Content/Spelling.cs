namespace Vorn.Engine;

/// <summary>What a designer may have meant by a name that nothing has.</summary>
public static class Spelling
{
    /// <summary>A hint for messages: the names that are one slip of the fingers away.</summary>
    /// <param name="keys">Names or paths, of which as much is compared as the designer wrote.</param>
    public static string Suggest(string wrong, IEnumerable<string> keys)
    {
        var steps = wrong.Count(static letter => letter == '/') + 1;
        var meant = string.Join(" or ", keys.Select(key => string.Join('/', key.Split('/').TakeLast(steps))).Distinct().Where(name => IsSlip(wrong, name)));
        return meant.Length == 0 ? "" : $"; there is {meant}";
    }

    /// <summary>One letter is wrong, missing or too many, or two have changed places.</summary>
    private static bool IsSlip(ReadOnlySpan<char> wrong, ReadOnlySpan<char> right)
    {
        var same = wrong.CommonPrefixLength(right);
        wrong = wrong[same..];
        right = right[same..];
        if (wrong.IsEmpty || right.IsEmpty)
            return wrong.Length + right.Length == 1;
        return wrong[1..].SequenceEqual(right[1..]) || wrong[1..].SequenceEqual(right) || wrong.SequenceEqual(right[1..])
            || (wrong.Length > 1 && right.Length > 1 && wrong[0] == right[1] && wrong[1] == right[0] && wrong[2..].SequenceEqual(right[2..]));
    }
}
