/*
 * Turns the authored settings of box, sphere and capsule colliders into physics shapes. Setters
 * hand each new value to Change, and Build later works out one shape from the settings and the
 * given scale. Lengths that must not vanish are held to at least 1e-3.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Vorn.Engine;

public sealed class BoxCollider : Collider
{
    private Vector3 _size = Vector3.One;

    [Authored]
    public Vector3 Size
    {
        get => _size;
        set => Change(ref _size, value);
    }

    internal override RigidBodyShape[] Build(Vector3 scale)
    {
        // Abs lets a mirrored scale still give a positive size. A solid box without a body becomes
        // a LevelBox, the only kind whose inner edges SeamFilter looks for.
        var size = Vector3.Max(Vector3.Abs(Size * scale), new(1e-3f));
        return !IsTrigger && Body == null
            ? [new LevelBox(this, size)]
            : [new ConvexPart(this, new BoxShape(size)) { Home = Center * scale }];
    }
}

public sealed class SphereCollider : Collider
{
    private float _radius = 0.5f;

    [Authored]
    public float Radius
    {
        get => _radius;
        set => Change(ref _radius, value);
    }

    internal override RigidBodyShape[] Build(Vector3 scale) =>
        [new ConvexPart(this, new SphereShape(MathF.Max(Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)), 1e-3f))) { Home = Center * scale }];
}

public sealed class CapsuleCollider : Collider
{
    private float _radius = 0.5f;
    private float _height = 2;
    private Vector3 _axis = Vector3.UnitY;

    [Authored]
    public float Radius
    {
        get => _radius;
        set => Change(ref _radius, value);
    }

    /// <summary>From end to end, caps included.</summary>
    [Authored]
    public float Height
    {
        get => _height;
        set => Change(ref _height, value);
    }

    [Authored]
    public Vector3 Axis
    {
        get => _axis;
        set => Change(ref _axis, value);
    }

    internal override RigidBodyShape[] Build(Vector3 scale)
    {
        var along = MathF.Abs(Vector3.Dot(scale, Vector3.Abs(Axis)));
        // The axis's own scale is weighted out here. With axis Y and scale (2, 3, 1), along is 3
        // and across 2; the default radius becomes 1 and the height 6, leaving 4 between the caps.
        // A height below two radii leaves 0, a ball.
        var across = MathF.Max(scale.X * (1 - MathF.Abs(Axis.X)), MathF.Max(scale.Y * (1 - MathF.Abs(Axis.Y)), scale.Z * (1 - MathF.Abs(Axis.Z))));
        var radius = MathF.Max(Radius * across, 1e-3f);
        return
        [
            new ConvexPart(this, new CapsuleShape(radius, MathF.Max(Height * along - 2 * radius, 0)))
            {
                Home = Center * scale,
                HomeRotation = Axis == Vector3.UnitY ? Quaternion.Identity : (Quaternion)Jitter2.LinearMath.JQuaternion.CreateFromToRotation(Jitter2.LinearMath.JVector.UnitY, Vector3.Normalize(Axis)),
            },
        ];
    }
}
