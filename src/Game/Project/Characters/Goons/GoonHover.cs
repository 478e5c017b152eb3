namespace Vorn.Project;

/// <summary>A spring that carries a body over the ground while it is thrown or charges.</summary>
[Needs(typeof(Body))]
public sealed class GoonHover : Component
{
    /// <summary>The ray begins so far above the feet.</summary>
    [Authored] private float _raycastOffset = 1;
    [Authored] private float _dampFactor = 1;
    [Authored] private float _dampFrequency = 15;

    /// <summary>From where the ray begins down to the ground.</summary>
    [Authored] private float _hoverHeight = 1.5f;
    [Authored] private float _maxDistance = 2;
    [Authored] private LayerMask _layerMask;

    private Body _rigidbody = null!;

    protected override void OnCreated() => _rigidbody = Get<Body>()!;

    public bool GroundCast(out RayHit hit)
    {
        var up = Vector3.Transform(Vector3.UnitY, _rigidbody.Rotation);
        return Physics.Ray(_rigidbody.Position + up * _raycastOffset, -up, out hit, _maxDistance, _layerMask);
    }

    public void ApplyHoverForce(RayHit hit)
    {
        var down = -Vector3.UnitY;
        var speed = Vector3.Dot(down, _rigidbody.Velocity) - (hit.Body == null ? 0 : Vector3.Dot(down, hit.Body.Velocity));
        var (strength, damping) = (_dampFrequency * _dampFrequency * _rigidbody.Mass, 2 * _rigidbody.Mass * _dampFrequency * _dampFactor);
        var force = down * ((hit.Distance - _hoverHeight) * strength - speed * damping) - Physics.Gravity * _rigidbody.Mass;
        _rigidbody.Push(force, ForceKind.Force);
        if (hit.Body is { IsKinematic: false } floor)
            floor.PushAt(-force, hit.Point, ForceKind.Force);
    }
}
