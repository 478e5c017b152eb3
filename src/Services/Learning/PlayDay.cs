namespace Vorn.Services;

/// <summary>
/// A play day ends early in the morning where the child lives, which only the game knows: it names the end whenever it asks
/// for words. All dates of the word engine are ends of play days, never this machine's clock.
/// </summary>
internal static class PlayDay
{
    private static readonly DateTime AnyMorning = new(2000, 1, 1, 4, 0, 0, DateTimeKind.Utc);

    /// <summary>The end of the day in which something happened, told from the end of any other day.</summary>
    public static DateTime EndOf(DateTime moment, DateTime? knownEnd)
    {
        var end = knownEnd ?? AnyMorning;
        return end.AddDays(Math.Floor((moment - end).TotalDays) + 1);
    }
}
