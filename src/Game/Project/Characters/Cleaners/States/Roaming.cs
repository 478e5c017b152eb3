/*
 * Walks from waypoint to waypoint while StandardRoamingBehavior looks for targets; a target goes
 * before a noise, and a noise before the next waypoint.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Goes its round, and its light goes from side to side.</summary>
public sealed class Roaming(RoamingConfig config, Zapper zapper, PatrolPathController path) : SimpleState<StreetCleanerController>
{
    private readonly StandardRoamingBehavior _standardRoamingBehavior = new(zapper);

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        owner.SetSpotAnimationBehaviour(config.LookAtSpotAnimationBehaviourConfig);
        owner.SetSpotLightBeam(config.LookAtSpotLightBeamAngle, config.LookAtSpotLightBeamColor);
        // The result doesn't matter here: the destination is set in any case, since another state
        // may have sent the agent elsewhere.
        path.TryAdvanceWaypoint();
        owner.SetAgentDestination(path.CurrentWaypoint.Position);
        (owner.Navigation.IsStopped, owner.Navigation.Speed, owner.Navigation.TurnsWithPath) = (false, config.RoamingSpeed, true);
        owner.Graphics.Roam();
    }

    public override void Execute(StreetCleanerController owner)
    {
        // True means that the state has already changed; going on would change it again or send
        // the agent off.
        if (_standardRoamingBehavior.Execute(owner))
            return;
        if (owner.TryGetInvestigationEvent(out var noise))
            owner.ChangeState<PrepareInvestigationDestination>(state => state.Prepare(noise.WorldPosition));
        else if (path.TryAdvanceWaypoint())
            owner.SetAgentDestination(path.CurrentWaypoint.Position);
    }
}
