/*
 * Does calendar arithmetic on dates, turns time spans into display text, and defines the forms in
 * which assets hold dates and spans. The authored structs store plain numbers and build a DateTime
 * or TimeSpan when asked. UTimeSpan converts implicitly both ways, so a value from TimeSpanList
 * can go wherever a TimeSpan is expected.
 */
namespace Vorn.Core;

public static class DateTimeUtilities
{
    /// <summary>
    /// Marks the result as UTC without converting, so the argument must be in UTC already.
    /// </summary>
    public static DateTime TruncateToMidnight(DateTime utc) => new(utc.Year, utc.Month, utc.Day, 0, 0, 0, DateTimeKind.Utc);

    public static bool IsSameDay(DateTime a, DateTime b) => a.Date == b.Date;

    /// <summary>The largest unit alone: "2 hours".</summary>
    public static string FormatTimeLeftShort(TimeSpan time) =>
        time.Days > 0 ? $"{time.Days} days"
        : time.Hours > 0 ? $"{time.Hours} hours"
        : time.Minutes > 0 ? $"{time.Minutes} minutes"
        : $"{time.Seconds} seconds";

    /// <summary>
    /// 90 minutes give "1H 30M", 90 seconds give "1M 30S".
    /// </summary>
    public static string FormatTimeLeftShortHrsMinutesSeconds(TimeSpan time) =>
        time.Hours > 0 ? $"{time.Hours}H {time.Minutes}M" : $"{time.Minutes}M {time.Seconds}S";

    /// <summary>
    /// Spans of zero or less show as zeros; 26 hours give "1.02:00:00".
    /// </summary>
    public static string TimeSpanToString(TimeSpan timeLeft) =>
        timeLeft.Ticks <= 0 ? "00:00:00" : timeLeft.ToString(timeLeft.Days > 0 ? @"d\.hh\:mm\:ss" : @"hh\:mm\:ss");
}

public static class DateUtilities
{
    /// <summary>
    /// Unlike TruncateToMidnight, leaves the kind of the result unspecified.
    /// </summary>
    public static DateTime NormalizeDateToDays(DateTime date) => new(date.Year, date.Month, date.Day);

    public static bool IsDateNull(DateTime date) => date == DateTime.MinValue;
}

/// <summary>A date and time that designers write into assets.</summary>
[AuthoredRecord]
public struct DateTimeSerializable
{
    [Authored] private int _year;
    [Authored] private int _month;
    [Authored] private int _day;
    [Authored] private int _hour;
    [Authored] private int _minute;
    [Authored] private int _second;

    public DateTimeSerializable(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) =>
        (_year, _month, _day, _hour, _minute, _second) = (year, month, day, hour, minute, second);

    /// <summary>
    /// Built anew at each read. Parts outside the calendar throw, and so does a default value,
    /// whose month is 0.
    /// </summary>
    public readonly DateTime DateTime => new(_year, _month, _day, _hour, _minute, _second);
}

/// <summary>A time span as assets store it: a day and a half is <c>1.12:00:00</c>.</summary>
[AuthoredRecord]
public struct UTimeSpan : IParsable<UTimeSpan>
{
    public long Ticks;

    public readonly TimeSpan AsTimeSpan => new(Ticks);

    public static implicit operator TimeSpan(UTimeSpan span) => new(span.Ticks);
    public static implicit operator UTimeSpan(TimeSpan span) => new() { Ticks = span.Ticks };

    public static UTimeSpan Parse(string text, IFormatProvider? provider) => TimeSpan.Parse(text, provider);

    public static bool TryParse(string? text, IFormatProvider? provider, out UTimeSpan span)
    {
        var isSpan = TimeSpan.TryParse(text, provider, out var read);
        // After a failed read this is a span of zero.
        span = read;
        return isSpan;
    }
}

/// <summary>How long each time: the first value the first time, and the last one from then on.</summary>
public sealed class TimeSpanList : Asset
{
    [Authored] public UTimeSpan[] Values = [];

    /// <summary>
    /// With three values, index -1 gives the first and index 7 the third.
    /// </summary>
    public UTimeSpan GetClampedValue(int index) =>
        Values.Length == 0 ? throw new ArgumentException("No values set", nameof(Values)) : Values[Math.Clamp(index, 0, Values.Length - 1)];
}
