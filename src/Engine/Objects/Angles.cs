using System.Numerics;

namespace Vorn.Engine;

/// <summary>Turns as angles in degrees: yaw about +y, then pitch about +x (positive looks down), then roll about +z.</summary>
public static class Angles
{
    private const float Degrees = 180 / MathF.PI;

    public static Quaternion ToRotation(Vector3 degrees) => ToRotation(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion ToRotation(float pitch, float yaw, float roll) =>
        Quaternion.CreateFromYawPitchRoll(yaw / Degrees, pitch / Degrees, roll / Degrees);

    /// <summary>Pitch, yaw and roll, each from 0 to 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, q);
        var sine = Math.Clamp(-forward.Y, -1f, 1f);
        var pitch = MathF.Asin(sine) * Degrees;
        float yaw, roll;
        if (MathF.Abs(sine) > 0.99999f)
        {
            // Looking straight up or down: the roll is part of the yaw.
            var right = Vector3.Transform(Vector3.UnitX, q);
            yaw = MathF.Atan2(-right.Z, right.X) * Degrees;
            roll = 0;
        }
        else
        {
            yaw = MathF.Atan2(forward.X, forward.Z) * Degrees;
            roll = MathF.Atan2(Vector3.Transform(Vector3.UnitX, q).Y, Vector3.Transform(Vector3.UnitY, q).Y) * Degrees;
        }
        return new(Positive(pitch), Positive(yaw), Positive(roll));
    }

    public static Quaternion Facing(Vector3 forward, Vector3 up)
    {
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up, forward);
        right = right.LengthSquared() < 1e-8f ? Vector3.Normalize(Vector3.Cross(MathF.Abs(forward.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, forward)) : Vector3.Normalize(right);
        up = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>The signed way from one angle to another, -180 to 180.</summary>
    public static float Between(float from, float to)
    {
        var way = (to - from) % 360;
        return way > 180 ? way - 360 : way < -180 ? way + 360 : way;
    }

    private static float Positive(float degrees)
    {
        degrees %= 360;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
