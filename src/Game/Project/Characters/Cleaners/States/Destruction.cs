namespace Vorn.Project.StreetCleaners;

/// <summary>Lies on its side, and everything goes on turning.</summary>
public sealed class Destruction(DestructionConfig config) : SimpleState<StreetCleanerController>
{
    /// <summary>As high as it is wide.</summary>
    private static readonly Vector3 Lying = new(0, 0.62f, 0);

    private float _timer;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        (owner.Navigation.IsStopped, owner.Navigation.TurnsWithPath) = (true, false);
        var looks = owner.Graphics.Transform;
        (looks.LocalRotation, looks.LocalPosition) = (Angles.ToRotation(0, 0, 90), Lying);
        owner.Graphics.Destruction();
    }

    public override void Execute(StreetCleanerController owner)
    {
        _timer += Time.Delta;
        if (_timer >= config.TimeUntilRepairStarts)
            owner.ChangeState<Repairing>();
    }
}
