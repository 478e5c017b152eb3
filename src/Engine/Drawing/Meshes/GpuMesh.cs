/*
 * Uploads vertices and 16-bit indices into one vertex array on the graphics card and draws from
 * it. The constructor sorts the triangles by part and notes in _ends where each part stops, so a
 * run of neighbouring parts can be drawn with one call. The other two draws take the whole index
 * buffer, once or for many copies.
 */
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>A mesh on the graphics card, with room for per-copy data beside it.</summary>
internal sealed unsafe class GpuMesh
{
    private readonly uint _array;
    private readonly uint _vertices;
    private readonly uint _indices;
    private readonly int _count;
    /// <summary>
    /// Running totals of indices by part: with 30, 30 and 42, part 0 has 10 triangles, part 1 none
    /// and part 2 four.
    /// </summary>
    private readonly int[] _ends = new int[3];

    public GpuMesh(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices)
    {
        _count = indices.Length;
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (MeshVertex* data = vertices)
            _vertices = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), false);
        // The offsets must follow the field layout of MeshVertex. Each call ties its slot to the
        // vertex buffer that was bound last.
        Attribute(0, 3, Rlgl.FLOAT, false, 0);
        Attribute(1, 3, Rlgl.FLOAT, false, 12);
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, true, 24);
        Attribute(3, 2, Rlgl.FLOAT, false, 28);
        // The vertex array must still be bound here, because it also remembers its index buffer.
        fixed (ushort* data = Sort(vertices, indices))
            _indices = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public int TriangleCount => _count / 3;

    public void Draw()
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(0, _count, null);
    }

    /// <summary>Draws some of its parts; answers how many triangles.</summary>
    public int Draw(MeshPart from, MeshPart to)
    {
        // A part begins where the one before it ends, so from must not come after to.
        var first = from == 0 ? 0 : _ends[(int)from - 1];
        var count = _ends[(int)to] - first;
        if (count == 0)
            return 0;
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(first, count, null);
        return count / 3;
    }

    /// <summary>Draws copies whose data stands in a buffer from a given copy on.</summary>
    public void Draw(uint copies, int first, int count)
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBuffer(copies);
        for (uint part = 0; part < MeshCopy.Parts; part++)
        {
            Rlgl.EnableVertexAttribute(4 + part);
            // The offset, not the draw call, picks the first copy: for copy 10 and part 2 it is 10
            // copies plus 32 bytes.
            Rlgl.SetVertexAttribute(4 + part, 4, Rlgl.FLOAT, false, sizeof(MeshCopy), first * sizeof(MeshCopy) + (int)part * 16);
            Rlgl.SetVertexAttributeDivisor(4 + part, 1);
        }
        Rlgl.DrawVertexArrayElementsInstanced(0, _count, null, count);
    }

    /// <summary>Sorts the triangles by their parts.</summary>
    private ushort[] Sort(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices)
    {
        // One pass for each part keeps the given order of triangles within it.
        var sorted = new List<ushort>(indices.Length);
        for (var part = MeshPart.Grained; part <= MeshPart.Opening; part++)
        {
            // The last corner speaks for its triangle.
            for (var i = 0; i < indices.Length; i += 3)
                if (MeshPaint.PartOf(vertices[indices[i + 2]].Paint) == part)
                    sorted.AddRange(indices.Slice(i, 3));
            _ends[(int)part] = sorted.Count;
        }
        return [.. sorted];
    }

    private static void Attribute(uint slot, int numbers, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(slot, numbers, type, normalised, sizeof(MeshVertex), offset);
        Rlgl.EnableVertexAttribute(slot);
    }

    ~GpuMesh()
    {
        // Finalisers run on a thread of the runtime that has no graphics context, so the handles
        // are only queued here.
        GpuTrash.Add(new(GpuTrash.Kind.VertexArray, _array));
        GpuTrash.Add(new(GpuTrash.Kind.Buffer, _vertices));
        GpuTrash.Add(new(GpuTrash.Kind.Buffer, _indices));
    }
}
