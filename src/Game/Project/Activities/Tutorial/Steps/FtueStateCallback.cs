using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Lets the component that holds it follow steps of the tutorial: designers say in which states of a step its answer is on.</summary>
[AuthoredRecord]
public sealed class FtueStateCallback
{
    public enum EnabledStateToSet { DontSetState, Enabled, Disabled }

    /// <summary>When something that follows a step looks at its state.</summary>
    public enum Timing
    {
        Always = 0,
        CheckOnce = 1,

        /// <summary>The same as <see cref="Always"/>.</summary>
        OnFtueStateChange = 2,
    }

    public List<FtueState> TargetStateByFtueState = [];
    [Authored] private Timing _timing;

    public IReadOnlyList<FtueState> TargetStates => TargetStateByFtueState;

    /// <summary>None for a step that designers left out.</summary>
    public FtueState? GetId(FtueId? id) => GetIdRaw(id?.Id);

    /// <inheritdoc cref="GetId"/>
    public FtueState? GetIdRaw(string? id) => TargetStateByFtueState.Find(state => state.FtueId?.Id == id);

    /// <summary>Answers for the first time, before any step has reported.</summary>
    public void Initialize()
    {
        if (_timing == Timing.CheckOnce && !FtueSystem.Instance.HasBeenInitiated)
        {
            Log.Error($"FtueSystem hasn't been initialized yet, timing is set to {_timing}!");
            return;
        }
        foreach (var state in TargetStateByFtueState)
            state.SetFtueState(_timing == Timing.CheckOnce ? FtueSystem.Instance.GetFtueState(state.FtueId) : FtueStateType.None);
    }

    public void Enable()
    {
        if (_timing != Timing.CheckOnce)
            TargetStateByFtueState.ForEach(FtueSystem.Instance.RegisterCompletedHandler);
    }

    public void Disable()
    {
        if (_timing != Timing.CheckOnce)
            TargetStateByFtueState.ForEach(FtueSystem.Instance.UnregisterCompletedHandler);
    }

    [AuthoredRecord]
    public sealed class FtueState : StateByFtueState
    {
        public Hook<bool> OnStateChanged = new();
        public Hook<FtueStateType> OnFtueStateTypeChanged = new();

        protected override void Switch(bool on, FtueStateType state)
        {
            OnStateChanged.Raise(on);
            OnFtueStateTypeChanged.Raise(state);
        }
    }
}
