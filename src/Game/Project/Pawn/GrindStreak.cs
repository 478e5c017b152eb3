/*
 * Turns the speed of a ride into a share from 0 to 1 and keeps a streak alive while that share
 * stays high. Grinding restarts the timer at or above the threshold and lets it run below; after
 * GrindEnded, UpdateTimers takes over the counting. Either way EndWhenElapsed ends the streak, and
 * a new GrindOn stops the counting of UpdateTimers.
 */
namespace Vorn.Project.Pawn;

/// <summary>Tells when the pawn rides fast, and for how long after.</summary>
public sealed class GrindStreak
{
    private readonly DurationTimer _streakTimeoutTimer = new(2.5f);
    private PawnMotorConfig? _config;
    private bool _timeout;

    public event Action? OnStreakStarted;
    public event Action? OnStreakEnded;

    public bool IsOnStreak { get; private set; }

    /// <summary>0 at the slowest speed that counts, 1 at the fastest.</summary>
    public float StreakSpeed { get; private set; }

    public void GrindOn(PawnMotorConfig config) => (_config, _timeout) = (config, false);

    public void GrindEnded() => _timeout = true;

    public void Grinding(float speed)
    {
        if (_config is not { GrindStreakEnabled: true } config)
            return;
        if (speed < config.GrindStreakMinSpeed)
        {
            StreakSpeed = 0;
            return;
        }
        var range = config.GrindStreakMaxSpeed - config.GrindStreakMinSpeed;
        // From 5 to 15, a speed of 10 gives 0.5. Equal limits give 0 instead of a division by
        // zero.
        StreakSpeed = range == 0 ? 0 : Math.Clamp((speed - config.GrindStreakMinSpeed) / range, 0, 1);
        if (StreakSpeed >= config.GrindStreakStartGrindThreshold)
        {
            // Restarted on each fast step, while the event below is raised only on the first.
            _streakTimeoutTimer.Reset();
            if (IsOnStreak)
                return;
            IsOnStreak = true;
            OnStreakStarted?.Invoke();
        }
        else if (!EndWhenElapsed())
            _streakTimeoutTimer.UpdateTimer();
    }

    public void UpdateTimers()
    {
        if (!_timeout)
            return;
        _streakTimeoutTimer.UpdateTimer();
        EndWhenElapsed();
    }

    private bool EndWhenElapsed()
    {
        if (!IsOnStreak || !_streakTimeoutTimer.HasElapsed)
            return false;
        IsOnStreak = false;
        OnStreakEnded?.Invoke();
        return true;
    }
}
