/*
 * Walks the figure from point to point, and leaves for LookAround where a point allows a pause, or
 * for LookAtPlayer when the child runs about near by. The path controller keeps the current point
 * while other states run, so the round goes on where it broke off.
 */
namespace Vorn.Project.Neighbours;

/// <summary>Goes its round.</summary>
public sealed class Wandering : SimpleState<AmbientNpcController>
{
    private readonly NpcGraphics _graphics;
    private readonly AmbientCharacterSpeedConfig _speedConfig;
    private readonly PatrolPathController _pathController;
    private readonly Dictionary<Transform, AmbientCharacterLookAroundWaypoint> _patrolPointLookAroundWaypoints = [];

    public Wandering(NpcGraphics graphics, AmbientCharacterSpeedConfig speedConfig, PatrolPathController pathController)
    {
        (_graphics, _speedConfig, _pathController) = (graphics, speedConfig, pathController);
        // Read once, so the list has to be full before the state is made.
        foreach (var point in pathController.WaypointList)
            if (point.Entity.Get<AmbientCharacterLookAroundWaypoint>() is { } pause)
                _patrolPointLookAroundWaypoints[point] = pause;
    }

    public override void Enter(AmbientNpcController owner, ISimpleState<AmbientNpcController>? previous)
    {
        _graphics.AnimateSetSpeed(1);
        Advance(owner);
    }

    public override void Execute(AmbientNpcController owner)
    {
        // Who waves at a child that stands by the way stops for it, and turns to it.
        var isWaving = _graphics.IsReacting;
        var goal = isWaving && owner.PawnRigidbody is { } pawn ? pawn.Position : _pathController.CurrentWaypoint.Position;
        // It walks only when nearly facing the goal; until then it turns on the spot.
        if (owner.Face(goal, _speedConfig.RotationSpeed * Time.Delta) && !isWaving)
            owner.Walk(_speedConfig.Speed * Time.Delta);
        // A pause comes first: Advance has then changed the state already.
        if (!Advance(owner) && owner.SeesPawnMove)
            owner.ChangeState<LookAtPlayer>();
    }

    /// <summary>Turns to the next point, and answers whether this one is worth a pause.</summary>
    private bool Advance(AmbientNpcController owner)
    {
        // Taken before TryAdvanceWaypoint moves on, so the pause belongs to the point just reached
        // while the next is already the goal.
        var reached = _pathController.CurrentWaypoint;
        if (!_pathController.TryAdvanceWaypoint() || !_patrolPointLookAroundWaypoints.TryGetValue(reached, out var pause) || !pause.CanStopAndIdle)
            return false;
        owner.ChangeState<LookAround>();
        return true;
    }
}
