/*
 * Translates a step's state into on, off or no change, and hands the first two to Switch, which
 * subclasses fill in. With the default settings the answer is on only while the step is Initiated.
 */
using Vorn.Project.Storage;
using static Vorn.Project.FtueStateCallback;

namespace Vorn.Project;

/// <summary>Whether something is on or off in each state of a step.</summary>
[AuthoredRecord]
public abstract class StateByFtueState : IFtueEventHandler
{
    public FtueId FtueId = null!;
    public EnabledStateToSet StateToSetWhenFtueNone = EnabledStateToSet.Disabled;
    public EnabledStateToSet StateToSetToWhenFtueInitiated = EnabledStateToSet.Enabled;
    public EnabledStateToSet StateToSetToWhenFtueCompleted = EnabledStateToSet.Disabled;

    FtueId IFtueEventHandler.FtueId => FtueId;

    public void SetFtueState(FtueStateType state)
    {
        var wanted = state switch
        {
            FtueStateType.None => StateToSetWhenFtueNone,
            FtueStateType.Initiated => StateToSetToWhenFtueInitiated,
            FtueStateType.Completed => StateToSetToWhenFtueCompleted,
            _ => EnabledStateToSet.DontSetState,
        };
        // DontSetState skips Switch, so the earlier answer stands: something switched on at
        // Initiated stays on if Completed is set to DontSetState.
        if (wanted != EnabledStateToSet.DontSetState)
            Switch(wanted == EnabledStateToSet.Enabled, state);
    }

    protected abstract void Switch(bool on, FtueStateType state);
}
