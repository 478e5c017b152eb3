using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// Circles its target on three orbits, turned by the player. Under a bridge it stoops. Where a wall leaves no room behind the figure
/// it stands in the wall and looks through it: whoever plays must see the figure at all times.
/// </summary>
public sealed partial class FreeLookCamera : VirtualCamera
{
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

    /// <summary>Metres from where the figure is seen whole, and the floor behind its heels is just out of the picture: no wall brings the camera nearer.</summary>
    [Authored] public float Nearest { get; set; } = 4.5f;

    /// <summary>Seconds to stoop most of the way.</summary>
    [Authored] public float StoopTime { get; set; } = 0.2f;

    /// <summary>Metres a second downwards from which one looks where a fall will end, and at which one does so fully: no jump comes there.</summary>
    [Authored] public Vector2 FallSpeeds { get; set; } = new(8, 12);

    /// <summary>Share of the way to the top orbit in such a fall, and seconds to get most of it.</summary>
    [Authored] public float FallView { get; set; } = 0.35f;
    [Authored] public float FallTime { get; set; } = 0.5f;

    /// <summary>Metres around its target in which leaves make way.</summary>
    [Authored] public float ClearView { get; set; } = 2.2f;

    private float _fall;
    private Vector3 _feet;

    /// <summary>Absolute, in degrees about world up; 0 looks along +z.</summary>
    public CameraAxis Heading { get; } = new(0);

    /// <summary>0 on the bottom orbit, 1 on the top one.</summary>
    public CameraAxis Height { get; } = new(0.5f);
    public CameraRecentering HeadingRecentering { get; } = new();
    public CameraRecentering HeightRecentering { get; } = new();

    /// <summary>Goes to the top orbit, whatever lies over the figure.</summary>
    public bool LooksDown { get; set; }

    /// <summary>Metres by which the picture shakes.</summary>
    public float NoiseAmplitude { get; set; }
    [Authored] public float NoiseFrequency { get; set; } = 14;

    /// <summary>The next frame cuts to where the axes point.</summary>
    public void ForgetPreviousState() => HasForgotten = true;

    internal bool HasForgotten { get; set; }

    /// <inheritdoc cref="Camera.SeesFrom"/>
    internal float SeesFrom { get; private set; }

    /// <inheritdoc cref="Camera.LooksThrough"/>
    internal IReadOnlyList<Bounds> LooksThrough => _looksThrough;

    /// <inheritdoc cref="Camera.Stays"/>
    internal IReadOnlyList<Bounds> Stays => _stays;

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

        // All walls count until it is known which of them one looks through.
        _rows.Clear();
        _looksThrough.Clear();
        _stays.Clear();
        var feet = Figure.Position;
        var speed = HasForgotten || seconds <= 0 ? default : (feet - _feet) / seconds;
        _feet = feet;
        var fall = Math.Clamp((-speed.Y - FallSpeeds.X) / (FallSpeeds.Y - FallSpeeds.X), 0, 1);
        _fall = Ease(_fall, LooksDown ? 1 : fall * FallView, FallTime, seconds);
        var orbit = OrbitAt(MathF.Min(1, Height.Value + _fall));
        var back = Vector3.Transform(-Vector3.UnitZ, Angles.ToRotation(0, Heading.Value, 0));
        var way = back * orbit.Radius + new Vector3(0, orbit.Height - LookHeight, 0);
        var target = Follow.Position + FollowOffset + new Vector3(0, LookHeight, 0);
        _stoop = Ease(_stoop, LooksDown ? 0 : Stoop(feet, target, way, speed * Foresight), StoopTime, seconds);
        target = Vector3.Lerp(target, EyesAbove(feet), _stoop);
        way = Vector3.Lerp(way, Low(way), _stoop);
        var position = StandBehind(feet, target, way, seconds);
        var look = Angles.Facing(-way, Vector3.UnitY);
        Transform.Place(position + Noise(), look);
        return new(Transform.Position, Transform.Rotation, FieldOfView);
    }

    /// <summary>Itself, where the followed point is steadier than it.</summary>
    internal Transform Figure => Life.Alive(LookAt) ? LookAt : Follow!;

    /// <summary>Softly from what was to what is wanted; after a cut at once.</summary>
    private float Ease(float now, float wanted, float time, float seconds) => float.Lerp(now, wanted, Share(seconds, time));

    private float Share(float seconds, float time) => HasForgotten ? 1 : CameraRecentering.Share(seconds, time);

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

    private Vector3 Noise()
    {
        if (NoiseAmplitude <= 0)
            return Vector3.Zero;
        var time = (float)(Time.Now % 1000) * NoiseFrequency;
        return NoiseAmplitude * 0.05f * new Vector3(MathF.Sin(time * 1.1f) + MathF.Sin(time * 2.3f), MathF.Sin(time * 1.7f + 1) + MathF.Sin(time * 2.9f), MathF.Sin(time * 1.3f + 2));
    }
}
