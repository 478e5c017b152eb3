using System.Numerics;

namespace Vorn.Engine;

/// <summary>The few things that games ask of vectors and turns all day, with one idea of what counts as nothing.</summary>
public static class Vectors
{
    /// <summary>The direction alone; zero for a vector too short to have one.</summary>
    public static Vector3 Unit(this Vector3 vector)
    {
        var length = vector.Length();
        return length > 1e-5f ? vector / length : Vector3.Zero;
    }

    /// <summary>Without its height.</summary>
    public static Vector3 Flat(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>What is left of a vector along a plane.</summary>
    public static Vector3 AlongPlane(this Vector3 vector, Vector3 normal)
    {
        var square = normal.LengthSquared();
        return square < 1e-12f ? vector : vector - normal * (Vector3.Dot(vector, normal) / square);
    }

    /// <summary>What is left of a vector along a line.</summary>
    public static Vector3 AlongLine(this Vector3 vector, Vector3 line)
    {
        var square = line.LengthSquared();
        return square < 1e-12f ? Vector3.Zero : line * (Vector3.Dot(vector, line) / square);
    }

    /// <summary>Straight towards a target without passing it.</summary>
    public static Vector3 Towards(this Vector3 from, Vector3 target, float step)
    {
        var way = target - from;
        var length = way.Length();
        return length <= step || length < 1e-9f ? target : from + way * (step / length);
    }

    /// <summary>In degrees, 0 to 180; 0 when one of them has no direction.</summary>
    public static float AngleTo(this Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * 180 / MathF.PI;
    }

    /// <summary>Turns towards a target by at most so many degrees.</summary>
    public static Quaternion Towards(this Quaternion from, Quaternion target, float degrees)
    {
        var angle = from.AngleTo(target);
        return angle == 0 ? target : Quaternion.Slerp(from, target, MathF.Min(1, degrees / angle));
    }

    public static float AngleTo(this Quaternion a, Quaternion b)
    {
        var alike = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return alike > 0.999999f ? 0 : MathF.Acos(alike) * 2 * 180 / MathF.PI;
    }
}
