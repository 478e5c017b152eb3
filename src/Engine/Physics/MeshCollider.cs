using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>
/// Triangles as they are, for the level and for kinematic bodies. Only their fronts are solid, as only they are drawn.
/// As a hull, a wrap around all corners that may also fall and tumble.
/// </summary>
public sealed class MeshCollider : Collider
{
    private Vector3[] _vertices = [];
    private int[] _indices = [];
    private Mesh? _mesh;
    private bool _isHull;

    [Authored]
    public bool IsHull
    {
        get => _isHull;
        set => Change(ref _isHull, value);
    }

    [Authored]
    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            if (value != null)
                SetMesh(Array.ConvertAll(value.Vertices.ToArray(), static vertex => vertex.Position), value.Triangles.ToArray());
        }
    }

    /// <param name="indices">Three vertex numbers each, in the same turn as in a <see cref="Engine.Mesh"/>.</param>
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

        // The simulation counts the corners the other way round.
        var indices = new int[_indices.Length];
        for (var i = 0; i < indices.Length; i += 3)
            (indices[i], indices[i + 1], indices[i + 2]) = (_indices[i], _indices[i + 2], _indices[i + 1]);
        var mesh = TriangleMesh.Create<Vector3>(corners, (ReadOnlySpan<int>)indices, true);
        var parts = new RigidBodyShape[mesh.Indices.Length];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = new TrianglePart(this, mesh, i);
        return parts;
    }
}
