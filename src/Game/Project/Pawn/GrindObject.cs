/*
 * Finds the nearest point on a line of knots and offers the rail to a pawn that touches it.
 * Contacts and triggers, on entering and on staying, end in TryTriggerGrindOnObject, which picks
 * the composite parent if there is one, copies this piece's settings to it and passes it to the
 * pawn. The knots are gathered at the first use of Path and kept: a knot that moves still moves
 * the line, but a child added later is not part of it.
 */
namespace Vorn.Project.Pawn;

/// <summary>One rail or zipline: a line through its knots, which are its children or lie along its spline.</summary>
public sealed class GrindObject : SpawnPathProvider, IAutoRenamable, IAutoChildRenamable, IGrindObject, IContactHandler, ITriggerHandler
{
    /// <summary>Whoever is further away is not on the rail.</summary>
    public const float kGrindRadius = 0.375f;

    [Authored] private bool _loop;
    [Authored] private bool _isZipline;

    /// <summary>Knots for each metre of a spline.</summary>
    [Authored] private float _splineAccuracyRatio = 0.5f;
    [Authored] private bool _isMotorised;
    [Authored] private float _motorSpeed = 1;
    [Authored] private bool _applySpeedMultiplier;
    [Authored] private float _multiplierValue;
    [Authored] private string _layerNameIgnoredByVCamCollider = "IgnoredByVCamCollider";

    private List<Transform>? _path;

    public bool IsZipline => _isZipline;
    public IGrindObject? Parent { get; set; }
    /// <summary>
    /// These four stay at their defaults until Configure copies the authored fields into them,
    /// which a touch does before the pawn gets the rail.
    /// </summary>
    public bool ApplySpeedMultiplier { get; set; }
    public float SpeedMultiplier { get; set; }
    public bool IsMotorised { get; set; }
    public float MotorSpeed { get; set; }
    public List<Transform> Path => _path ??= ClonePath();

    public GrindResult GetGrindResult(Vector3 currentPosition, Vector3 direction) => Query(Path, _loop, currentPosition, direction);

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings) =>
        MathUtilities.EvaluateLinearPath(Path, settings.StartOffset, settings.MaxDistance, settings.Spacing, IsZipline);

    public string GetAutoRenamableName() => "GrindObject";

    public string GetAutoChildRenamableName(int childIndex) => $"Grindpoint_{childIndex:00}";

    /// <summary>For rails that are made from lists instead of by hand.</summary>
    /// <param name="motorSpeed">Above 0 the rail carries its rider.</param>
    internal void SetUp(bool isZipline, bool loop, float motorSpeed) =>
        (_isZipline, _loop, _isMotorised, _motorSpeed) = (isZipline, loop, motorSpeed > 0, motorSpeed);

    protected override void OnCreated()
    {
        // A negative index leaves the layer as it was.
        if (_isZipline && Layers.Find(_layerNameIgnoredByVCamCollider) is >= 0 and var layer)
            Entity.Layer = layer;
    }

    void IContactHandler.OnContactEnter(Contact contact) => TryTriggerGrindOnObject(contact.Other);

    void IContactHandler.OnContactStay(Contact contact) => TryTriggerGrindOnObject(contact.Other);

    void ITriggerHandler.OnTriggerEnter(Collider other) => TryTriggerGrindOnObject(other);

    void ITriggerHandler.OnTriggerStay(Collider other) => TryTriggerGrindOnObject(other);

    public void TryTriggerGrindOnObject(Collider other)
    {
        if (other.Entity.Get<PawnController>() is not { } pawn)
            return;
        // A piece of a composite is ridden as the whole, but with the settings of the piece that
        // was touched.
        var rail = Parent ?? this;
        Configure(rail);
        pawn.IntersectWithGrindObject(rail);
    }

    /// <summary>Hands the settings of this piece to the rail that will be ridden.</summary>
    internal void Configure(IGrindObject rail)
    {
        (rail.ApplySpeedMultiplier, rail.SpeedMultiplier) = (_applySpeedMultiplier, _multiplierValue);
        (rail.IsMotorised, rail.MotorSpeed) = (_isMotorised, _motorSpeed);
    }

    internal static GrindResult Query(List<Transform> path, bool loop, Vector3 position, Vector3 direction)
    {
        var (point, along, distance) = MathUtilities.ClosestPointOnLineSegments(path, position, loop);
        // The segment's own direction depends on the order of the knots, so it is flipped unless
        // it already agrees with the wanted one. A distance of exactly the radius still counts as
        // on the rail.
        return new(point, Vector3.Dot(along, direction) > 0 ? along : -along, distance > kGrindRadius);
    }

    private List<Transform> ClonePath()
    {
        if (Get<SplinePath>() is not { Knots.Count: > 0 } spline)
            return [.. Transform.Children];
        var holder = Transform.Find("Knot_Holder") ?? new Entity("Knot_Holder", Transform).Transform;
        // Knots that are already in the holder are used as they stand, even if the spline has
        // another shape or length by now.
        if (holder.Children.Count == 0)
        {
            // A spline of 9 m at 0.5 knots per metre gives 4.5, rounded up to 5 stretches and thus
            // 6 knots, at 0, 0.2 and so on to 1. With a length of 0 there is a single knot at the
            // start, and the division by zero is avoided.
            var count = (int)MathF.Ceiling(_splineAccuracyRatio * spline.Length);
            for (var i = 0; i <= count; i++)
                new Entity($"Knot_{i + 1}", holder).Transform.Position = spline.PointAt(count == 0 ? 0 : (float)i / count);
        }
        return [.. holder.Children];
    }
}
