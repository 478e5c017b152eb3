namespace Vorn.Project;

public sealed class WindTurbineConfig : Asset
{
    [Authored] public float DefaultVolumeYScale = 3.41f;

    /// <summary>Highest upward speed by height in the volume, 0 at the bottom and 1 at the top.</summary>
    [Authored] public Curve VelocityCap = new();

    /// <summary>What is left of a fall in each step, while it is faster than the threshold.</summary>
    [Authored] public float DownwardSlowdownMultiplier = 0.9f;
    [Authored] public float DownwardSlowdownThreshold = -1;
    [Authored] public Curve BottomAccelerationCurve = new();
    [Authored] public Curve TopAccelerationCurve = new();

    /// <summary>Depth of the top section, in which things hover.</summary>
    [Authored] public float TopOffset = 2.5f;

    /// <summary>The whole volume is drawn too, when developers look at what the wind will do.</summary>
    [Authored] public bool ShowVolumeVisualsInEditor;
    [Authored] public float DownwardStartFloatingThreshold = -1;
    [Authored] public float FloorHeightThreshold = 0.25f;
    [Authored] public LayerMask BlockerLayerMask;
    [Authored] public float LinearDrag;
    [Authored] public float AngularDrag;
}
