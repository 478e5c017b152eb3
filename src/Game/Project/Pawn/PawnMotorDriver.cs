namespace Vorn.Project.Pawn;

/// <summary>For test scenes: moves a pawn as if somebody held the stick.</summary>
[RunOrder(90)]
public sealed class PawnMotorDriver : Component
{
    private const float FullThrottle = 0.9f;

    /// <summary>Goes on the way it looked at first, whatever turns it.</summary>
    [Authored] private bool _lockDirection;
    [Authored] private float _inputStrength = 1;

    private PawnMotor _motor = null!;
    private Vector3 _lockedDirection;

    protected override void OnEnabled() => (_motor, _lockedDirection) = (Get<PawnMotor>()!, Transform.Forward);

    // Without control no place is remembered as safe.
    protected override void OnStep() => _motor.UpdateInput(new()
    {
        HasMoveInput = _inputStrength > 0,
        InputStrength01 = _inputStrength,
        WorldMoveDirection = _lockDirection ? _lockedDirection : Transform.Forward,
        IsMaxThrottle = _inputStrength > FullThrottle,
    });
}
