using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Shakes the camera, the less the farther away the pawn is.</summary>
public sealed class TriggerCameraShake : TriggerReceiverBase
{
    [Authored] private float _shakeAmount = 3;
    [Authored] private float _shakeTime = 0.3f;
    [Authored] private float _falloffDistance = 15;

    private PawnMotor? _motor;

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if (!signal.Value || CameraShake.Instance is not { } shake)
            return;
        if (!Alive(_motor))
            _motor = FindFirst<PawnMotor>();
        if (_motor == null)
            return;
        var distance = Vector3.Distance(_motor.Transform.Position, Transform.Position);
        shake.BeginCameraShake(_shakeAmount * (1 - Math.Clamp(distance / _falloffDistance, 0, 1)));
        shake.SetEndCameraShakeTime(_shakeTime);
    }
}
