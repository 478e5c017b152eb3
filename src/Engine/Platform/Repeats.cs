namespace Vorn.Engine;

/// <summary>What goes wrong in every frame would bury the rest of the log: the same line is shown a few times, then now and then with its number.</summary>
internal static class Repeats
{
    private const int MostInARow = 5, MostLines = 200;

    private static readonly Dictionary<string, int> Seen = [];

    public static bool Allows(string message)
    {
        if (Seen.Count > MostLines)
            Seen.Clear();
        var times = Seen[message] = Seen.GetValueOrDefault(message) + 1;
        if (times <= MostInARow)
            return true;
        // At 10, 100, 1000 times.
        var isRound = Math.Log10(times) % 1 == 0;
        if (isRound)
            Console.Error.WriteLine($"The next line has come {times} times:");
        return isRound;
    }
}
