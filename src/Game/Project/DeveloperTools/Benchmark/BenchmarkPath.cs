namespace Vorn.Project;

/// <summary>Where the pawn walks while the area's speed is measured: straight from knot to knot of the path beside it.</summary>
public sealed class BenchmarkPath : Component
{
    public Vector3[] Knots => [.. Get<SplinePath>()!.Knots.Select(Transform.PointToWorld)];
}
