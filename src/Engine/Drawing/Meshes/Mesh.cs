namespace Vorn.Engine;

/// <summary>A shape to draw. It can be made on any thread and travels to the graphics card when it is first seen.</summary>
public sealed class Mesh : Asset
{
    // The graphics card is told 16-bit numbers of vertices.
    private const int MostVertices = 65_535;

    private MeshVertex[]? _vertices;
    private int[]? _triangles;
    private GpuMesh[]? _parts;
    private Dictionary<BlendWeights, Mesh>? _blended;

    /// <param name="triangles">Three vertex numbers each, counter-clockwise seen from outside.</param>
    public Mesh(string name, MeshVertex[] vertices, int[] triangles)
    {
        Name = name;
        (_vertices, _triangles) = (vertices, triangles);
        Bounds = vertices.Aggregate(Bounds.Empty, (bounds, vertex) => bounds.Including(vertex.Position));
        TriangleCount = triangles.Length / 3;
    }

    public Bounds Bounds { get; }
    public int TriangleCount { get; }

    /// <summary>Corners and triangles, until <see cref="ForgetOnceDrawn"/> let them go.</summary>
    public ReadOnlySpan<MeshVertex> Vertices => _vertices;
    public ReadOnlySpan<int> Triangles => _triangles;

    /// <summary>Level water: it moves, mirrors the sky and foams where <see cref="MeshVertex.Openness"/> is low.</summary>
    public bool IsWater { get; init; }

    /// <summary>Small parts without <see cref="Grain"/> that take no shadows of moving things.</summary>
    public bool IsFine { get; init; }

    /// <summary>Flags and washing: the wind moves it as far as <see cref="MeshPaint.Sway"/> says.</summary>
    public bool IsCloth { get; init; }

    /// <summary>For large ground that nobody reads again: keeps no copy in memory once the graphics card has its own.</summary>
    public bool ForgetOnceDrawn { get; init; }

    /// <summary>The same corners in other forms; null where a form changes nothing here.</summary>
    public IReadOnlyList<MeshVertex[]?> BlendShapes { get; init; } = [];

    /// <summary>The mesh with a share of each form. Whoever asks for the same shares gets the same mesh, so that equal faces are drawn with one call.</summary>
    internal Mesh Blended(BlendWeights weights)
    {
        if (weights.IsNone)
            return this;
        _blended ??= [];
        if (!_blended.TryGetValue(weights, out var mesh))
            _blended[weights] = mesh = Blend(weights);
        return mesh;
    }

    private Mesh Blend(BlendWeights weights)
    {
        var corners = Vertices.ToArray();
        for (var shape = 0; shape < BlendShapes.Count; shape++)
        {
            if (BlendShapes[shape] is not { } form || weights[shape] is not (> 0 and var weight))
                continue;
            for (var i = 0; i < corners.Length; i++)
            {
                corners[i].Position += (form[i].Position - Vertices[i].Position) * weight;
                corners[i].Normal += (form[i].Normal - Vertices[i].Normal) * weight;
            }
        }
        return new(Name, corners, _triangles!) { ForgetOnceDrawn = true };
    }

    /// <summary>The pieces on the graphics card. Only while drawing.</summary>
    internal GpuMesh[] Parts
    {
        get
        {
            if (_parts != null)
                return _parts;
            _parts = _vertices!.Length <= MostVertices
                ? [new GpuMesh(_vertices, Array.ConvertAll(_triangles!, static index => (ushort)index))]
                : Split();
            if (ForgetOnceDrawn)
                (_vertices, _triangles) = (null, null);
            return _parts;
        }
    }

    private GpuMesh[] Split()
    {
        var parts = new List<GpuMesh>();
        var numbers = new Dictionary<int, ushort>();
        var vertices = new List<MeshVertex>();
        var indices = new List<ushort>();
        for (var i = 0; i < _triangles!.Length; i++)
        {
            if (i % 3 == 0 && vertices.Count > MostVertices - 3)
                Finish();
            var from = _triangles[i];
            if (!numbers.TryGetValue(from, out var to))
            {
                numbers[from] = to = (ushort)vertices.Count;
                vertices.Add(_vertices![from]);
            }
            indices.Add(to);
        }
        Finish();
        return [.. parts];

        void Finish()
        {
            parts.Add(new GpuMesh([.. vertices], [.. indices]));
            numbers.Clear();
            vertices.Clear();
            indices.Clear();
        }
    }
}
