/*
 * Draws each camera's view in a fixed order: shadows, solid things, sky, then whatever blends.
 * BeginFrame resets the counters and decides whether the world goes into a separate picture, Paint
 * draws a view, and ShowWorld brings that picture to the screen. The steps share the card's state,
 * so each relies on the depth, blend and culling settings left by the one before. Meshes, flat
 * pieces and the sky are all counted through one MeshPainter.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Puts what cameras see onto the screen. Belongs to the window and its graphics card.</summary>
internal sealed class Painter
{
    private readonly MeshPainter _meshes = new();
    private readonly FlatPainter _flat = new();
    private readonly SunShadows _shadows;
    private readonly LitPrograms _lit;
    private readonly ShaderProgram _hull = new(["hull.vert"], ["hull.frag"]);
    private readonly ShaderProgram _sky = new(["sky.vert"], ["sky.frag"]);
    private readonly MeshBatch _once = new();
    private WorldPicture? _picture;
    private bool _isInPicture;

    /// <summary>
    /// One triangle that covers the whole screen, which runs from -1 to 1: the far corner (1, 1)
    /// lies just on its long edge from (3, -1) to (-1, 3).
    /// </summary>
    private readonly GpuMesh _everywhere = new(
        [new() { Position = new(-1, -1, 0) }, new() { Position = new(3, -1, 0) }, new() { Position = new(-1, 3, 0) }], [0, 1, 2]);

    /// <summary>
    /// Built here and not in the fields, since each needs the one before it.
    /// </summary>
    public Painter()
    {
        _shadows = new(_meshes);
        _lit = new(_shadows);
    }

    /// <summary>What the last frame cost.</summary>
    public int Calls => _meshes.Calls;
    public int Triangles => _meshes.Triangles;

    public void BeginFrame()
    {
        _meshes.Restart();
        // Settled once for the frame, because UseScreen picks its framebuffer by it until
        // ShowWorld resets it.
        _isInPicture = WorldPicture.IsWanted && GameLoop.Current.Get<Stage>().IsSeen;
        if (_isInPicture)
            (_picture ??= new()).Begin();
    }

    /// <summary>The world is drawn, with everything that stands in it; the interface goes over it.</summary>
    public void ShowWorld()
    {
        if (_isInPicture)
            _picture!.Show(_everywhere);
        _isInPicture = false;
    }

    public void Paint(Stage stage, DrawList list)
    {
        var view = list.View;
        // Raylib collects its own drawing. What is waiting must go out now, before the target and
        // the state change under it.
        Rlgl.DrawRenderBatchActive();
        // Done before Aim, which then binds the camera's own target and viewport.
        if (Quality.Shadows && view.Camera.Target == null)
            _shadows.Draw(stage, view);
        Aim(view.Camera);
        Clear(view.Camera);

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        if (list.Solid.Count > 0)
        {
            _lit.Use("COPIES", stage, view);
            _meshes.Draw(list.Solid, list.Solid.Sort());
        }
        DrawNear(list.Ground, mayHide: false, stage, view);
        DrawNear(list.HidingGround, mayHide: true, stage, view);
        DrawGround("PLAIN", list.PlainGround, stage, view);
        DrawGround("CLOTH", list.Cloth, stage, view);
        DrawGround("WATER", list.Water, stage, view);
        if (list.Outlined.Count > 0)
            DrawOutlined(list.Outlined, stage, view);
        // After the solid things and before the blended ones, which need the sky already behind
        // them to mix with.
        if (view.Camera.Clear == CameraClear.Sky)
            DrawSky(stage.Mood, view);

        // From here colours must arrive multiplied by their alpha, as DrawOnce does by hand.
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        if (list.SeeThrough.Count > 0)
        {
            _lit.Use("COPIES", stage, view);
            _meshes.Draw(list.SeeThrough, list.SeeThrough.Sort());
        }
        _flat.Draw(list.Flat, stage.Mood, view, _meshes);
        if (view.Camera == stage.MainCamera && stage.Once.Meshes.Count > 0)
            DrawOnce(stage.Once, view);

        // Puts back what later drawing expects. FlatPainter may have left depth writing off, and a
        // camera with its own target has left that framebuffer bound.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        UseScreen();
    }

    /// <summary>
    /// Binds the picture or the window and returns its size in pixels, which Aim needs for its
    /// viewport.
    /// </summary>
    private Vector2 UseScreen()
    {
        var size = _isInPicture ? _picture!.Size : Screen.Size;
        if (_isInPicture)
            Rlgl.EnableFramebuffer(_picture!.FramebufferId);
        else
            Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        return size;
    }

    private void Aim(Camera camera)
    {
        // UseScreen runs only when the camera has no target, so exactly one framebuffer gets
        // bound.
        var whole = camera.Target?.Size ?? UseScreen();
        if (camera.Target is { } target)
            Rlgl.EnableFramebuffer(target.FramebufferId);
        // Area holds fractions of the target: (0.5, 0, 0.5, 1) on 1280 by 720 gives x 640, y 0,
        // width 640, height 720.
        var (x, y, width, height) = ((int)(camera.Area.X * whole.X), (int)(camera.Area.Y * whole.Y), (int)(camera.Area.Z * whole.X), (int)(camera.Area.W * whole.Y));
        Rlgl.Viewport(x, y, width, height);
        // Takes effect only in Clear, which switches the scissor test on. A viewport alone doesn't
        // limit clearing, so without this a camera would wipe its neighbours' areas.
        Rlgl.Scissor(x, y, width, height);
    }

    private static void Clear(Camera camera)
    {
        // Clearing skips the depth buffer while depth writing is off.
        Rlgl.EnableDepthMask();
        // Other modes keep colour and depth, so the camera draws over what is there.
        if (camera.Clear is not (CameraClear.Sky or CameraClear.Color))
            return;
        var back = camera.Background;
        var (r, g, b, a) = new Color(back.R * back.A, back.G * back.A, back.B * back.A, back.A).ToBytes();
        Rlgl.EnableScissorTest();
        Rlgl.ClearColor(r, g, b, a);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }

    private void DrawGround(string kind, List<Mesh> ground, Stage stage, in View view)
    {
        if (ground.Count == 0)
            return;
        _lit.Use(kind, stage, view);
        foreach (var mesh in CollectionsMarshal.AsSpan(ground))
            _meshes.Draw(mesh);
    }

    /// <summary>
    /// Most of what stands near has no grain and doesn't open, and is drawn without: looking up the grain is the dearest line of the
    /// program, and where something may be left out the card can't tell early what is hidden.
    /// </summary>
    private void DrawNear(List<Mesh> ground, bool mayHide, Stage stage, in View view)
    {
        // Whatever stands in a wall that the camera looks through is left out.
        var isWall = mayHide && view.Camera.LooksThrough.Count > 0;
        // Ground that can't hide takes two passes, both GROUND. Ground that may hide adds a third,
        // OPENS, for its opening parts alone; once the camera looks through a wall, it takes two
        // again, both OPENS.
        var opens = mayHide && !isWall;
        DrawParts(isWall ? "OPENS" : "GROUND", ground, MeshPart.Grained, MeshPart.Grained, stage, view);
        DrawParts(isWall ? "OPENS" : "GROUND", ground, MeshPart.Plain, opens ? MeshPart.Plain : MeshPart.Opening, stage, view);
        if (opens)
            DrawParts("OPENS", ground, MeshPart.Opening, MeshPart.Opening, stage, view);
    }

    private void DrawParts(string kind, List<Mesh> ground, MeshPart from, MeshPart to, Stage stage, in View view)
    {
        if (ground.Count == 0)
            return;
        // Grain depends on the start of the range alone, so a range that begins with Grained
        // shouldn't reach into other parts.
        _lit.Use(kind, stage, view, hasGrain: from == MeshPart.Grained);
        foreach (var mesh in CollectionsMarshal.AsSpan(ground))
            _meshes.Draw(mesh, from, to);
    }

    private void DrawOutlined(MeshBatch batch, Stage stage, in View view)
    {
        // Fills the order and the sorted copies that OutlineCopies and MeshAt read.
        batch.Sort();
        // The hull writes no depth, so the mesh drawn afterwards covers its middle and only the
        // rim remains.
        Rlgl.DisableDepthMask();
        // In rlgl 0 culls front faces and 1 back faces, so only the hull's far side is drawn.
        Rlgl.SetCullFace(0);
        UseHull(view, pixels: 5);
        _meshes.Draw(batch, batch.OutlineCopies());
        Rlgl.SetCullFace(1);
        Rlgl.EnableDepthMask();
        _lit.Use("COPIES", stage, view);
        // Sorted again because OutlineCopies wrote the outline colours over the tints; this brings
        // the real ones back.
        _meshes.Draw(batch, batch.Sort());
    }

    private void UseHull(in View view, float pixels)
    {
        _hull.Use();
        _hull.Set("viewProjection", view.ViewProjection);
        var size = view.Camera.PixelSize;
        // The screen is 2 units wide in clip space, so 2 * pixels / size is that many pixels. The
        // last factor scales with height: 5 pixels at 720 become 10 at 1440.
        _hull.Set("grow", new Vector2(2 * pixels / size.X, 2 * pixels / size.Y) * (size.Y / 720));
    }

    private void DrawOnce(OnceList once, in View view)
    {
        UseHull(view, pixels: 0);
        foreach (var (mesh, place, color, depthTest) in once.Meshes)
        {
            if (depthTest)
                Rlgl.EnableDepthTest();
            else
                Rlgl.DisableDepthTest();
            // Each mesh goes as a batch of one, since the depth test may change between them and
            // the order of the list is kept.
            _once.Clear();
            _once.Add(mesh, new MeshCopy { Place = place, Tint = new(color.R * color.A, color.G * color.A, color.B * color.A, color.A) });
            _meshes.Draw(_once, _once.Sort());
        }
    }

    private void DrawSky(in Mood mood, in View view)
    {
        Matrix4x4.Invert(view.ViewProjection, out var back);
        _sky.Use();
        _sky.Set("fromScreen", back);
        _sky.Set("zenith", mood.Zenith);
        _sky.Set("night", mood.Night);
        LitPrograms.SetAir(_sky, mood, view);
        _everywhere.Draw();
        // The triangle is drawn without MeshPainter, so it is counted by hand.
        _meshes.Count(1);
    }
}
