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
        Figure.Animator?.SetTrigger(_trigger);
        return TaskResult.Success;
    }
}

/// <summary>A figure walks somewhere, and stops there.</summary>
public abstract class WalkNode : ActionNode
{
    protected abstract Vector3 Destination { get; }

    protected override void OnStart()
    {
        if (Figure.Physics != null)
            Figure.Physics.IsKinematic = true;
        Figure.StartNavmeshAgent();
        Figure.ResumeNavmeshAgent();
        Figure.SetNavmeshDestination(Destination);
    }

    protected override TaskResult OnUpdate() =>
        !Figure.IsOnNavmesh ? TaskResult.Failure : Figure.Agent is { HasReachedEnd: true, PathPending: false } ? TaskResult.Success : TaskResult.Running;

    protected override void OnStop() => Figure.PauseNavmeshAgent();
}

/// <summary>Along its path, or anywhere near the place where it was set down.</summary>
public sealed class Stroll : WalkNode
{
    /// <summary>Of its path, until it stops for a moment.</summary>
    private const float Share = 0.2f;

    protected override Vector3 Destination
    {
        get
        {
            if (Figure.PatrolPath is { } path)
                return path.PointAt((path.NearestTo(Figure.transform.Position) + Share) % 1);
            var (sine, cosine) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
            var near = Figure.SpawnPosition + new Vector3(sine, 0, cosine) * (Figure.IdleSphereRadius * MathF.Sqrt(Random.Shared.NextSingle()));
            return Navigation.Nearest(near)?.Position ?? near;
        }
    }
}

/// <summary>From point to point of a stored round, laid out where the figure was set down.</summary>
public sealed class WalkRound : WalkNode
{
    /// <summary>Its points must be wider than the figure's steps are exact.</summary>
    [Authored] private PatrolPathObject _path = null!;

    private PatrolPathObject _round = null!;

    public override string? FindFault() => _path is { Waypoints.Count: > 1 } ? null : "WalkRound goes nowhere: its _path needs two Waypoints.";

    protected override Vector3 Destination => _round.CurrentWaypoint.Position;

    protected internal override void OnAwake() => _round = _path.LaidOutAt(Figure.SpawnPosition, Figure.SpawnRotation);

    protected override TaskResult OnUpdate() => _round.AdvanceWaypoint(Figure.transform.Position) ? TaskResult.Success : base.OnUpdate();
}

/// <summary>Somebody touches a figure, or stands on its head.</summary>
public sealed class IsTouched : ActionNode
{
    public enum Part { Body, Head }

    [Authored] private Part _part;

    private bool _isTouched;

    protected internal override void OnAwake() => (_part == Part.Head ? Figure.HeadTrigger : Figure.FullBodyTrigger)?.SubscribeToTrigger(signal => _isTouched = signal.Value);

    protected override TaskResult OnUpdate() => When(_isTouched);
}

/// <summary>A figure stops being one, and is a thing to carry if it may.</summary>
public sealed class BecomeThing : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Figure.StopNavmeshAgent();
        if (Figure.MakeCarryableObjectOnDeath)
            Figure.ShowAsThing(true);
        return TaskResult.Success;
    }
}

/// <summary>Comes to life again at its place, as soon as nobody holds it.</summary>
public sealed class ComeBack : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        if (!Figure.CanRespawn || Figure.CarryableObjectSelf is { State: not CarryableState.Idle })
            return TaskResult.Running;
        Figure.ShowAsThing(false);
        Figure.transform.Place(Figure.SpawnPosition, Figure.SpawnRotation);
        return TaskResult.Success;
    }
}
