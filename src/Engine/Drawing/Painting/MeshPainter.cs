namespace Vorn.Engine;

/// <summary>Sends meshes to the graphics card, whatever program is in use there, and counts what it costs.</summary>
internal sealed class MeshPainter
{
    private readonly DynamicBuffer _copies = new();

    public int Calls { get; private set; }
    public int Triangles { get; private set; }

    public void Restart() => (Calls, Triangles) = (0, 0);

    public void Count(int triangles)
    {
        Calls++;
        Triangles += triangles;
    }

    /// <summary>As it stands in the world.</summary>
    public void Draw(Mesh mesh)
    {
        foreach (var part in mesh.Parts)
        {
            part.Draw();
            Count(part.TriangleCount);
        }
    }

    public void Draw(Mesh mesh, MeshPart from, MeshPart to)
    {
        foreach (var part in mesh.Parts)
            if (part.Draw(from, to) is > 0 and var triangles)
                Count(triangles);
    }

    /// <summary>Copies in the order of their batch; neighbours of one mesh go with one call.</summary>
    public void Draw(MeshBatch batch, ReadOnlySpan<MeshCopy> copies)
    {
        if (copies.IsEmpty)
            return;
        var buffer = _copies.Fill(copies);
        for (var first = 0; first < copies.Length;)
        {
            var mesh = batch.MeshAt(first);
            var end = first + 1;
            while (end < copies.Length && batch.MeshAt(end) == mesh)
                end++;
            foreach (var part in mesh.Parts)
            {
                part.Draw(buffer, first, end - first);
                Count(part.TriangleCount * (end - first));
            }
            first = end;
        }
    }
}
