/*
 * Draws depth as the sun sees it into two maps. Ground takes static renderers and is redrawn when
 * its aim or the stage's GroundVersion changes; Moving takes the others at every call. Both passes
 * share one private Draw and one batch of casters, which is emptied at the start of each pass.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>The shadows of the sun: one map for what never moves, which is kept, and a finer one for the rest near the camera.</summary>
internal sealed class SunShadows(MeshPainter meshes)
{
    private readonly ShaderProgram _groundDepth = new(["depth.vert"], ["depth.frag"]);
    private readonly ShaderProgram _copiesDepth = new(["depth.vert"], ["depth.frag"], "COPIES");
    private readonly MeshBatch _casters = new();
    /// <summary>
    /// The stage counts up from 0, so -1 makes the first call draw the ground map.
    /// </summary>
    private int _version = -1;

    public ShadowMap Ground { get; } = new(2048, 96);
    public ShadowMap Moving { get; } = new(1024, 40);

    public void Draw(Stage stage, in View view)
    {
        var sun = stage.Mood.SunDirection;
        // Looking straight down flattens to zero, which can't be normalized; the tiny Z turns that
        // case into (0, 0, 1).
        var ahead = Vector3.Normalize(view.Forward * new Vector3(1, 0, 1) + new Vector3(0, 0, 1e-5f));
        // Kept until the eye has gone some steps.
        var moved = Ground.Aim(sun, view.Eye + ahead * 34, 8);
        if (moved || _version != stage.GroundVersion)
        {
            _version = stage.GroundVersion;
            Draw(stage, Ground, still: true);
        }
        // Aim raises step 0 to one texel, 40 / 1024 = 0.039. Its result is ignored since the
        // casters may have moved anyway.
        Moving.Aim(sun, view.Eye + ahead * 15, 0);
        Draw(stage, Moving, still: false);
        ShadowMap.End();
    }

    private void Draw(Stage stage, ShadowMap map, bool still)
    {
        map.Begin();
        var frustum = new Frustum(map.Matrix);
        _casters.Clear();
        _groundDepth.Use();
        _groundDepth.Set("viewProjection", map.Matrix);
        for (var i = 0; i < stage.Renderers.Count; i++)
        {
            if (stage.Renderers[i] is not MeshRenderer { CastsShadow: true, ForcedOff: false } renderer || renderer.Entity.IsStatic != still
                || renderer.Mesh is not { } mesh || !frustum.Sees(renderer.Bounds))
                continue;
            if (renderer.IsGround)
                meshes.Draw(mesh);
            else if (renderer.SharedMaterial.Tint.A > 0.5f)
                _casters.Add(mesh, new MeshCopy { Place = renderer.Transform.ToWorldMatrix });
        }
        _copiesDepth.Use();
        _copiesDepth.Set("viewProjection", map.Matrix);
        meshes.Draw(_casters, _casters.Sort());
    }
}
