/*
 * Joins the paths of the grind objects below it into one line and answers for all of them.
 * BuildPath makes itself the parent of each piece, so a touch on a piece leads to this root. It
 * runs at the start, or earlier if GetPath is called first, and the result is kept until BuildPath
 * is called again.
 */
namespace Vorn.Project.Pawn;

/// <summary>Several pieces below it, ridden as one rail.</summary>
public sealed class GrindObjectRoot : SpawnPathProvider, IGrindObject, IAutoRenamable
{
    [Authored] private bool _loop;

    private readonly List<GrindObject> _grinds = [];
    private List<Transform>? _path;

    public bool IsZipline => _grinds.Count > 0 && _grinds[0].IsZipline;

    /// <summary>A root belongs to nobody.</summary>
    public IGrindObject? Parent { get => null; set { } }
    public bool ApplySpeedMultiplier { get; set; }
    public float SpeedMultiplier { get; set; }
    public bool IsMotorised { get; set; }
    public float MotorSpeed { get; set; }

    public List<Transform> GetPath() => _path ?? BuildPath();

    public List<Transform> BuildPath()
    {
        // Emptied first, or a second build would list each piece twice.
        _grinds.Clear();
        _grinds.AddRange(GetAllInChildren<GrindObject>());
        foreach (var grind in _grinds)
            grind.Parent = this;
        // The pieces give copies, so that joining cannot alter the lists they keep.
        return _path = MathUtilities.CombinePaths([.. _grinds.Select(grind => grind.Path.ToList())]);
    }

    public GrindResult GetGrindResult(Vector3 currentPosition, Vector3 direction) => GrindObject.Query(GetPath(), _loop, currentPosition, direction);

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings) =>
        MathUtilities.EvaluateLinearPath(GetPath(), settings.StartOffset, settings.MaxDistance, settings.Spacing, IsZipline);

    public string GetAutoRenamableName() => "GrindObjectRoot";

    /// <summary>For a relay in the scene that forwards the touches of a collider elsewhere.</summary>
    public void CollisionHandler(Collider other) => TryTriggerGrindOnObject(other);

    public void TryTriggerGrindOnObject(Collider other)
    {
        if (_grinds.Count == 0 || other.Entity.Get<PawnController>() is not { } pawn)
            return;
        // A touch that arrives here names no piece, so the first one lends its settings; a touch
        // on a piece uses that piece's own.
        _grinds[0].Configure(this);
        pawn.IntersectWithGrindObject(this);
    }

    protected override void OnStarted() => BuildPath();
}
