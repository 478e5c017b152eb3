/*
 * Draws the points as one band: Write moves each into the world, colours it by its place in the
 * list and hands it to a Ribbon, which joins it to the one before.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>A ribbon through points that always shows the camera its broad side.</summary>
public sealed class LineRenderer : FlatRenderer
{
    /// <summary>In the entity's own space, unless they are in the world's.</summary>
    [Authored] public List<Vector3> Points { get; set; } = [];
    [Authored] public bool InWorld { get; set; }
    [Authored] public float Width { get; set; } = 0.1f;
    [Authored] public ColorGradient Color { get; set; } = new();
    [Authored] public float Glow { get; set; } = 1;

    public override Bounds Bounds
    {
        get
        {
            // Write asks for the centre even when there are no points, so the entity's own place
            // stands in.
            if (Points.Count == 0)
                return new(Transform.Position, Transform.Position);
            var box = Bounds.Empty;
            foreach (var point in Points)
                box = box.Including(point);
            return InWorld ? box : box.Moved(Transform.ToWorldMatrix);
        }
    }

    internal override void Write(FlatBatch batch, in View view)
    {
        var place = InWorld ? Matrix4x4.Identity : Transform.ToWorldMatrix;
        var ribbon = new Ribbon(batch, view, Bounds.Center, Order);
        for (var i = 0; i < Points.Count; i++)
        {
            // Runs from 0 at the first point to 1 at the last, so three points get 0, 0.5 and 1; a
            // lone point takes 0 instead of dividing by zero.
            var color = Color.Evaluate(Points.Count < 2 ? 0 : i / (Points.Count - 1f));
            ribbon.Add(Vector3.Transform(Points[i], place), Width, batch.Lit(color, Glow).PackedPremultiplied);
        }
    }
}
