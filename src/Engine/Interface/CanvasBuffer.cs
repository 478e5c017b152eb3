/*
 * Keeps a copy of the atlas on the graphics card and draws the pen's vertices with it. Draw first
 * matches the texture to the atlas's size, then uploads new spots, fills the vertex memory once
 * and goes through the parts, each with its own matrix and its range of runs. It changes the
 * card's drawing state directly, so it flushes Raylib's batch before and sets the usual state
 * again afterwards.
 */
using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Sends recorded elements to the graphics card: one call for each change of texture, which is seldom.</summary>
internal sealed unsafe class CanvasBuffer
{
    private readonly Atlas _atlas;
    private readonly ShaderProgram _program = new(["interface.vert"], ["interface.frag"]);
    /// <summary>
    /// Ten floats and four bytes make 44 bytes a vertex; this list has to match the layout of
    /// UiVertex.
    /// </summary>
    private readonly QuadArray _quads = new(sizeof(UiVertex), (2, Rlgl.FLOAT), (2, Rlgl.FLOAT), (2, Rlgl.FLOAT), (4, Rlgl.FLOAT), (4, Rlgl.UNSIGNED_BYTE));
    /// <summary>
    /// Kept as a field so that no new delegate is made for each Draw.
    /// </summary>
    private readonly Action<AtlasSpot, uint[]> _upload;
    private uint _atlasId;
    private int _atlasSize;

    public CanvasBuffer(Atlas atlas) => (_atlas, _upload) = (atlas, Upload);

    /// <param name="parts">What lies elsewhere: its first run, and where it is.</param>
    /// <param name="hidden">Solid things of the world may stand in front of it.</param>
    public void Draw(Pen pen, ReadOnlySpan<(int Run, Matrix4x4 ViewProjection)> parts, bool hidden)
    {
        // The size starts at 0, so the first call makes the texture. This must come before
        // TakeNew, whose uploads write into it.
        if (_atlasSize != _atlas.Size)
            MakeRoom();
        _atlas.TakeNew(_upload);
        if (pen.Vertices.IsEmpty)
            return;
        // What Raylib has gathered so far must be drawn before the state changes under it.
        Rlgl.DrawRenderBatchActive();
        if (hidden)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        // Elements leave no depth behind, so among themselves the later one covers the earlier.
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        _program.Use();
        _program.Set("picture", 0);
        Rlgl.ActiveTextureSlot(0);
        _quads.Fill(pen.Vertices);
        for (var part = 0; part < parts.Length; part++)
        {
            _program.Set("viewProjection", parts[part].ViewProjection);
            // With parts starting at runs 0 and 3 and five runs in all, the first draws 0 to 2 and
            // the second 3 and 4.
            DrawRuns(pen, parts[part].Run, part + 1 < parts.Length ? parts[part + 1].Run : pen.Runs.Count);
        }
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    private void DrawRuns(Pen pen, int run, int last)
    {
        for (; run < last; run++)
        {
            var (texture, first) = pen.Runs[run];
            // A run stores only its start; it ends where the next begins, the last one at the end
            // of the vertices.
            var end = run + 1 < pen.Runs.Count ? pen.Runs[run + 1].First : pen.Vertices.Length;
            Rlgl.EnableTexture(texture?.GpuId ?? _atlasId);
            _quads.Draw(first, end);
        }
    }

    private void MakeRoom()
    {
        if (_atlasId != 0)
            Rlgl.UnloadTexture(_atlasId);
        _atlasSize = _atlas.Size;
        _atlasId = Rlgl.LoadTexture(null, _atlasSize, _atlasSize, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(_atlasId, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(_atlasId, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
    }

    private void Upload(AtlasSpot spot, uint[] pixels)
    {
        // Pinned so that the garbage collector cannot move the array during the upload.
        fixed (uint* data = pixels)
            Rlgl.UpdateTexture(_atlasId, spot.X, spot.Y, spot.Width, spot.Height, PixelFormat.UncompressedR8G8B8A8, data);
    }
}
