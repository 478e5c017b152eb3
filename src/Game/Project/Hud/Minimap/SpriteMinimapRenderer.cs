using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>
/// Works out where the points of interest stand on the round map: the pawn in its middle, the camera's direction upwards,
/// what is too far away on its rim.
/// </summary>
public sealed class SpriteMinimapRenderer : Component
{
    /// <summary>Map units for one metre at zoom 1.</summary>
    [Authored] private float _minimapScale = 3;
    [Authored] private float _minimapWorldRadius = 50;
    [Authored] private float _clampRadius = 0.45f;
    [Authored] private float _edgeFadeDistance = 2;
    [Authored] private Sprite? _defaultSprite;
    [Authored] private float _pointOfInterestScaleDistance = 10;
    [Authored] private float _pointOfInterestMinScale = 0.5f;
    [Authored] private float _pointOfInterestScaleFactor = 32;
    [Authored] private float _pingScaleFactor = 0.2f;
    [Authored] private float _pingScaleSpeed = 1;
    [Authored] private float _defaultZoom = 3;
    [Authored] private float _zoomSpeedFactor = 15;

    /// <summary>So much nearer counts what is drawn already, and so much of it may be covered: otherwise signs would come and go as the child runs.</summary>
    private const float Hold = 0.15f;
    private const float SecondsToFade = 0.25f;

    private readonly List<MarkerInstanceData> _instanceData = new(200);
    private PawnMotor? _pawn;
    private float _currentZoom = 1;
    private float _targetZoom = 1;

    /// <param name="Distance">Metres from the pawn.</param>
    /// <param name="Heading">Cosine and sine of the marker's turn.</param>
    /// <param name="Place">Map units from the middle, up positive.</param>
    /// <param name="Size">Edge length in map units.</param>
    public readonly record struct MarkerInstanceData(PointOfInterest Point, float Distance, uint SortKey, Vector2 Heading, Vector2 Place, float Size, Sprite? Sprite)
    {
        /// <summary>The lowest takes its place on the rim first: what calls the child, by its order, then what is nearest.</summary>
        internal (int, float) Rank => (Point.Tracked ? -Point.SortOrder : 1, Distance * (1 - Hold * Point.Presence));
    }

    /// <summary>The lowest first.</summary>
    public IReadOnlyList<MarkerInstanceData> Markers => _instanceData;

    protected override void OnCreated() => GameEventChannel<RequestZoomEvent>.Instance.AddListener(OnRequestZoom);

    protected override void OnRemoved() => GameEventChannel<RequestZoomEvent>.Instance.RemoveListener(OnRequestZoom);

    protected override void OnLateFrame()
    {
        if (!Alive(_pawn))
            _pawn = FindFirst<PawnMotor>();
        if (Camera.Main is not { } camera || _pawn == null)
            return;
        _currentZoom += (_targetZoom - _currentZoom) * Math.Clamp(1 - MathF.Exp(-_zoomSpeedFactor * Time.Delta), 0, 1);
        _instanceData.Clear();
        var forward = Flat(camera.Transform.Forward);
        var points = PointOfInterest.ActiveList;
        for (var i = 0; i < points.Count; i++)
            if (Place(points[i], _pawn.Transform.Position, forward) is { Size: > 0 } marker)
                _instanceData.Add(marker);
            else
                points[i].Presence = 0;
        ThinOutRim();
        _instanceData.Sort(static (a, b) => a.SortKey.CompareTo(b.SortKey));
    }

    private void OnRequestZoom(RequestZoomEvent request)
    {
        _targetZoom = request.ResetZoom ? 1 : request.ZoomTargetOverride;
        if (_targetZoom <= 0)
            _targetZoom = _defaultZoom;
    }

    /// <summary>Much of what is far away lies in one direction: of signs that would cover each other on the rim only the first is drawn.</summary>
    private void ThinOutRim()
    {
        _instanceData.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        for (var i = 0; i < _instanceData.Count; i++)
        {
            var marker = _instanceData[i];
            var isFree = true;
            for (var j = 0; j < i && isFree; j++)
                isFree = !AreTooClose(_instanceData[j], marker);
            marker.Point.Presence = Math.Clamp(marker.Point.Presence + (isFree ? Time.Delta : -Time.Delta) / SecondsToFade, 0, 1);
            if (marker.Point.Presence > 0)
                _instanceData[i] = marker with { Size = marker.Size * marker.Point.Presence };
            else
                _instanceData.RemoveAt(i--);
        }
    }

    /// <summary>Within the map all signs stand where they belong, however close.</summary>
    private bool AreTooClose(in MarkerInstanceData first, in MarkerInstanceData second) =>
        MathF.Max(first.Distance, second.Distance) > _minimapWorldRadius / _currentZoom
        && Vector2.Distance(first.Place, second.Place) < _pointOfInterestScaleFactor * _pointOfInterestMinScale * (1 - Hold * second.Point.Presence);

    private MarkerInstanceData Place(PointOfInterest point, Vector3 pawn, Vector2 forward)
    {
        var offset = point.Transform.Position - pawn;
        // The camera's direction is up on the map, its right hand is right.
        var place = new Vector2(offset.X * forward.Y - offset.Z * forward.X, offset.X * forward.X + offset.Z * forward.Y);
        var distance = place.Length();
        var radius = _minimapWorldRadius / _currentZoom;
        if (distance > radius)
            place *= radius / distance;
        return new(point, distance, SortKeyOf(point), HeadingOf(point, forward), place * (_minimapScale * _currentZoom),
            ScaleOf(point, distance, radius) * point.ScaleFactor * _pointOfInterestScaleFactor,
            (point.Tracked ? point.SpriteTracked : point.Sprite) ?? _defaultSprite);
    }

    private float ScaleOf(PointOfInterest point, float distance, float radius)
    {
        var (least, growing) = point is { FadesOutOnEdge: true, Tracked: false }
            ? (0, _clampRadius + _edgeFadeDistance)
            : (_pointOfInterestMinScale, _pointOfInterestScaleDistance);
        var scale = MathF.Max(least, Math.Clamp((radius - distance) / growing, 0, 1));
        if (point.Tracked)
            return scale * (1 + _pingScaleFactor * MathF.Sin((float)(Time.Now * _pingScaleSpeed % 2) * MathF.PI));
        if (point.FarFadeDistance > 0)
            scale = MathF.Min(scale, 1 - Math.Clamp((distance - point.FarFadeDistance) / _edgeFadeDistance, 0, 1));
        return scale;
    }

    private static Vector2 HeadingOf(PointOfInterest point, Vector2 forward)
    {
        if (!point.UseWorldSpaceRotation)
            return Vector2.UnitX;
        var own = Flat(point.Transform.Forward);
        return new(Vector2.Dot(own, forward), own.Y * forward.X - own.X * forward.Y);
    }

    // The object's number settles who lies above among equals, always the same way.
    private static uint SortKeyOf(PointOfInterest point) =>
        (uint)Math.Clamp(point.SortOrder, 0, 255) << 24 | (point.Tracked ? 1u << 23 : 0) | (uint)point.InstanceId & 0x7ffff;

    private static Vector2 Flat(Vector3 direction)
    {
        var flat = new Vector2(direction.X, direction.Z);
        var length = flat.Length();
        return length > 1e-5f ? flat / length : default;
    }
}
