namespace Vorn.Project;

/// <summary>Where the pawn walks while the area's speed is measured: straight from knot to knot of each path on and below this entity.</summary>
public sealed class BenchmarkPath : Component
{
    public Vector3[][] Splines => [.. GetAllInChildren<SplinePath>().Select(path => path.Knots.Select(path.Transform.PointToWorld).ToArray())];
}
