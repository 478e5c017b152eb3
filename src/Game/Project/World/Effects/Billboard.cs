namespace Vorn.Project;

/// <summary>Turns to the camera, or looks where it looks; some of its angles may stay as they were.</summary>
[RunOrder(950)]
public sealed class Billboard : Component
{
    public enum BillboardType { LookAtCamera, CameraForward }

    [Authored] private BillboardType _billboardType;
    [Authored] private bool _lockX;
    [Authored] private bool _lockY;
    [Authored] private bool _lockZ;

    private Vector3 _originalRotation;

    protected override void OnCreated() => _originalRotation = Transform.WorldAngles;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var way = _billboardType == BillboardType.CameraForward ? camera.Transform.Forward : camera.Transform.Position - Transform.Position;
        if (way.LengthSquared() < 1e-10f)
            return;
        var angles = Angles.FromRotation(Angles.Facing(way, Vector3.UnitY));
        Transform.WorldAngles = new(_lockX ? _originalRotation.X : angles.X, _lockY ? _originalRotation.Y : angles.Y, _lockZ ? _originalRotation.Z : angles.Z);
    }
}
