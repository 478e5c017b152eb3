namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Hears the pawn close by, or sees it, or a thing it may carry, farther off. Walls and other goons hide it, and so does enough bumping.</summary>
public sealed class CanSensePawn : ActionNode
{
    private static readonly Vector3 Eyes = Vector3.UnitY;

    [Authored] private GoonSenseConfig? _config;

    /// <summary>How it notices the pawn now, or why it doesn't.</summary>
    public string Describe()
    {
        var way = Goon.PawnPosition - Goon.Position;
        return _config == null ? "no senses" : Goon.PawnAttackable is { IsLeftInPeace: true } ? "left in peace" : !IsLevel(way.Y) ? "too high or too low" : Hears(way) ? "heard" : Sees(way) ? "seen" : "not noticed";
    }

    public override string? FindFault() => _config == null ? "CanSensePawn senses nothing without a _config." : null;

    protected override TaskResult OnUpdate()
    {
        if (_config == null)
        {
            Engine.Log.Error("Sense config not assigned.");
            return TaskResult.Failure;
        }
        var way = Goon.PawnPosition - Goon.Position;
        if (ShowsGizmos)
            DrawSenses();
        if (Goon.PawnAttackable is { IsLeftInPeace: true } || !(IsLevel(way.Y) && (Hears(way) || Sees(way))))
            return TaskResult.Failure;
        Board.LastKnownPositionOfPawn = Goon.PawnPosition;
        return TaskResult.Success;
    }

    private bool IsLevel(float height) => !_config!.UseHeightSense || (height > _config.HeightSenseMinMax.X && height < _config.HeightSenseMinMax.Y);

    private bool Hears(Vector3 way) => _config!.UseHearing && way.LengthSquared() < _config.HearingRange * _config.HearingRange;

    private bool Sees(Vector3 way)
    {
        // No ray is needed for who is too far away in any case.
        const float Arm = 1;
        if (!_config!.UseVision || way.Length() > _config.VisionDistance + Arm)
            return false;
        // Several branches ask the same in one frame.
        if (Board.SightFrame != Time.Frame)
            (Board.SightFrame, Board.SeesPawn) = (Time.Frame, Look(way));
        return Board.SeesPawn;
    }

    private void DrawSenses()
    {
        var ground = Goon.Position + new Vector3(0, 0.1f, 0);
        if (_config!.UseHearing)
            DebugDraw.DrawCircle(ground, _config.HearingRange, Color.Yellow, Goon.PawnPosition - Goon.Position);
        if (_config.UseVision)
            DebugDraw.DrawCircle(ground, _config.VisionDistance, Color.White, Goon.PawnPosition - Goon.Position);
    }

    private bool Look(Vector3 way)
    {
        var from = Goon.Position + Eyes;
        var sees = Physics.Ray(from, way, out var hit, _config!.VisionDistance)
            && (hit.Body == Goon.PawnMotor?.Rigidbody || hit.Entity.GetInParents<CarryableObject>() != null);
        if (ShowsGizmos)
            DebugDraw.DrawLine(from, from + way.Unit() * (hit.Collider == null ? _config.VisionDistance : hit.Distance), sees ? Color.Green : Color.Red);
        return sees;
    }
}
