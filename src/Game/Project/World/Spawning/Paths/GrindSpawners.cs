/*
 * Turns rails into spawn places, one component for a whole rail and one for a single piece. Both
 * hand spacing, offset and greatest length to the rail object, which works out the places, and
 * offer none when it is gone. A piece switches itself off below a root spawner, so that the same
 * stretch isn't offered twice.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Offers places along a whole rail.</summary>
public sealed class GrindObjectRootSpawner : Component, ISpawnLocationsProvider
{
    [Authored] private GrindObjectRoot? _grindObject;
    [Authored] private float _distance = 1;
    [Authored] private float _offset;
    [Authored] private float _maxLength = float.PositiveInfinity;

    public bool IsSpawningEnabled => Alive(_grindObject);
    public float Distance => _distance;
    public float Offset => _offset;
    public float MaxLength => _maxLength;
    public IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations => Alive(_grindObject)
        ? _grindObject.GetSpawnLocations(new() { Spacing = _distance, StartOffset = _offset, MaxDistance = _maxLength }) : [];

    protected override void OnCreated() => _grindObject ??= Get<GrindObjectRoot>();
}

/// <summary>Offers places along one piece of rail, unless the whole rail does.</summary>
public sealed class GrindObjectSpawner : Component, ISpawnLocationsProvider
{
    [Authored] private GrindObject? _grindObject;
    [Authored] private float _distance = 1;
    [Authored] private float _offset;
    [Authored] private float _maxLength = float.PositiveInfinity;

    /// <summary>
    /// Set in OnCreated and open to change from outside. GetSpawnLocations doesn't look at it, so
    /// the caller has to ask.
    /// </summary>
    public bool IsSpawningEnabled { get; set; }
    public float Distance => _distance;
    public float Offset => _offset;
    public float MaxLength => _maxLength;
    public IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations => Alive(_grindObject)
        ? _grindObject.GetSpawnLocations(new() { Spacing = _distance, StartOffset = _offset, MaxDistance = _maxLength }) : [];

    protected override void OnCreated()
    {
        _grindObject ??= Get<GrindObject>();
        // The search needs a rail piece first; without one the spawner stays off. Any root spawner
        // found above is enough to switch it off.
        IsSpawningEnabled = _grindObject != null && _grindObject.Entity.GetInParents<GrindObjectRootSpawner>() == null;
    }
}
