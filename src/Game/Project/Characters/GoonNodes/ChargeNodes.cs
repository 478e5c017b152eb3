namespace Vorn.Project.AI.BehaviourTree;

/// <summary>From now on it scrapes the ground.</summary>
public sealed class StartChargeBuildup : ActionNode
{
    protected override void OnStart() => Board.BuildupStartTime = Time.Now;
}

/// <summary>It has scraped long enough.</summary>
public sealed class ChargeBuildup : ActionNode
{
    [Authored] private float _duration = 1.5f;

    protected override TaskResult OnUpdate() => When(Time.Now - Board.BuildupStartTime > _duration);
}

public sealed class ChargeBuildupIsValid : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.BuildupStartTime > 0);
}

public sealed class ResetChargeBuildupTime : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Board.BuildupStartTime = 0;
        return TaskResult.Success;
    }
}

/// <summary>The way of a charge to the pawn is free, and straight enough to be one.</summary>
public sealed class Aim : ActionNode
{
    private const float Near = 3;

    /// <summary>Of the cosine: a bend of about 25 degrees.</summary>
    private const float StraightEnough = 0.9f;

    [Authored] private LayerMask _aimMask;

    protected override TaskResult OnUpdate()
    {
        var way = Goon.PawnPosition - Goon.Position;
        var direction = way.Unit();
        var from = Goon.Position + Vector3.UnitY;
        var isBlocked = Physics.Sphere(from, Goon.Capsule.Radius, direction, out var hit, way.Length(), _aimMask) && hit.Body != Goon.PawnMotor?.Rigidbody;
        if (ShowsGizmos)
            DrawOnce.Line(from, isBlocked ? hit.Point : from + way, Color.Yellow);
        return When(!isBlocked && (way.Length() <= Near || WalksStraight(direction)));
    }

    private bool WalksStraight(Vector3 direction)
    {
        var points = Goon.AI.RemainingPoints;
        for (var i = 1; i < points.Length; i++)
            if (Vector3.Dot((points[i] - points[i - 1]).Unit(), direction) < StraightEnough)
                return false;
        return true;
    }
}

/// <summary>Runs straight ahead until something breaks it off.</summary>
public sealed class ExecuteCharge : ActionNode
{
    /// <summary>Seconds by which it aims ahead of who runs.</summary>
    private const float Foresight = 0.1f;

    [Authored] private ChargeConfigNew _config = new();

    public override string? FindFault() =>
        _config is { AccelerationDuration: > 0, MaximumSpeedDuringCharge: > 0 } ? null : "ExecuteCharge goes nowhere: its _config needs an AccelerationDuration and a MaximumSpeedDuringCharge.";

    protected override void OnStart()
    {
        var aim = Goon.PawnPosition + (Goon.PawnMotor?.Velocity ?? default) * Foresight;
        Goon.GoonMotor.StartCharge(_config, (aim - Goon.Physics.Position).Flat().Unit());
        Board.AttackIsValid = true;
    }

    protected override TaskResult OnUpdate() => TaskResult.Running;

    protected override void OnStop()
    {
        Board.AttackIsValid = false;
        Goon.GoonMotor.EndCharge();
    }
}

/// <summary>The pawn is behind it.</summary>
public sealed class ChargeMissed : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        var ahead = Goon.transform.Forward;
        return When(Vector3.Dot(ahead, Goon.PawnPosition + ahead - Goon.Position) < 0);
    }
}

/// <summary>About to leave the ground on which goons go.</summary>
public sealed class ChargeEdgeDetected : ActionNode
{
    public enum CancelType { OffGraph, SpherecastAhead }

    private const float DeepestStep = 3;

    /// <summary>Ground for walking ends so far before a wall.</summary>
    private const float BeforeWalls = 1.2f;

    [Authored] private CancelType _cancelType;
    [Authored] private LayerMask _mask;

    protected override TaskResult OnUpdate() => When(_cancelType == CancelType.OffGraph ? IsOffGraph() : HasDropAhead());

    // Who got up beside the ground may charge back onto it; it would scrape there for ever otherwise. And a wall is there to be run into.
    private bool IsOffGraph() =>
        !Navigation.HasGround(Goon.Position, Goon.Seeker) && Navigation.Nearest(Goon.Position, Goon.Seeker) is { } node
        && Vector3.Dot(node.Position - Goon.Position, Goon.transform.Forward.Flat()) < 0 && !HasWallAhead();

    private bool HasWallAhead() => Physics.Ray(Goon.Position + Goon.transform.Up * 0.5f, Goon.transform.Forward, out _, BeforeWalls, LayerMask.Default);

    private bool HasDropAhead() =>
        Physics.Sphere(Goon.Position + Goon.transform.Up + Goon.transform.Forward, 0.25f, -Goon.transform.Up, out var hit, 50, _mask) && hit.Distance > DeepestStep;
}
