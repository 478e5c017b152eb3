/*
 * Runs a hinged door by its motor. A trigger signal notes which end the door is at, enables the
 * component and starts the motor, one way for true and the other for false. Each frame then
 * compares the door's angle with both ends, and when it has come to an end other than the noted
 * one, motor and component are switched off.
 */
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>Swings a door on its hinge open or shut, and lets it go once it is there.</summary>
[Needs(typeof(HingeJoint))]
public sealed class HingeDoorTriggerReceiver : TriggerReceiverBase
{
    public enum DoorConfiguration { None, Opened, Closed }

    private const float MotorForce = 100;

    /// <summary>Degrees a second.</summary>
    [Authored] private float _speed = 300;

    // Degrees around the ends that still count.
    [Authored] private float _openedAngleThreshold = 30;
    [Authored] private float _closedAngleThreshold = 30;
    [Authored] private DoorConfiguration _startConfiguration;

    private HingeJoint _hingeJoint = null!;

    /// <summary>
    /// Closed is tested first and wins where both ranges overlap. With ends at 0 and 90 and both
    /// thresholds 30, an angle of 25 is Closed, 45 is None and 65 is Opened.
    /// </summary>
    public DoorConfiguration Configuration =>
        MathF.Abs(_hingeJoint.Angle - _hingeJoint.Lowest) <= MathF.Abs(_closedAngleThreshold) ? DoorConfiguration.Closed
        : MathF.Abs(_hingeJoint.Angle - _hingeJoint.Highest) <= MathF.Abs(_openedAngleThreshold) ? DoorConfiguration.Opened : DoorConfiguration.None;

    protected override void OnCreated()
    {
        _hingeJoint = Get<HingeJoint>()!;
        base.OnCreated();
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        // Taken before the motor starts; otherwise OnFrame would take the end that the door is
        // just leaving for its goal and stop it at once.
        _startConfiguration = Configuration;
        Enabled = true;
        (_hingeJoint.MotorForce, _hingeJoint.MotorSpeed, _hingeJoint.HasMotor) = (MotorForce, signal.Value ? _speed : -_speed, true);
    }

    protected override void OnFrame()
    {
        if (Configuration == DoorConfiguration.None || Configuration == _startConfiguration)
            return;
        _hingeJoint.HasMotor = false;
        Enabled = false;
    }
}
