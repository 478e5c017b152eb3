/*
 * Tips the cleaner's graphics over and keeps them lying until the repair is due. Enter halts
 * navigation and notes the pose from which the fall begins; Execute blends from there to the lying
 * pose and then hands over to Repairing.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Lies on its side, and everything goes on turning.</summary>
public sealed class Destruction(DestructionConfig config) : SimpleState<StreetCleanerController>
{
    /// <summary>As high as it is wide.</summary>
    private static readonly Vector3 Lying = new(0, 0.62f, 0);
    private static readonly Quaternion OnItsSide = Angles.ToRotation(0, 0, 90);

    private const float SecondsOfFall = 0.35f;

    private float _timer;
    /// <summary>
    /// Local pose at the moment of Enter. Blending from this fixed pose, not from the current one,
    /// makes the fall depend on the timer alone.
    /// </summary>
    private (Vector3 Position, Quaternion Rotation) _start;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        (owner.Navigation.IsStopped, owner.Navigation.TurnsWithPath) = (true, false);
        _start = (owner.Graphics.Transform.LocalPosition, owner.Graphics.Transform.LocalRotation);
        owner.Graphics.Destruction();
    }

    public override void Execute(StreetCleanerController owner)
    {
        _timer += Time.Delta;
        // Slowly first, as all that is heavy below.
        var share = MathF.Pow(MathF.Min(1, _timer / SecondsOfFall), 2);
        // Half way through the fall, at 0.175 seconds, share is 0.5 squared, so 0.25. From 0.35
        // seconds on it stays 1 and the pose no longer changes.
        var looks = owner.Graphics.Transform;
        (looks.LocalPosition, looks.LocalRotation) = (Vector3.Lerp(_start.Position, Lying, share), Quaternion.Slerp(_start.Rotation, OnItsSide, share));
        if (_timer >= config.TimeUntilRepairStarts)
            owner.ChangeState<Repairing>();
    }
}
