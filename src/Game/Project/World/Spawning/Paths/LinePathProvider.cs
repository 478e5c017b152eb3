/*
 * Lays places along the line through its child transforms. Fewer than two children make no line,
 * so then there is one place, the only child's or its own, whatever the settings say.
 */
namespace Vorn.Project;

/// <summary>From child to child.</summary>
public sealed class LinePathProvider : SpawnPathProvider
{
    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings)
    {
        var nodes = Transform.Children;
        if (nodes.Count > 1)
            return MathUtilities.EvaluateLinearPath(nodes, settings.StartOffset, settings.MaxDistance, settings.Spacing, isZipline: false);
        var only = nodes.Count == 1 ? nodes[0] : Transform;
        return [(only.Position, only.Rotation)];
    }
}
