/*
 * Turns calls for shapes and text into lines, meshes and words that DebugDrawings keeps and draws.
 * Wire shapes are line patterns of unit size, built once and placed by a matrix in DrawLines;
 * solid ones are shared meshes placed by DrawMesh; circles, ways, axes and quaternions are put
 * together from the simpler calls. Nothing is handed on while Enabled is false. A call with no
 * duration shows for one frame, so a lasting shape has to be drawn again each frame.
 */
namespace Vorn.Core;

/// <summary>
/// Shapes and words in the world that only developers see, for a frame or for some seconds of play. Nothing is drawn or kept
/// until somebody switches it on.
/// </summary>
public static class DebugDraw
{
    public const float DrawTextDefaultSize = 12;

    /// <summary>
    /// The sphere has radius 1 and the box runs from -1 to 1 on each axis, which is why callers
    /// pass a radius or half lengths as the scale.
    /// </summary>
    private static readonly (Vector3 From, Vector3 To)[] Sphere = [.. SphereLines()], Cone = [.. ConeLines()], Box = [.. BoxLines()];

    /// <summary>
    /// Looked up on each use, so calls go to the loop that is current at that moment.
    /// </summary>
    private static DebugDrawings Drawings => GameLoop.Current.Get<DebugDrawings>();

    public static bool Enabled { get => Drawings.Enabled; set => Drawings.Enabled = value; }

    /// <param name="depthTest">Off, nothing hides it.</param>
    public static void DrawLine(Vector3 start, Vector3 end, Color? color = null, float duration = 0, bool depthTest = true)
    {
        if (Enabled)
            Drawings.Add(start, end, color ?? Color.White, duration, depthTest);
    }

    public static void DrawRay(Vector3 start, Vector3 dir, Color? color = null, float duration = 0, bool depthTest = true) => DrawLine(start, start + dir, color, duration, depthTest);

    public static void DrawSphere(Vector3 position, float radius, Color? color = null, float duration = 0, bool depthTest = true)
    {
        // Checked here although DrawMesh checks too, because reading Drawings.Ball would build the
        // mesh even when switched off.
        if (Enabled)
            DrawMesh(Drawings.Ball, position, scale: new(radius), color: color ?? Color.White, duration: duration, depthTest: depthTest);
    }

    public static void DrawWireSphere(Vector3 position, float radius, Color? color = null, float duration = 0, bool depthTest = true) =>
        DrawLines(Sphere, position, Quaternion.Identity, new(radius), color, duration, depthTest);

    /// <summary>Its tip points to the right before it is turned.</summary>
    public static void DrawCone(Vector3 position, Vector3 scale, Quaternion rotation, Color? color = null, float duration = 0, bool depthTest = false) =>
        DrawLines(Cone, position, rotation, scale, color, duration, depthTest);

    /// <param name="scale">Half of its length on each axis.</param>
    public static void DrawBox(Vector3 position, Vector3 scale, Quaternion rotation, Color? color = null, float duration = 0, bool depthTest = false) =>
        DrawLines(Box, position, rotation, scale, color, duration, depthTest);

    public static void DrawMesh(
        Mesh mesh, Vector3 position, Quaternion? rotation = null, Vector3? scale = null, Color? color = null, float duration = 0, bool depthTest = false)
    {
        // Without a color a mesh is black, while lines, spheres and text are white.
        if (Enabled)
            Drawings.Add(mesh, Place(position, rotation ?? Quaternion.Identity, scale ?? Vector3.One), color ?? Color.Black, duration, depthTest);
    }

    /// <summary>Lies level. Less than all around it is a slice of a pie, with its middle in <paramref name="forwardDir"/>.</summary>
    public static void DrawCircle(Vector3 center, float radius, Color? color = null, Vector3? forwardDir = null, float angleFov = 360, float duration = 0, bool depthTest = false)
    {
        const int steps = 32;
        var forward = forwardDir ?? Vector3.UnitZ;
        // The slice starts half its angle before the forward direction. Forward along Z is 90
        // degrees, so a slice of 60 runs from 60 to 120. The height of forwardDir is ignored;
        // straight up gives Atan2(0, 0) = 0, which is the X axis.
        var start = MathF.Atan2(forward.Z, forward.X) - float.DegreesToRadians(angleFov) / 2;
        // Starting at the centre makes the first line a spoke out to the rim, and the line after
        // the loop is the spoke back. In a full circle both fall on the same place, opposite to
        // forward.
        var last = center;
        // Inclusive, because 32 arcs need 33 points on the rim.
        for (var i = 0; i <= steps; i++)
        {
            var (sine, cosine) = MathF.SinCos(start + float.DegreesToRadians(angleFov) * i / steps);
            var next = center + radius * new Vector3(cosine, 0, sine);
            DrawLine(last, next, color, duration, depthTest);
            last = next;
        }
        DrawLine(last, center, color, duration, depthTest);
    }

    /// <summary>A way from point to point, as thick as it is told.</summary>
    /// <param name="tip">Length of the arrow head beyond its end; none without.</param>
    public static void DrawWay(ReadOnlySpan<Vector3> points, float thickness, Color? color = null, float tip = 0, Color? tipColor = null, float duration = 0, bool depthTest = true)
    {
        if (!Enabled || points.Length < 2)
            return;
        // Remembers the direction of the last piece that had one, for the tip. If all the points
        // coincide it stays unturned.
        var forwards = Quaternion.Identity;
        for (var i = 1; i < points.Length; i++)
        {
            var way = points[i] - points[i - 1];
            // A piece shorter than 0.0001 has no usable direction to face.
            if (way.LengthSquared() < 1e-8f)
                continue;
            forwards = Angles.Facing(way, Vector3.UnitY);
            // The rod is one metre long, so its Z scale is the length: points 3 apart with
            // thickness 0.2 give (0.2, 0.2, 3).
            DrawMesh(Drawings.Rod, points[i - 1], forwards, new(thickness, thickness, way.Length()), color ?? Color.White, duration, depthTest);
        }
        // The tip starts at the last point and reaches past it by its own length, so the whole
        // arrow is longer than the way.
        if (tip > 0)
            DrawMesh(Drawings.Tip, points[^1], forwards, new(tip * 0.8f, tip * 0.8f, tip), tipColor ?? color ?? Color.White, duration, depthTest);
    }

    /// <summary>Turned to whoever looks.</summary>
    public static void DrawText(Vector3 position, string text, float fontSize = DrawTextDefaultSize, Color? color = null, float scale = 1, float duration = 0)
    {
        if (Enabled)
            Drawings.Add(position, text, fontSize * scale, color ?? Color.White, duration);
    }

    /// <param name="includeAngles">How far each axis is from the world's.</param>
    public static void DrawAxis(Transform transform, Vector3 positionOffset = default, float lineLength = 1, bool includeBalls = false, bool includeAngles = false)
    {
        if (!Enabled)
            return;
        var origin = transform.Position + positionOffset;
        foreach (var (axis, world, color) in new[]
        {
            (transform.Right, Vector3.UnitX, Color.Red), (transform.Up, Vector3.UnitY, Color.Green), (transform.Forward, Vector3.UnitZ, Color.Blue),
        })
        {
            DrawRay(origin, axis * lineLength, color);
            if (includeBalls)
                DrawSphere(origin + axis * lineLength, lineLength / 40, color);
            // An axis within 5 of the world's counts as aligned and gets no slice or number.
            if (!includeAngles || axis.AngleTo(world) is not (> 5 and var angle))
                continue;
            DrawCircle(origin, 0.05f, color, world, angle);
            // Size 2 times 0.01 is 0.02, which DebugDrawings turns into letters of 0.002 metres.
            DrawText(origin, $"θΘ{angle}", 2, scale: 0.01f);
        }
    }

    /// <summary>Where a rotation leads, and its four numbers.</summary>
    public static void DrawQuaternion(Vector3 position, Quaternion rotation, float scale = 1, string? title = null)
    {
        if (!Enabled)
            return;
        // At scale 1 the sphere has radius 0.1, the axis labels sit at 0.15 and text of size 12
        // becomes 0.12.
        var (size, beyond, textScale) = (scale / 10, scale / 20, scale / 100);
        if (title != null)
            DrawText(position + 1.2f * size * Vector3.UnitY, title, color: Color.Black, scale: textScale);
        DrawWireSphere(position, size, Color.Black);
        // W goes along the turned Z axis at 0.2 for scale 1, past the Z label at 0.15, so the two
        // do not overlap.
        DrawText(position + (size + 2 * beyond) * Vector3.Transform(Vector3.UnitZ, rotation), $"W: {rotation.W:0.00}", scale: textScale);
        foreach (var (axis, number, name, color) in new[]
        {
            (Vector3.UnitX, rotation.X, "X", Color.Red), (Vector3.UnitY, rotation.Y, "Y", Color.Green), (Vector3.UnitZ, rotation.Z, "Z", Color.Blue),
        })
        {
            // The line shows where the rotation takes this axis. The number beside it is the
            // quaternion's own component, not a coordinate of that line.
            var way = Vector3.Transform(axis, rotation);
            DrawRay(position, way * size, color);
            DrawSphere(position + way * size, size / 40, color);
            DrawText(position + way * (size + beyond), $"{name} {number:0.00}", color: color, scale: textScale);
        }
    }

    private static void DrawLines((Vector3 From, Vector3 To)[] lines, Vector3 position, Quaternion rotation, Vector3 scale, Color? color, float duration, bool depthTest)
    {
        if (!Enabled)
            return;
        // One matrix serves all the lines of the shape.
        var place = Place(position, rotation, scale);
        foreach (var (from, to) in lines)
            Drawings.Add(Vector3.Transform(from, place), Vector3.Transform(to, place), color ?? Color.White, duration, depthTest);
    }

    /// <summary>
    /// Numerics applies the left matrix first: scale, then turn, then move. Moving before turning
    /// would swing the shape around the world's origin.
    /// </summary>
    private static Matrix4x4 Place(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);

    private static IEnumerable<(Vector3, Vector3)> SphereLines()
    {
        const int steps = 12;
        // Twelve steps of 30 degrees around, and six upwards from -90 to 60. Each point is joined
        // to its neighbour and to the one above, so the last step closes the ring and reaches the
        // pole: 144 lines.
        for (var around = 0; around < steps; around++)
            for (var up = -steps / 4; up < steps / 4; up++)
            {
                yield return (Point(around, up), Point(around + 1, up));
                yield return (Point(around, up), Point(around, up + 1));
            }

        static Vector3 Point(int around, int up)
        {
            var (sine, cosine) = MathF.SinCos(around * MathF.Tau / steps);
            // The sine is the height and the cosine the width of the ring: one step up, at 30
            // degrees, gives 0.5 and 0.87.
            var (height, width) = MathF.SinCos(up * MathF.Tau / steps);
            return new(sine * width, height, cosine * width);
        }
    }

    private static IEnumerable<(Vector3, Vector3)> ConeLines()
    {
        const int steps = 10;
        for (var i = 0; i < steps; i++)
        {
            // The tip is at X = 1.5 and the rim, of radius 1, at -1.5, so a scale of 1 makes a
            // cone 3 long. Each of the ten steps gives one line from the tip and one along the
            // rim.
            yield return (new(1.5f, 0, 0), Rim(i));
            yield return (Rim(i), Rim(i + 1));
        }

        static Vector3 Rim(int at) => new(-1.5f, MathF.Cos(at * MathF.Tau / steps), MathF.Sin(at * MathF.Tau / steps));
    }

    private static IEnumerable<(Vector3, Vector3)> BoxLines()
    {
        // Each of the four pairs of signs fixes one edge along each axis, which makes the 12 edges
        // of the box.
        foreach (var a in new[] { -1, 1 })
            foreach (var b in new[] { -1, 1 })
            {
                yield return (new(-1, a, b), new(1, a, b));
                yield return (new(a, -1, b), new(a, 1, b));
                yield return (new(a, b, -1), new(a, b, 1));
            }
    }
}
