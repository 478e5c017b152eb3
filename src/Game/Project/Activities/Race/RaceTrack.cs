namespace Vorn.Project;

/// <summary>Gates in the order in which they are run through; the first is the start, the last the finish.</summary>
public sealed class RaceTrack : Component
{
    [Authored] private List<RaceTrackCheckPoint> _checkPoints = [];

    public IReadOnlyList<RaceTrackCheckPoint> CheckPoints => _checkPoints;
    public RaceTrackStartLine? RaceTrackStartLineOrNull { get; private set; }
    public int LastCheckPointIndex => _checkPoints.Count - 1;

    /// <summary>A race on anything else would end before it began, or never.</summary>
    public bool IsValid()
    {
        if (_checkPoints.Count < 2)
            Log.Warning("RaceTrack has less than 2 checkpoint (must have at least a start and finish checkpoint)", this);
        else if (_checkPoints.Exists(static checkPoint => !Alive(checkPoint)))
            Log.Warning("RaceTrack invalid due to null checkpoint", this);
        else
            return true;
        return false;
    }

    /// <summary>For tracks that are built by code, before they wake.</summary>
    public void SetUp(IEnumerable<RaceTrackCheckPoint> checkPoints) => _checkPoints = [.. checkPoints];

    protected override void OnCreated()
    {
        RaceTrackStartLineOrNull = GetInChildren<RaceTrackStartLine>(includeInactive: true);
        if (RaceTrackStartLineOrNull == null)
            Log.Warning("No Race Track Start line found - please doublecheck setup", this);
    }
}
