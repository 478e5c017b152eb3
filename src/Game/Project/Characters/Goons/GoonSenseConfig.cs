namespace Vorn.Project;

/// <summary>How well a kind of goon sees and hears.</summary>
public sealed class GoonSenseConfig : Asset
{
    [Authored] private float _visionDistance = 10;
    [Authored] private bool _useVision = true;
    [Authored] private float _detectionAngle = 25;
    [Authored] private bool _useDetectionAngle = true;
    [Authored] private float _hearingRange = 3;
    [Authored] private bool _useHearing = true;

    /// <summary>Who is higher or lower than this is not noticed.</summary>
    [Authored] private Vector2 _heightSenseMinMax = new(-1, 1);
    [Authored] private bool _useHeightSense = true;

    public float VisionDistance => _visionDistance;
    public bool UseVision => _useVision;

    /// <summary>For designers' notes: goons see all around.</summary>
    public float DetectionAngle => _detectionAngle;
    public bool UseDetectionAngle => _useDetectionAngle;
    public float HearingRange => _hearingRange;
    public bool UseHearing => _useHearing;
    public Vector2 HeightSenseMinMax => _heightSenseMinMax;
    public bool UseHeightSense => _useHeightSense;
}
