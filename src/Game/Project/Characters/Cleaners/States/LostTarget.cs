/*
 * Stands still with a searching light after a target was lost, and returns to Roaming when nothing
 * turns up in time. The timer starts at Enter, and StandardRoamingBehavior is asked at each tick
 * before the timeout is.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Stands, and looks for who was there a moment ago.</summary>
public sealed class LostTarget(LostTargetConfig config, Zapper zapper) : SimpleState<StreetCleanerController>
{
    private readonly StandardRoamingBehavior _standardRoamingBehavior = new(zapper);
    private float _timer;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        owner.Graphics.LostTarget();
        // There is no Exit to take this back; PursuingPawn, for one, sets the cleaner going again
        // in its own Enter.
        owner.Navigation.IsStopped = true;
        owner.SetSpotAnimationBehaviour(config.LookAtSpotAnimationBehaviourConfig);
        owner.SetSpotLightBeam(config.LookAtSpotLightBeamAngle, config.LookAtSpotLightBeamColor);
    }

    public override void Execute(StreetCleanerController owner)
    {
        _timer += Time.Delta;
        if (_standardRoamingBehavior.Execute(owner) || _timer <= config.PursuitTimeoutDuration)
            return;
        Log.Info("LostTarget: Lost pawn for too long. Abandoning Pursuit");
        owner.ChangeState<Roaming>();
    }
}
