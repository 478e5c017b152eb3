using System.Numerics;

namespace Vorn.Engine;

/// <summary>A box along the world's axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing; the first point that is included defines it.</summary>
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public static Bounds Around(Vector3 center, Vector3 size) => new(center - size / 2, center + size / 2);

    public bool Contains(Vector3 point) => ClosestPoint(point) == point;

    /// <summary>Touching counts.</summary>
    public bool Overlaps(Bounds other) =>
        Min.X <= other.Max.X && Min.Y <= other.Max.Y && Min.Z <= other.Max.Z
        && Max.X >= other.Min.X && Max.Y >= other.Min.Y && Max.Z >= other.Min.Z;

    public Vector3 ClosestPoint(Vector3 point) => Vector3.Clamp(point, Min, Max);

    public Bounds Including(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    /// <summary>The box along the axes around this one after a move.</summary>
    public Bounds Moved(in Matrix4x4 move)
    {
        var center = Vector3.Transform(Center, move);
        var half = Size / 2;
        var reach = Vector3.Abs(new Vector3(move.M11, move.M12, move.M13)) * half.X
            + Vector3.Abs(new Vector3(move.M21, move.M22, move.M23)) * half.Y
            + Vector3.Abs(new Vector3(move.M31, move.M32, move.M33)) * half.Z;
        return new(center - reach, center + reach);
    }

    /// <summary>How far along a ray the box is entered, or infinity; a ray that starts inside does not hit.</summary>
    internal float Enter(Vector3 origin, Vector3 oneOverDirection)
    {
        var a = (Min - origin) * oneOverDirection;
        var b = (Max - origin) * oneOverDirection;
        var low = Vector3.Min(a, b);
        var high = Vector3.Max(a, b);
        var enter = MathF.Max(low.X, MathF.Max(low.Y, low.Z));
        var leave = MathF.Min(high.X, MathF.Min(high.Y, high.Z));
        return leave >= enter && enter > 0 ? enter : float.PositiveInfinity;
    }
}
