namespace Vorn.Project.StreetCleaners;

/// <summary>Has it in the suds.</summary>
public sealed class ApprehendingPawn(ApprehendingPawnConfig config, PatrolPathController path) : SimpleState<StreetCleanerController>
{
    /// <summary>Seconds for which it is content with who was washed: that one is still here until the picture is dark, and would be washed again.</summary>
    private const float CleanFor = 5;

    private IStreetCleanerTarget? _target;
    private float _timer;

    public void Prepare(IStreetCleanerTarget target) => _target = target;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        Log.Info("ApprehendingPawn: Gotcha!");
        _timer = 0;
        _target!.StartApprehending(owner);
        owner.Navigation.IsStopped = true;
        owner.Graphics.Apprehend();
    }

    public override void Execute(StreetCleanerController owner)
    {
        _timer += Time.Delta;
        if (_timer <= config.ApprehensionDuration)
            return;
        owner.IgnoreTargetForDuration(_target!, CleanFor);
        LetGo(owner);
        owner.Navigation.MoveAtOnce(path.CurrentWaypoint.Position);
        owner.ResetSpotAnimation();
        config.CaughtPawn?.RaiseGameEvent();
        owner.ChangeState<Roaming>();
    }

    // Tipped over or gone with the area in the middle of it: nobody else would ever let the pawn go.
    public override void Exit(StreetCleanerController owner, ISimpleState<StreetCleanerController>? next) => LetGo(owner);

    private void LetGo(StreetCleanerController owner)
    {
        _target?.FinishApprehending(owner);
        _target = null;
    }
}
