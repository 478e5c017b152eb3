using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>
/// Builds a mesh out of plain shapes, on any thread. Nobody thinks about winding: triangles are turned to face
/// the way their normals do. Large boxes are remembered as <see cref="Occluders"/> for <see cref="LightBaker"/>.
/// </summary>
public sealed partial class MeshBuilder
{
    private readonly List<MeshVertex> _vertices = [];
    private readonly List<int> _triangles = [];
    private readonly Stack<Matrix4x4> _outer = new();
    private Matrix4x4 _place = Matrix4x4.Identity;
    private MeshPaint _paint = Color.White;
    private uint _packed = Color.White.Packed;

    public IReadOnlyList<MeshVertex> Vertices => _vertices;
    public int TriangleCount => _triangles.Count / 3;

    /// <summary>What following shapes are painted with.</summary>
    public MeshPaint Paint
    {
        get => _paint;
        set => (_paint, _packed) = (value, value.Packed);
    }

    /// <summary>Faces are cut into cells no larger than this, so that baked light has corners to live on.</summary>
    public float LargestCell { get; set; } = float.PositiveInfinity;

    /// <summary>Boxes above this volume keep light away from their surroundings.</summary>
    public float LeastOccluder { get; set; } = 0.25f;

    public List<Bounds> Occluders { get; } = [];

    /// <summary>Where the builder stands now, for whoever wants to know a place in the finished mesh.</summary>
    public Matrix4x4 Place => _place;

    /// <summary>Following shapes are placed relative to here, until the result is disposed.</summary>
    public Scope At(float x, float y, float z, float pitch = 0, float yaw = 0, float roll = 0) => At(new Vector3(x, y, z), pitch, yaw, roll);

    public Scope At(Vector3 place, float pitch = 0, float yaw = 0, float roll = 0) =>
        At(Matrix4x4.CreateFromQuaternion(Angles.ToRotation(pitch, yaw, roll)) * Matrix4x4.CreateTranslation(place));

    public Scope At(in Matrix4x4 place)
    {
        _outer.Push(_place);
        _place = place * _place;
        return new Scope(this);
    }

    public readonly struct Scope(MeshBuilder builder) : IDisposable
    {
        public void Dispose() => builder._place = builder._outer.Pop();
    }

    public int Corner(Vector3 position, Vector3 normal)
    {
        _vertices.Add(new()
        {
            Position = Vector3.Transform(position, _place),
            Normal = Vector3.Normalize(Vector3.TransformNormal(normal, _place)),
            Paint = _packed,
            Openness = 1,
        });
        return _vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        var corners = CollectionsMarshal.AsSpan(_vertices);
        var facing = Vector3.Cross(corners[c].Position - corners[a].Position, corners[b].Position - corners[a].Position);
        if (facing.LengthSquared() < 1e-14f)
            return;
        if (Vector3.Dot(facing, corners[a].Normal + corners[b].Normal + corners[c].Normal) < 0)
            (b, c) = (c, b);
        _triangles.Add(a);
        _triangles.Add(b);
        _triangles.Add(c);
    }

    /// <summary>A thin triangle that looks the same from both sides, as blades of grass do.</summary>
    public void Leaf(Vector3 a, Vector3 b, Vector3 c, Vector3 normal)
    {
        var first = Corner(a, normal);
        Corner(b, normal);
        Corner(c, normal);
        _triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 1]);
    }

    /// <summary>Four corners in a row around the face.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        var (va, vb, vc, vd) = (_vertices[a], _vertices[b], _vertices[c], _vertices[d]);
        var across = MathF.Max(Vector3.Distance(va.Position, vb.Position), Vector3.Distance(vd.Position, vc.Position));
        var along = MathF.Max(Vector3.Distance(va.Position, vd.Position), Vector3.Distance(vb.Position, vc.Position));
        if (across <= LargestCell && along <= LargestCell)
        {
            Triangle(a, b, c);
            Triangle(a, c, d);
            return;
        }
        var (columns, rows) = ((int)MathF.Ceiling(across / LargestCell), (int)MathF.Ceiling(along / LargestCell));
        var first = _vertices.Count;
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                var (u, v) = ((float)column / columns, (float)row / rows);
                _vertices.Add(va with
                {
                    Position = Vector3.Lerp(Vector3.Lerp(va.Position, vb.Position, u), Vector3.Lerp(vd.Position, vc.Position, u), v),
                    Normal = Vector3.Lerp(Vector3.Lerp(va.Normal, vb.Normal, u), Vector3.Lerp(vd.Normal, vc.Normal, u), v),
                });
            }
        Grid(first, columns, rows);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal) =>
        Quad(Corner(a, normal), Corner(b, normal), Corner(c, normal), Corner(d, normal));

    private void Grid(int first, int columns, int rows)
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var at = first + row * (columns + 1) + column;
                Triangle(at, at + 1, at + columns + 2);
                Triangle(at, at + columns + 2, at + columns + 1);
            }
    }

    /// <summary>A solid part of the world that takes light from its surroundings though no box was drawn for it.</summary>
    public void Occluder(Vector3 min, Vector3 max) => Occluders.Add(new Bounds(min, max).Moved(_place));

    /// <summary>Takes over the light that was baked for these very vertices.</summary>
    internal void SetLight(ReadOnlySpan<Vector2> light)
    {
        var corners = CollectionsMarshal.AsSpan(_vertices);
        for (var i = 0; i < corners.Length; i++)
            (corners[i].Openness, corners[i].LampLight) = (light[i].X, light[i].Y);
    }

    /// <summary>Paints corners anew that are finished and lit; none leaves a corner as it is. What glows is not asked for.</summary>
    public void Repaint(Func<MeshVertex, Color, Color?> choose)
    {
        foreach (ref var corner in CollectionsMarshal.AsSpan(_vertices))
            if (corner.Paint >> 24 is >= 250 or 127 && choose(corner, Color.Hex((int)(corner.Paint << 16 & 0xff0000 | corner.Paint & 0xff00 | corner.Paint >> 16 & 0xff))) is { } color)
                corner.Paint = (color.Packed & 0xffffff) | (corner.Paint >> 24 == 127 ? 127u : 255u) << 24;
    }

    /// <param name="blendShapes">Other forms of the same corners.</param>
    public Mesh Build(string name, params MeshVertex[]?[] blendShapes) => new(name, [.. _vertices], [.. _triangles]) { BlendShapes = blendShapes };

    /// <summary>One mesh for each square cell of ground, so that what lies behind the camera need not be drawn.</summary>
    public List<Mesh> BuildCells(string name, float cellSize, bool isWater = false, bool isCloth = false, bool isFine = false)
    {
        var cells = new Dictionary<(int X, int Z), List<int>>();
        for (var i = 0; i < _triangles.Count; i += 3)
        {
            var center = (_vertices[_triangles[i]].Position + _vertices[_triangles[i + 1]].Position + _vertices[_triangles[i + 2]].Position) / 3;
            var cell = ((int)MathF.Floor(center.X / cellSize), (int)MathF.Floor(center.Z / cellSize));
            if (!cells.TryGetValue(cell, out var list))
                cells[cell] = list = [];
            list.Add(i);
        }
        return [.. cells.AsParallel().AsOrdered().Select(cell => Part($"{name} {cell.Key.X} {cell.Key.Z}", cell.Value, isWater, isCloth, isFine))];
    }

    private Mesh Part(string name, List<int> triangles, bool isWater, bool isCloth, bool isFine)
    {
        var numbers = new Dictionary<int, int>(triangles.Count);
        var vertices = new List<MeshVertex>(triangles.Count);
        var indices = new int[triangles.Count * 3];
        for (var i = 0; i < indices.Length; i++)
        {
            var from = _triangles[triangles[i / 3] + i % 3];
            if (!numbers.TryGetValue(from, out var to))
            {
                numbers[from] = to = vertices.Count;
                vertices.Add(_vertices[from]);
            }
            indices[i] = to;
        }
        return new(name, [.. vertices], indices) { ForgetOnceDrawn = true, IsWater = isWater, IsCloth = isCloth, IsFine = isFine };
    }
}
