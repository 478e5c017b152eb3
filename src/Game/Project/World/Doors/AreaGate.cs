/*
 * Derives a locked flag from the saved zones, hands it down to the doors below and decides which
 * camera steps to register. Opening is a round trip: a press on the marker plays the padlock and
 * raises a request, and the flag changes only when ZoneUnlocked arrives with this zone's id. Star
 * changes reach the counters first, then the doors and the padlock, because the later ones read
 * the earlier. DetermineStarRequirement needs the doors' costs to be set. Door tours wait for the
 * blocking step, whose completion starts the check again.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// Closes a zone of the hub, with the doors that stand below it. It opens for the stars of the cheapest of them, for good, and
/// asks the camera to show what can be opened next.
/// </summary>
public sealed class AreaGate : Component, IAreaLogicHandler, IWordStarProfileView, IFtueEventHandler
{
    [Authored] private WorldArMarker _marker = null!;
    [Authored] private PointOfInterest _pointOfInterest = null!;
    [Authored] private WordStarRequirementDisplay _wordStarRequirementDisplay = null!;
    [Authored] private PadlockGraphics _padlockGraphics = null!;

    /// <summary>For who has won back everything behind the gate.</summary>
    [Authored] private Entity? _areaReclaimedGraphics;
    [Authored] private Entity _gateElementsLocked = null!;
    [Authored] private Entity _gateElementsUnlocked = null!;
    [Authored] private VirtualCamera _gateUnlockCam = null!;
    [Authored] private bool _cameraCutForDoors = true;
    [Authored] private string _optionalOverrideCameraName = "";

    /// <summary>No tours to the doors before this step.</summary>
    [Authored] private FtueId? _optionalCameraSequenceBlockingFtue;

    /// <summary>Only after this step an open gate is shown once more before its doors.</summary>
    [Authored] private FtueId? _optionalGateInCameraSequenceBlock;
    [Authored] private FtueId? _optionalUnlockFtueId;
    [Authored] private FtueId? _gateUnlockSequenceFtueId;
    [Authored] private bool _skipGateUnlockCameraSequence;
    [Authored] private AudioEvent? _lockedAudio;
    [Authored("_hasBonusElements")] private List<Entity> _hasHighlightElements = [];
    [Authored("_noBonusElements")] private List<Entity> _noHighlightsElements = [];
    [Authored] private CameraFocusStepCategory? _stepCategoryOrNull;
    [Authored] private CameraFocusStepPriorityId? _stepPriorityOrNull;

    private List<AreaDoor> _childDoors = [];
    private Zone _zone = null!;
    private bool _locked;

    public Zone Zone => _zone;
    public VirtualCamera GateUnlockCam => _gateUnlockCam;
    public FtueId? GateUnlockSequenceFtueId => _gateUnlockSequenceFtueId;
    public int RequiredStars { get; private set; }
    public bool IsStarRequirementMet => _wordStarRequirementDisplay.IsRequirementMet;
    public bool IsUnlockable => _locked && IsStarRequirementMet;
    /// <summary>
    /// Asks for a door not yet visited that is either unlocked already or stands behind an open
    /// gate with its own stars met.
    /// </summary>
    public bool HasAccessibleUnvisitedChildDoor => (!_locked || IsStarRequirementMet)
        && _childDoors.Exists(static door => (door.Unlocked || door.IsParentGateUnlocked && door.IsRequirementMet) && !door.Visited);
    public bool ActiveWhileZoneIsLocked => true;

    FtueId IFtueEventHandler.FtueId => _optionalCameraSequenceBlockingFtue!;

    /// <summary>For a gate that is built and not authored, before it wakes.</summary>
    internal void SetUp(FtueId? unlockSequence) => _gateUnlockSequenceFtueId = unlockSequence;

    /// <summary>
    /// The zone's id in the saved dictionary means open, whatever value is stored with it. A
    /// missing id means locked.
    /// </summary>
    public bool IsLocked(AreaState state) => !state.UnlockedZones.ContainsKey(_zone.Id);

    /// <summary>Once the doors know what they cost.</summary>
    public void DetermineStarRequirement()
    {
        if (_childDoors.Count == 0)
            Log.Error($"Found no child doors on gate {Entity.Name}.");
        // Doors costing 5, 3 and 8 give a gate cost of 3. Without doors the cost is int.MaxValue,
        // because Min throws on an empty sequence.
        RequiredStars = _childDoors.Count == 0 ? int.MaxValue : _childDoors.Min(static door => door.RequiredStars);
        if (RequiredStars == 0)
            _wordStarRequirementDisplay.Entity.SetActive(false);
        else
            _wordStarRequirementDisplay.TargetStars = RequiredStars;
    }

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        // Has to come before the padlock refresh below, which reads the locked flag and asks the
        // doors whether they are unlockable.
        UpdateLockedState(IsLocked(areaContext.State));
        // Listens only while the blocking step is still open. Until it completes,
        // CheckForUnlockableDoors returns early, and SetFtueState then catches up.
        if (_optionalCameraSequenceBlockingFtue is { IsCompleted: false })
            FtueSystem.Instance.RegisterCompletedHandler(this);
        RefreshLockPadFeedback();
        _areaReclaimedGraphics?.SetActive(_childDoors.TrueForAll(static door => door.IsLevelProgressionCompleted));
    }

    public void ZoneUnlocked(Zone zone)
    {
        // Ignores other zones and a gate that is already open, so a repeated call does not
        // register the door tours again.
        if (zone.Id != _zone.Id || !_locked)
            return;
        Log.Info($"Zone Unlocked! {zone.Id}", zone);
        // The doors must learn of the open gate before the check, since none of them is unlockable
        // behind a closed one.
        UpdateLockedState(false);
        CheckForUnlockableDoors(includeGate: false);
    }

    public void AreaUnloading() => FtueSystem.Instance.UnregisterCompletedHandler(this);

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        if (beforeAreaEnter)
            return;
        // They stand below the gate and would hear it only afterwards.
        foreach (var counter in GetAllInChildren<WordStarRequirementDisplay>(includeInactive: true))
            counter.WordStarsChanged(stars, beforeAreaEnter);
        // Only doors that can be opened now are redrawn, which sets their padlocks hopping. The
        // counters were updated above, so the filter sees the new number of stars.
        foreach (var door in _childDoors.Where(static door => door.IsUnlockable))
            door.RefreshInternalState();
        RefreshLockPadFeedback();
    }

    void IFtueEventHandler.SetFtueState(FtueStateType state)
    {
        // A gate that costs nothing is left out of the tour and only its doors are shown.
        if (state == FtueStateType.Completed)
            CheckForUnlockableDoors(includeGate: RequiredStars > 0);
    }

    // What guidance tells the child.

    public void SetHighlightsFeedback(bool isEnabled)
    {
        _hasHighlightElements.ForEach(element => element.SetActive(isEnabled));
        _noHighlightsElements.ForEach(element => element.SetActive(!isEnabled));
        (_pointOfInterest.Tracked, _pointOfInterest.ForcePing) = (isEnabled, isEnabled);
    }

    public void SetPointOfInterestFeedback(bool isEnabled) => (_pointOfInterest.Enabled, _pointOfInterest.FadesOutOnEdge) = (isEnabled, false);

    protected override void OnCreated()
    {
        _gateUnlockCam.Entity.SetActive(false);
        // The gate must stand below a Zone. Its id is used for the saved state, for matching
        // ZoneUnlocked and for the unlock request.
        _zone = GetInParents<Zone>()!;
        _childDoors = GetAllInChildren<AreaDoor>();
        _marker.InteractHandler = static () => true;
        _marker.OnInteractionSucceeded.Add(Try);
    }

    private void Try()
    {
        if (_locked && !IsStarRequirementMet)
        {
            _lockedAudio?.PlayOneShot();
            _padlockGraphics.Shake();
            _wordStarRequirementDisplay.RaiseNotEnoughProgressEvent();
            return;
        }
        // Hidden first, so the marker cannot be pressed again while the padlock animation runs.
        _marker.Entity.SetActive(false);
        // The request goes out after the animation. The gate stays locked until ZoneUnlocked
        // answers it.
        _padlockGraphics.TriggerUnlock(() => new RequestGateUnlockEvent(_zone.Area.AreaId, _zone.Id).Raise());
    }

    private void UpdateLockedState(bool locked)
    {
        _locked = locked;
        _gateElementsLocked.SetActive(locked);
        _gateElementsUnlocked.SetActive(!locked);
        _marker.SetActive(locked);
        foreach (var door in _childDoors)
            door.SetParentGateUnlocked(!locked);
        // Runs for a gate found open on entering as well as for one opened just now. The
        // completion check keeps the step from being completed twice.
        if (!locked && _optionalUnlockFtueId is { IsCompleted: false } unlocked)
            unlocked.Complete();
    }

    private void RefreshLockPadFeedback()
    {
        if (!_locked)
        {
            // The open gate joins the tour if no blocking step is set for it or that step is
            // completed.
            CheckForUnlockableDoors(includeGate: _optionalGateInCameraSequenceBlock is null or { IsCompleted: true });
            return;
        }
        if (!IsStarRequirementMet)
        {
            _padlockGraphics.TriggerLocked();
            return;
        }
        _padlockGraphics.TriggerUnlockable();
        // A missing step id counts as not completed, so such a gate asks for its tour each time
        // this point is reached.
        if (_gateUnlockSequenceFtueId is not { IsCompleted: true })
            ShowGate(isUnlocked: false);
    }

    /// <summary>Doors that could be opened and that the child has not been shown yet.</summary>
    private void CheckForUnlockableDoors(bool includeGate)
    {
        if (_optionalCameraSequenceBlockingFtue is { IsCompleted: false })
            return;
        // A door without a step id does not match the pattern and gets no tour. One whose step is
        // completed has been shown before.
        var doors = _childDoors.FindAll(static door => door.IsUnlockable && door.DoorUnlockSequenceFtueId is { IsCompleted: false });
        if (doors.Count == 0)
            return;
        // Registered ahead of the doors.
        if (includeGate)
            ShowGate(isUnlocked: true);
        foreach (var door in doors)
            Queue(door.DoorUnlockCam, door.Transform, door.DoorUnlockSequenceFtueId, HubworldFocusType.Door, door.TargetArea.PrettyName, isUnlocked: false);
    }

    private void ShowGate(bool isUnlocked)
    {
        // With the sequence skipped, the step is completed directly, so the gate counts as shown
        // without a camera move.
        if (_skipGateUnlockCameraSequence)
            _gateUnlockSequenceFtueId?.Complete();
        else
            Queue(_gateUnlockCam, Transform, _gateUnlockSequenceFtueId, HubworldFocusType.Gate, _zone.PrettyName, isUnlocked);
    }

    private void Queue(VirtualCamera camera, Transform target, FtueId? seen, HubworldFocusType type, string name, bool isUnlocked)
    {
        // Gates always use a camera cut. For doors the authored setting decides.
        var step = new CameraFocusSequenceRunner.SequenceStep { Target = target, OverrideCamera = camera, CameraCut = type == HubworldFocusType.Gate || _cameraCutForDoors };
        var data = new SimpleFocusStepData(step, seen, MuteMusic: false, _stepPriorityOrNull, _stepCategoryOrNull);
        new RegisterAreaCameraSequenceStep(new(data, type, isUnlocked, name, _optionalOverrideCameraName)).Raise();
    }
}
