/*
 * Turns objects toward the main camera, and hands per-layer view distances to a camera. Enabled
 * components register with a system held by the game loop; in the camera phase it reads the
 * camera's position and up direction and passes both to each item's Turn. The distances take a
 * separate path: they are copied at start, and again when ApplyLayerCullDistances is called.
 */
namespace Vorn.Core;

/// <summary>Turns its object to the camera: signs, icons, flat characters.</summary>
[RunOrder(950)]
public sealed class LookAtMainCamera : Component
{
    [Authored] private bool _zIsForward = true;
    [Authored] private bool _useWorldUp;
    [Authored] private bool _lockYAxis;

    protected override void OnEnabled() => GameLoop.Current.Get<LookAtMainCameraSystem>().Register(this);
    protected override void OnDisabled() => GameLoop.Current.Get<LookAtMainCameraSystem>().Unregister(this);

    internal void Turn(Vector3 eye, Vector3 cameraUp)
    {
        var way = eye - Transform.Position;
        if (!_zIsForward)
            way = -way;
        if (_lockYAxis)
            way.Y = 0;
        var up = _useWorldUp ? Vector3.UnitY : cameraUp;
        // A cross product near zero means the camera is at the object or straight along up, which
        // leaves no usable facing. With up (0,1,0) and way (0,5,0) it is zero, so the rotation
        // becomes identity.
        Transform.Rotation = Vector3.Cross(way, up).LengthSquared() < 1e-10f ? Quaternion.Identity : Angles.Facing(way, up);
    }
}

/// <summary>Turns them all once the camera stands where it draws from.</summary>
internal sealed class LookAtMainCameraSystem
{
    private readonly ItemList<LookAtMainCamera> _items = new();

    public LookAtMainCameraSystem() => GameLoop.Current.Add(Phase.Cameras, Turn, order: 100);

    public void Register(LookAtMainCamera item) => _items.Add(item);
    public void Unregister(LookAtMainCamera item) => _items.Remove(item);

    private void Turn()
    {
        // Without a main camera the objects keep their last rotation.
        if (_items.Count == 0 || Camera.Main is not { } camera)
            return;
        var (eye, up) = (camera.Transform.Position, camera.Transform.Up);
        _items.Walk(item => item.Turn(eye, up));
    }
}

/// <summary>Gives a camera a distance for each layer beyond which it does not look.</summary>
[Needs(typeof(Camera))]
public sealed class LayerCullDistancesSetter : Component
{
    [Authored] private Camera? _camera;
    [Authored] private float[] _cullLayerDistances = new float[32];

    protected override void OnStarted() => ApplyLayerCullDistances();

    /// <summary>
    /// The authored camera wins over the one found by Get; CopyTo throws if the target is shorter
    /// than this array.
    /// </summary>
    public void ApplyLayerCullDistances() => _cullLayerDistances.CopyTo((_camera ?? Get<Camera>()!).LayerDistances, 0);
}
