/*
 * Compares the platform's ratio each frame with the one kept from the frame before and plays the
 * one-shots that lie between the two, if they are meant for the current direction. The same ratio
 * decides whether the loop should be heard, and the fader is told only when that differs from its
 * state. OnCreated finds the platform and, if none was set, the player, and switches the component
 * off if either is missing.
 */
namespace Vorn.Project.Platforms;

public enum TimeDirection { Forwards = 0, Backwards = 1, Both = 2 }

/// <summary>A sound at one point of a platform's whole sequence.</summary>
[AuthoredRecord]
public sealed class TimedAudioEvent
{
    /// <summary>0 to 1.</summary>
    public float Ratio;
    public AudioEvent? AudioEvent;
    public TimeDirection timeDirection;
}

[AuthoredRecord]
public sealed class LoopTimingPair
{
    public float startRatio;
    public float endRatio;
}

/// <summary>Lets a platform be heard: sounds at set points of its way, and a loop over stretches of it.</summary>
public sealed class MovingPlatformTimedAudioPlayer : Component
{
    private const string Prefix = "MovingPlatformTimedAudioPlayer: Wrong setup, ";

    [Authored] private TimedAudioEvent[] _timedAudioEvents = [];
    [Authored] private AudioEventPlayer? _player;
    [Authored] private AudioFader? _loop;
    [Authored] private LoopTimingPair[] _loopTimings = [];
    private MovingPlatform? _platform;
    private float _previousRatio;

    /// <summary>For platforms that are made from lists instead of by hand.</summary>
    internal void SetUp(AudioEventPlayer player, AudioFader loop, TimedAudioEvent[] events, LoopTimingPair[] timings) =>
        (_player, _loop, _timedAudioEvents, _loopTimings) = (player, loop, events, timings);

    protected override void OnCreated()
    {
        _platform = Get<MovingPlatform>();
        _player ??= Get<AudioEventPlayer>();
        if (_platform == null)
            Log.Error($"{Prefix}{Name} doesn't have an MovingPlatform", this);
        if (_player == null)
            Log.Error($"{Prefix}{Name} doesn't have an AudioEventPlayer", this);
        // Can only switch off: a component that was disabled before stays disabled.
        Enabled &= _platform != null && _player != null;
    }

    protected override void OnFrame()
    {
        if (!Alive(_platform) || !Alive(_player))
            return;
        var ratio = _platform.CurrentRatio;
        // A running fade is left to finish; the first frame after it compares again and catches
        // up.
        if (_loop is { Fading: false })
        {
            // Both ends are excluded: a pair from 0.2 to 0.5 wants the loop at 0.3 but not at 0.2.
            // A halted platform wants none.
            var isWanted = !_platform.IsHalted && Array.Exists(_loopTimings, timing => ratio > timing.startRatio && ratio < timing.endRatio);
            if (isWanted && !_loop.FadedIn)
                _loop.FadeIn();
            else if (!isWanted && _loop.FadedIn)
                _loop.FadeOut();
        }
        foreach (var timed in _timedAudioEvents)
            if (Passes(timed, ratio))
                _player.PlayOneShot(timed.AudioEvent);
        // Comes after the loop because Passes needs the ratio of the last frame.
        _previousRatio = ratio;
    }

    /// <summary>
    /// Moving forwards from 0.48 to 0.52 passes an event at 0.5 marked Forwards or Both; backwards
    /// the comparisons turn round.
    /// </summary>
    private bool Passes(TimedAudioEvent timed, float ratio) => _platform!.IsTimeDirectionForward
        ? timed.timeDirection != TimeDirection.Backwards && _previousRatio < timed.Ratio && timed.Ratio < ratio
        : timed.timeDirection != TimeDirection.Forwards && _previousRatio > timed.Ratio && timed.Ratio > ratio;
}
