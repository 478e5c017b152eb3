using System.Numerics;

namespace Vorn.Engine;

/// <summary>One living particle. Its place is in the entity's own space, unless the system leaves them in the world.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    /// <summary>Seconds left; below 0 it is gone before the next drawing.</summary>
    public float Remaining;
    public float Lifetime;
    public float Size;
    /// <summary>In degrees, and degrees a second.</summary>
    public float Turn, Spin;
    public Color Color;

    public readonly float Age => Lifetime <= 0 ? 1 : Math.Clamp(1 - Remaining / Lifetime, 0, 1);
}

public enum ParticleShape
{
    /// <summary>Out of a disc around the entity, along its +y axis, spread by the angle.</summary>
    Cone,
    /// <summary>From the middle of a ball in all directions.</summary>
    Ball,
    /// <summary>Anywhere in a box, along +y.</summary>
    Box,
}

public enum ParticlePicture { Dot, Glow, Star, Ring, Puff, Spark, Square }
