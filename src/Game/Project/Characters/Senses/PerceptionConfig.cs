namespace Vorn.Project;

/// <summary>How well a street cleaner sees, feels and hears.</summary>
[AuthoredRecord]
public sealed class PerceptionConfig
{
    /// <summary>Notices who brushes past.</summary>
    public bool ProximityDetectionEnabled;
    public float PerceptionRadiusRange;

    /// <summary>How far and in which height around it noises count.</summary>
    public float InvestigationEventDetectionRange;
    public float InvestigationDetectionHeight;
    public LayerMask DetectionLayerMask;
    public LayerMask ObstacleLayerMask;

    /// <summary>How far its light reaches.</summary>
    public float SpotPerceptionRange;
}
