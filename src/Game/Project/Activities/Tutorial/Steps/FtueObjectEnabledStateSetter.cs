/*
 * Gives one target object to several authored entries, each of which switches it by the state of
 * its own step. With CheckOnce the states are read in OnCreated and nothing is registered.
 * Otherwise the entries are registered with FtueSystem as long as the component is enabled.
 */
using Vorn.Project.Storage;
using static Vorn.Project.FtueStateCallback;

namespace Vorn.Project;

/// <summary>Switches one object by the states of several steps; the one that reported last counts.</summary>
public sealed class FtueObjectEnabledStateSetter : Component
{
    [Authored] private Entity _target = null!;
    [Authored] public List<ObjectStatesByFtueState> TargetStateByFtueState = [];
    [Authored] private Timing _timing;

    protected override void OnCreated()
    {
        if (!FtueSystem.Instance.HasBeenInitiated)
            return;
        foreach (var state in TargetStateByFtueState)
        {
            // Assigned before the state is set, because Switch does nothing while Target is null.
            state.Target = _target;
            // Without CheckOnce the setting for None bridges the time until registration.
            state.SetFtueState(_timing == Timing.CheckOnce ? FtueSystem.Instance.GetFtueState(state.FtueId) : FtueStateType.None);
        }
    }

    protected override void OnEnabled()
    {
        if (_timing != Timing.CheckOnce)
            TargetStateByFtueState.ForEach(FtueSystem.Instance.RegisterCompletedHandler);
    }

    protected override void OnDisabled()
    {
        if (_timing != Timing.CheckOnce)
            TargetStateByFtueState.ForEach(FtueSystem.Instance.UnregisterCompletedHandler);
    }

    [AuthoredRecord]
    public sealed class ObjectStatesByFtueState : StateByFtueState
    {
        public Entity? Target;

        protected override void Switch(bool on, FtueStateType state) => Target?.SetActive(on);
    }
}
