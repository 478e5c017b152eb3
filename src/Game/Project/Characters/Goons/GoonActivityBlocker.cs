using Vorn.Project.AI.BehaviourTree;

namespace Vorn.Project;

/// <summary>Says whether its goon keeps the child from walls and other things that ask for quiet.</summary>
public sealed class GoonActivityBlocker : Component
{
    /// <summary>Seconds for which an answer holds.</summary>
    private const float Lasts = 0.2f;

    /// <summary>At 0 a goon blocks only while it is in combat.</summary>
    [Authored] private float _maxCheckDistance = 15;
    [Authored] private float _blockedByDeathDuration = 1.5f;
    [Authored] private LayerMask _layerMask;

    private NpcBehaviourRunner _runner = null!;
    private double _lastBlock = double.NegativeInfinity;

    private GoonContext Context => _runner.Context.GoonContext;

    public bool GoonShouldBlockActivity()
    {
        if (Time.Now - _lastBlock < Lasts)
            return true;
        if (_runner.Blackboard is not { } board || !ShouldBlock(board))
            return false;
        _lastBlock = Time.Now;
        return true;
    }

    public bool CloseToPawn() => Vector3.DistanceSquared(Context.PawnPosition, Context.Position) < _maxCheckDistance * _maxCheckDistance;

    public bool GoonIsVisible()
    {
        var eye = Context.Position + Vector3.UnitY;
        return Physics.Ray(eye, Context.PawnPosition + Vector3.UnitY - eye, out var hit, _maxCheckDistance, _layerMask, triggers: true)
            && hit.Entity.GetInParents<PawnController>() != null;
    }

    public bool SameAreaAsPawn() => Context.PawnController?.CurrentPathGraphArea == Context.PathFinder.CurrentPathGraphArea;

    protected override void OnCreated() => _runner = Get<NpcBehaviourRunner>()!;

    private bool ShouldBlock(GoonBlackboard board)
    {
        if (board.IsDead)
            return Time.Now - board.DeathTime <= _blockedByDeathDuration;
        if (_runner.IsPaused)
            return false;
        // Who hangs in the air will come down somewhere.
        return board.CanInterruptWordGames || (CloseToPawn() && GoonIsVisible() && (SameAreaAsPawn() || Context.PawnMotor is { Grounded: false }));
    }
}
