/*
 * Starts services before a test and stops them after it, with a clock the test can move and
 * devices to call with. Dispose stops the services before it deletes their folder. Restart starts
 * them again with the same options, so folder and clock stay as they were.
 */
namespace Vorn.Services.Tests;

/// <summary>Services of their own in a fresh folder for each test, over real connections.</summary>
public abstract class ServicesTest : IDisposable
{
    protected ServicesTest()
    {
        Options = new() { DataFolder = Path.Combine(Path.GetTempPath(), $"vorn-services-{Guid.NewGuid():N}"), Clock = Clock };
        Services = LocalServices.Start(Options);
    }

    protected TestClock Clock { get; } = new();
    protected ServiceOptions Options { get; }
    protected LocalServices Services { get; private set; }

    protected Device NewDevice() => new(Services.Address);

    protected void Restart()
    {
        Services.Dispose();
        Services = LocalServices.Start(Options);
    }

    public void Dispose()
    {
        Services.Dispose();
        Directory.Delete(Options.DataFolder, recursive: true);
        GC.SuppressFinalize(this);
    }
}

public sealed class TestClock : TimeProvider
{
    public TimeSpan Ahead { get; set; }

    /// <summary>Wherever the tests run, their days are the same.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override TimeZoneInfo LocalTimeZone => Zone;

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;

    /// <summary>
    /// Timestamps move along with the time of day, so measured spans see the jump as well: seven
    /// days ahead add 604800 times the frequency.
    /// </summary>
    public override long GetTimestamp() => base.GetTimestamp() + (long)(Ahead.TotalSeconds * TimestampFrequency);
}
