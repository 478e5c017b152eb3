namespace Vorn.Project.AI.BehaviourTree;

/// <summary>The pawn is near a figure, or was a moment ago.</summary>
public sealed class PawnIsNear : ActionNode
{
    private const float MostHeight = 2;

    [Authored] private float _range = 3.2f;

    /// <summary>Seconds for which it remembers the pawn.</summary>
    [Authored] private float _remembers;

    private double _lastSeen = double.NegativeInfinity;

    protected override TaskResult OnUpdate()
    {
        var way = Figure.WayToPawn;
        if (way.LengthSquared() < _range * _range && MathF.Abs(way.Y) < MostHeight)
            _lastSeen = Time.Now;
        return When(Time.Now - _lastSeen <= _remembers);
    }
}

/// <summary>A figure turns to the pawn, or back to where it looked first.</summary>
public sealed class TurnTo : ActionNode
{
    public enum Target { Pawn, Home }

    [Authored] private Target _target;

    /// <summary>Degrees a second.</summary>
    [Authored] private float _turnRate = 240;

    protected override TaskResult OnUpdate()
    {
        var way = Figure.WayToPawn.Flat().Unit();
        var wanted = _target == Target.Home || way == default ? Figure.SpawnRotation : Angles.Facing(way, Vector3.UnitY);
        Figure.transform.Rotation = Figure.transform.Rotation.Towards(wanted, _turnRate * Time.Delta);
        return TaskResult.Running;
    }
}

/// <summary>Plays an animation of a figure once.</summary>
public sealed class PlayTrigger : ActionNode
{
    [Authored] private string _trigger = "";

    protected override TaskResult OnUpdate()
    {
        Figure.Animator.SetTrigger(_trigger);
        return TaskResult.Success;
    }
}
