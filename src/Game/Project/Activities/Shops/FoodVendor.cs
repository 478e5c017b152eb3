/*
 * Loads the config of a food stall and lets the child open the stall through a marker in the
 * world. On creation the marker gets its handler but stays off until the load has delivered a
 * config. A press only raises OpenFoodVendorEvent with this stall; what opens is up to the
 * listeners. SetUp has to come before creation, since the reference is read there once.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A stall that sells food.</summary>
public sealed class FoodVendor : Component, IAutoRenamable
{
    [Authored] private AssetRef<FoodVendorConfig> _configRef;
    [Authored] private WorldArMarker _worldArMarker = null!;
    [Authored] private PointOfInterest _pointOfInterest = null!;

    private AssetHandle<FoodVendorConfig>? _configHandle;

    /// <summary>None before it has loaded.</summary>
    public FoodVendorConfig? Config { get; private set; }
    /// <summary>
    /// Needs a loaded Config, as the progress is found by its id. Looked up anew on each read, so
    /// it follows the profile of the present game scene.
    /// </summary>
    public VendorState VendorState => GameSceneController.Instance!.Profile.Vendor.GetVendor(Config!.Id);
    public bool IsVisited => VendorState.Visited;

    public string GetAutoRenamableName() => "UNDEFINED FOODVENDOR";

    /// <summary>For towns, which know their shops from a list.</summary>
    public void SetUp(AssetRef<FoodVendorConfig> config) => _configRef = config;

    public void SetHighlightFeedback(bool highlighted) => _pointOfInterest.Tracked = highlighted;

    public void SetPointOfInterestFeedback(bool shown) => _pointOfInterest.Enabled = shown;

    protected override void OnCreated()
    {
        _worldArMarker.InteractHandler = () =>
        {
            new OpenFoodVendorEvent(this).Raise();
            return true;
        };
        _worldArMarker.Interactable = false;
        if (!_configRef.IsValid)
        {
            Log.Error($"No FoodVendorConfig Reference set on FoodVendor {Name}", this);
            return;
        }
        _configHandle = _configRef.Load();
        AssetLoadTracker.RegisterHandle(_configHandle);
        _configHandle.OnCompleted(handle =>
        {
            Config = handle.Result;
            if (Config == null)
                Log.Error($"Unable to load FoodVendorConfig from {Name}", this);
            else
                _worldArMarker.Interactable = true;
        });
    }

    protected override void OnRemoved() => _configHandle?.Release();
}
