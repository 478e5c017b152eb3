namespace Vorn.Project;

/// <summary>Finds what can be seen and felt. Lists belong to the caller, who clears them.</summary>
public static class Perception
{
    private const float Near = 0.2f;

    // Each question is answered before the next one.
    private static Collider[] Found => GameLoop.Current.Get<Answers>().Found;
    private static RayHit[] Hits => GameLoop.Current.Get<Answers>().Hits;

    /// <summary>Adds whoever stands in a cone of view, each nearer than the one before.</summary>
    /// <param name="fov">In degrees.</param>
    /// <param name="farPlaneOverride">Where the view ends before its range does.</param>
    public static void AddTargetsInFrustum<T>(float fov, float viewRange, Vector3 viewDir, Vector3 origin, Plane? farPlaneOverride, LayerMask detectionLayerMask, List<T> targets)
        where T : class, IVisualTarget
    {
        var count = Physics.InSphere(origin, viewRange, Found, detectionLayerMask);
        if (count == 0)
            return;
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Angles.Facing(viewDir, Vector3.UnitY)) * Matrix4x4.CreateTranslation(origin), out var view);
        var frustum = new Frustum(view * Frustum.Perspective(fov, 1, Near, viewRange));
        if (farPlaneOverride is { } end)
            frustum = frustum.EndingAt(end);
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < count; i++)
            if (Found[i].Entity.GetInParents<T>() is { IsActive: true } target && frustum.Sees(Found[i].Bounds)
                && Vector3.DistanceSquared(origin, target.WorldPosition) is var distance && distance < nearest)
            {
                nearest = distance;
                targets.Add(target);
            }
    }

    public static void AddTargetsInProximity<T>(float radius, Vector3 origin, LayerMask detectionLayerMask, List<T> targets) where T : class, IVisualTarget
    {
        var count = Physics.InSphere(origin, radius, Found, detectionLayerMask);
        for (var i = 0; i < count; i++)
            if (Found[i].Entity.GetInParents<T>() is { IsActive: true } target)
                targets.Add(target);
    }

    /// <summary>Nothing but the target itself lies between the two places, as far as the view reaches.</summary>
    public static bool HasLineOfSight<T>(T target, Vector3 viewPosition, Vector3 targetPosition, float range, LayerMask obstacleLayerMask) where T : class, IVisualTarget
    {
        var way = targetPosition - viewPosition;
        var count = Physics.RayAll(viewPosition, way, Hits, MathF.Min(range, way.Length()), obstacleLayerMask);
        for (var i = 0; i < count; i++)
            if (Hits[i].Entity.GetInParents<T>() != target)
                return false;
        return true;
    }

    private sealed class Answers
    {
        public Collider[] Found { get; } = new Collider[10];
        public RayHit[] Hits { get; } = new RayHit[10];
    }
}
