using System.Diagnostics;

namespace Vorn.Core.Tests;

/// <summary>The clock of a device in Copenhagen, an hour ahead of UTC in winter; people set it. It stands still unless told to run.</summary>
public sealed class DeviceClock(bool runs = false) : TimeProvider
{
    private DateTimeOffset _set = new(2026, 1, 14, 16, 0, 0, TimeSpan.FromHours(1));
    private long _setAt = Stopwatch.GetTimestamp();

    public DateTimeOffset Now
    {
        get => runs ? _set + Stopwatch.GetElapsedTime(_setAt) : _set;
        set => (_set, _setAt) = (value, Stopwatch.GetTimestamp());
    }

    public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.FindSystemTimeZoneById("Europe/Copenhagen");

    public override DateTimeOffset GetUtcNow() => Now.ToUniversalTime();
}
