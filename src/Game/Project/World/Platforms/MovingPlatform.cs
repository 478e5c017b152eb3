/*
 * Keeps the clock of a platform and its place in the list of phases. AreaEntered sets up the first
 * phase, then each FrameFixedUpdate advances the timer, places the body, fires the phase and, when
 * its time is up, lets FinishPhase choose the next. SetSequenceState and IsTimeDirectionForward
 * steer this from outside. Time can run backwards: the timer then falls from the phase's duration
 * to 0 and the phases follow in reverse. Durations have to be found in OnCreated before the timer
 * uses them.
 */
namespace Vorn.Project.Platforms;

/// <summary>
/// Plays a row of phases: waits, moves, turns, fires triggers, and begins again. The pawn can ride it. It moves with the life of its
/// area, so nobody is carried away behind an open menu.
/// </summary>
public sealed partial class MovingPlatform : Component, IMovable, IAreaLogicHandler, IForecast
{
    public enum PhaseType
    {
        Wait, MoveFromAToBWithDuration, MoveAlongPathWithDuration, Trigger, RotateFromAToBWithDuration, Hold,
        ListOfTriggers, Event, MoveFromAToBWithSpeed, RotateFromAToBWithSpeed, MoveAlongPathWithSpeed,
    }

    public enum PlatformRotationAlignment { None, RootParent, Local }
    public enum StopAndResumeType { Instant, Easing }
    public enum OrientationType { None, PathDirection }
    public enum OrientationSmoothing { None, Smoothed }
    public enum StateChangeType { Play, Stop }
    public enum TriggerSignalState { Enable, Disable, Toggle }
    public enum LerpMode { Lerp, LerpUnclamped }

    [Authored] private Body _platformRigidbody = null!;
    [Authored] private PlatformRotationAlignment _platformRotationAlignment;
    [Authored] private StopAndResumeType _stopAndResumeType;
    [Authored] private float _stopDuration;
    [Authored] private float _resumeDuration;

    /// <summary>Whether it moves from the start, or waits for somebody to set it going.</summary>
    [Authored] private StateChangeType _areaLoadedState;
    /// <summary>
    /// Play begins again at the first phase; Stop rests after the last one until
    /// SetSequenceState(true) is called.
    /// </summary>
    [Authored] private StateChangeType _endOfSequenceState;
    [Authored] private List<SequencePhase> _sequence = [];

    private readonly DurationTimer _phaseDurationTimer = new(1);
    private int _currentPhase;
    /// <summary>
    /// Cleared when the last phase ends going forward, and not set again. From then on phases
    /// marked FirstRunOnly are passed over, but only forward.
    /// </summary>
    private bool _firstRun = true;
    private bool _timeForward = true;
    private bool _sequenceActive;
    /// <summary>
    /// Set when the sequence has come to rest at its end, so that the next start chooses a new
    /// phase instead of resuming the old one.
    /// </summary>
    private bool _sequenceHasFinished;
    /// <summary>
    /// The factor on the timer's speed, from 0 for standing to 1 for full speed. It starts at 0, so
    /// an easing platform also eases into its first move.
    /// </summary>
    private float _easingSpeed;
    private float _easingTarget;
    private float? _durationScaleOverride;
    private Quaternion _initialLocalRotation;

    public event Action<StateChangeType>? OnAreaLoadedStateChanged;

    [Authored] public bool ActiveWhileZoneIsLocked { get; set; } = true;

    public StopAndResumeType CurrentStopAndResumeType => _stopAndResumeType;
    public StateChangeType AreaLoadedState => _areaLoadedState;
    public IReadOnlyList<SequencePhase> Sequence => _sequence;
    public DurationTimer DurationTimer => _phaseDurationTimer;
    public Body Rigidbody => _platformRigidbody;
    public float SequenceLength => _sequence.Sum(phase => phase.Duration);
    /// <summary>
    /// The time of the phases before this one plus that of the running one, over the whole. With
    /// durations 2, 3 and 5, one second into the second phase is (2 + 1) / 10 = 0.3.
    /// </summary>
    public float CurrentRatio
    {
        get
        {
            var passed = _phaseDurationTimer.GetCurrentTime();
            for (var i = 0; i < _currentPhase; i++)
                passed += _sequence[i].Duration;
            return passed / SequenceLength;
        }
    }

    /// <summary>For what watches the ground below a lift.</summary>
    public bool IsSomebodyBelow { get; set; }

    public bool IsInHoldPhase => Phase?.ThisType == PhaseType.Hold;

    /// <summary>It stands still in the middle of its way, as when its lever is flipped back.</summary>
    public bool IsHalted => !_sequenceActive || IsHeldUp;

    public bool IsTimeDirectionForward
    {
        get => _timeForward;
        set
        {
            _timeForward = value;
            // Backwards, a phase at 0 counts as finished. One that has not begun is therefore set
            // to its end, so that it plays back whole instead of being over in the next step.
            if (!value && _phaseDurationTimer.GetCurrentTime() <= 0)
                _phaseDurationTimer.EndTimer();
        }
    }

    public Vector3 Position => _platformRigidbody.Position;
    public Vector3 Velocity => _platformRigidbody.Velocity;
    public Vector3 AngularVelocity => _platformRigidbody.AngularVelocity;
    public Quaternion Rotation => _platformRigidbody.Rotation;

    private SequencePhase? Phase => _currentPhase < _sequence.Count ? _sequence[_currentPhase] : null;
    /// <summary>
    /// The velocities are zero without this, so a waiting, halted or held up platform does not push
    /// its rider.
    /// </summary>
    private bool IsMoving => _sequenceActive && Phase is { MovesPositionOrRotation: true } && !IsHeldUp;

    /// <summary>It would press whoever stands there into the ground, so it waits above his head.</summary>
    private bool IsHeldUp => IsSomebodyBelow && Phase is { StartPosition: { } start, EndPosition: { } end } && (_timeForward ? end.Position.Y < start.Position.Y : end.Position.Y > start.Position.Y);

    /// <summary>For platforms that are made from lists instead of by hand.</summary>
    internal void SetUp(Body body, List<SequencePhase> sequence, bool waits = false, bool repeats = true) =>
        (_platformRigidbody, _sequence, _areaLoadedState, _endOfSequenceState) =
        (body, sequence, waits ? StateChangeType.Stop : StateChangeType.Play, repeats ? StateChangeType.Play : StateChangeType.Stop);

    /// <summary>
    /// An easing stop leaves the sequence active and only lowers the target, because the timer has
    /// to run on while it slows down. An instant stop, or any change after the end, switches the
    /// sequence directly. An empty list ignores the call.
    /// </summary>
    public void SetSequenceState(bool play)
    {
        if (_sequence.Count == 0)
            return;
        if (_sequenceHasFinished)
        {
            _sequenceActive = play;
            if (!play)
                return;
            _sequenceHasFinished = false;
            // Forward, the index after the last is out of range and wraps to 0: with three phases,
            // 2 + 1 starts again at the first. Backwards, the last phase itself is played from its
            // end.
            GotoPhaseAtIndex(_timeForward ? _currentPhase + 1 : _currentPhase);
        }
        else if (_stopAndResumeType == StopAndResumeType.Instant)
            _sequenceActive = play;
        else
            (_sequenceActive, _easingTarget) = (true, play ? 1 : 0);
    }

    /// <summary>
    /// A hold does not end by itself, since FrameFixedUpdate returns before its timer advances.
    /// Outside a hold the call does nothing.
    /// </summary>
    public void ContinueFromHoldPhase()
    {
        if (IsInHoldPhase)
            GotoNextPhase();
    }

    /// <summary>The running phase lasts so many times as long.</summary>
    public void SetDurationScaleOverride(float scale) => _durationScaleOverride = scale;

    public void GotoNextPhase() => GotoPhaseAtIndex(_currentPhase + 1);

    /// <summary>
    /// An index outside the list means the first phase: in a list of four, both -1 and 4 give 0.
    /// The timer starts at 0, or at the full duration when time runs backwards. Whether the
    /// sequence is active does not change.
    /// </summary>
    public void GotoPhaseAtIndex(int index)
    {
        _currentPhase = index < 0 || index >= _sequence.Count ? 0 : index;
        _phaseDurationTimer.Reset(Phase?.Duration ?? 0);
        if (!_timeForward)
            _phaseDurationTimer.EndTimer();
    }

    public void SetPlatformFrozenConstraints(bool frozen) => _platformRigidbody.Frozen = frozen ? BodyAxes.All : BodyAxes.None;

    protected override void OnCreated()
    {
        // Kinematic, so that the phases alone move it and no push or gravity does.
        _platformRigidbody.IsKinematic = true;
        _platformRigidbody.Interpolates = true;
        // Taken before any phase has turned the platform, as Local alignment is built on it.
        _initialLocalRotation = Transform.LocalRotation;
        _sequence.ForEach(static phase => phase.FindDuration());
    }

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        // The authored state is read here once and then overwritten with Play, which from then on
        // means that signals may come through. Both the overwriting and the jump to the first
        // phase must precede the event: listeners replay their waiting signals only in the Play
        // state, and a later jump would undo what those signals chose.
        SetSequenceState(_areaLoadedState == StateChangeType.Play);
        GotoPhaseAtIndex(0);
        _areaLoadedState = StateChangeType.Play;
        OnAreaLoadedStateChanged?.Invoke(StateChangeType.Play);
    }

    public void FrameFixedUpdate()
    {
        // Some sleep until their zone opens.
        if (!IsRunning)
            return;
        // Before the test for an active sequence, so that a platform at rest still turns with its
        // parent.
        if (_platformRotationAlignment == PlatformRotationAlignment.Local)
            _platformRigidbody.TurnTo(AlignedRotation());
        if (!_sequenceActive || Phase is not { } phase)
            return;
        if (_timeForward && phase.FirstRunOnly && !_firstRun)
        {
            // One phase a step: a sequence of nothing else must not hang the game.
            FinishPhase(phase);
            return;
        }
        // Returns before the timer, so no time passes during a hold or while somebody is below,
        // and the phase goes on from the same point.
        if (phase.ThisType == PhaseType.Hold || IsHeldUp)
            return;
        // The timer comes first, so that in the step in which it runs out the body is still sent
        // to the very end of the phase before FinishPhase moves on.
        AdvanceTimer();
        if (phase.MovesPositionOrRotation)
            Place(phase);
        phase.Fire();
        if (_timeForward ? _phaseDurationTimer.HasElapsed : _phaseDurationTimer.GetCurrentTime() <= 0)
            FinishPhase(phase);
    }

    private void AdvanceTimer()
    {
        var speed = 1f;
        if (_stopAndResumeType == StopAndResumeType.Easing)
        {
            var duration = _easingTarget > 0 ? _resumeDuration : _stopDuration;
            // The largest change of speed in one step. Half a second to resume at steps of 0.02
            // gives 0.04, so full speed takes 25 steps; a duration of 0 gives 1 and takes effect
            // at once.
            var step = duration > 0 ? Time.Delta / duration : 1;
            speed = _easingSpeed += Math.Clamp(_easingTarget - _easingSpeed, -step, step);
        }
        // A scale of 2 halves the speed, so a phase of 3 seconds takes 6.
        speed /= _durationScaleOverride ?? 1;
        if (_timeForward && !_phaseDurationTimer.HasElapsed)
            _phaseDurationTimer.UpdateTimer(speed);
        else if (!_timeForward && _phaseDurationTimer.GetCurrentTime() > 0)
            _phaseDurationTimer.UpdateTimerBackwards(speed);
    }

    private void FinishPhase(SequencePhase phase)
    {
        // The override holds for one phase only, and the phase must be able to fire again when it
        // is next played.
        _durationScaleOverride = null;
        phase.HasFired = false;
        if (!_timeForward)
        {
            // At once, also where it eases: its triggers would fire again in each step until it stood.
            if (_currentPhase == 0)
                _sequenceActive = false;
            else
                GotoPhaseAtIndex(_currentPhase - 1);
            return;
        }
        if (_currentPhase + 1 < _sequence.Count)
        {
            GotoNextPhase();
            return;
        }
        _firstRun = false;
        if (_endOfSequenceState == StateChangeType.Play)
            GotoPhaseAtIndex(0);
        else
            (_sequenceHasFinished, _sequenceActive) = (true, false);
    }
}
