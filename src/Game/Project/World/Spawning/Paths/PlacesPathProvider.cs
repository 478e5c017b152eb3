namespace Vorn.Project;

/// <summary>Places that somebody has worked out already. The settings of a row have nothing to add.</summary>
public sealed class PlacesPathProvider : SpawnPathProvider
{
    [Authored] private Vector3[] _places = [];

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings)
    {
        foreach (var place in _places)
            yield return (place, Quaternion.Identity);
    }

    internal void SetUp(Vector3[] places) => _places = places;
}
