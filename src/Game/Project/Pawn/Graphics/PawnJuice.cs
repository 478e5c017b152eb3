using Vorn.Project.Storage;

namespace Vorn.Project.Pawn;

/// <summary>The child hops for joy when it gets its first wheels.</summary>
public sealed class PawnJuice : Component
{
    [Authored] private PawnMotor _pawnMotor = null!;
    [Authored] private FtueId? _ftueVehicleUnlock;
    [Authored] private FtueStateCallback _ftueStateCallback = new();

    protected override void OnCreated()
    {
        _ftueStateCallback.GetId(_ftueVehicleUnlock)?.OnFtueStateTypeChanged.Add(Celebrate);
        _ftueStateCallback.Initialize();
    }

    protected override void OnEnabled() => _ftueStateCallback.Enable();

    protected override void OnDisabled() => _ftueStateCallback.Disable();

    private void Celebrate(FtueStateType state)
    {
        // Before play begins the step only reports what was long ago.
        if (!_pawnMotor.CurrentMoveInput.InControl || !Alive(_pawnMotor.Graphics))
            return;
        _pawnMotor.Jump();
        _pawnMotor.Graphics.PawnGraphicsVfx.PlayCelebrationVFX();
    }
}
