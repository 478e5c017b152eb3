using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>A shape of the physics library that knows its collider.</summary>
internal interface IPart
{
    Collider Owner { get; }
}

/// <summary>A rounded or boxy shape at its place inside the body; for a trigger, at its place in the world.</summary>
internal sealed class ConvexPart(Collider owner, RigidBodyShape shape) : TransformedShape(shape, JVector.Zero, JMatrix.Identity), IPart
{
    public Collider Owner { get; } = owner;

    /// <summary>Place relative to the pivot of the entity or body it belongs to.</summary>
    public Vector3 Home { get; set; }
    public Quaternion HomeRotation { get; set; } = Quaternion.Identity;

    public void Place(Vector3 position, Quaternion rotation)
    {
        Translation = position;
        Transformation = JMatrix.CreateFromQuaternion(rotation);
    }

    // The inherited test is general: slower by far, and now and then it hits at an endless distance.
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var turn = Transformation;
        var hit = OriginalShape.LocalRayCast(JVector.TransposedTransform(origin - Translation, turn), JVector.TransposedTransform(direction, turn), out normal, out lambda);
        normal = JVector.Transform(normal, turn);
        return hit;
    }
}

/// <summary>A box of the level on a body of its own, plain so that <see cref="SeamFilter"/> can smooth its edges.</summary>
internal sealed class LevelBox(Collider owner, Vector3 size) : BoxShape(size), IPart
{
    public Collider Owner { get; } = owner;
}

/// <summary>One triangle of a mesh. Only its front can be hit: there the corners run counter-clockwise.</summary>
internal sealed class TrianglePart(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IPart
{
    public Collider Owner { get; } = owner;

    // Unlike the inherited test this one counts the edges in, or rays fall through between two triangles.
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        (normal, lambda) = (default, 0);
        var corners = Mesh.Indices[Index];
        Vector3 a = Mesh.Vertices[corners.IndexA], ray = direction, from = (Vector3)origin - a;
        var ab = (Vector3)Mesh.Vertices[corners.IndexB] - a;
        var ac = (Vector3)Mesh.Vertices[corners.IndexC] - a;
        var across = Vector3.Cross(ab, ac);
        var towards = -Vector3.Dot(ray, across);
        if (!(towards > 0))
            return false;
        var side = Vector3.Cross(from, ray);
        float u = Vector3.Dot(ac, side), v = -Vector3.Dot(ab, side), way = Vector3.Dot(from, across), edge = 1e-5f * towards;
        if (u < -edge || v < -edge || u + v > towards + edge || way < 0)
            return false;
        lambda = way / towards;
        normal = corners.Normal;
        return true;
    }
}

internal static class PartExtensions
{
    public static bool Overlaps<T>(this RigidBodyShape part, in T shape, Quaternion rotation, Vector3 position) where T : struct, ISupportMappable
    {
        var (partRotation, partPosition) = part.Pose();
        return NarrowPhase.Overlap(shape, part, (JQuaternion)rotation, partRotation, (JVector)position, partPosition);
    }

    public static bool Overlaps(this RigidBodyShape part, RigidBodyShape other)
    {
        var (partRotation, partPosition) = part.Pose();
        var (otherRotation, otherPosition) = other.Pose();
        return NarrowPhase.Overlap(other, part, otherRotation, partRotation, otherPosition, partPosition);
    }

    private static (JQuaternion, JVector) Pose(this RigidBodyShape part) =>
        part.RigidBody is { } body ? (body.Orientation, body.Position) : (JQuaternion.Identity, JVector.Zero);
}
