namespace Vorn.Project.Storage;

/// <summary>The child's best times in one area, in seconds.</summary>
public sealed class RaceTrackData
{
    public List<float> PlayersBestTrackTimes { get; set; } = [];
    public List<float> BestCheckpointTimes { get; set; } = [];
}
