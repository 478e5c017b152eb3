/*
 * Copies a camera's place, axes and combined matrix once, so that later movement of the camera
 * does not change them.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>A camera as it stood when its frame began.</summary>
internal readonly struct View
{
    public View(Camera camera)
    {
        Camera = camera;
        Eye = camera.Transform.Position;
        (Right, Up, Forward) = (camera.Transform.Right, camera.Transform.Up, camera.Transform.Forward);
        // View comes first because System.Numerics multiplies row vectors from the left.
        ViewProjection = camera.ViewMatrix * camera.ProjectionMatrix;
        Frustum = new(ViewProjection);
    }

    public Camera Camera { get; }
    public Vector3 Eye { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public Vector3 Forward { get; }
    public Matrix4x4 ViewProjection { get; }
    public Frustum Frustum { get; }
}
