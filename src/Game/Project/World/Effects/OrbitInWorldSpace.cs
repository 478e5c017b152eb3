namespace Vorn.Project;

/// <summary>Turns about an axis of the world, whatever it hangs on.</summary>
public sealed class OrbitInWorldSpace : Component
{
    [Authored] private Vector3 _axis = Vector3.UnitY;
    [Authored] private float _angularSpeedInDegrees = 180;

    private float _angle;

    protected override void OnLateFrame()
    {
        _angle = (_angle + _angularSpeedInDegrees * Time.Delta) % 360;
        Transform.Rotation = Quaternion.CreateFromAxisAngle(_axis.Unit(), _angle * MathF.PI / 180);
    }
}
