/*
 * Paints white pictures whose opacity alone holds the shape: the first Of for a kind runs Make,
 * which asks Coverage about each pixel, and later calls get the same texture.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Small white pictures, worked out once, that particles take their colour on.</summary>
internal static class ParticlePictures
{
    private const int Size = 64;
    /// <summary>
    /// Of uses the enum value as the index, which works while the values of ParticlePicture run
    /// from 0 without gaps.
    /// </summary>
    private static readonly Lazy<Texture>[] Pictures = [.. Enum.GetValues<ParticlePicture>().Select(kind => new Lazy<Texture>(() => Make(kind)))];

    public static Texture Of(ParticlePicture kind) => Pictures[(int)kind].Value;

    private static Texture Make(ParticlePicture kind)
    {
        var pixels = new uint[Size * Size];
        for (var i = 0; i < pixels.Length; i++)
        {
            // Pixel centres run from -1 to 1 on both axes: column 0 gives 0.5 / 64 * 2 - 1, about
            // -0.98.
            var at = new Vector2(i % Size + 0.5f, i / Size + 0.5f) / Size * 2 - Vector2.One;
            pixels[i] = Color.White.WithAlpha(Math.Clamp(Coverage(kind, at), 0, 1)).PackedPremultiplied;
        }
        return new(Size, Size, pixels);
    }

    private static float Coverage(ParticlePicture kind, Vector2 at)
    {
        // One pixel is 2 / 64 wide here, so a distance times 32 counts pixels; clamped in Make,
        // that gives a rim one pixel soft.
        const float Edge = Size / 2f;
        var far = at.Length();
        switch (kind)
        {
            case ParticlePicture.Dot:
                return (0.94f - far) * Edge;
            case ParticlePicture.Glow:
                return (1 - far) * (1 - far);
            case ParticlePicture.Ring:
                return (0.14f - MathF.Abs(far - 0.78f)) * Edge;
            case ParticlePicture.Puff:
                return Smooth(1 - far) * 0.9f;
            case ParticlePicture.Spark:
                return (0.03f / (MathF.Abs(at.X * at.Y) + 0.02f) - 0.25f) * Smooth(1 - far);
            case ParticlePicture.Square:
                return (0.9f - MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y))) * Edge;
            default:
                // A star of five points: the distance to the nearest of its ten edges.
                var fifth = MathF.Tau / 5;
                // Folds the star's ten edges onto one, so only the line from tip to notch is
                // measured; a pixel straight towards a tip lands on the x axis.
                var angle = MathF.Abs((MathF.Atan2(at.X, -at.Y) + MathF.Tau) % fifth - fifth / 2);
                var point = new Vector2(MathF.Cos(fifth / 2 - angle), MathF.Sin(fifth / 2 - angle)) * far;
                var tip = new Vector2(0.95f, 0);
                var notch = new Vector2(MathF.Cos(fifth / 2), MathF.Sin(fifth / 2)) * 0.46f;
                var normal = Vector2.Normalize(new(notch.Y - tip.Y, tip.X - notch.X));
                return Vector2.Dot(tip - point, normal) * Edge;
        }

        static float Smooth(float t) => (t = Math.Clamp(t, 0, 1)) * t * (3 - 2 * t);
    }
}
