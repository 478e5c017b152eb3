/*
 * Translates the states of tutorial steps into on or off for the component that holds it. The
 * owner gets an entry by GetId, subscribes to its OnStateChanged and then calls Enable; in this
 * order, because registering can answer at once with the present state. Disable ends the news.
 * Each entry is itself the handler that FtueSystem calls.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Lets the component that holds it follow steps of the tutorial: designers say in which states of a step its answer is on.</summary>
[AuthoredRecord]
public sealed class FtueStateCallback
{
    public enum EnabledStateToSet { DontSetState, Enabled, Disabled }

    public List<FtueState> TargetStateByFtueState = [];

    /// <summary>None for a step that designers left out.</summary>
    public FtueState? GetId(FtueId? id) => TargetStateByFtueState.Find(state => state.FtueId == id);

    public void Enable() => TargetStateByFtueState.ForEach(FtueSystem.Instance.RegisterCompletedHandler);

    public void Disable() => TargetStateByFtueState.ForEach(FtueSystem.Instance.UnregisterCompletedHandler);

    [AuthoredRecord]
    public sealed class FtueState : IFtueEventHandler
    {
        public FtueId FtueId = null!;
        public EnabledStateToSet StateToSetWhenFtueNone = EnabledStateToSet.Disabled;
        public EnabledStateToSet StateToSetToWhenFtueInitiated = EnabledStateToSet.Enabled;
        public EnabledStateToSet StateToSetToWhenFtueCompleted = EnabledStateToSet.Disabled;

        public event Action<bool>? OnStateChanged;

        FtueId IFtueEventHandler.FtueId => FtueId;

        public void SetFtueState(FtueStateType state)
        {
            var wanted = state switch
            {
                FtueStateType.None => StateToSetWhenFtueNone,
                FtueStateType.Initiated => StateToSetToWhenFtueInitiated,
                _ => StateToSetToWhenFtueCompleted,
            };
            // DontSetState raises nothing, so the listener stays as it was. With the defaults,
            // None gives false, Initiated true and Completed false.
            if (wanted != EnabledStateToSet.DontSetState)
                OnStateChanged?.Invoke(wanted == EnabledStateToSet.Enabled);
        }
    }
}
