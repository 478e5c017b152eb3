/*
 * Draws the phases of a platform as lines, spheres and arcs, with colours and sizes from a config
 * asset. DrawForecast walks through the sequence and picks a picture by the kind of phase:
 * DrawTurn for turns, sampled points for paths, DrawMove for other moves. It reads the phases and
 * the body's present rotation and changes neither.
 */
namespace Vorn.Project.Platforms;

/// <summary>How the ways of platforms are drawn. All sizes in metres.</summary>
public sealed class MovingPlatformDebugConfig : Asset
{
    /// <summary>Off, the platforms that use it stay out of the picture.</summary>
    [Authored] public bool DrawDebugs = true;
    [Authored] public Color DebugStartingPositionColor = Color.White;
    [Authored] public float DebugStartingPositionTargetSize = 0.2f;
    [Authored] public Color DebugMoveAToBColor = new(0.2f, 0.8f, 1);
    [Authored] public float DebugMoveAToBTargetSize = 0.15f;
    [Authored] public float DebugMoveAToBThickness = 0.06f;
    [Authored] public Color DebugMoveAToBArrowColor = new(0.2f, 0.8f, 1);
    /// <summary>
    /// Also the size of the arrows on paths and on the arcs of turns.
    /// </summary>
    [Authored] public float DebugMoveAToBArrowSize = 0.5f;
    [Authored] public Color DebugMoveAlongPathColor = new(0.2f, 0.8f, 1);
    [Authored] public float DebugMoveAlongPathThickness = 0.06f;
    [Authored] public DebugRotateSet CurrentRotation = new() { Color = Color.White };
    [Authored] public DebugRotateSet TargetRotation = new();
    [Authored] public DebugRotateSet ArcRotation = new();
    [Authored] public float DebugRotationArcSteps = 20;

    /// <summary>
    /// The share of a turn between two points of its arc: 20 steps give 0.05.
    /// </summary>
    public float ArcStepGap => 1 / DebugRotationArcSteps;
}

/// <summary>
/// The look of one hand or arc. Length is the distance of the tip from the pivot, so the arc meets
/// the tip of the target hand only while both sets have the same length.
/// </summary>
[AuthoredRecord]
public sealed class DebugRotateSet
{
    public Color Color = new(1, 0.6f, 0.1f);
    public float Length = 3;
    public float Thickness = 0.06f;
}

public sealed partial class MovingPlatform
{
    /// <summary>Where it is meant to stand when its area begins.</summary>
    [Authored] private Transform? _startingPosition;
    [Authored] private MovingPlatformDebugConfig _debugConfig = new();

    void IForecast.DrawForecast()
    {
        var style = _debugConfig;
        if (!style.DrawDebugs)
            return;
        if (Alive(_startingPosition))
            DebugDraw.DrawSphere(_startingPosition.Position, style.DebugStartingPositionTargetSize, style.DebugStartingPositionColor);
        // Turns and paths are picked out before the general test for movement, which would draw
        // them as a straight line from start to end. A phase needs the places or the path of its
        // kind filled in, since they are read here without a null check.
        foreach (var phase in _sequence)
            if (phase.ThisType is PhaseType.RotateFromAToBWithDuration or PhaseType.RotateFromAToBWithSpeed)
                DrawTurn(phase.StartPosition!, phase.EndPosition!.Rotation);
            else if (phase.ThisType is PhaseType.MoveAlongPathWithDuration or PhaseType.MoveAlongPathWithSpeed)
                DebugDraw.DrawWay(phase.Path!.Places(40), style.DebugMoveAlongPathThickness, style.DebugMoveAlongPathColor, style.DebugMoveAToBArrowSize, style.DebugMoveAToBArrowColor);
            else if (phase.MovesPositionOrRotation)
                DrawMove(phase.StartPosition!.Position, phase.EndPosition!.Position);
    }

    private void DrawMove(Vector3 from, Vector3 to)
    {
        var style = _debugConfig;
        DebugDraw.DrawSphere(to, style.DebugMoveAToBTargetSize, style.DebugMoveAToBColor);
        DebugDraw.DrawWay([from, to], style.DebugMoveAToBThickness, style.DebugMoveAToBColor);
        // In the middle: there and back again both stay readable.
        DebugDraw.DrawWay([from, (from + to) / 2], 0, style.DebugMoveAToBColor, style.DebugMoveAToBArrowSize, style.DebugMoveAToBArrowColor);
    }

    /// <summary>A hand that shows how it lies now, one for the end, and the arc that its tip will sweep.</summary>
    private void DrawTurn(Transform start, Quaternion end)
    {
        var style = _debugConfig;
        // The turn as seen from the start's own axes, which is also how the hand is given. The
        // largest of X, Y and Z tells the main axis: a quarter turn about Y has about 0.71 in Y
        // and 0 in Z, so the hand lies along Z and sweeps a flat arc.
        var turn = Quaternion.Inverse(start.Rotation) * end;
        // A hand along the axis would only spin in place.
        var hand = MathF.Abs(turn.Z) > MathF.Max(MathF.Abs(turn.X), MathF.Abs(turn.Y)) ? Vector3.UnitX : Vector3.UnitZ;
        var arc = new List<Vector3>();
        // Half a gap beyond 1 keeps the last point in spite of rounding in the sum. With a gap of
        // 0.05 the bound is 1.025, so 1 is drawn and 1.05 is not, which makes 21 points.
        for (var share = 0f; share < 1 + style.ArcStepGap / 2; share += style.ArcStepGap)
            arc.Add(Tip(Quaternion.Slerp(start.Rotation, end, share), style.ArcRotation));
        DebugDraw.DrawWay([.. arc], style.ArcRotation.Thickness, style.ArcRotation.Color, style.DebugMoveAToBArrowSize);
        // The rotation is that of the body now, but the hand is drawn at the start of the phase,
        // wherever the platform is.
        DebugDraw.DrawWay([start.Position, Tip(Rotation, style.CurrentRotation)], style.CurrentRotation.Thickness, style.CurrentRotation.Color);
        DebugDraw.DrawWay([start.Position, Tip(end, style.TargetRotation)], style.TargetRotation.Thickness, style.TargetRotation.Color);

        Vector3 Tip(Quaternion rotation, DebugRotateSet set) => start.Position + Vector3.Transform(hand, rotation) * set.Length;
    }
}
