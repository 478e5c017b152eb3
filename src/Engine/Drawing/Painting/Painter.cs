using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Puts what cameras see onto the screen. Belongs to the window and its graphics card.</summary>
internal sealed unsafe class Painter
{
    /// <summary>Quads that 16-bit numbers can tell apart.</summary>
    private const int MostQuads = 16_383;
    private const int MostLights = 4;

    private readonly ShaderProgram _ground = new(["lit.vert"], ["fog.glsl", "tone.glsl", "lit.frag"]);
    private readonly ShaderProgram _copies = new(["lit.vert"], ["fog.glsl", "tone.glsl", "lit.frag"], "COPIES");
    private readonly ShaderProgram _water = new(["lit.vert"], ["fog.glsl", "tone.glsl", "lit.frag"], "WATER");
    private readonly ShaderProgram _groundDepth = new(["depth.vert"], ["depth.frag"]);
    private readonly ShaderProgram _copiesDepth = new(["depth.vert"], ["depth.frag"], "COPIES");
    private readonly ShaderProgram _hull = new(["hull.vert"], ["hull.frag"]);
    private readonly ShaderProgram _sky = new(["sky.vert"], ["sky.frag"]);
    private readonly ShaderProgram _flat = new(["fog.glsl", "flat.vert"], ["flat.frag"]);

    private readonly ShadowMap _groundShadow = new(2048, 96);
    private readonly ShadowMap _movingShadow = new(1024, 44);
    private readonly MeshBatch _casters = new();
    private int _shadowOf = -1;

    private readonly GpuMesh _everywhere = new(
        [new() { Position = new(-1, -1, 0) }, new() { Position = new(3, -1, 0) }, new() { Position = new(-1, 3, 0) }], [0, 1, 2]);
    private readonly DynamicBuffer _copyBuffer = new();
    private readonly DynamicBuffer _flatBuffer = new();
    private readonly uint _flatArray;
    private readonly List<(Light Light, float Distance)> _nearLights = [];

    public Painter()
    {
        _flatArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_flatArray);
        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        fixed (ushort* data = indices)
            Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>What the last frame cost.</summary>
    public int Calls { get; private set; }
    public int Triangles { get; private set; }

    public void BeginFrame() => (Calls, Triangles) = (0, 0);

    public void Paint(Stage stage, DrawList list)
    {
        var view = list.View;
        Rlgl.DrawRenderBatchActive();
        if (Quality.Shadows && view.Camera.Target == null)
            DrawShadows(stage, view);
        Aim(view.Camera);
        Clear(view.Camera);

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        Light(_ground, stage, view);
        Draw(list.Ground);
        if (list.Water.Count > 0)
        {
            Light(_water, stage, view);
            _water.Set("time", (float)(Time.Now % 3600));
            _water.Set("zenith", stage.Mood.Zenith);
            Draw(list.Water);
        }
        Light(_copies, stage, view);
        Draw(list.Solid, list.Solid.Sort());
        if (list.Outlined.Count > 0)
            DrawOutlined(list.Outlined, stage, view);
        if (view.Camera.Clear == CameraClear.Sky)
            DrawSky(stage.Mood, view);

        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        if (list.SeeThrough.Count > 0)
        {
            Light(_copies, stage, view);
            Draw(list.SeeThrough, list.SeeThrough.Sort());
        }
        DrawFlat(list.Flat, stage.Mood, view);
        if (view.Camera == stage.MainCamera && stage.Once.Meshes.Count > 0)
            DrawOnce(stage.Once, view);

        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        if (view.Camera.Target != null)
            Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
    }

    private void Draw(List<Mesh> ground)
    {
        foreach (var mesh in CollectionsMarshal.AsSpan(ground))
            foreach (var part in mesh.Parts)
            {
                part.Draw();
                Count(part.TriangleCount);
            }
    }

    private static void Aim(Camera camera)
    {
        if (camera.Target is { } target)
            Rlgl.EnableFramebuffer(target.FramebufferId);
        else
            Rlgl.DisableFramebuffer();
        var whole = camera.Target?.Size ?? Screen.Size;
        Rlgl.Viewport((int)(camera.Area.X * whole.X), (int)(camera.Area.Y * whole.Y), (int)camera.PixelSize.X, (int)camera.PixelSize.Y);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)(camera.Area.X * whole.X), (int)(camera.Area.Y * whole.Y), (int)camera.PixelSize.X, (int)camera.PixelSize.Y);
    }

    private static void Clear(Camera camera)
    {
        Rlgl.EnableDepthMask();
        if (camera.Clear is CameraClear.Sky or CameraClear.Color)
        {
            var (r, g, b, a) = new Color(camera.Background.R * camera.Background.A, camera.Background.G * camera.Background.A, camera.Background.B * camera.Background.A, camera.Background.A).ToBytes();
            Rlgl.ClearColor(r, g, b, a);
            Rlgl.ClearScreenBuffers();
        }
        Rlgl.DisableScissorTest();
    }

    private void Light(ShaderProgram program, Stage stage, in View view)
    {
        var mood = stage.Mood;
        program.Use();
        program.Set("viewProjection", view.ViewProjection);
        Air(program, mood, view);
        program.Set("sun", mood.Sun);
        program.Set("skyLight", mood.SkyLight * stage.Ambience);
        program.Set("groundLight", mood.GroundLight * stage.Ambience);
        program.Set("night", mood.Night);
        program.Set("exposure", mood.Exposure);
        program.Set("groundShadow", _groundShadow.Matrix);
        program.Set("movingShadow", _movingShadow.Matrix);
        program.Set("texel", new Vector2(_groundShadow.Texel, _movingShadow.Texel));
        program.Set("shadowSize", Quality.Shadows ? _groundShadow.Size : 0, Quality.Shadows ? _movingShadow.Size : 0);
        program.SetTexture("groundShadowMap", 1, _groundShadow.Texture);
        program.SetTexture("movingShadowMap", 2, _movingShadow.Texture);
        SetLamps(program, stage, view.Eye);
    }

    private static void Air(ShaderProgram program, in Mood mood, in View view)
    {
        program.Set("eye", view.Eye);
        program.Set("sunDirection", mood.SunDirection);
        program.Set("horizon", mood.Horizon);
        program.Set("haze", mood.Haze);
        program.Set("fog", new Vector2(mood.FogDensity, mood.FogStart));
    }

    private void SetLamps(ShaderProgram program, Stage stage, Vector3 eye)
    {
        _nearLights.Clear();
        foreach (var light in CollectionsMarshal.AsSpan(stage.Lights))
            if (light.Kind != LightKind.Baked && light.Layers != LayerMask.None && light.Intensity > 0)
                _nearLights.Add((light, Vector3.DistanceSquared(light.Position, eye)));
        _nearLights.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        var count = Math.Min(MostLights, _nearLights.Count);
        program.Set("lightCount", count);
        if (count == 0)
            return;
        Span<Vector4> at = stackalloc Vector4[MostLights], way = stackalloc Vector4[MostLights];
        Span<Vector3> color = stackalloc Vector3[MostLights];
        for (var i = 0; i < count; i++)
        {
            var light = _nearLights[i].Light;
            at[i] = new(light.Position, light.Range);
            way[i] = new(light.Transform.Forward, light.Kind == LightKind.Spot ? MathF.Cos(light.SpotAngle * MathF.PI / 360) : -1);
            color[i] = new Vector3(light.Color.R, light.Color.G, light.Color.B) * light.Intensity;
        }
        program.Set("lightAt", at[..count]);
        program.Set("lightWay", way[..count]);
        program.Set("lightColor", color[..count]);
    }

    private void DrawShadows(Stage stage, in View view)
    {
        var mood = stage.Mood;
        var ahead = Vector3.Normalize(view.Forward * new Vector3(1, 0, 1) + new Vector3(0, 0, 1e-5f));
        // Things that never move keep their shadows until the eye has gone some steps.
        var moved = _groundShadow.Aim(mood.SunDirection, view.Eye + ahead * 34, 8);
        if (moved || _shadowOf != stage.GroundVersion)
        {
            _shadowOf = stage.GroundVersion;
            _groundShadow.Begin();
            DrawCasters(stage, _groundShadow, still: true);
        }
        _movingShadow.Aim(mood.SunDirection, view.Eye + ahead * 16, 0);
        _movingShadow.Begin();
        DrawCasters(stage, _movingShadow, still: false);
        Rlgl.DisableFramebuffer();
    }

    private void DrawCasters(Stage stage, ShadowMap map, bool still)
    {
        var frustum = new Frustum(map.Matrix);
        _casters.Clear();
        _groundDepth.Use();
        _groundDepth.Set("viewProjection", map.Matrix);
        for (var i = 0; i < stage.Renderers.Count; i++)
        {
            if (stage.Renderers[i] is not MeshRenderer { CastsShadow: true, ForcedOff: false } renderer || renderer.Entity.IsStatic != still
                || renderer.Mesh is not { } mesh || !frustum.Sees(renderer.Bounds))
                continue;
            if (!renderer.IsGround)
            {
                if (renderer.SharedMaterial.Tint.A > 0.5f)
                    _casters.Add(mesh, new MeshCopy { Place = renderer.Transform.ToWorldMatrix });
                continue;
            }
            foreach (var part in mesh.Parts)
            {
                part.Draw();
                Count(part.TriangleCount);
            }
        }
        _copiesDepth.Use();
        _copiesDepth.Set("viewProjection", map.Matrix);
        Draw(_casters, _casters.Sort());
    }

    private void Draw(MeshBatch batch, ReadOnlySpan<MeshCopy> copies)
    {
        if (copies.IsEmpty)
            return;
        var buffer = _copyBuffer.Fill(copies);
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

    private void DrawOutlined(MeshBatch batch, Stage stage, in View view)
    {
        var copies = batch.Sort().ToArray();
        Rlgl.DisableDepthMask();
        Rlgl.SetCullFace(0);
        _hull.Use();
        _hull.Set("viewProjection", view.ViewProjection);
        _hull.Set("grow", new Vector2(10 / view.Camera.PixelSize.X, 10 / view.Camera.PixelSize.Y) * (view.Camera.PixelSize.Y / 720));
        Draw(batch, batch.OutlineCopies());
        Rlgl.SetCullFace(1);
        Rlgl.EnableDepthMask();
        Light(_copies, stage, view);
        Draw(batch, copies);
    }

    private void DrawOnce(OnceList once, in View view)
    {
        _hull.Use();
        _hull.Set("viewProjection", view.ViewProjection);
        _hull.Set("grow", Vector2.Zero);
        foreach (var (mesh, place, color, depthTest) in once.Meshes)
        {
            if (depthTest)
                Rlgl.EnableDepthTest();
            else
                Rlgl.DisableDepthTest();
            _casters.Clear();
            _casters.Add(mesh, new MeshCopy { Place = place, Tint = new(color.R * color.A, color.G * color.A, color.B * color.A, color.A) });
            Draw(_casters, _casters.Sort());
        }
    }

    private void DrawSky(in Mood mood, in View view)
    {
        Matrix4x4.Invert(view.ViewProjection, out var back);
        _sky.Use();
        _sky.Set("fromScreen", back);
        _sky.Set("zenith", mood.Zenith);
        _sky.Set("night", mood.Night);
        Air(_sky, mood, view);
        _everywhere.Draw();
        Count(1);
    }

    private void DrawFlat(FlatBatch batch, in Mood mood, in View view)
    {
        var corners = batch.Sort();
        if (corners.IsEmpty)
            return;
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _flat.Use();
        _flat.Set("viewProjection", view.ViewProjection);
        Air(_flat, mood, view);
        _flat.Set("picture", 0);
        Rlgl.EnableVertexArray(_flatArray);
        var buffer = _flatBuffer.Fill(corners);
        Rlgl.EnableVertexBuffer(buffer);
        var groups = batch.Groups;
        var at = 0;
        for (var i = 0; i < groups.Length;)
        {
            var (texture, onTop) = (groups[i].Texture, groups[i].OnTop);
            var count = 0;
            while (i < groups.Length && groups[i].Texture == texture && groups[i].OnTop == onTop)
                count += groups[i++].Count;
            if (onTop)
                Rlgl.DisableDepthTest();
            Rlgl.EnableTexture(texture.GpuId);
            for (var end = at + count; at < end;)
            {
                var part = Math.Min(end - at, MostQuads * 4);
                FlatAttributes(at);
                Rlgl.DrawVertexArrayElements(0, part / 4 * 6, null);
                Count(part / 2);
                at += part;
            }
        }
        Rlgl.DisableTexture();
        Rlgl.EnableBackfaceCulling();
    }

    private static void FlatAttributes(int first)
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

    private void Count(int triangles)
    {
        Calls++;
        Triangles += triangles;
    }
}
