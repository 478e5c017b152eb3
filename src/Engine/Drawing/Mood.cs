using System.Numerics;

namespace Vorn.Engine;

/// <summary>Light and air of a time of day. Sky and fog colours are final ones, exactly as they appear on the screen.</summary>
[AuthoredRecord]
public readonly record struct Mood
{
    /// <summary>Where the sun stands, or the moon.</summary>
    public Vector3 SunDirection { get; init => field = Vector3.Normalize(value); }
    /// <summary>Light of the sun, of the sky from above and of the ground from below; more than 1 is bright.</summary>
    public Vector3 Sun { get; init; }
    public Vector3 SkyLight { get; init; }
    public Vector3 GroundLight { get; init; }
    public Color Zenith { get; init; }
    public Color Horizon { get; init; }
    /// <summary>The sky around the sun.</summary>
    public Color Haze { get; init; }
    /// <summary>0 by day; 1 when windows and lamps are lit and the stars stand out.</summary>
    public float Night { get; init; }
    public float FogDensity { get; init; }
    /// <summary>Metres of clear air.</summary>
    public float FogStart { get; init; }
    public float Exposure { get; init; }

    public static readonly Mood Day = new()
    {
        SunDirection = new(-0.46f, 0.74f, -0.46f),
        Sun = new Vector3(1, 0.90f, 0.72f) * 2.55f,
        SkyLight = new Vector3(0.50f, 0.68f, 1) * 0.78f,
        GroundLight = new Vector3(0.62f, 0.50f, 0.40f) * 0.42f,
        Zenith = Color.Hex(0x2b8cf0),
        Horizon = Color.Hex(0xc4ecff),
        Haze = Color.Hex(0xfff0cf),
        FogDensity = 0.0036f,
        Exposure = 1,
    };

    public static readonly Mood Dusk = new()
    {
        SunDirection = new(-0.80f, 0.34f, 0.35f),
        Sun = new Vector3(1, 0.55f, 0.28f) * 2.6f,
        SkyLight = new Vector3(0.58f, 0.50f, 0.95f) * 0.62f,
        GroundLight = new Vector3(0.60f, 0.36f, 0.36f) * 0.34f,
        Zenith = Color.Hex(0x4a5fb8),
        Horizon = Color.Hex(0xffb98a),
        Haze = Color.Hex(0xffd27a),
        Night = 0.85f,
        FogDensity = 0.0055f,
        Exposure = 1.05f,
    };

    public static readonly Mood Dark = new()
    {
        SunDirection = new(-0.45f, 0.70f, -0.50f),
        Sun = new Vector3(0.38f, 0.55f, 1) * 0.34f,
        SkyLight = new Vector3(0.22f, 0.32f, 0.85f) * 0.25f,
        GroundLight = new Vector3(0.34f, 0.22f, 0.45f) * 0.13f,
        Zenith = Color.Hex(0x0d1a52),
        Horizon = Color.Hex(0x45489a),
        Haze = Color.Hex(0x6f6fc0),
        Night = 1,
        FogDensity = 0.006f,
        Exposure = 1.15f,
    };

    public static Mood Lerp(in Mood a, in Mood b, float t) => new()
    {
        SunDirection = Vector3.Lerp(a.SunDirection, b.SunDirection, t),
        Sun = Vector3.Lerp(a.Sun, b.Sun, t),
        SkyLight = Vector3.Lerp(a.SkyLight, b.SkyLight, t),
        GroundLight = Vector3.Lerp(a.GroundLight, b.GroundLight, t),
        Zenith = Color.Lerp(a.Zenith, b.Zenith, t),
        Horizon = Color.Lerp(a.Horizon, b.Horizon, t),
        Haze = Color.Lerp(a.Haze, b.Haze, t),
        Night = float.Lerp(a.Night, b.Night, t),
        FogDensity = float.Lerp(a.FogDensity, b.FogDensity, t),
        FogStart = float.Lerp(a.FogStart, b.FogStart, t),
        Exposure = float.Lerp(a.Exposure, b.Exposure, t),
    };
}
