using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>
/// Drops contacts with inner edges of the level, so that whoever slides over two neighbouring triangles or boxes
/// does not trip at the seam, and contacts that could only push bodies where they may not go.
/// </summary>
internal sealed class SeamFilter(DynamicTree tree) : INarrowPhaseFilter
{
    private const float Near = 0.005f;
    private const float Beyond = 0.02f;
    private const float LeastRoom = 0.02f;

    private readonly TriangleEdgeCollisionFilter _triangles = new();

    public bool Filter(RigidBodyShape a, RigidBodyShape b, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        if (!_triangles.Filter(a, b, ref pointA, ref pointB, ref normal, ref penetration) || !KeepToFreeWays(a.RigidBody, b.RigidBody, pointA, pointB, ref normal))
            return false;
        if (a is LevelBox boxA && b.RigidBody.MotionType == MotionType.Dynamic)
            return IsOuter(boxA, pointA, normal);
        if (b is LevelBox boxB && a.RigidBody.MotionType == MotionType.Dynamic)
            return IsOuter(boxB, pointB, -normal);
        return true;
    }

    /// <summary>
    /// The solver divides by how easily the two give way along the contact. Where an axis is frozen that is next to nothing,
    /// and the push next to endless: such a contact acts along the free axes alone, or not at all.
    /// </summary>
    private static bool KeepToFreeWays(RigidBody a, RigidBody b, in JVector pointA, in JVector pointB, ref JVector normal)
    {
        var free = Free(a) | Free(b);
        if ((free & MotionAxes.Linear) == MotionAxes.Linear)
            return true;
        var along = new JVector(Part(free, MotionAxes.LinearX, normal.X), Part(free, MotionAxes.LinearY, normal.Y), Part(free, MotionAxes.LinearZ, normal.Z));
        var room = along.LengthSquared();
        if (room + Turn(a, pointA, normal) + Turn(b, pointB, normal) < LeastRoom)
            return false;
        if ((free & MotionAxes.Angular) == 0)
            normal = along * (1 / MathF.Sqrt(room));
        return true;

        static MotionAxes Free(RigidBody body) => body.MotionType == MotionType.Dynamic ? body.AllowedMotion : MotionAxes.None;
        static float Part(MotionAxes free, MotionAxes axis, float way) => (free & axis) == 0 ? 0 : way;
        static float Turn(RigidBody body, in JVector point, in JVector normal)
        {
            var (free, lever) = (Free(body), JVector.Cross(point - body.Position, normal));
            return new JVector(Part(free, MotionAxes.AngularX, lever.X), Part(free, MotionAxes.AngularY, lever.Y), Part(free, MotionAxes.AngularZ, lever.Z)).LengthSquared();
        }
    }

    /// <summary>False for a contact on an edge or corner that another box of the level continues.</summary>
    private bool IsOuter(BoxShape box, JVector point, JVector normal)
    {
        var body = box.RigidBody;
        var local = JVector.ConjugatedTransform(point - body.Position, body.Orientation);
        var out_ = JVector.ConjugatedTransform(normal, body.Orientation);
        var half = 0.5f * box.Size;
        Span<int> faces = stackalloc int[3];
        var count = 0;
        for (var axis = 0; axis < 3; axis++)
            if (MathF.Abs(local[axis]) > half[axis] - Near && out_[axis] * local[axis] > 0 && MathF.Abs(out_[axis]) > 0.02f)
                faces[count++] = axis;
        if (count < 2)
            return true;

        for (var face = 0; face < count; face++)
        {
            var probe = local;
            for (var other = 0; other < count; other++)
            {
                var axis = faces[other];
                probe[axis] = MathF.Sign(local[axis]) * (other == face ? half[axis] + Beyond : half[axis] - Beyond);
            }
            if (IsInsideAnother(JVector.Transform(probe, body.Orientation) + body.Position, box))
                return false;
        }
        return true;
    }

    private bool IsInsideAnother(JVector point, RigidBodyShape self)
    {
        var search = new Search { Point = point, Self = self };
        tree.Query(ref search, new JBoundingBox(point, point));
        return search.Found;
    }

    private struct Search : ISink<IDynamicTreeProxy>
    {
        public JVector Point;
        public RigidBodyShape Self;
        public bool Found;

        public void Add(in IDynamicTreeProxy proxy)
        {
            if (Found || proxy == Self || proxy is not LevelBox box)
                return;
            var local = JVector.ConjugatedTransform(Point - box.RigidBody.Position, box.RigidBody.Orientation);
            var half = 0.5f * box.Size;
            Found = MathF.Abs(local.X) <= half.X && MathF.Abs(local.Y) <= half.Y && MathF.Abs(local.Z) <= half.Z;
        }
    }
}
