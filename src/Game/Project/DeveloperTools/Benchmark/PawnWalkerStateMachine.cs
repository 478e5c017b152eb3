using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Leads the pawn along paths, at a run and without anybody at the keys. Between two of them it stands for a moment.</summary>
public sealed class PawnWalkerStateMachine
{
    /// <summary>More than a slow machine's pawn runs in a frame, or it would run to and fro over the knot.</summary>
    private const float NearEnough = 0.5f;
    private const float SecondsAtTheEnd = 3;

    private readonly PawnController _pawnController;
    private readonly PawnInputController _pawnInputController;
    private readonly Vector3[][] _splines;
    private readonly DurationTimer _nextSplineTimeout = new(SecondsAtTheEnd);
    private int _currentSplineIndex;
    private int _currentIndex;

    public PawnWalkerStateMachine(PawnController pawnController, PawnInputController pawnInputController, BenchmarkPath pawnPath)
    {
        (_pawnController, _pawnInputController, _splines) = (pawnController, pawnInputController, pawnPath.Splines);
        pawnController.Teleport(Spline[0], Quaternion.Identity);
    }

    /// <summary>Told the number of the path that lies behind the pawn.</summary>
    public event Action<int>? OnAdvancedToNextSpline;

    public bool IsFinished => _currentSplineIndex == _splines.Length - 1 && IsFinishedWithCurrentSpline;

    /// <summary>The pawn still runs to the last knot, but nothing comes after it.</summary>
    private bool IsFinishedWithCurrentSpline => _currentIndex >= Spline.Length - 1;

    private Vector3[] Spline => _splines[_currentSplineIndex];

    public void Update()
    {
        if (IsFinished)
            return;
        if (IsFinishedWithCurrentSpline)
            NextSpline();
        // Stairs lift the pawn over the line between two knots.
        var way = (Spline[_currentIndex] - _pawnController.Transform.Position).Flat();
        if (way.Length() >= NearEnough)
            Run(way.Unit());
        else if (IsFinishedWithCurrentSpline)
            _pawnController.Motor.KillVelocity();
        else
            _currentIndex++;
    }

    public void OnFinished()
    {
        _pawnController.Motor.KillVelocity();
        _pawnInputController.Enabled = true;
    }

    private void NextSpline()
    {
        _nextSplineTimeout.UpdateTimer();
        if (!_nextSplineTimeout.HasElapsed)
            return;
        _nextSplineTimeout.Reset();
        (_currentSplineIndex, _currentIndex) = (_currentSplineIndex + 1, 0);
        _pawnController.Teleport(Spline[0], Quaternion.Identity);
        _pawnController.Motor.KillVelocity();
        OnAdvancedToNextSpline?.Invoke(_currentSplineIndex - 1);
    }

    private void Run(Vector3 direction)
    {
        _pawnInputController.Enabled = false;
        _pawnController.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = direction, IsMaxThrottle = true });
        if (_pawnInputController.FreeLookCamera is not { } camera)
            return;
        camera.Heading.Value = float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
        camera.ForgetPreviousState();
    }
}
