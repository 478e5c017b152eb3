namespace Vorn.Engine;

/// <summary>How much of each stored form a mesh takes on, for up to eight forms, in steps too small to see.</summary>
internal readonly record struct BlendWeights(ulong Steps)
{
    private const int Finest = 8;

    public bool IsNone => Steps == 0;

    public float this[int shape] => (byte)(Steps >> shape * 8) / (float)Finest;

    public BlendWeights With(int shape, float weight) =>
        new(Steps & ~(0xfful << shape * 8) | (ulong)MathF.Round(Math.Clamp(weight, 0, 1) * Finest) << shape * 8);
}
