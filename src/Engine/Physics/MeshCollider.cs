using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>
/// Triangles as they are, for the level and for kinematic bodies; their fronts, with the corners counter-clockwise, are solid.
/// As a hull, a wrap around all corners that may also fall and tumble.
/// </summary>
public sealed class MeshCollider : Collider
{
    private Vector3[] _vertices = [];
    private int[] _indices = [];
    private bool _isHull;

    [Authored]
    public bool IsHull
    {
        get => _isHull;
        set => Change(ref _isHull, value);
    }

    public IReadOnlyList<Vector3> Vertices => _vertices;
    public IReadOnlyList<int> Indices => _indices;

    /// <summary>The arrays are kept, not copied.</summary>
    public void SetMesh(Vector3[] vertices, int[] indices)
    {
        (_vertices, _indices) = (vertices, indices);
        Rebuild();
    }

    internal override RigidBodyShape[] Build(Vector3 scale)
    {
        if (_indices.Length == 0)
            return [];
        var corners = Array.ConvertAll(_vertices, vertex => (vertex + Center) * scale);
        if (IsHull || IsTrigger)
            return [new ConvexPart(this, new PointCloudShape(ShapeHelper.SampleHull(Array.ConvertAll(corners, corner => (JVector)corner)).ToArray()))];

        var mesh = TriangleMesh.Create<Vector3>(corners, (ReadOnlySpan<int>)_indices, true);
        var parts = new RigidBodyShape[mesh.Indices.Length];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = new TrianglePart(this, mesh, i);
        return parts;
    }
}
