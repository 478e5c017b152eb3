/*
 * Gets a goon from place to place: picks a destination, walks, turns, waits at patrol points and
 * moves its home when it can't return. SelectNewDestination only hands a point to the PathFinder,
 * and MoveTo does the walking and reports the arrival, so the choice must come first or run
 * alongside. Waiting and the patrol view direction both read the PathFinder's current point. Home
 * and its area live on the Board, where AssessPosition changes them and SelectNewDestination reads
 * the home.
 */
namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Walks to its destination.</summary>
public sealed class MoveTo : ActionNode
{
    /// <summary>Metres a second; 0 leaves it as it is.</summary>
    [Authored] private float _speed;

    protected override void OnStart()
    {
        Goon.Physics.IsKinematic = true;
        // The speed is not put back in OnStop, so a later MoveTo with 0 walks on at whatever was
        // set last.
        if (_speed > 0)
            Goon.AI.MaxSpeed = _speed;
        Go();
        // A ragdoll is left where it lies, and who stands on the grid needs no help. Only past
        // both tests is the goon set down on the nearest point.
        if (Board.RagdollEnabled || Goon.PathFinder.PointIsOnGrid(Goon.Physics.Position, out var nearest))
            return;
        // Setting it down makes it forget where it was going.
        var destination = Goon.AI.Destination;
        Goon.AI.Teleport(nearest);
        Goon.AI.Destination = destination;
    }

    /// <summary>Also done where a way ends early: it would walk on the spot there for ever.</summary>
    protected override TaskResult OnUpdate()
    {
        Go();
        // An end reached while another way is still being worked out doesn't count as arrival.
        return Goon.AI is { HasReachedEnd: true, PathPending: false } ? TaskResult.Success : TaskResult.Running;
    }

    /// <summary>
    /// Undoes what Go switched on and halts the motor, so that a walk broken off halfway doesn't
    /// carry on. The body stays kinematic.
    /// </summary>
    protected override void OnStop()
    {
        Goon.AI.CanMove = false;
        Goon.PathFinder.Stop();
        Goon.GoonMotor.HaltMovement();
    }

    private void Go()
    {
        Goon.AI.CanMove = true;
        Goon.PathFinder.Start();
    }
}

/// <summary>Chooses where it goes next.</summary>
public sealed class SelectNewDestination : ActionNode
{
    public enum Destination { PatrolPoint, RandomPointNearHome, Home, LastKnownPositionOfPawn, Pawn }

    [Authored] private Destination _destinationType;
    [Authored] private float _maxRandomDistanceFromHome = 5;

    protected override TaskResult OnUpdate()
    {
        switch (_destinationType)
        {
            case Destination.PatrolPoint:
                // Needs a Patrol on the goon.
                Goon.PathFinder.SetDestination(Goon.Patrol!.NextPatrolPoint());
                break;
            case Destination.RandomPointNearHome:
                Goon.PathFinder.SetDestination(NearHome());
                break;
            case Destination.Home:
                Goon.PathFinder.SetDestination(Board.Home);
                break;
            case Destination.LastKnownPositionOfPawn:
                // The pawn may have been seen where no goon can walk, so the spot is first moved
                // to the nearest valid point.
                Goon.PathFinder.SetDestination(Goon.PathFinder.NearestValidPoint(Board.LastKnownPositionOfPawn, out _));
                break;
            case Destination.Pawn:
                Goon.PathFinder.SetDestination(Goon.PawnPosition);
                // The pawn moves, so this choice never finishes: each update sets the destination
                // anew until the node is broken off.
                return TaskResult.Running;
        }
        return TaskResult.Success;
    }

    private Vector3 NearHome()
    {
        var (sine, cosine) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        // The cube root favours the outer part of the circle. With a maximum of 5, a draw of 0.125
        // gives 2.5 metres, so only one point in eight lies within half the distance.
        var point = Board.Home + new Vector3(sine, 0, cosine) * (_maxRandomDistanceFromHome * MathF.Cbrt(Random.Shared.NextSingle()));
        // A point that can't be reached is not drawn again; the goon goes home instead.
        return Goon.PathFinder.PointCanBeReached(point, out var nearest) ? nearest : Board.Home;
    }
}

/// <summary>Turns to something, as fast as it may.</summary>
public sealed class SetLookRotation : ActionNode
{
    public enum RotationType { LookAtPawn, LookInMovementDirection, PatrolPointViewDirection, ChargeDirection }

    [Authored] private RotationType _rotationType;

    /// <summary>Degrees a second.</summary>
    [Authored] private float _turnRate = 700;

    protected override TaskResult OnUpdate()
    {
        // The view direction is handed over once and the node succeeds, even without a current
        // point. The other kinds follow something that moves, so they keep running.
        if (_rotationType == RotationType.PatrolPointViewDirection)
        {
            if (Goon.PathFinder.CurrentPoint is { } point)
                Goon.GoonMotor.SetLookRotation(point.Rotation, _turnRate);
            return TaskResult.Success;
        }
        var way = _rotationType switch
        {
            RotationType.LookAtPawn => Goon.PawnPosition - Goon.Physics.Position,
            RotationType.LookInMovementDirection => Goon.AI.SteeringTarget - Goon.Position,
            _ => Goon.Physics.Velocity,
        };
        // Who has arrived looks on to where it looked.
        if (way.Flat().Unit() is var ahead && ahead != default)
            Goon.GoonMotor.SetLookRotation(Angles.Facing(ahead, Vector3.UnitY), _turnRate);
        return TaskResult.Running;
    }
}

/// <summary>As long as the point of its round says.</summary>
public sealed class WaitAtPatrolPoint : ActionNode
{
    private double _startTime;
    private float _duration;

    /// <summary>
    /// Needs a current patrol point. A StayTime of 0 ends at the first update, since no elapsed
    /// time is less than 0.
    /// </summary>
    protected override void OnStart() => (_duration, _startTime) = (Goon.PathFinder.CurrentPoint!.StayTime, Time.Now);

    protected override TaskResult OnUpdate() => Time.Now - _startTime < _duration ? TaskResult.Running : TaskResult.Success;
}

/// <summary>Who can't get home any more makes itself at home where it is.</summary>
public sealed class AssessPosition : ActionNode
{
    protected override void OnStart()
    {
        // Must come before the comparison, which reads the area this call brings up to date.
        Goon.PathFinder.UpdatePathGraphReference();
        if (Board.HomeArea == Goon.PathFinder.CurrentPathGraphArea)
            return;
        // A new home also ends patrol mode. If no node is found, the area becomes NoArea.
        Board.Home = Goon.PathFinder.NearestValidPoint(Goon.Position, out var node);
        (Board.HomeArea, Board.InPatrolMode) = ((uint?)node?.Area ?? GoonBlackboard.NoArea, false);
    }
}

public sealed class HaltMovement : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Goon.GoonMotor.HaltMovement();
        return TaskResult.Success;
    }
}

/// <summary>Something is near.</summary>
public sealed class SphereCheck : ActionNode
{
    /// <summary>
    /// One slot is enough, as only the question whether anything is there counts. Keeping the array
    /// avoids a new one at each update.
    /// </summary>
    private readonly Collider[] _found = new Collider[1];

    [Authored] public Vector3 Offset;
    [Authored] public float Radius = 5;
    [Authored] public LayerMask LayerMaskToCheckAgainst = LayerMask.All;

    protected override TaskResult OnUpdate()
    {
        var isNear = Physics.InSphere(Goon.Physics.Position + Offset, Radius, _found, LayerMaskToCheckAgainst) > 0;
        if (ShowsGizmos)
            DebugDraw.DrawWireSphere(Goon.Physics.Position + Offset, Radius, isNear ? Color.Green : Color.Red);
        return When(isNear);
    }
}
