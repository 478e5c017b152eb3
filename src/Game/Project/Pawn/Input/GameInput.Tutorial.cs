using Vorn.Project.Storage;

namespace Vorn.Project.Pawn;

/// <summary>What the child has not learnt yet stays switched off while a step of the tutorial teaches something else.</summary>
public sealed partial class GameInput
{
    [Authored] private FtueId? _ftueStart;
    [Authored] private FtueId? _ftueMoveId;
    [Authored] private FtueId? _ftueCameraId;
    [Authored] private FtueId? _ftueVehicleId;
    [Authored] private FtueStateCallback _ftueStateCallback = new();

    private FtueId? _taughtStep;
    private DisabledInput _notLearntYet;

    /// <summary>The tutorial hands out the first vehicle.</summary>
    public bool HasUnlockedVehicle => _ftueVehicleId == null || _ftueVehicleId.State != FtueStateType.None;

    /// <summary>A lesson comes first: what would refuse a press doesn't ask for one.</summary>
    public bool HoldsBackUse => (_notLearntYet & _disabledInput & DisabledInput.Interact) != 0;

    /// <summary>Back from the child's room or a popup a lesson goes on as it was left.</summary>
    public void ReturnToLesson(string source) => SetDisabledInputState(_notLearntYet, source);

    /// <summary>The way to the room stays open: sound and the way out are there.</summary>
    public void HoldForLesson(DisabledInput disabled, string source)
    {
        _notLearntYet = disabled & DisabledInput.AllButToggleMainMenu;
        SetDisabledInputState(_notLearntYet, source);
    }

    private void HookUpTutorial()
    {
        Teach(_ftueCameraId, DisabledInput.AllButCameraPan, "Cam ftue");
        Teach(_ftueMoveId, DisabledInput.AllButMovementAndCameraPanAndJump, "Move ftue");
        Teach(_ftueStart, DisabledInput.All, "Start ftue");
        Teach(_ftueVehicleId, DisabledInput.AllButCameraPanAndSwitchTransitMode, "vehicle ftue");
    }

    private void Teach(FtueId? step, DisabledInput disabled, string source)
    {
        if (_ftueStateCallback.GetId(step) is not { } state)
            return;
        state.OnStateChanged.Add(isOn =>
        {
            // Steps report often, and in any order. One that isn't taught must not end another, or free the player below a popup.
            if (!isOn && _taughtStep != step)
                return;
            _taughtStep = isOn ? step : null;
            HoldForLesson(isOn ? disabled : DisabledInput.None, source);
        });
    }
}
