namespace Vorn.Project.Pawn;

/// <summary>Who runs straight at a lamp post or a neighbour passes beside it, as everybody does without a thought.</summary>
internal static class PawnSidestep
{
    /// <summary>Metres across. Anything wider is a wall, and stops whoever runs into it.</summary>
    private const float ThickestPost = 0.7f;

    private const float HipHeight = 0.75f, HipWidth = 0.25f;

    /// <summary>The way that the pawn takes when it wants to go this way.</summary>
    public static Vector3 AroundPosts(Body pawn, PawnMotorConfig config, Vector3 direction)
    {
        var way = direction.Flat();
        var hips = pawn.Position + new Vector3(0, HipHeight, 0);
        if (!IsInTheWay(way, out var hit))
            return direction;
        if (!IsPost(hit))
        {
            // Who runs along a house leans against it, and meets the flower pots beside its doors.
            way = way.AlongPlane(hit.Normal.Flat().Unit());
            if (way.Length() < direction.Length() / 2 || !IsInTheWay(way, out hit) || !IsPost(hit))
                return direction;
        }
        var (post, size) = (hit.Collider.Bounds, hit.Collider.Bounds.Size);
        var towards = (post.Center - hips).Flat();
        var distance = towards.Length();
        var angle = MathF.Asin(Math.Clamp((MathF.Max(size.X, size.Z) / 2 + config.PostBerth) / distance, 0, 1)) * 180 / MathF.PI;
        // The side it leans to already; the other one where a wall stands there.
        var side = Vector3.Cross(towards, way).Y >= 0 ? 1 : -1;
        for (var i = 0; i < 2; i++, side = -side)
        {
            var around = Vector3.Transform(towards / distance, Angles.ToRotation(0, side * angle, 0));
            if (!Physics.Sphere(hips, HipWidth, around, out _, distance, LayerMask.Default))
                return around * way.Length() + new Vector3(0, direction.Y, 0);
        }
        return direction;

        bool IsInTheWay(Vector3 way, out RayHit hit) =>
            Physics.Sphere(hips, HipWidth, way, out hit, 0.2f + pawn.Velocity.Flat().Length() * config.PostForesight, LayerMask.Default);
    }

    private static bool IsPost(in RayHit hit) =>
        hit.Body is null or { IsKinematic: true } && hit.Collider.Bounds.Size is { X: < ThickestPost, Z: < ThickestPost };
}
