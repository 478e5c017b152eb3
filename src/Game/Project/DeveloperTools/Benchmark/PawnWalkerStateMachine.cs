using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Leads the pawn along a path, at a run and without anybody at the keys.</summary>
public sealed class PawnWalkerStateMachine
{
    private const float NearEnough = 0.5f;

    private readonly PawnController _pawnController;
    private readonly Queue<Vector3> _knots;

    public PawnWalkerStateMachine(PawnController pawnController, BenchmarkPath path)
    {
        (_pawnController, _knots) = (pawnController, new(path.Knots));
        pawnController.Teleport(_knots.Dequeue(), Quaternion.Identity);
    }

    public bool IsFinished => _knots.Count == 0;

    public void Update()
    {
        if (IsFinished)
            return;
        // Stairs lift the pawn over the line between two knots.
        var way = (_knots.Peek() - _pawnController.Transform.Position).Flat();
        if (way.Length() < NearEnough)
            _knots.Dequeue();
        else
            _pawnController.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = way.Unit(), IsMaxThrottle = true });
    }
}
