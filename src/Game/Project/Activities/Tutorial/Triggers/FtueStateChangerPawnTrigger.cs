/*
 * Writes a configured state to a tutorial step when the pawn enters or leaves a volume. Both
 * events go to Change, which lets only the chosen kind through and then weighs the step's current
 * state against the two ignore flags.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Sets a step when the pawn comes or goes.</summary>
public sealed class FtueStateChangerPawnTrigger : Component
{
    public enum TriggerType { PawnEnter, PawnExit }

    [Authored] private PawnTrigger? _trigger;
    [Authored] private FtueId _ftueId = null!;
    [Authored] private FtueStateType _state = FtueStateType.Initiated;
    [Authored] private TriggerType _triggerType;
    [Authored] private bool _ignoreIfNotInitiated;
    [Authored] private bool _ignoreWhenCompleted = true;

    protected override void OnCreated()
    {
        var trigger = _trigger ?? Get<PawnTrigger>()!;
        trigger.OnPawnEnter += _ => Change(TriggerType.PawnEnter);
        trigger.OnPawnExit += _ => Change(TriggerType.PawnExit);
    }

    private void Change(TriggerType type)
    {
        var state = _ftueId.State;
        // _ignoreIfNotInitiated demands exactly Initiated, so with it set a completed step is
        // refused even when _ignoreWhenCompleted is off.
        if (type == _triggerType && !(_ignoreIfNotInitiated && state != FtueStateType.Initiated) && !(_ignoreWhenCompleted && state == FtueStateType.Completed))
            _ftueId.Set(_state);
    }
}
