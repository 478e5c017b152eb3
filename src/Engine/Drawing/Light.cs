using System.Numerics;

namespace Vorn.Engine;

public enum LightKind
{
    /// <summary>Shines all around.</summary>
    Point,
    /// <summary>Shines along its +z axis.</summary>
    Spot,
    /// <summary>A street lamp: its light lies on the ground already, moving things take theirs from the nearest one.</summary>
    Baked,
}

/// <summary>A lamp. The sun belongs to the <see cref="Mood"/>.</summary>
public sealed class Light : Component
{
    [Authored] public LightKind Kind { get; set; }
    [Authored] public Color Color { get; set; } = new(1, 0.82f, 0.56f);
    [Authored] public float Intensity { get; set; } = 1;
    [Authored] public float Range { get; set; } = 10;
    /// <summary>The whole angle of a spot in degrees.</summary>
    [Authored] public float SpotAngle { get; set; } = 40;
    /// <summary>Without any layer it lights nothing.</summary>
    [Authored] public LayerMask Layers { get; set; } = LayerMask.All;
    /// <summary>Radius of the shine around the lamp at night; 0 for none.</summary>
    [Authored] public float Halo { get; set; }

    public Vector3 Position => Transform.Position;

    protected internal override void OnEnabled() => GameLoop.Current.Get<Stage>().Lights.Add(this);
    protected internal override void OnDisabled() => GameLoop.Current.Get<Stage>().Lights.Remove(this);
}
