namespace Vorn.Engine;

/// <summary>How a movement gathers and loses speed.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    /// <summary>To and fro, as often as the amplitude says.</summary>
    Flash, InFlash, OutFlash, InOutFlash,
    /// <summary>By a curve of its own.</summary>
    Custom,
}

public static class Eases
{
    public const float Overshoot = 1.70158f;

    /// <param name="share">Elapsed share of the time, 0 to 1.</param>
    /// <param name="strength">Overshoot of the back forms, amplitude of the elastic ones, number of flashes.</param>
    /// <returns>Share of the way; some forms leave 0 to 1 in between.</returns>
    public static float Evaluate(Ease ease, float share, float strength = Overshoot)
    {
        if (share <= 0)
            return 0;
        if (ease is >= Ease.Flash and <= Ease.InOutFlash)
            return Flashes(share, MathF.Max(1, MathF.Round(strength)), ease);
        if (share >= 1 || ease is Ease.Linear or Ease.Custom)
            return Math.Min(share, 1);
        // Three forms of each kind stand in a row: in, out, in and out.
        var kind = (Ease)(((int)ease - 1) / 3 * 3 + 1);
        return (((int)ease - 1) % 3) switch
        {
            0 => In(kind, share, strength),
            1 => 1 - In(kind, 1 - share, strength),
            _ => share < 0.5f ? In(kind, share * 2, strength * 1.525f) / 2 : 1 - In(kind, 2 - share * 2, strength * 1.525f) / 2,
        };
    }

    private static float In(Ease kind, float t, float strength) => kind switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t)),
        Ease.InBack => t * t * ((strength + 1) * t - strength),
        Ease.InElastic => Elastic(t, MathF.Max(1, strength)),
        Ease.InBounce => 1 - Bounce(1 - t),
        _ => t,
    };

    private static float Elastic(float t, float amplitude)
    {
        const float Period = 0.3f;
        if (t is <= 0 or >= 1)
            return t;
        var shift = Period / MathF.Tau * MathF.Asin(1 / amplitude);
        return -amplitude * MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - shift) * MathF.Tau / Period);
    }

    private static float Bounce(float t)
    {
        const float Width = 2.75f, Height = 7.5625f;
        var (middle, floor) = t < 1 / Width ? (0, 0) : t < 2 / Width ? (1.5f, 0.75f) : t < 2.5f / Width ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle / Width;
        return Height * t * t + floor;
    }

    private static float Flashes(float share, float count, Ease ease)
    {
        var place = share * count;
        var rest = place % 2;
        var height = share >= 1 ? count % 2 : rest <= 1 ? rest : 2 - rest;
        return ease switch
        {
            Ease.InFlash => height * share,
            Ease.OutFlash => height * (1 - share),
            Ease.InOutFlash => height * (1 - MathF.Abs(share * 2 - 1)),
            _ => height,
        };
    }
}
