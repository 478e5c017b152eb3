using System.Numerics;

namespace Vorn.Engine;

/// <summary>What a camera can see: six planes with their normals inwards, in the order left, right, bottom, top, near, far.</summary>
public readonly struct Frustum
{
    private readonly Plane _left, _right, _bottom, _top, _near, _far;

    /// <param name="m">View times projection.</param>
    public Frustum(in Matrix4x4 m)
    {
        _left = Side(m.M14 + m.M11, m.M24 + m.M21, m.M34 + m.M31, m.M44 + m.M41);
        _right = Side(m.M14 - m.M11, m.M24 - m.M21, m.M34 - m.M31, m.M44 - m.M41);
        _bottom = Side(m.M14 + m.M12, m.M24 + m.M22, m.M34 + m.M32, m.M44 + m.M42);
        _top = Side(m.M14 - m.M12, m.M24 - m.M22, m.M34 - m.M32, m.M44 - m.M42);
        _near = Side(m.M14 + m.M13, m.M24 + m.M23, m.M34 + m.M33, m.M44 + m.M43);
        _far = Side(m.M14 - m.M13, m.M24 - m.M23, m.M34 - m.M33, m.M44 - m.M43);
    }

    private Frustum(in Frustum other, Plane far)
    {
        (_left, _right, _bottom, _top, _near) = (other._left, other._right, other._bottom, other._top, other._near);
        _far = far;
    }

    /// <summary>The same view, ended by something else.</summary>
    public Frustum EndingAt(Plane far) => new(this, far);

    public Plane this[int side] => side switch { 0 => _left, 1 => _right, 2 => _bottom, 3 => _top, 4 => _near, _ => _far };

    /// <summary>False only when the box lies wholly outside one of the planes.</summary>
    public bool Sees(in Bounds box) =>
        IsInside(_left, box) && IsInside(_right, box) && IsInside(_bottom, box) && IsInside(_top, box) && IsInside(_near, box) && IsInside(_far, box);

    /// <summary>A view as a camera has it: depth grows away from the eye, near is -1 and far 1.</summary>
    public static Matrix4x4 Perspective(float degreesHigh, float aspect, float near, float far)
    {
        var zoom = 1 / MathF.Tan(degreesHigh * MathF.PI / 360);
        return new(zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
    }

    public static Matrix4x4 Parallel(float width, float height, float near, float far) =>
        new(2 / width, 0, 0, 0, 0, 2 / height, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1);

    private static Plane Side(float a, float b, float c, float d) => Plane.Normalize(new(a, b, c, d));

    private static bool IsInside(in Plane plane, in Bounds box)
    {
        var furthest = new Vector3(
            plane.Normal.X > 0 ? box.Max.X : box.Min.X,
            plane.Normal.Y > 0 ? box.Max.Y : box.Min.Y,
            plane.Normal.Z > 0 ? box.Max.Z : box.Min.Z);
        return Vector3.Dot(plane.Normal, furthest) + plane.D >= 0;
    }
}
