namespace Vorn.Sounds;

/// <summary>Shapes over time: how loud, how high, how bright a sound is at each of its seconds.</summary>
public static class Curves
{
    /// <summary>A soft step from 0 to 1 while x goes from 0 to 1.</summary>
    public static double Ease(double x) => x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x);

    public static double Mix(double from, double to, double x) => from + (to - from) * x;

    /// <summary>Starts within the attack, then rings out; after the given seconds it is 60 dB quieter.</summary>
    public static Func<double, double> Fall(double seconds, double attack = 0.001) =>
        t => t < attack ? Ease(t / attack) : Math.Exp(-6.908 * (t - attack) / seconds);

    /// <summary>Rises and falls softly between 0 and the given seconds; the peak lies at a fraction of them.</summary>
    public static Func<double, double> Hump(double seconds, double peak = 0.5) =>
        t => t <= 0 || t >= seconds ? 0
            : t < peak * seconds ? Ease(t / (peak * seconds))
            : Ease((seconds - t) / ((1 - peak) * seconds));

    /// <summary>Straight lines through points of seconds and values.</summary>
    public static Func<double, double> Line(params (double At, double Value)[] points) => t =>
    {
        if (t <= points[0].At)
        {
            return points[0].Value;
        }

        for (var i = 1; i < points.Length; i++)
        {
            if (t < points[i].At)
            {
                var (from, to) = (points[i - 1], points[i]);
                return Mix(from.Value, to.Value, (t - from.At) / (to.At - from.At));
            }
        }

        return points[^1].Value;
    };

    /// <summary>Glides from one frequency to another in equal musical steps.</summary>
    public static Func<double, double> Glide(double from, double to, double seconds) =>
        t => from * Math.Pow(to / from, Math.Clamp(t / seconds, 0, 1));

    /// <summary>Wanders smoothly between -1 and 1, about so many times a second. It never repeats like a wheel would.</summary>
    public static Func<double, double> Wander(Random dice, double perSecond)
    {
        var values = new double[64];
        for (var i = 0; i < values.Length; i++)
        {
            values[i] = dice.NextDouble() * 2 - 1;
        }

        return t =>
        {
            var x = t * perSecond;
            var i = (int)Math.Floor(x);
            return Mix(values[i & 63], values[(i + 1) & 63], Ease(x - i));
        };
    }
}
