namespace Vorn.Project.Platforms;

/// <summary>Turns about its up axis by the clock of the physics, so that all of one speed stay in step.</summary>
public sealed class RotatingPlatform : Component, IMovable
{
    [Authored] private Body _rigidbody = null!;

    /// <summary>Degrees a second.</summary>
    [Authored] private float _rotationSpeed;
    [Authored] private bool _rotatingActive = true;

    private Quaternion _startRotation;

    public Body Rigidbody => _rigidbody;
    public Vector3 Position => _rigidbody.Position;
    public Vector3 Velocity => _rigidbody.Velocity;
    public Vector3 AngularVelocity => _rigidbody.AngularVelocity;
    public Quaternion Rotation => _rigidbody.Rotation;

    internal void SetUp(Body body, float speed) => (_rigidbody, _rotationSpeed) = (body, speed);

    public void SetRotatingState(bool active) => _rotatingActive = active;

    public Quaternion CalculatePlatformRotation(float degrees) => _startRotation * Angles.ToRotation(0, degrees % 360, 0);

    public Vector3 GetVelocity() => default;

    public Vector3 GetPointVelocity(Vector3 point) => _rotatingActive
        ? Vector3.Cross(MovingPlatform.Spin(RotationNow() * Quaternion.Inverse(Rotation)), point - _rigidbody.WorldCenterOfMass)
        : default;

    protected override void OnCreated()
    {
        (_rigidbody.IsKinematic, _rigidbody.Interpolates) = (true, true);
        _startRotation = Transform.Rotation;
    }

    protected override void OnStep()
    {
        if (_rotatingActive)
            _rigidbody.TurnTo(RotationNow());
    }

    private Quaternion RotationNow() => CalculatePlatformRotation((float)(_rotationSpeed * Time.Now % 360));
}
