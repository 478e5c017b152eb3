/*
 * Debug commands that shift the wall clock by an offset and change how fast the game runs. The
 * offset lives in the clock, so nothing is stored here.
 */
namespace Vorn.Project;

/// <summary>Moves the game's clock and its speed.</summary>
public sealed class TimeOptions(WallClock clock) : IDebugCategory
{
    private const float ScaleStep = 0.1f;

    public string CategoryName => "Time";

    /// <summary>
    /// Adds to the offset there is: one day and then two make three.
    /// </summary>
    public void Advance_1_Day() => Advance(1);
    public void Advance_2_Days() => Advance(2);
    public void Advance_3_Days() => Advance(3);
    public void Advance_4_Days() => Advance(4);
    public void Advance_5_Days() => Advance(5);

    /// <summary>
    /// The other parts are kept. TimeSpan carries over: 25 hours set on 1 day become 2 days and 1
    /// hour.
    /// </summary>
    public int TimeOffset_Days { get => Offset.Days; set => clock.DebugOffset = new(value, Offset.Hours, Offset.Minutes, Offset.Seconds); }
    public int TimeOffset_Hours { get => Offset.Hours; set => clock.DebugOffset = new(Offset.Days, value, Offset.Minutes, Offset.Seconds); }
    public int TimeOffset_Minutes { get => Offset.Minutes; set => clock.DebugOffset = new(Offset.Days, Offset.Hours, value, Offset.Seconds); }

    public void Increase_Time_Scale()
    {
        Time.Scale += ScaleStep;
        Log.Info($"Increased game-speed by 0.1, current speed is {Time.Scale}");
    }

    public void Decrease_Time_Scale()
    {
        // Stops at 0.1, so that slowing down never halts the game.
        Time.Scale = MathF.Max(Time.Scale - ScaleStep, ScaleStep);
        Log.Info($"Decreased game-speed by 0.1, current speed is {Time.Scale}");
    }

    private TimeSpan Offset => clock.DebugOffset;

    private void Advance(int days) => clock.DebugOffset += TimeSpan.FromDays(days);
}
