using System.Numerics;

namespace Vorn.Engine;

/// <summary>What drawing and baking ask of boxes.</summary>
internal static class BoundsMath
{
    /// <summary>Holds nothing; the first point that is included defines it.</summary>
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    /// <summary>The box along the axes around this one after a move.</summary>
    public static Bounds Moved(this in Bounds box, in Matrix4x4 move)
    {
        var center = Vector3.Transform(box.Center, move);
        var half = box.Size / 2;
        var reach = Vector3.Abs(new Vector3(move.M11, move.M12, move.M13)) * half.X
            + Vector3.Abs(new Vector3(move.M21, move.M22, move.M23)) * half.Y
            + Vector3.Abs(new Vector3(move.M31, move.M32, move.M33)) * half.Z;
        return new(center - reach, center + reach);
    }

    /// <summary>How far along a ray the box is entered, or infinity; a ray that starts inside does not hit.</summary>
    public static float Enter(this in Bounds box, Vector3 origin, Vector3 oneOverDirection)
    {
        var a = (box.Min - origin) * oneOverDirection;
        var b = (box.Max - origin) * oneOverDirection;
        var low = Vector3.Min(a, b);
        var high = Vector3.Max(a, b);
        var enter = MathF.Max(low.X, MathF.Max(low.Y, low.Z));
        var leave = MathF.Min(high.X, MathF.Min(high.Y, high.Z));
        return leave >= enter && enter > 0 ? enter : float.PositiveInfinity;
    }
}
