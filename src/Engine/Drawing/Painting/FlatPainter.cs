/*
 * Uploads a batch's sorted corners in one go, then draws neighbouring groups that share texture
 * and OnTop with one call. Blending is the caller's choice, and the caller also turns depth
 * writing and, after on-top groups, depth testing back on.
 */
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Draws the flat pieces of a view from back to front, as few calls as their pictures allow.</summary>
internal sealed unsafe class FlatPainter
{
    private readonly ShaderProgram _program = new(["fog.glsl", "flat.vert"], ["flat.frag"]);
    private readonly QuadArray _quads = new(sizeof(FlatVertex), (3, Rlgl.FLOAT), (2, Rlgl.FLOAT), (4, Rlgl.UNSIGNED_BYTE), (1, Rlgl.FLOAT));

    public void Draw(FlatBatch batch, in Mood mood, in View view, MeshPainter counter)
    {
        // Comes before Groups is read, because sorting reorders the groups to match these corners.
        var corners = batch.Sort();
        if (corners.IsEmpty)
            return;
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _program.Use();
        _program.Set("viewProjection", view.ViewProjection);
        LitPrograms.SetAir(_program, mood, view);
        _program.Set("picture", 0);
        _quads.Fill(corners);
        var groups = batch.Groups;
        var at = 0;
        for (var i = 0; i < groups.Length;)
        {
            var (texture, onTop) = (groups[i].Texture, groups[i].OnTop);
            var end = at;
            while (i < groups.Length && groups[i].Texture == texture && groups[i].OnTop == onTop)
                end += groups[i++].Count;
            // On-top groups are sorted last, so no later run needs the test again.
            if (onTop)
                Rlgl.DisableDepthTest();
            Rlgl.EnableTexture(texture.GpuId);
            _quads.Draw(at, end);
            // Four corners make two triangles: 8 corners count as 4.
            counter.Count((end - at) / 2);
            at = end;
        }
        Rlgl.DisableTexture();
        Rlgl.EnableBackfaceCulling();
    }
}
