using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Sends recorded elements to the graphics card: one call for each change of texture, which is seldom.</summary>
internal sealed unsafe class CanvasBuffer
{
    private const int MostQuads = 16_383;

    private readonly Atlas _atlas;
    private readonly ShaderProgram _program = new(["interface.vert"], ["interface.frag"]);
    private readonly DynamicBuffer _buffer = new();
    private readonly uint _array, _atlasId;
    private readonly Action<AtlasSpot, uint[]> _upload;

    public CanvasBuffer(Atlas atlas)
    {
        (_atlas, _upload) = (atlas, Upload);
        _atlasId = Rlgl.LoadTexture(null, atlas.Size, atlas.Size, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(_atlasId, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(_atlasId, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        fixed (ushort* data = indices)
            Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <param name="hidden">Solid things of the world may stand in front of it.</param>
    public void Draw(Pen pen, in Matrix4x4 viewProjection, bool hidden)
    {
        _atlas.TakeNew(_upload);
        if (pen.Vertices.IsEmpty)
            return;
        Rlgl.DrawRenderBatchActive();
        if (hidden)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        _program.Use();
        _program.Set("viewProjection", viewProjection);
        _program.Set("picture", 0);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBuffer(_buffer.Fill(pen.Vertices));
        for (var run = 0; run < pen.Runs.Count; run++)
        {
            var (texture, first) = pen.Runs[run];
            var end = run + 1 < pen.Runs.Count ? pen.Runs[run + 1].First : pen.Vertices.Length;
            Rlgl.EnableTexture(texture?.GpuId ?? _atlasId);
            for (; first < end; first += MostQuads * 4)
            {
                SetAttributes(first);
                Rlgl.DrawVertexArrayElements(0, Math.Min(end - first, MostQuads * 4) / 4 * 6, null);
            }
        }
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    private void Upload(AtlasSpot spot, uint[] pixels)
    {
        fixed (uint* data = pixels)
            Rlgl.UpdateTexture(_atlasId, spot.X, spot.Y, spot.Width, spot.Height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    private static void SetAttributes(int first)
    {
        var start = first * sizeof(UiVertex);
        Attribute(0, 2, Rlgl.FLOAT, false, start);
        Attribute(1, 2, Rlgl.FLOAT, false, start + 8);
        Attribute(2, 2, Rlgl.FLOAT, false, start + 16);
        Attribute(3, 4, Rlgl.FLOAT, false, start + 24);
        Attribute(4, 4, Rlgl.UNSIGNED_BYTE, true, start + 40);

        static void Attribute(uint slot, int numbers, int type, bool normalised, int offset)
        {
            Rlgl.SetVertexAttribute(slot, numbers, type, normalised, sizeof(UiVertex), offset);
            Rlgl.EnableVertexAttribute(slot);
        }
    }
}
