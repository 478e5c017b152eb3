using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Draws the flat pieces of a view from back to front, as few calls as their pictures allow.</summary>
internal sealed unsafe class FlatPainter
{
    /// <summary>Quads that 16-bit numbers can tell apart.</summary>
    private const int MostQuads = 16_383;

    private readonly ShaderProgram _program = new(["fog.glsl", "flat.vert"], ["flat.frag"]);
    private readonly DynamicBuffer _buffer = new();
    private readonly uint _array = Rlgl.LoadVertexArray();

    public FlatPainter()
    {
        Rlgl.EnableVertexArray(_array);
        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        fixed (ushort* data = indices)
            Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public void Draw(FlatBatch batch, in Mood mood, in View view, MeshPainter counter)
    {
        var corners = batch.Sort();
        if (corners.IsEmpty)
            return;
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _program.Use();
        _program.Set("viewProjection", view.ViewProjection);
        LitPrograms.SetAir(_program, mood, view);
        _program.Set("picture", 0);
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBuffer(_buffer.Fill(corners));
        var groups = batch.Groups;
        var at = 0;
        for (var i = 0; i < groups.Length;)
        {
            var (texture, onTop) = (groups[i].Texture, groups[i].OnTop);
            var end = at;
            while (i < groups.Length && groups[i].Texture == texture && groups[i].OnTop == onTop)
                end += groups[i++].Count;
            if (onTop)
                Rlgl.DisableDepthTest();
            Rlgl.EnableTexture(texture.GpuId);
            while (at < end)
            {
                var part = Math.Min(end - at, MostQuads * 4);
                PointAt(at);
                Rlgl.DrawVertexArrayElements(0, part / 4 * 6, null);
                counter.Count(part / 2);
                at += part;
            }
        }
        Rlgl.DisableTexture();
        Rlgl.EnableBackfaceCulling();
    }

    private static void PointAt(int first)
    {
        var start = first * sizeof(FlatVertex);
        Attribute(0, 3, Rlgl.FLOAT, false, start);
        Attribute(1, 2, Rlgl.FLOAT, false, start + 12);
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, true, start + 20);
        Attribute(3, 1, Rlgl.FLOAT, false, start + 24);

        static void Attribute(uint slot, int numbers, int type, bool normalised, int offset)
        {
            Rlgl.SetVertexAttribute(slot, numbers, type, normalised, sizeof(FlatVertex), offset);
            Rlgl.EnableVertexAttribute(slot);
        }
    }
}
