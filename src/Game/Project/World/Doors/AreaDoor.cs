/*
 * Keeps one door's state in Unlocked, Visited and the parent gate flag, and sets markers, door
 * elements and padlock from it. Entering an area copies the first two from the profile. A press on
 * the lock marker goes to TryLock, which either raises an unlock request with UnlockDoor as its
 * callback or shakes the padlock. UnlockDoor reads the profile again, lets the padlock burst and
 * then announces the opening. From then on the teleporter's marker leads to the target area.
 * RequiredStars is assigned from outside, and a gate above takes its own cost from it.
 */
namespace Vorn.Project;

/// <summary>
/// A door of the hub that leads to one area. Its padlock opens for whoever has the stars that the area order asks for; from
/// then on it takes the child there.
/// </summary>
public sealed class AreaDoor : Component, IAreaLogicHandler
{
    [Authored] private AreaDoorTeleporter _teleporter = null!;
    [Authored] private WordStarRequirementDisplay? _wordStarRequirementDisplay;
    [Authored] private VirtualCamera _doorUnlockCam = null!;
    [Authored] private DoorSign? _doorSign;
    [Authored] private WorldArMarkerActivityView? _arMarkerActivityView;
    [Authored] private WorldArMarker _lockMarker = null!;
    [Authored] private PadlockGraphics _padlockGraphics = null!;
    [Authored] private Entity _doorElementsLocked = null!;
    [Authored] private Entity _doorElementsUnlocked = null!;
    [Authored] private PointOfInterest _pointOfInterest = null!;
    [Authored] private PointOfInterest _lockPointOfInterest = null!;
    [Authored] private Entity? _levelCompletedGraphicsOrNull;
    [Authored] private AudioEvent? _lockedAudio;

    /// <summary>Completed once the child has been shown that the door can be opened.</summary>
    [Authored] private FtueId? _doorUnlockSequenceFtueId;
    [Authored] private FtueId? _doorActivatedFtueId;
    [Authored("_hasBonusElements")] private List<Entity> _hasHighlightElements = [];
    [Authored("_noBonusElements")] private List<Entity> _noHighlightElements = [];

    /// <summary>
    /// OnCreated sets this to true for a door without a gate. Otherwise the gate sets it on
    /// entering the area and again when its zone opens.
    /// </summary>
    private bool _parentAreaGateUnlocked;
    /// <summary>
    /// Stays -1 until a cost is assigned. A gate takes the minimum over its doors, so one door left
    /// at -1 would pull the gate's cost down to -1.
    /// </summary>
    private int _requiredStars = -1;

    public AreaConfig TargetArea => _teleporter.TargetArea;
    public VirtualCamera DoorUnlockCam => _doorUnlockCam;
    public FtueId? DoorUnlockSequenceFtueId => _doorUnlockSequenceFtueId;
    public bool Unlocked { get; private set; }
    public bool Visited { get; private set; }
    public bool IsParentGateUnlocked => _parentAreaGateUnlocked;
    /// <summary>
    /// False only when a display exists and reports too few stars. A door without a display counts
    /// as met.
    /// </summary>
    public bool IsRequirementMet => _wordStarRequirementDisplay is not { IsRequirementMet: false };
    public bool IsUnlockable => _parentAreaGateUnlocked && !Unlocked && IsRequirementMet;
    public bool IsLevelProgressionCompleted => Profile.Area.IsAreaProgressCompleted(TargetArea);
    public bool ActiveWhileZoneIsLocked => true;

    public int RequiredStars
    {
        get => _requiredStars;
        set
        {
            _requiredStars = value;
            if (_wordStarRequirementDisplay == null)
                return;
            _wordStarRequirementDisplay.TargetStars = value;
            // A free door hides its counter, but the target is set first because IsRequirementMet
            // still asks the display.
            if (value <= 0)
                _wordStarRequirementDisplay.Entity.SetActive(false);
        }
    }

    private static ProfileController Profile => GameSceneController.Instance!.Profile;

    /// <summary>For a door that is built and not authored, before it wakes.</summary>
    internal void SetUp(AreaConfig targetArea, FtueId? unlockSequence) => (_teleporter.TargetArea, _doorUnlockSequenceFtueId) = (targetArea, unlockSequence);

    public Storage.AreaState GetAreaState() => Profile.Area.GetArea(TargetArea.Id);

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        // An inactive door keeps Unlocked and Visited as they were. SetParentGateUnlocked can
        // still pick up a stored unlock later.
        if (!Entity.ActiveInScene)
        {
            Log.Info($"AreaDoor: Skipping initialization of inactive door '{Name}'");
            return;
        }
        _arMarkerActivityView?.PopulateActivityView(TargetArea);
        if (TargetArea.AreaProgressionType == LevelProgressType.Standard)
            _levelCompletedGraphicsOrNull?.SetActive(IsLevelProgressionCompleted);
        (Unlocked, Visited) = (GetAreaState().Unlocked, GetAreaState().Visited);
        RefreshInternalState();
    }

    public void SetParentGateUnlocked(bool unlocked)
    {
        _parentAreaGateUnlocked = unlocked;
        // The gate may hear of the area before the door does.
        if (!Unlocked && GetAreaState().Unlocked)
            (Unlocked, Visited) = (true, GetAreaState().Visited);
        RefreshInternalState();
    }

    /// <summary>
    /// The padlock has three looks: hidden when the door is unlocked, hopping when the gate is open
    /// and the stars suffice, hanging otherwise. Enough stars behind a closed gate therefore still
    /// show a hanging lock.
    /// </summary>
    public void RefreshInternalState()
    {
        _lockMarker.Entity.SetActive(!Unlocked);
        _doorElementsLocked.SetActive(!Unlocked);
        _teleporter.ArMarker.Entity.SetActive(Unlocked);
        _doorElementsUnlocked.SetActive(Unlocked);
        if (Unlocked)
            _padlockGraphics.Entity.SetActive(false);
        else if (_parentAreaGateUnlocked && IsRequirementMet)
            _padlockGraphics.TriggerUnlockable();
        else
            _padlockGraphics.TriggerLocked();
    }

    /// <summary>The child's progress says that the area is open now.</summary>
    public void UnlockDoor()
    {
        // The profile decides, not the caller: if the area is not stored as unlocked yet, the call
        // does nothing. A repeated call stops here too, so the opening is not announced twice.
        if (Unlocked || GetAreaState() is not { Unlocked: true } state)
            return;
        (Unlocked, Visited) = (true, state.Visited);
        _lockMarker.Entity.SetActive(false);
        // ShowOpen hides the padlock entity, so it has to wait for the padlock's callback or the
        // burst would be cut off. A padlock that is not running is skipped and the door shows open
        // at once.
        if (_padlockGraphics.IsRunning)
            _padlockGraphics.TriggerUnlock(ShowOpen);
        else
            ShowOpen();
    }

    // What guidance tells the child.

    public void SetDoorPointOfInterestFeedback(bool isEnabled)
    {
        // At most one of the two points is enabled: the door's own once unlocked, the lock's
        // before that. Passing false turns both off.
        _pointOfInterest.Enabled = isEnabled && Unlocked;
        _lockPointOfInterest.Enabled = isEnabled && !Unlocked;
    }

    public void SetInteractableState(bool isInteractable)
    {
        _lockMarker.Entity.SetActive(isInteractable && !Unlocked);
        _teleporter.ArMarker.Entity.SetActive(isInteractable && Unlocked);
    }

    /// <summary>
    /// The two element lists are opposites, so one is shown while the other is hidden. The door's
    /// point also stops fading at the edge while it is highlighted.
    /// </summary>
    public void SetHighLightFeedback(bool isEnabled)
    {
        _hasHighlightElements.ForEach(element => element.SetActive(isEnabled));
        _noHighlightElements.ForEach(element => element.SetActive(!isEnabled));
        _lockPointOfInterest.Tracked = isEnabled;
        (_pointOfInterest.Tracked, _pointOfInterest.FadesOutOnEdge, _pointOfInterest.ForcePing) = (isEnabled, !isEnabled, isEnabled);
        _arMarkerActivityView?.SetTracked(isEnabled);
    }

    protected override void OnCreated()
    {
        // Without a gate above it nothing keeps the child from its lock.
        _parentAreaGateUnlocked = GetInParents<AreaGate>() == null;
        if (_doorSign != null)
            _doorSign.DoorSignText.Text = TargetArea.PrettyName;
        _doorUnlockCam.Entity.SetActive(false);
        // Accepts each press, so that TryLock makes the decision and a child with too few stars
        // still gets an answer.
        _lockMarker.InteractHandler = static () => true;
        _lockMarker.OnInteractionSucceeded.Add(TryLock);
        _teleporter.ArMarker.InteractHandler = () =>
        {
            InteractWithDoor();
            return true;
        };
    }

    protected override void OnStarted()
    {
        if (!TargetArea.IsReleasedInProduction)
            Log.Error($"The Area, with ID '{TargetArea.Id}', for door {Name} is not released in production in hubworld. This is a release-blocker if in release-candidate builds.");
    }

    /// <summary>Until now the child was led to its padlock.</summary>
    private void ShowOpen()
    {
        RefreshInternalState();
        new RefreshPlayerGuidanceSystemEvent("Door opened").Raise();
        new PlaceOpenedEvent(TargetArea.PrettyName).Raise();
    }

    private void TryLock()
    {
        if (IsRequirementMet)
        {
            // Nothing is unlocked here. UnlockDoor goes along as the callback and must run after
            // the profile has stored the unlock, or its guard turns it away.
            new RequestUnlockDoorEvent(TargetArea, UnlockDoor).Raise();
            return;
        }
        // The display cannot be null here, since IsRequirementMet is false only when there is one.
        _wordStarRequirementDisplay!.RaiseNotEnoughProgressEvent();
        _padlockGraphics.Shake();
        _lockedAudio?.PlayOneShot();
    }

    private void InteractWithDoor()
    {
        // The step completes on the first press, before any travel question is asked, so declining
        // that question does not undo it.
        if (_doorActivatedFtueId is { IsCompleted: false } firstUse)
            firstUse.Complete();
        var game = GameSceneController.Instance!;
        // The travel action runs at once, or after the child accepts if the teleporter has a
        // question. The spawn location's name is read only then, with the area name already
        // appended.
        _teleporter.Leave(game.Hud, () => game.ActivitySystem.AutoStartNextActivity(TargetArea, _teleporter.PawnSpawnLocation.Name, AreaEnteredAction.Door));
    }
}
