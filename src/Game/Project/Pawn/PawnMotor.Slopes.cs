namespace Vorn.Project.Pawn;

/// <summary>What is too steep to stand on is too steep to be climbed by leaning against it in the air.</summary>
public sealed partial class PawnMotor
{
    /// <summary>Steps for which a steep surface is remembered: who is pushed off it touches it only now and then.</summary>
    private const int StepsOfSteepness = 5;

    private Vector3 _steepSurface;
    private int _stepsSinceSteepness = StepsOfSteepness;

    private void NoticeSteepness(in ContactPoint point, float steepest)
    {
        if (point.Normal.Y > 0.02f && point.Normal.Y < steepest)
            (_steepSurface, _stepsSinceSteepness) = (point.Normal.Flat().Unit(), 0);
    }

    /// <summary>Takes away the part of a change of speed that leads into the slope.</summary>
    private Vector3 WithoutPushIntoSlope(Vector3 change)
    {
        if (_stepsSinceSteepness >= StepsOfSteepness)
            return change;
        _stepsSinceSteepness++;
        return change - _steepSurface * MathF.Min(0, Vector3.Dot(change, _steepSurface));
    }
}
