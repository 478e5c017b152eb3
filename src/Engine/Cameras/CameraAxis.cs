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
        return IsEnabled && _waited >= WaitTime ? Share(seconds, Time) : 0;
    }

    /// <summary>Of the way that is left, so that nine tenths of it are done within the time at any number of pictures a second.</summary>
    internal static float Share(float seconds, float time) => 1 - MathF.Exp(-2.3f * seconds / MathF.Max(time, 0.001f));
}

[AuthoredRecord]
public struct CameraOrbit
{
    public float Height;
    public float Radius;
}
