/*
 * Turns the interface into vertices and has them drawn, one kind of canvas per call. Draw first
 * records the canvases through the atlas, which fills the pen and the list of parts, and only then
 * hands both to the buffer. Recording goes down the tree of transforms: an element's own graphics,
 * its children, then what it draws above them. One pen is shared on the whole way, so alpha,
 * muting, clip and drop pass from parent to child and are put back before the next sibling.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>Walks the canvases and has every element record itself; then all of it goes to the graphics card at once.</summary>
internal sealed class CanvasArtist(InterfaceSystem system)
{
    /// <summary>Of a canvas in the world, by its distance: from there on its letters are a few pixels.</summary>
    private const float LeastSize = 0.02f;

    private readonly TextLayout _text = new();
    /// <summary>
    /// Entries stand in rising order of their first run; a part ends where the next one begins.
    /// </summary>
    private readonly List<(int Run, Matrix4x4 ViewProjection)> _parts = [];
    private Pen? _pen;
    private Atlas? _atlas;
    private CanvasBuffer? _buffer;

    public void Draw(CanvasKind kind)
    {
        if (!Window.IsOpen)
            return;
        // Made at the first call that finds an open window, then kept for later calls of whatever
        // kind.
        var atlas = _atlas ??= new(2048);
        var pen = _pen ??= new(atlas);
        var buffer = _buffer ??= new(atlas);
        // The state travels as a tuple and the lambda is static, so no closure is allocated on
        // each call.
        atlas.Record((Artist: this, pen, kind), static told => told.Artist.Record(told.pen, told.kind));
        // The span looks straight into the list's memory, so nothing may add to _parts until this
        // call returns.
        buffer.Draw(pen, CollectionsMarshal.AsSpan(_parts), hidden: kind == CanvasKind.World);
    }

    private void Record(Pen pen, CanvasKind kind)
    {
        pen.Clear();
        _parts.Clear();
        if (kind == CanvasKind.World)
            RecordWorld(pen);
        else
            RecordScreen(pen, kind);
    }

    private void RecordScreen(Pen pen, CanvasKind kind)
    {
        // Maps pixels to the range from -1 to 1: on a screen 1920 wide, x = 0 gives -1, 960 gives
        // 0 and 1920 gives 1.
        Begin(pen, Matrix4x4.CreateScale(2f / Screen.Width, 2f / Screen.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        for (var i = 0; i < system.Canvases.Count; i++)
            if (system.Canvases[i].Kind == kind)
                Record(pen, system.Canvases[i]);
    }

    /// <summary>Each canvas has a place of its own, but all go to the graphics card together: filling its memory for each one keeps it waiting.</summary>
    private void RecordWorld(Pen pen)
    {
        if (Camera.Main is not { } camera)
            return;
        var view = new View(camera);
        for (var i = 0; i < system.Canvases.Count; i++)
            if (system.Canvases[i] is { Kind: CanvasKind.World } canvas && IsSeen(canvas, view))
            {
                // Elements of a world canvas are recorded in the canvas's own plane, so its world
                // matrix has to come in here.
                Begin(pen, canvas.Transform.ToWorldMatrix * view.ViewProjection);
                Record(pen, canvas);
            }
        foreach (var (at, text, height, color) in GameLoop.Current.Get<Stage>().Once.Texts)
        {
            // With the camera's own rotation the text stays parallel to the screen from wherever
            // it is seen.
            Begin(pen, Matrix4x4.CreateFromQuaternion(camera.Transform.Rotation) * Matrix4x4.CreateTranslation(at) * view.ViewProjection);
            Write(pen, text, height, color);
        }
    }

    private void Begin(Pen pen, in Matrix4x4 viewProjection)
    {
        // Read before the part draws anything, the count is the index of its first run.
        _parts.Add((pen.Runs.Count, viewProjection));
        pen.BeginPart();
    }

    private static bool IsSeen(Canvas canvas, in View view)
    {
        // From behind its words would be mirrored, and hang in the air where the camera looks through the wall that bears them.
        if (Vector3.Dot(view.Eye - canvas.Transform.Position, canvas.Transform.Forward) > 0)
            return false;
        var area = canvas.Rect.Area;
        // What hangs over its edges counts too.
        var box = new Bounds(new(area.X - area.Width, area.Y - area.Height, 0), new(area.Right + area.Width, area.Top + area.Height, 0)).Moved(canvas.Transform.ToWorldMatrix);
        // The box's diagonal is set against its distance: 50 units away it must be longer than 1.
        // As the box is three times as wide and high as the canvas, the canvas itself may be about
        // a third of that.
        return box.Size.Length() > LeastSize * Vector3.Distance(box.Center, view.Eye) && view.Frustum.Sees(box);
    }

    private void Write(Pen pen, string text, float height, Color color)
    {
        pen.IsInWorld = true;
        pen.Enter(default, Matrix3x2.Identity);
        _text.Set(text, isRich: false, Font.Bold, height, float.PositiveInfinity, 0.5f);
        // Whatever lies behind them can be of their own colour.
        var plate = (color.R + color.G + color.B > 1.5f ? Palette.Ink : Color.White).WithAlpha(0.75f);
        // Plate and letters are both centred on the origin. Text of 1 by 0.2 with height 0.2 gets
        // a plate from -0.6, -0.15 that measures 1.2 by 0.3.
        pen.Box(-_text.Size.X / 2 - height / 2, -_text.Size.Y / 2 - height / 4, _text.Size.X + height, _text.Size.Y + height / 2, height / 2, plate);
        foreach (var letter in _text.Letters)
            if (letter.IsVisible)
                pen.Letter(letter.Font, letter.Size, letter.Rune.Value, letter.Left - _text.Size.X / 2, letter.Top - _text.Size.Y / 2, color);
    }

    private static void Record(Pen pen, Canvas canvas)
    {
        pen.CanvasScale = canvas.Scale;
        pen.IsInWorld = canvas.Kind == CanvasKind.World;
        Record(pen, canvas.Transform, pen.IsInWorld ? canvas.Transform.ToLocalMatrix : Matrix4x4.Identity);
    }

    private static void Record(Pen pen, Transform at, in Matrix4x4 toPlane)
    {
        var entity = at.Entity;
        if (!entity.ActiveInScene)
            return;
        // Taken before the group and the element's graphics change them, and restored at the end,
        // so siblings start with what their parent left.
        var (alpha, isMuted, clip, drop) = (pen.Alpha, pen.IsMuted, pen.Clip, pen.Drop);
        if (entity.Get<CanvasGroup>() is { } group)
            pen.Alpha *= group.Alpha;
        // Alpha is the product of all groups down to here, 0.5 within 0.5 being 0.25. Close to
        // zero, the whole branch is skipped.
        if (pen.Alpha > 0.002f)
        {
            var rect = entity.Get<UiRect>();
            var place = Matrix3x2.Identity;
            Rect area = default;
            if (rect != null)
            {
                var world = at.ToWorldMatrix * toPlane;
                // Only the flat part of the matrix is kept: two axes and the shift within the
                // plane.
                place = new(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
                area = rect.Area;
                DrawOwn(pen, entity, area, place, above: false);
            }
            for (var i = 0; i < at.Children.Count; i++)
                Record(pen, at.Children[i], toPlane);
            if (rect != null)
                DrawOwn(pen, entity, area, place, above: true);
        }
        (pen.Alpha, pen.IsMuted, pen.Clip, pen.Drop) = (alpha, isMuted, clip, drop);
    }

    private static void DrawOwn(Pen pen, Entity entity, Rect area, in Matrix3x2 place, bool above)
    {
        for (var i = 0; i < entity.Components.Count; i++)
        {
            if (entity.Components[i] is not Graphic { IsRunning: true } graphic)
                continue;
            pen.Enter(area, place);
            if (above)
            {
                // What follows below was already applied before the children; a second time would
                // double the drop.
                graphic.DrawAbove(pen, area.Width, area.Height);
                continue;
            }
            graphic.Draw(pen, area.Width, area.Height);
            if (graphic is Control control)
            {
                // Changed after the control has drawn itself, so its face stays put while later
                // components and children move with it. Muting is only ever added: a child cannot
                // undo it.
                pen.Drop += control.ContentDrop;
                pen.IsMuted |= control.State == ControlState.Off;
            }
            // Overlapping keeps a scroll view inside another one within the outer clip too.
            if (graphic is ScrollView)
                pen.Clip = pen.Clip.Overlap(pen.ToPlane(new(0, 0, area.Width, area.Height)));
        }
    }
}
