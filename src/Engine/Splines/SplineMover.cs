using System.Numerics;

namespace Vorn.Engine;

/// <summary>Carries its entity along a path, again and again.</summary>
public sealed class SplineMover : Component
{
    [Authored] public SplinePath? Path { get; set; }

    /// <summary>Seconds for the whole path.</summary>
    [Authored] public float Duration { get; set; } = 10;

    /// <summary>Where on the path it begins, 0 to 1.</summary>
    [Authored] public float StartOffset { get; set; }
    [Authored] public bool IsPlaying { get; set; } = true;
    [Authored] public bool LooksAhead { get; set; } = true;

    public float Elapsed { get; private set; }

    /// <summary>Where it is on the path after so many seconds of play.</summary>
    public float FractionAt(float elapsed)
    {
        var fraction = elapsed / MathF.Max(Duration, 1e-3f) + StartOffset;
        return fraction - MathF.Floor(fraction);
    }

    public void Advance(float seconds)
    {
        if (!IsPlaying || !Life.Alive(Path))
            return;
        Elapsed += seconds;
        var fraction = FractionAt(Elapsed);
        Transform.Position = Path.PointAt(fraction);
        var direction = Path.DirectionAt(fraction);
        if (LooksAhead && direction != Vector3.Zero)
            Transform.Rotation = Angles.Facing(direction, Vector3.UnitY);
    }

    protected internal override void OnFrame() => Advance(Time.Delta);
}
