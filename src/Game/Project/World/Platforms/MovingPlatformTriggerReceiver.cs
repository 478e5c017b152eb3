/*
 * Turns trigger signals into commands for a platform. While the platform's loaded state is Stop
 * they are queued, and its event replays them in order once the area is entered, or when this
 * entity is next enabled. After that a signal goes to the retractable mechanism if that is
 * enabled, ends a hold if it is false, or else starts or stops the sequence.
 */
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>Sets a platform going, stops it, or lets it run back. What it hears before the area is entered waits.</summary>
public sealed class MovingPlatformTriggerReceiver : TriggerReceiverBase
{
    public enum OnTriggerPlayState { Replay, PlayOnce }

    /// <summary>Its own, or the first one below, unless another is named.</summary>
    [Authored] private MovingPlatform? _platform;
    [Authored] private OnTriggerPlayState _playState;
    [Authored] private MovingPlatformRetractableMechanism _retractableMechanism = new();
    [Authored] private Hook _onTriggeredEvent = new();
    [Authored] private bool _onTriggeredEventFirstRunOnly;

    private readonly Queue<TriggerEventSignal> _queuedSignals = new();
    private bool _hasBeenTriggered;
    private bool _canConsumeQueueOnEnable;

    /// <summary>
    /// The state is tested before each signal is taken out: under Stop, OnTriggerEvent would put it
    /// straight back and the loop would not end. Without a platform the signals stay in the queue.
    /// </summary>
    public void ConsumeQueuedSignals()
    {
        while (_platform is { AreaLoadedState: MovingPlatform.StateChangeType.Play } && _queuedSignals.TryDequeue(out var signal))
            OnTriggerEvent(signal);
    }

    internal void SetUp(TriggerBase input, MovingPlatform platform)
    {
        Listen(input);
        _platform = platform;
    }

    protected override void OnCreated()
    {
        // A platform set beforehand is kept. Otherwise the search goes through the parents first
        // and then the children, inactive ones included.
        _platform ??= Entity.GetInParents<MovingPlatform>() ?? GetInChildren<MovingPlatform>(includeInactive: true);
        if (_platform != null)
            _platform.OnAreaLoadedStateChanged += _ =>
            {
                if (Entity.ActiveInScene)
                    ConsumeQueuedSignals();
                else
                    _canConsumeQueueOnEnable = true;
            };
        base.OnCreated();
    }

    protected override void OnEnabled()
    {
        if (!_canConsumeQueueOnEnable)
            return;
        // Cleared first, so that the queue is replayed once for each time it was put off.
        _canConsumeQueueOnEnable = false;
        ConsumeQueuedSignals();
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if (!Alive(_platform))
            return;
        if (_platform.AreaLoadedState == MovingPlatform.StateChangeType.Stop)
        {
            _queuedSignals.Enqueue(signal);
            return;
        }
        // PlayOnce does not bind the retractable mechanism, which needs a second signal to come
        // back.
        if (_playState == OnTriggerPlayState.PlayOnce && _hasBeenTriggered && !_retractableMechanism.Enabled)
            return;
        if (!_onTriggeredEventFirstRunOnly || !_hasBeenTriggered)
            _onTriggeredEvent.Raise();
        if (_retractableMechanism.Enabled)
            _retractableMechanism.ForwardOnTriggerEvent(signal, _platform);
        else if (!signal.Value && _platform.IsInHoldPhase)
            _platform.ContinueFromHoldPhase();
        else
            _platform.SetSequenceState(signal.Value);
        // Set last, so that the tests above still see the first signal as the first. Queued
        // signals return earlier and do not count until they are replayed.
        _hasBeenTriggered = true;
    }
}

/// <summary>Out with one signal, back in with the next.</summary>
[AuthoredRecord]
public sealed class MovingPlatformRetractableMechanism
{
    public bool Enabled;

    /// <summary>The way back lasts so many times as long.</summary>
    [Authored] private bool _overrideDurationScale;
    [Authored] private float _durationScaleOverride = 1;

    /// <summary>
    /// Lets the first signal that agrees with the platform's direction through. A platform faces
    /// forward from the beginning, so without this the first true would be taken for a repetition
    /// and nothing would start.
    /// </summary>
    private bool _firstRun = true;

    public void ForwardOnTriggerEvent(TriggerEventSignal signal, MovingPlatform platform)
    {
        // The platform drops the scale when a phase finishes, so it slows or speeds just the phase
        // that is running then.
        if (!signal.Value && _overrideDurationScale)
            platform.SetDurationScaleOverride(_durationScaleOverride);
        // Told again what it does already, it does not begin anew.
        if (platform.IsTimeDirectionForward == signal.Value && !_firstRun)
            return;
        if (platform.IsTimeDirectionForward == signal.Value)
            _firstRun = false;
        // The direction must be set before the start, because a finished sequence uses it to
        // choose its phase: after true has run to the end, false plays the last phase back from
        // there.
        platform.IsTimeDirectionForward = signal.Value;
        platform.SetSequenceState(true);
    }
}
