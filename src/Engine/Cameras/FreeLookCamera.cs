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

/// <summary>
/// Circles its target on three orbits, turned by the player, and keeps out of walls. Under a bridge it stoops. Where a wall leaves no
/// room behind the figure it rises over the head and looks the way the figure does.
/// </summary>
public sealed class FreeLookCamera : VirtualCamera
{
    private const float ThickestPost = 0.7f;

    /// <summary>Metres behind the figure: with less it is all over the picture, with more it stands well in it.</summary>
    private const float Tight = 1.2f, Roomy = 2.6f;

    private const float EyeLevel = 0.75f;

    /// <summary>Metres above the head where the way is seen and the cap is not.</summary>
    private const float OverHead = 0.6f;

    /// <summary>Degrees downwards from up there, whatever the orbit says.</summary>
    private const float LeastPitch = 6, MostPitch = 22;

    /// <summary>Metres from the figure at which it is gone, and whole.</summary>
    private const float Gone = 0.95f, Whole = 1.6f;

    /// <summary>Seconds to rise or to stoop most of the way.</summary>
    private const float Rise = 0.2f;

    /// <summary>Seconds in which a ceiling is seen coming.</summary>
    private const float Foresight = 0.25f;

    /// <summary>Metres that stooping must win.</summary>
    private const float WorthStooping = 0.8f;

    /// <summary>Metres a second downwards from which one looks where a fall will end, and at which one does so fully: no jump comes there.</summary>
    private const float FirstFall = 8, FullFall = 12;

    /// <summary>Share of the way to the top orbit, and seconds to get most of it.</summary>
    private const float FallView = 0.35f, FallTime = 0.5f;

    /// <summary>Metres above the figure's eyes, under a ceiling.</summary>
    private const float Stooped = 0.1f;

    private readonly RayHit[] _walls = new RayHit[8];

    /// <summary>Degrees for each unit of input.</summary>
    [Authored] public float HeadingSpeed { get; set; } = 150;
    [Authored] public float HeightSpeed { get; set; } = 1;

    /// <summary>Bottom, middle and top orbit.</summary>
    [Authored]
    public List<CameraOrbit> Orbits { get; set; } =
        [new() { Height = 0.6f, Radius = 3.6f }, new() { Height = 2.6f, Radius = 5.2f }, new() { Height = 5.4f, Radius = 3.8f }];

    /// <summary>Above the followed point: what the camera looks at.</summary>
    [Authored] public float LookHeight { get; set; } = 0.9f;

    /// <summary>From the feet of the figure, which is what <see cref="VirtualCamera.LookAt"/> names, to the top of its hat.</summary>
    [Authored] public float FigureHeight { get; set; } = 1.95f;

    /// <summary>Layers that keep the camera from seeing its target.</summary>
    [Authored] public LayerMask WallLayers { get; set; } = LayerMask.All;
    [Authored] public float WallRadius { get; set; } = 0.22f;

    /// <summary>Seconds to give back most of the distance that a wall took.</summary>
    [Authored] public float WallRelease { get; set; } = 0.35f;

    /// <summary>Metres around its target in which leaves make way.</summary>
    [Authored] public float ClearView { get; set; } = 2.2f;

    private float _distance = float.PositiveInfinity;
    private float _tightness;
    private float _stoop;
    private float _fall;
    private Vector3 _feet;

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
        (_distance, _tightness) = (float.PositiveInfinity, 0);
        HasForgotten = true;
    }

    internal bool HasForgotten { get; set; }

    /// <summary>How much of the figure is to be seen from where the camera stands.</summary>
    internal float FigureOpacity { get; private set; } = 1;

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

        var feet = Figure.Position;
        var speed = HasForgotten || seconds <= 0 ? default : (feet - _feet) / seconds;
        _feet = feet;
        var fall = Math.Clamp((-speed.Y - FirstFall) / (FullFall - FirstFall), 0, 1);
        _fall = HasForgotten ? fall : float.Lerp(_fall, fall, 1 - MathF.Exp(-2.3f * seconds / FallTime));
        var orbit = OrbitAt(MathF.Min(1, Height.Value + _fall * FallView));
        var back = Vector3.Transform(-Vector3.UnitZ, Angles.ToRotation(0, Heading.Value, 0));
        var way = back * orbit.Radius + new Vector3(0, orbit.Height - LookHeight, 0);
        var target = Follow.Position + FollowOffset + new Vector3(0, LookHeight, 0);
        var stoop = Stoop(feet, target, way, speed * Foresight);
        _stoop = HasForgotten ? stoop : float.Lerp(_stoop, stoop, 1 - MathF.Exp(-2.3f * seconds / Rise));
        target = Vector3.Lerp(target, EyesAbove(feet), _stoop);
        way = Vector3.Lerp(way, Low(way), _stoop);
        var position = StandBehind(feet, target, way, seconds);
        var look = Angles.Facing(-way, Vector3.UnitY);
        if (_tightness > 0)
        {
            var pitch = MathF.Asin(Math.Clamp(way.Y / way.Length(), -1, 1)) * 180 / MathF.PI;
            look = Quaternion.Slerp(look, Angles.ToRotation(Math.Clamp(pitch, LeastPitch, MostPitch), Heading.Value, 0), _tightness);
        }
        Transform.Place(position + Noise(), look);
        return new(Transform.Position, Transform.Rotation, FieldOfView);
    }

    /// <summary>Itself, where the followed point is steadier than it.</summary>
    internal Transform Figure => Life.Alive(LookAt) ? LookAt : Follow!;

    private Vector3 EyesAbove(Vector3 feet) => feet + new Vector3(0, FigureHeight * EyeLevel, 0);

    private static Vector3 Low(Vector3 way) => way with { Y = MathF.Min(way.Y, Stooped) };

    /// <summary>0 upright, 1 as low as it goes: where a ceiling hides the figure from above, but not from behind.</summary>
    /// <param name="soon">Where it will be in a moment, from here.</param>
    private float Stoop(Vector3 feet, Vector3 target, Vector3 way, Vector3 soon)
    {
        return IsWorthIt(default) || IsWorthIt(soon) ? 1 : 0;

        bool IsWorthIt(Vector3 on) => Room(feet + on, target + on, way) is var room && room < way.Length() - WorthStooping
            && Room(feet + on, EyesAbove(feet) + on, Low(way)) > room + WorthStooping;
    }

    /// <summary>Metres behind the figure from where all of it is seen: over a fence one would see the way, but no more than its hat.</summary>
    private float Room(Vector3 feet, Vector3 target, Vector3 way)
    {
        var eyes = EyesAbove(feet);
        return MathF.Min(Free(target, way), Free(eyes, target + way - eyes));
    }

    private Vector3 StandBehind(Vector3 feet, Vector3 target, Vector3 way, float seconds)
    {
        var middle = feet + new Vector3(0, FigureHeight / 2, 0);
        var length = way.Length();
        // The followed point may lag behind a jump, and lie in the ledge that the figure has jumped onto.
        target = Towards(middle, target);
        var free = Room(feet, target, way);
        var tightness = 1 - Math.Clamp((free - Tight) / (Roomy - Tight), 0, 1);
        _tightness = HasForgotten ? tightness : float.Lerp(_tightness, tightness, 1 - MathF.Exp(-2.3f * seconds / Rise));
        if (_tightness < 0.001f)
            _tightness = 0;
        else
            target = Towards(middle, Vector3.Lerp(target, feet + new Vector3(0, FigureHeight + OverHead, 0), _tightness));
        var position = target + way * (Approach(MathF.Min(free, Free(target, way)), length, seconds) / length);

        var nearest = feet with { Y = Math.Clamp(position.Y, feet.Y, feet.Y + FigureHeight) };
        FigureOpacity = _tightness > 0 ? Math.Clamp((Vector3.Distance(position, nearest) - Gone) / (Whole - Gone), 0, 1) : 1;
        return position;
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

    /// <summary>As far that way as no wall stands between.</summary>
    private Vector3 Towards(Vector3 from, Vector3 to)
    {
        var way = to - from;
        return way.Length() < 0.01f ? to : from + way * (Free(from, way) / way.Length());
    }

    /// <summary>Metres of the way until the camera would touch a wall.</summary>
    private float Free(Vector3 from, Vector3 way)
    {
        var free = way.Length();
        var count = Physics.SphereAll(from, WallRadius, way / free, _walls, free, WallLayers);
        for (var i = 0; i < count; i++)
            if (_walls[i].Body is null or { IsKinematic: true } && _walls[i].Distance > 0 && !IsPost(_walls[i].Collider))
                free = MathF.Min(free, _walls[i].Distance);
        return free;
    }

    /// <summary>Comes in at once, goes out softly.</summary>
    private float Approach(float free, float length, float seconds)
    {
        _distance = MathF.Min(_distance, length);
        return _distance = free < _distance ? free : float.Lerp(_distance, free, 1 - MathF.Exp(-2.3f * seconds / MathF.Max(WallRelease, 0.001f)));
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
