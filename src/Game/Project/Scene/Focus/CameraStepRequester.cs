/*
 * Turns authored looks into camera sequence steps and raises one event for each. The requester
 * does so when the pawn enters or leaves its trigger, or whenever it is enabled if it has none.
 * When the last look concludes, it queues tutorial steps and sets them once the tutorial system
 * has been initiated. The tour is the plain case: one step that carries only a camera.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>One look, as a designer writes it.</summary>
[AuthoredRecord]
public sealed class CameraStepRequesterData
{
    public string Message = "";
    public Entity? PortraitTemplate;
    public VirtualCamera? OptionalOverrideCamera;
    public string OptionalOverrideCameraName = "";
    public AudioEvent? AudioEvent;
    public AudioEvent? MusicEvent;
    public AudioEvent? VoiceEvent;
    public bool MuteMusic;
    public bool MuteCharacterSFX;
    public bool CameraCut;

    /// <summary>Doesn't wait for a press.</summary>
    public bool AutoContinues;

    /// <summary>
    /// The flag is turned round: AutoContinues false gives RequiresTapToContinue true, so a look
    /// waits for a tap unless told otherwise.
    /// </summary>
    public SimpleFocusStepData CreateSimpleStep(CameraFocusStepCategory? category = null, CameraFocusStepPriorityId? priority = null, Action? onConcluded = null) =>
        new(new()
        {
            Message = Message,
            PortraitTemplate = PortraitTemplate,
            OverrideCamera = OptionalOverrideCamera,
            OverrideCameraName = OptionalOverrideCameraName,
            Audio = AudioEvent,
            Music = MusicEvent,
            Voice = VoiceEvent,
            MuteMusic = MuteMusic,
            MuteCharacterSFX = MuteCharacterSFX,
            CameraCut = CameraCut,
            RequiresTapToContinue = !AutoContinues,
            OnStepConcluded = onConcluded,
        }, PriorityId: priority, CategoryOrNull: category);
}

/// <summary>Asks for looks when the pawn comes or goes, or as soon as it is switched on.</summary>
public sealed class CameraStepRequester : Component
{
    public enum TriggerType { Enter, Exit }

    [Authored] private FtueId? _ftueId;
    [Authored] private CameraStepRequesterData[] _cameraStepRequesterDatas = [];
    [Authored] private FtueId? _optionalBlockingFtue;
    [Authored] private PawnTrigger? _optionalTrigger;
    [Authored] private TriggerType _triggerType;
    [Authored] private FtueId? _initiatesFtueOnStepConcluded;

    /// <summary>What was learnt before the tutorial could hear of it.</summary>
    private readonly List<(FtueId Step, FtueStateType State)> _ftuesQueuedForProcessing = [];

    public void TryRequestCameraSequence()
    {
        // Only a blocking step that is already completed stops the request; with none authored,
        // every trigger asks again.
        if (_optionalBlockingFtue is { IsCompleted: true })
            return;
        // Only the last look carries Conclude: of three, index 2 does, while 0 and 1 carry null.
        // With no looks nothing is raised, and Conclude doesn't run.
        for (var i = 0; i < _cameraStepRequesterDatas.Length; i++)
            new RegisterSimpleCameraSequenceStep(_cameraStepRequesterDatas[i].CreateSimpleStep(onConcluded: i == _cameraStepRequesterDatas.Length - 1 ? Conclude : null)).Raise();
    }

    protected override void OnCreated()
    {
        FtueSystem.Instance.OnInitialized += ProcessQueue;
        if (_optionalTrigger == null)
            return;
        if (_triggerType == TriggerType.Enter)
            _optionalTrigger.OnPawnEnter += _ => TryRequestCameraSequence();
        else
            _optionalTrigger.OnPawnExit += _ => TryRequestCameraSequence();
    }

    protected override void OnEnabled()
    {
        if (_optionalTrigger == null)
            TryRequestCameraSequence();
    }

    protected override void OnRemoved() => FtueSystem.Instance.OnInitialized -= ProcessQueue;

    private void Conclude()
    {
        Set(_ftueId, FtueStateType.Completed);
        Set(_initiatesFtueOnStepConcluded, FtueStateType.Initiated);
    }

    private void Set(FtueId? step, FtueStateType state)
    {
        if (step == null)
            return;
        // Goes through the queue even when the tutorial is ready, so the order of the calls is
        // kept: completed first, then initiated. Before that, entries wait here until
        // OnInitialized calls ProcessQueue.
        _ftuesQueuedForProcessing.Add((step, state));
        ProcessQueue();
    }

    private void ProcessQueue()
    {
        if (!FtueSystem.Instance.HasBeenInitiated)
            return;
        // Walks a copy, so that a change to the list while a step is being set can't break the
        // enumeration.
        foreach (var (step, state) in _ftuesQueuedForProcessing.ToArray())
            step.Set(state);
        _ftuesQueuedForProcessing.Clear();
    }
}

/// <summary>Shows the world through a camera of its own.</summary>
public sealed class CameraTour : Component
{
    [Authored] private VirtualCamera _camera = null!;

    public void RunTour() => new RegisterSimpleCameraSequenceStep(new(new() { OverrideCamera = _camera })).Raise();

    protected override void OnCreated() => _camera.Enabled = false;
}
