namespace Vorn.Project.LookAtSpotLight;

/// <summary>Knows the surface that stops a light.</summary>
public sealed class BeamOcclusion : Component
{
    [Authored] private Light _light = null!;
    [Authored] private LayerMask _blockers = LayerMask.Default;

    /// <summary>Looks back at the light; without a normal while nothing is in the way.</summary>
    public Plane PlaneWS { get; private set; }

    protected override void OnFrame() =>
        PlaneWS = Physics.Ray(_light.Position, _light.Transform.Forward, out var hit, _light.Range, _blockers)
            ? new(hit.Normal, -Vector3.Dot(hit.Normal, hit.Point)) : default;
}
