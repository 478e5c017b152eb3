namespace Vorn.Sounds;

/// <summary>What can be said about a sound without listening to it. Levels are in decibels below full scale.</summary>
public static class Measures
{
    private const double Floor = -90;

    // Speech in thirds of octaves: frequency, average level, and how much the band helps understanding.
    private static readonly (double Hz, double Level, double Weight)[] Speech =
    [
        (160, 56.8, .0083), (200, 60.2, .0095), (250, 60.3, .0150), (315, 59.0, .0289), (400, 62.1, .0440), (500, 62.1, .0578),
        (630, 60.5, .0653), (800, 56.8, .0711), (1000, 53.7, .0818), (1250, 53.0, .0844), (1600, 52.0, .0882), (2000, 48.7, .0898),
        (2500, 48.1, .0868), (3150, 46.8, .0844), (4000, 45.6, .0771), (5000, 44.5, .0527), (6300, 44.3, .0364), (8000, 43.7, .0185),
    ];

    /// <summary>The loudest 0.2 seconds as the ear weighs them. Shorter sounds count as quieter, as they are to the ear.</summary>
    public static double Loudest(params Sound[] channels) => Windows(channels, 0.2, 0.01).Max();

    /// <summary>Loudness over the whole length; pauses and passages far below the rest do not count.</summary>
    public static double Loudness(params Sound[] channels)
    {
        var loud = Windows(channels, 0.4, 0.1).Where(level => level > -70).ToList();
        if (loud.Count == 0)
        {
            return Floor;
        }

        var gate = Mean(loud) - 10;
        return Mean(loud.Where(level => level > gate));
    }

    public static double Peak(params Sound[] channels) =>
        Decibels(channels.Max(channel => channel.Samples.Length == 0 ? 0 : channel.Samples.Max(Math.Abs)));

    /// <summary>Seconds from the first audible moment to the highest peak.</summary>
    public static double Attack(Sound sound)
    {
        var peak = sound.Samples.Max(Math.Abs);
        var start = Array.FindIndex(sound.Samples, value => Math.Abs(value) > peak * 0.01);
        return (double)(Array.FindIndex(sound.Samples, value => Math.Abs(value) >= peak * 0.9) - start) / Sound.Rate;
    }

    /// <summary>
    /// The jump from a loop's last value to its first, compared with the largest jump within 10 ms around. Up to 1, the seam
    /// cannot be told from the moments beside it.
    /// </summary>
    public static double Seam(Sound loop)
    {
        var samples = loop.Samples;
        var near = Sound.Rate / 100;
        double Jump(int i) => Math.Abs(samples[(i + samples.Length) % samples.Length] - samples[(i - 1 + samples.Length) % samples.Length]);
        return Jump(0) / Enumerable.Range(1, near).Max(i => Math.Max(Jump(i), Jump(-i)));
    }

    /// <summary>
    /// How much of a voice at -18 stays understandable over this sound, after the speech intelligibility index: from 0 to 1,
    /// and above 0.75 every word is easy. A band counts fully where the voice stands out by 15 dB.
    /// </summary>
    public static double SpeechRoom(params Sound[] channels)
    {
        var voice = -18 - 10 * Math.Log10(Speech.Sum(band => Math.Pow(10, band.Level / 10)));
        return Speech.Sum(band =>
        {
            var here = 10 * Math.Log10(channels.Sum(channel => Power(channel, band.Hz)) + 1e-12);
            return band.Weight * Math.Clamp((band.Level + voice - here + 15) / 30, 0, 1);
        });
    }

    private static double Power(Sound channel, double hz)
    {
        var (first, second, sum) = (Filter.Band(hz, 4.3), Filter.Band(hz, 4.3), 0.0);
        foreach (var value in channel.Samples)
        {
            var band = second.Next(first.Next(value));
            sum += band * band;
        }

        // The two filters in a row let through a little less than a full third of an octave.
        return sum / channel.Samples.Length * 1.25;
    }

    /// <summary>The loudness of windows of a length, one after each step; a window must be a whole number of steps.</summary>
    private static IEnumerable<double> Windows(Sound[] channels, double window, double step)
    {
        var hop = (int)(step * Sound.Rate);
        var powers = new double[(channels[0].Samples.Length + hop - 1) / hop];
        foreach (var channel in channels)
        {
            var (head, deep) = (Filter.HighShelf(1499, 4), Filter.HighPass(38.1, 0.5));
            for (var i = 0; i < channel.Samples.Length; i++)
            {
                var value = deep.Next(head.Next(channel.Samples[i]));
                powers[i / hop] += value * value;
            }
        }

        var steps = (int)Math.Round(window / step);
        for (var start = 0; start == 0 || start + steps <= powers.Length; start++)
        {
            var power = powers.Skip(start).Take(steps).Sum() / (steps * hop);
            yield return power <= 0 ? Floor : -0.691 + 10 * Math.Log10(power);
        }
    }

    private static double Mean(IEnumerable<double> levels) =>
        10 * Math.Log10(levels.Average(level => Math.Pow(10, level / 10)));

    private static double Decibels(double value) => value <= 0 ? Floor : 20 * Math.Log10(value);
}
