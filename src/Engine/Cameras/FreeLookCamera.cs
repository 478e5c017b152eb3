using System.Numerics;

namespace Vorn.Engine;

/// <summary>One turnable axis: its value, and what a device adds to it in this frame.</summary>
public sealed class CameraAxis(float value)
{
    public float Value { get; set; } = value;
    public float Input { get; set; }
}

/// <summary>Brings an axis back by itself once nobody has touched it for a while.</summary>
public sealed class CameraRecentering
{
    private float _waited;

    public bool IsEnabled { get; set; }
    public float WaitTime { get; set; }
    public float Time { get; set; } = 0.7f;

    /// <summary>Starts the wait anew.</summary>
    public void Cancel() => _waited = 0;

    /// <summary>The share of the remaining way to go in this frame.</summary>
    internal float Advance(float seconds, bool isTouched)
    {
        _waited = isTouched ? 0 : _waited + seconds;
        // Nine tenths of the way within the time.
        return IsEnabled && _waited >= WaitTime ? 1 - MathF.Exp(-2.3f * seconds / MathF.Max(Time, 0.001f)) : 0;
    }
}

[AuthoredRecord]
public struct CameraOrbit
{
    public float Height;
    public float Radius;
}

/// <summary>Circles its target on three orbits, turned by the player, and keeps out of walls.</summary>
public sealed class FreeLookCamera : VirtualCamera
{
    private const float ThickestPost = 0.7f;

    private static readonly RayHit[] Walls = new RayHit[8];

    /// <summary>Degrees for each unit of input.</summary>
    [Authored] public float HeadingSpeed { get; set; } = 150;
    [Authored] public float HeightSpeed { get; set; } = 1;

    /// <summary>Bottom, middle and top orbit.</summary>
    [Authored]
    public List<CameraOrbit> Orbits { get; set; } =
        [new() { Height = 0.6f, Radius = 3.6f }, new() { Height = 2.6f, Radius = 5.2f }, new() { Height = 5.4f, Radius = 3.8f }];

    /// <summary>Above the followed point: what the camera looks at.</summary>
    [Authored] public float LookHeight { get; set; } = 0.9f;

    /// <summary>Layers that keep the camera from seeing its target.</summary>
    [Authored] public LayerMask WallLayers { get; set; } = LayerMask.All;
    [Authored] public float WallRadius { get; set; } = 0.22f;

    /// <summary>Seconds to give back most of the distance that a wall took.</summary>
    [Authored] public float WallRelease { get; set; } = 0.35f;

    /// <summary>Metres around its target in which leaves make way.</summary>
    [Authored] public float ClearView { get; set; } = 2.2f;

    private float _distanceShare = 1;

    /// <summary>Absolute, in degrees about world up; 0 looks along +z.</summary>
    public CameraAxis Heading { get; } = new(0);

    /// <summary>0 on the bottom orbit, 1 on the top one.</summary>
    public CameraAxis Height { get; } = new(0.5f);
    public CameraRecentering HeadingRecentering { get; } = new();
    public CameraRecentering HeightRecentering { get; } = new();

    /// <summary>Metres by which the picture shakes.</summary>
    public float NoiseAmplitude { get; set; }
    [Authored] public float NoiseFrequency { get; set; } = 14;

    /// <summary>The next frame cuts to where the axes point.</summary>
    public void ForgetPreviousState()
    {
        _distanceShare = 1;
        HasForgotten = true;
    }

    internal bool HasForgotten { get; set; }

    internal override CameraPose Compose(float seconds)
    {
        Heading.Value += Heading.Input * HeadingSpeed;
        Height.Value = Math.Clamp(Height.Value + Height.Input * HeightSpeed, 0, 1);
        if (!Life.Alive(Follow))
            return new(Transform.Position, Transform.Rotation, FieldOfView);

        var isTouched = Heading.Input != 0 || Height.Input != 0;
        var behind = MathF.Atan2(Follow.Forward.X, Follow.Forward.Z) * 180 / MathF.PI;
        Heading.Value += Angles.Between(Heading.Value, behind) * HeadingRecentering.Advance(seconds, isTouched);
        Height.Value += (0.5f - Height.Value) * HeightRecentering.Advance(seconds, isTouched);

        var orbit = OrbitAt(Height.Value);
        var target = Follow.Position + FollowOffset + new Vector3(0, LookHeight, 0);
        var back = Vector3.Transform(-Vector3.UnitZ, Angles.ToRotation(0, Heading.Value, 0));
        var way = back * orbit.Radius + new Vector3(0, orbit.Height - LookHeight, 0);
        var share = KeepOutOfWalls(target, way, seconds);
        // From close by, a look over the head would lose the one it follows.
        target.Y -= LookHeight * 0.3f * (1 - share);
        var position = target + way * share;
        Transform.Place(position + Noise(), Angles.Facing(target - position, Vector3.UnitY));
        return new(Transform.Position, Transform.Rotation, FieldOfView);
    }

    private CameraOrbit OrbitAt(float height)
    {
        var (low, middle, high) = (Orbits[0], Orbits[1], Orbits[2]);
        // A soft curve through the three.
        return new() { Height = Curve(low.Height, middle.Height, high.Height), Radius = Curve(low.Radius, middle.Radius, high.Radius) };

        float Curve(float a, float b, float c)
        {
            var bend = 2 * b - (a + c) / 2;
            return float.Lerp(float.Lerp(a, bend, height), float.Lerp(bend, c, height), height);
        }
    }

    /// <summary>Comes in at once, goes out softly.</summary>
    private float KeepOutOfWalls(Vector3 target, Vector3 way, float seconds)
    {
        var length = way.Length();
        var free = 1f;
        var count = Physics.SphereAll(target, WallRadius, way / length, Walls, length, WallLayers);
        for (var i = 0; i < count; i++)
            if (Walls[i].Body is null or { IsKinematic: true } && Walls[i].Distance > 0 && !IsPost(Walls[i].Collider))
                free = MathF.Min(free, MathF.Max(Walls[i].Distance, 0.5f) / length);
        _distanceShare = free < _distanceShare ? free : float.Lerp(_distanceShare, free, 1 - MathF.Exp(-2.3f * seconds / MathF.Max(WallRelease, 0.001f)));
        return _distanceShare;
    }

    /// <summary>A lamp or a trunk is past in a moment; jumping in front of it would disturb more than it does.</summary>
    private static bool IsPost(Collider collider) => collider.Bounds.Size is { X: < ThickestPost, Z: < ThickestPost };

    private Vector3 Noise()
    {
        if (NoiseAmplitude <= 0)
            return Vector3.Zero;
        var time = (float)(Time.Now % 1000) * NoiseFrequency;
        return NoiseAmplitude * 0.05f * new Vector3(MathF.Sin(time * 1.1f) + MathF.Sin(time * 2.3f), MathF.Sin(time * 1.7f + 1) + MathF.Sin(time * 2.9f), MathF.Sin(time * 1.3f + 2));
    }
}
