/*
 * Measures elapsed time in three ways: a resettable timer that its owner advances, a timeout that
 * sums the deltas it is given, and a timeout that compares clock times with its moment of
 * creation. None of them calls back, so owners have to ask. The resettable timer compares through
 * the tolerant helpers at the end, which absorb the rounding error of many added frames.
 */
namespace Vorn.Core;

/// <summary>A timer that its owner advances frame by frame.</summary>
public sealed class DurationTimer(float newDuration)
{
    private float _currentTime;
    private float _duration = newDuration;

    /// <summary>
    /// Reaching the duration is enough, so a timer of duration 0 has elapsed at once. With a
    /// duration of 100, a time of 99.99995 counts too.
    /// </summary>
    public bool HasElapsed => ComparisonUtilities.TolerantGreaterThanOrEquals(_currentTime, _duration);

    public void Reset() => _currentTime = 0;

    public void Reset(float newDuration) => (_currentTime, _duration) = (0, newDuration);

    public void UpdateTimer(float scale = 1) => _currentTime += Time.Delta * scale;

    public void UpdateTimerCustomDt(float dt) => _currentTime += dt;

    /// <summary>
    /// May take the time below 0; GetRatio then still answers 0, but the time getters return the
    /// negative value.
    /// </summary>
    public void UpdateTimerBackwards(float scale = 1) => _currentTime -= Time.Delta * scale;

    /// <summary>The share that has passed, 0 to 1; a timer without a duration is complete.</summary>
    public float GetRatio() =>
        _duration < 0 || ComparisonUtilities.TolerantEquals(_duration, 0) ? 1 : Math.Clamp(_currentTime / _duration, 0, 1);

    public float GetPolledTime() => _currentTime;
    public float GetCurrentTime() => _currentTime;
    public float GetDurationTime() => _duration;

    public void EndTimer() => _currentTime = _duration;

    public void ForceCurrentTime(float newTime)
    {
        // NaN fails both comparisons inside the helper, so it is also replaced by the duration.
        if (!ComparisonUtilities.TolerantLesserThanOrEquals(newTime, _duration))
        {
            Log.Error("A script tried to force a timer to go past its duration, clamping to the duration.");
            newTime = _duration;
        }
        _currentTime = newTime;
    }
}

/// <summary>
/// Evaluate both adds the delta and answers, so call it once per step; a second call in the same
/// frame would count that time twice.
/// </summary>
public sealed class DeltaTimeTimeout(float timeoutInSeconds)
{
    private readonly float _timeoutInSeconds = timeoutInSeconds;
    private float _accTime;

    public float CompletionPercentage => Math.Clamp(_accTime / _timeoutInSeconds, 0, 1);

    /// <summary>True once more time than the timeout has passed.</summary>
    public bool Evaluate(float deltaTime) => (_accTime += deltaTime) > _timeoutInSeconds;
}

/// <summary>Runs on the device's clock, without the offset of developers.</summary>
public readonly struct DateTimeTimeout(int timeoutMS)
{
    public readonly DateTime Created = GameLoop.Current.UtcNow;
    public readonly TimeSpan Timeout = TimeSpan.FromMilliseconds(timeoutMS);

    /// <summary>
    /// The cast makes this a float division: 500 ms of 2000 gives 0.25, where dividing whole ticks
    /// would give 0.
    /// </summary>
    public float CompletionPercentage => Math.Clamp((float)(GameLoop.Current.UtcNow - Created).Ticks / Timeout.Ticks, 0, 1);

    /// <summary>
    /// The caller supplies the time, which must be UTC like Created, since subtracting DateTime
    /// values ignores their kind.
    /// </summary>
    public bool Evaluate(DateTime utcNow) => utcNow - Created > Timeout;
}

public static class ComparisonUtilities
{
    /// <summary>
    /// The tolerance is a millionth of the larger magnitude, about 0.0001 near 100. The tiny lower
    /// bound is needed for two zeros: their difference of 0 would not be less than a tolerance of
    /// 0.
    /// </summary>
    public static bool TolerantEquals(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    public static bool TolerantGreaterThanOrEquals(float a, float b) => a > b || TolerantEquals(a, b);

    public static bool TolerantLesserThanOrEquals(float a, float b) => a < b || TolerantEquals(a, b);
}
