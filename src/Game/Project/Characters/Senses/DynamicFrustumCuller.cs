namespace Vorn.Project;

/// <summary>Knows which moving things the camera sees. It looks twice a second: who needs to know it at once asks a renderer.</summary>
public sealed class DynamicFrustumCuller : Component
{
    private const float Pause = 0.5f;

    private readonly ItemList<DynamicFrustrumCullingData> _dynamic = new();
    private float _fixedDurationUpdateTimer;

    public static void Register(DynamicFrustrumCullingData data) => SystemHost.GetOrMake<DynamicFrustumCuller>()._dynamic.Add(data);

    public static void Unregister(DynamicFrustrumCullingData data) => GameLoop.Current.Find<DynamicFrustumCuller>()?._dynamic.Remove(data);

    protected override void OnLateFrame()
    {
        _fixedDurationUpdateTimer += Time.UnscaledDelta;
        if (_fixedDurationUpdateTimer <= Pause)
            return;
        _fixedDurationUpdateTimer = 0;
        // Each area brings its own.
        if (Camera.Main is not { } camera)
            return;
        var frustum = camera.Frustum;
        _dynamic.Walk(data => data.Look(frustum));
    }

    /// <summary>A ball around something that moves.</summary>
    /// <param name="onStateChanged">Hears true when it leaves the picture, and false when it comes into it.</param>
    public sealed class DynamicFrustrumCullingData(Func<Vector3> getPosition, float radius, Vector3 offset = default, Action<bool>? onStateChanged = null)
    {
        public Vector3 Position => getPosition() + offset;
        public Bounds GetBounds => new(Position - new Vector3(radius), Position + new Vector3(radius));
        public bool IsVisible { get; private set; }

        /// <summary>Was seen, and is not any more.</summary>
        public bool IsCulled { get; private set; }

        internal void Look(in Frustum frustum)
        {
            var wasVisible = IsVisible;
            IsVisible = frustum.Sees(GetBounds);
            if (IsVisible == wasVisible)
                return;
            IsCulled = wasVisible;
            onStateChanged?.Invoke(IsCulled);
        }
    }
}
