/*
 * Decides whether a noise can be investigated, as a short step before Investigating. Prepare
 * stores the place, Enter requests a path to it, and Execute judges the outcome and leaves the
 * state either way. Places that fail are recorded as unreachable.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Has heard something, and finds out whether there is a way there.</summary>
public sealed class PrepareInvestigationDestination(PrepareInvestigationDestinationConfig config) : SimpleState<StreetCleanerController>
{
    private Vector3 _destination;

    public void Prepare(Vector3 destination) => _destination = destination;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        if (owner.SetAgentDestination(_destination))
            return;
        owner.AddUnReachableDestination(_destination);
        owner.ChangeState<Roaming>();
    }

    public override void Execute(StreetCleanerController owner)
    {
        // A path alone does not suffice: the agent's destination may lie too far from the place
        // asked for, and then that place counts as unreachable too.
        if (!owner.Navigation.DestinationIsUnreachable
            && owner.IsAgentDestinationWithinRequestedDestinationTolerance(config.RequestedDestinationAgentDestinationMaxRange))
        {
            owner.ChangeState<Investigating>();
            return;
        }
        owner.AddRequestedDestinationToUnreachableDestinations();
        owner.ChangeState<Roaming>();
    }
}
