namespace Vorn.Engine;

/// <summary>What goes wrong in every frame would bury the rest of the log: the same line is shown a few times, then now and then with its number.</summary>
internal sealed class Repeats
{
    private const int MostInARow = 5, MostLines = 200;

    private readonly Dictionary<string, int> _seen = [];

    public bool Allows(string message)
    {
        if (_seen.Count > MostLines)
            _seen.Clear();
        var times = _seen[message] = _seen.GetValueOrDefault(message) + 1;
        if (times <= MostInARow)
            return true;
        // At 10, 100, 1000 times.
        var isRound = Math.Log10(times) % 1 == 0;
        if (isRound)
            Console.Error.WriteLine($"The next line has come {times} times:");
        return isRound;
    }
}
