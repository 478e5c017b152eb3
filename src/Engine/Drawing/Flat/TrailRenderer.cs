/*
 * Remembers where the entity was and draws a band through those places. OnLateFrame drops places
 * older than Length and records a new one after enough movement. Write strings them together from
 * the oldest to the newest and ends at the entity itself.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>A band that shows where the entity has been in the last moments.</summary>
public sealed class TrailRenderer : FlatRenderer
{
    private readonly Queue<(Vector3 Place, double Time)> _points = new();
    /// <summary>
    /// The newest recorded place, which counts only while _points holds something.
    /// </summary>
    private Vector3 _last;

    /// <summary>Seconds until the end of the band has caught up.</summary>
    [Authored] public float Length { get; set; } = 0.5f;

    /// <summary>Metres, over the band from the entity to its end.</summary>
    [Authored] public Curve Width { get; set; } = Curve.Linear((0, 0.3f), (1, 0));
    [Authored] public float WidthFactor { get; set; } = 1;
    [Authored] public ColorGradient Color { get; set; } = new((0, Engine.Color.White), (1, Engine.Color.White.WithAlpha(0)));
    [Authored] public float Glow { get; set; } = 1;
    [Authored] public float LeastDistance { get; set; } = 0.1f;

    /// <summary>Off, the band runs out.</summary>
    [Authored] public bool Emitting { get; set; } = true;

    public override Bounds Bounds
    {
        get
        {
            var box = new Bounds(Transform.Position, Transform.Position);
            foreach (var (place, _) in _points)
                box = box.Including(place);
            return box;
        }
    }

    /// <summary>
    /// Called after a jump, it keeps the band from stretching across from the old place.
    /// </summary>
    public void Clear() => _points.Clear();

    protected internal override void OnLateFrame()
    {
        // Places are queued in order of time, so the first one young enough ends the search.
        while (_points.TryPeek(out var oldest) && Time.Now - oldest.Time > Length)
            _points.Dequeue();
        var here = Transform.Position;
        // Squares are compared to spare a root. An empty queue takes a place even when the entity
        // stands still.
        if (!Emitting || (_points.Count > 0 && Vector3.DistanceSquared(here, _last) < LeastDistance * LeastDistance))
            return;
        _points.Enqueue((here, Time.Now));
        _last = here;
    }

    internal override void Write(FlatBatch batch, in View view)
    {
        if (_points.Count == 0 || Length <= 0)
            return;
        var ribbon = new Ribbon(batch, view, Transform.Position, Order);
        // Age is 0 at the entity and 1 at the end: with a Length of 0.5, a place 0.25 s old gets
        // 0.5.
        foreach (var (place, time) in _points)
            Add(ref ribbon, place, (float)((Time.Now - time) / Length));
        // Closes the gap between the last recorded place and the entity, which may be up to
        // LeastDistance wide.
        if (Emitting)
            Add(ref ribbon, Transform.Position, 0);

        void Add(ref Ribbon ribbon, Vector3 place, float age) =>
            ribbon.Add(place, Width.Evaluate(age) * WidthFactor, batch.Lit(Color.Evaluate(age), Glow).PackedPremultiplied);
    }
}
