namespace Vorn.Project.Platforms;

/// <summary>Makes a thing stand up again, or topple.</summary>
public sealed class CenterOfMass : Component
{
    [Authored] private Vector3 _centerOfMass;
    [Authored] private Body? _rigidbody;

    protected override void OnCreated() => (_rigidbody ?? Get<Body>()!).CenterOfMass = _centerOfMass;
}
