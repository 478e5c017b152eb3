/*
 * Searches the place of a noise in two phases, with Navigation.IsStopped telling them apart:
 * walking there, then standing and sweeping the spot light until time runs out. Enter sets speed
 * and light but no destination; that was already requested by PrepareInvestigationDestination.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Goes to where the noise came from, and looks round there.</summary>
public sealed class Investigating(InvestigatingStateConfig config, Zapper zapper) : SimpleState<StreetCleanerController>
{
    private readonly StandardRoamingBehavior _standardRoamingBehavior = new(zapper);
    private float _timer;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        (owner.Navigation.Speed, owner.Navigation.IsStopped) = (config.InvestigationSpeed, false);
        owner.SetSpotLightBeam(config.LookAtSpotLightBeamAngle, config.LookAtSpotLightBeamColor);
        owner.Graphics.Investigate();
        config.InvestigatingAnnouncementConfig?.RaiseGameEvent();
    }

    public override void Execute(StreetCleanerController owner)
    {
        if (owner.Navigation.DestinationIsUnreachable)
        {
            owner.AddRequestedDestinationToUnreachableDestinations();
            owner.ChangeState<Roaming>();
            return;
        }
        // Comes before both phases, so the cleaner stays watchful on the way as well; true ends
        // the tick here.
        if (_standardRoamingBehavior.Execute(owner))
            return;
        if (!owner.Navigation.IsStopped)
        {
            if (!owner.DistanceToTargetXZ(owner.Navigation.Destination, config.DistanceToInvestigationEventBeforeAreaInvestigation))
                return;
            // Stopping also keeps this block from running again, so the search animation is set
            // once.
            owner.Navigation.IsStopped = true;
            owner.SetSpotAnimationBehaviour(config.SearchAreaSpotBehaviourConfig);
        }
        if (_timer > config.InvestigationTimeoutDuration)
            owner.ChangeState<Roaming>();
        // Reached only after arrival, so a long walk does not shorten the search.
        _timer += Time.Delta;
    }
}
