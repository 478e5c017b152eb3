using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>Sends meshes to the graphics card, whatever program is in use there, and counts what it costs.</summary>
internal sealed partial class MeshPainter
{
    /// <summary>
    /// A processor that draws would collect the whole picture before it fills the first face. Sent off in shares of so many triangles,
    /// some of its cores fill what is there while another one still works out the rest.
    /// </summary>
    private const int TrianglesInShare = 20_000;

    private readonly DynamicBuffer _copies = new();
    private readonly bool _sendsShares = OperatingSystem.IsLinux() && Window.IsSoftwareDrawn && NativeLibrary.TryLoad("libGL.so.1", out _);
    private int _unsent;

    public int Calls { get; private set; }
    public int Triangles { get; private set; }

    public void Restart() => (Calls, Triangles, _unsent) = (0, 0, 0);

    public void Count(int triangles)
    {
        Calls++;
        Triangles += triangles;
        _unsent += triangles;
        if (!_sendsShares || _unsent < TrianglesInShare)
            return;
        SendOff();
        _unsent = 0;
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

    [LibraryImport("libGL.so.1", EntryPoint = "glFlush")]
    private static partial void SendOff();
}
