using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// One shape of a model. It has one of the forms Box, Cylinder, Capsule, Ball, Lathe, Extrude, Star, FlatStar, Beam and Cord, a colour and a place.
/// </summary>
[AuthoredRecord]
public sealed class ModelShape
{
    /// <summary>Wider edges than this are worth more than one strip.</summary>
    private const float RoundBevel = 0.045f;

    /// <summary>Width, height and depth around the middle.</summary>
    public Vector3? Box;
    /// <summary>Radius and height, standing on its base; a third number narrows or widens the top.</summary>
    public float[]? Cylinder;
    /// <summary>Radius and height, standing; the ends are round.</summary>
    public Vector2? Capsule;
    /// <summary>Radius on each axis around the middle.</summary>
    public Vector3? Ball;
    /// <summary>Radius and height of each point of the profile, from bottom to top.</summary>
    public Vector2[]? Lathe;
    /// <summary>A convex outline, as thick as <see cref="Depth"/>.</summary>
    public Vector2[]? Extrude;
    /// <summary>From one point to another, as thick as <see cref="Depth"/>.</summary>
    public Vector3[]? Beam;
    /// <summary>Bends softly from point to point, round and as thick as <see cref="Depth"/>.</summary>
    public Vector3[]? Cord;
    /// <summary>A star with five points, by its radius.</summary>
    public float? Star;
    /// <summary>Its two faces alone, for what is small and many: the radius, and how far each lies from the middle.</summary>
    public Vector2? FlatStar;

    public Color Color = Color.White;
    /// <summary>Colour of the upper side of a ball, for leaves and fruit.</summary>
    public Color? Top;
    public float Bevel = 0.03f;
    public float Depth = 0.2f;
    /// <summary>Share of light of its own; by night only, unless <see cref="ByDay"/> is set.</summary>
    public float Glow;
    public bool ByDay;
    public int Sides = 16;

    public Vector3 At;
    /// <summary>Pitch, yaw and roll.</summary>
    public Vector3 Turn;
    /// <summary>Squeezes or stretches the form before it is turned.</summary>
    public Vector3 Scale = Vector3.One;

    /// <summary>Further copies, each moved and turned once more.</summary>
    public int Repeat;
    public Vector3 Step;
    public Vector3 StepTurn;
    /// <summary>A second one on the other side of x.</summary>
    public bool Mirror;

    /// <summary>What it looks like in the forms that a <see cref="FigureMesh"/> names.</summary>
    public Dictionary<string, ModelForm>? Forms;

    internal ModelShape In(string? form)
    {
        if (form == null || Forms?.GetValueOrDefault(form) is not { } other)
            return this;
        var shape = (ModelShape)MemberwiseClone();
        (shape.At, shape.Turn, shape.Scale, shape.Cord) = (other.At ?? At, other.Turn ?? Turn, other.Scale ?? Scale, other.Cord ?? Cord);
        return shape;
    }

    internal void Write(MeshBuilder mesh)
    {
        for (var i = 0; i <= Repeat; i++)
        {
            WritePlaced(mesh, i);
            if (!Mirror)
                continue;
            using (mesh.At(Matrix4x4.CreateScale(-1, 1, 1)))
                WritePlaced(mesh, i);
        }
    }

    private void WritePlaced(MeshBuilder mesh, int copy)
    {
        var turn = Turn + StepTurn * copy;
        using (mesh.At(At + Step * copy, turn.X, turn.Y, turn.Z))
            WriteScaled(mesh);
    }

    private void WriteScaled(MeshBuilder mesh)
    {
        using (mesh.At(Matrix4x4.CreateScale(Scale)))
            WriteForm(mesh);
    }

    private void WriteForm(MeshBuilder mesh)
    {
        var paint = new MeshPaint(Color, Glow, ByDay);
        mesh.Paint = paint;
        if (Box is { } box)
            mesh.Box(default, box, Bevel, Bevel >= RoundBevel ? 2 : 0);
        if (Cylinder is [var radius, var height, ..])
            mesh.Cylinder(radius, Cylinder.Length > 2 ? Cylinder[2] : radius, 0, height, MathF.Min(Bevel, height / 3), Sides);
        if (Capsule is { } capsule)
            mesh.Capsule(capsule.X, capsule.X, 0, capsule.Y, Sides, Sides / 4 + 1);
        if (Ball is { } ball)
            mesh.Blob(default, ball, 0, paint, paint with { Color = Top ?? Color }, 1, DetailOf(ball));
        if (Lathe != null)
            mesh.Lathe(Lathe, Sides);
        if (Extrude != null)
            mesh.Extrude(Extrude, -Depth / 2, Depth / 2, Bevel);
        if (Star is { } star)
            mesh.Star(star, MathF.Min(Depth, star * 0.32f));
        if (FlatStar is { } faces)
            mesh.FlatStar(faces.X, faces.Y);
        for (var i = 1; i < Beam?.Length; i++)
            mesh.Beam(Beam[i - 1], Beam[i], Depth, paint);
        if (Cord != null)
            mesh.Cord(Cord, Depth / 2, Sides);
    }

    /// <summary>Nobody sees whether a freckle is round.</summary>
    private static int DetailOf(Vector3 radius) => MathF.Max(radius.X, MathF.Max(radius.Y, radius.Z)) switch { < 0.011f => -1, < 0.032f => 0, < 0.09f => 1, _ => 2 };
}

/// <summary>What is different about a shape in another form; all else stays.</summary>
[AuthoredRecord]
public sealed class ModelForm
{
    public Vector3? At;
    public Vector3? Turn;
    public Vector3? Scale;
    /// <summary>As many points as the cord has.</summary>
    public Vector3[]? Cord;
}
