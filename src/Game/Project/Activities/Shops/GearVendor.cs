/*
 * Runs a gear shop that word stars unlock. The star count comes through WordStarsChanged and the
 * config through a load started on creation, in either order; Refresh needs both and works out
 * whether the shop is locked, open or opening right now. A shop that opens now asks for a camera
 * step: on focus the unlock is stored and the padlock bursts after a delay, at the end the marker
 * appears. A press on the marker raises OpenGearVendorEvent. SetUp has to come before creation,
 * where the reference is read.
 */
using System.Collections;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A shop for gear. It opens to whoever has enough word stars; the first time the camera shows its padlock burst.</summary>
public sealed class GearVendor : Component, IAutoRenamable, IWordStarProfileView
{
    [Authored] private AssetRef<GearVendorConfig> _configRef;

    /// <summary>Seconds the camera rests on the padlock before it bursts.</summary>
    [Authored] private float _padLockExplostionDelay = 0.5f;
    [Authored] private bool _isExcludedFromUnlockAnimationsAndCameraTour;
    [Authored] private WorldArMarker _worldArMarker = null!;
    [Authored] private List<Entity> _unlockedGraphics = [];
    [Authored] private List<Entity> _lockedGraphics = [];
    [Authored] private List<Entity> _highlightGraphics = [];
    [Authored] private WordStarRequirementDisplay _wordStarRequirementDisplay = null!;
    [Authored] private PadlockGraphics _padlockGraphics = null!;
    [Authored] private VirtualCamera _vendorUnlockCam = null!;

    /// <summary>Completed when the child comes in for the first time.</summary>
    [Authored] private FtueId? _optionalFtueId;
    [Authored] private PointOfInterest _pointOfInterest = null!;

    private AssetHandle<GearVendorConfig>? _configHandle;
    /// <summary>
    /// -1 means that no count has come yet. 0 is a real count, so the load callback refreshes from
    /// 0 upwards and otherwise leaves it to the first WordStarsChanged.
    /// </summary>
    private int _stars = -1;

    /// <summary>Every star that comes in while the camera has not been here yet would ask for it again.</summary>
    private bool _isTourRequested;

    /// <summary>None before it has loaded.</summary>
    public GearVendorConfig? Config { get; private set; }
    public VendorState VendorState => Shops.GetVendor(Config!.Id);
    public bool IsVisited => VendorState.Visited;

    private static VendorProfileController Shops => GameSceneController.Instance!.Profile.Vendor;

    public string GetAutoRenamableName() => "UNDEFINED GEARVENDOR";

    /// <summary>For towns, which know their shops from a list.</summary>
    public void SetUp(AssetRef<GearVendorConfig> config) => _configRef = config;

    public void SetHighlightFeedback(bool highlighted)
    {
        _highlightGraphics.ForEach(thing => thing.SetActive(highlighted));
        _pointOfInterest.Tracked = highlighted;
    }

    public void SetPointOfInterestFeedback(bool shown) => _pointOfInterest.Enabled = shown;

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        _stars = stars;
        // The count is kept in any case: if the config is still loading, the load callback
        // refreshes with it later.
        if (Entity.ActiveInScene && Config != null)
            Refresh();
    }

    protected override void OnCreated()
    {
        _padlockGraphics.Entity.SetActive(false);
        _vendorUnlockCam.Entity.SetActive(false);
        _worldArMarker.InteractHandler = () =>
        {
            // Matches only a step that is set and not yet completed, so later visits leave it
            // alone.
            if (_optionalFtueId is { IsCompleted: false } step)
                step.Complete();
            new OpenGearVendorEvent(this).Raise();
            return true;
        };
        // Stays off until Refresh finds the shop open, so no press can raise the event before
        // there is a Config.
        _worldArMarker.Interactable = false;
        if (!_configRef.IsValid)
        {
            Log.Error($"No GearVendorConfig Reference set on GearVendor {Name}", this);
            return;
        }
        _configHandle = _configRef.Load();
        AssetLoadTracker.RegisterHandle(_configHandle);
        _configHandle.OnCompleted(handle =>
        {
            Config = handle.Result;
            if (Config == null)
                Log.Error($"Unable to load GearVendorConfig from {Name}", this);
            else if (_stars >= 0)
                Refresh();
        });
    }

    /// <summary>
    /// The handle is null if creation stopped at an invalid reference.
    /// </summary>
    protected override void OnRemoved() => _configHandle?.Release();

    private void Refresh()
    {
        if (Config == null)
        {
            Log.Error($"GearVendorConfig has not been loaded for {Name}", this);
            return;
        }
        var canBeLocked = Config.StarUnlockRequirement > 0;
        // With a requirement of 10, 9 stars leave it locked and 10 open it. With 0 it is open from
        // the start and never asks for the camera.
        var isLocked = canBeLocked && _stars < Config.StarUnlockRequirement;
        // The stored Unlocked flag tells a shop that opened earlier from one that opens now. It is
        // set only once the camera is here, so a refresh before that gives true again.
        var unlocksNow = canBeLocked && !isLocked && !_isExcludedFromUnlockAnimationsAndCameraTour && !VendorState.Unlocked;
        _worldArMarker.Interactable = !isLocked;
        // While the camera is still awaited the marker is interactable but hidden; the end of the
        // camera step shows it.
        _worldArMarker.Entity.SetActive(!isLocked && !unlocksNow);
        _lockedGraphics.ForEach(thing => thing.SetActive(isLocked));
        _unlockedGraphics.ForEach(thing => thing.SetActive(!isLocked && _isExcludedFromUnlockAnimationsAndCameraTour));
        if (unlocksNow)
            ShowUnlock();
        if (!isLocked)
            return;
        // Only now it knows how many the shop wants.
        _wordStarRequirementDisplay.TargetStars = Config.StarUnlockRequirement;
        _wordStarRequirementDisplay.WordStarsChanged(_stars, beforeAreaEnter: false);
    }

    private void ShowUnlock()
    {
        if (_isTourRequested)
            return;
        _isTourRequested = true;
        _padlockGraphics.Entity.SetActive(true);
        _padlockGraphics.TriggerUnlockable();
        var step = new CameraFocusSequenceRunner.SequenceStep
        {
            Target = Transform,
            OverrideCamera = _vendorUnlockCam,
            CameraCut = true,
            OnStepFocused = () =>
            {
                // Stored on focus and not when the step is requested: if the camera never gets
                // here, the shop still counts as not unlocked and can ask again the next time it
                // is created.
                Shops.UnlockVendor(Config!.Id);
                Start(BurstPadlock());
            },
            OnStepConcluded = () =>
            {
                _worldArMarker.Entity.SetActive(true);
                _padlockGraphics.Entity.SetActive(false);
            },
        };
        // Config is set here, because Refresh, the only caller of this path, returns early without
        // it.
        new RegisterAreaCameraSequenceStep(new(new(step), HubworldFocusType.Vendor, IsUnlocked: false, Config!.VendorName)).Raise();
    }

    /// <summary>
    /// Started on focus, so the delay counts from the moment the camera is on the padlock.
    /// </summary>
    private IEnumerator BurstPadlock()
    {
        yield return Wait.Seconds(_padLockExplostionDelay);
        _padlockGraphics.TriggerUnlock(null);
    }
}
