namespace Vorn.Project.Pawn;

/// <summary>What is too steep to stand on is too steep to be climbed by leaning against it in the air.</summary>
internal sealed class SteepSurface
{
    /// <summary>Steps for which it is remembered: who is pushed off it touches it only now and then.</summary>
    private const int Memory = 5;

    private Vector3 _outwards;
    private int _stepsSinceTouch = Memory;

    public void Notice(in ContactPoint point, float steepest)
    {
        if (point.Normal.Y > 0.02f && point.Normal.Y < steepest)
            (_outwards, _stepsSinceTouch) = (point.Normal.Flat().Unit(), 0);
    }

    /// <summary>Takes away the part of a change of speed that leads into the slope.</summary>
    public Vector3 WithoutPushInto(Vector3 change)
    {
        if (_stepsSinceTouch >= Memory)
            return change;
        _stepsSinceTouch++;
        return change - _outwards * MathF.Min(0, Vector3.Dot(change, _outwards));
    }
}
