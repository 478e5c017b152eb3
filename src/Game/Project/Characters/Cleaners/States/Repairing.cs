/*
 * Blends the graphics from the pose they have on entering back to zero position and no rotation,
 * then hands over to LostTarget; only their local transform moves, not the controller's own.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Rights itself.</summary>
public sealed class Repairing(RepairConfig config) : SimpleState<StreetCleanerController>
{
    private float _timer;
    private (Vector3 Position, Quaternion Rotation) _start;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        _start = (owner.Graphics.Transform.LocalPosition, owner.Graphics.Transform.LocalRotation);
        owner.Graphics.Repair();
    }

    public override void Execute(StreetCleanerController owner)
    {
        _timer += Time.Delta;
        // Zero or less gives 1 at once instead of a division; 0.5 of 2 seconds gives 0.25.
        var factor = config.RepairDuration <= 0 ? 1 : MathF.Min(1, _timer / config.RepairDuration);
        var looks = owner.Graphics.Transform;
        (looks.LocalPosition, looks.LocalRotation) = (Vector3.Lerp(_start.Position, default, factor), Quaternion.Slerp(_start.Rotation, Quaternion.Identity, factor));
        if (_timer >= config.RepairDuration)
            owner.ChangeState<LostTarget>();
    }
}
