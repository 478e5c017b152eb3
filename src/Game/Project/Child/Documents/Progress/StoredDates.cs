namespace Vorn.Project.Storage;

internal static class StoredDates
{
    public static readonly DateTime Never = DateTime.MinValue.AsUtc();

    /// <summary>The same digits, as a time in UTC.</summary>
    public static DateTime AsUtc(this DateTime time) => DateTime.SpecifyKind(time, DateTimeKind.Utc);

    /// <summary>The zero date, also when a time zone has moved it by some hours.</summary>
    public static bool IsNever(this DateTime time) => time.Year == 1;
}
