using static Vorn.Sounds.Curves;

namespace Vorn.Sounds;

/// <summary>
/// A throat without words: a buzzing source and five resonances that move as tongue and lips would. It mumbles, laughs,
/// shouts and cheers, and says nothing in any language.
/// </summary>
public sealed class Voice
{
    private static readonly Dictionary<char, double[]> Vowels = new()
    {
        ['a'] = [760, 1150, 2500, 3400, 4300],
        ['e'] = [520, 1800, 2500, 3500, 4300],
        ['i'] = [300, 2250, 2950, 3600, 4400],
        ['o'] = [500, 850, 2450, 3300, 4200],
        ['u'] = [330, 800, 2250, 3200, 4200],
    };

    // Where the lowest two resonances come from when a consonant opens, how much sound it lets out, and how much air.
    private static readonly Dictionary<char, (double First, double Second, double Loud, double Air)> Consonants = new()
    {
        ['b'] = (220, 750, 0.02, 0),
        ['g'] = (230, 1600, 0.02, 0.3),
        ['m'] = (250, 950, 0.25, 0),
        ['w'] = (300, 650, 0.35, 0),
        ['y'] = (280, 2200, 0.45, 0),
        ['h'] = (0, 0, 0.06, 1.5),
        ['-'] = (0, 0, 0.5, 0),
    };

    private static readonly double[] Widths = [90, 110, 170, 250, 320];

    /// <summary>How large the speaker is: 1 a grown-up, below 1 a giant, above 1 a child.</summary>
    public double Size { get; init; } = 1;

    /// <summary>How much the voice shakes and rasps, 0 to 1.</summary>
    public double Rough { get; init; } = 0.2;

    public double Breath { get; init; } = 0.1;

    /// <summary>
    /// Utters syllables of one consonant and one vowel each, such as "hago", along a melody over the seconds of the whole.
    /// </summary>
    public Sound Say(string syllables, double seconds, Func<double, double> hz, Random dice)
    {
        var sound = Sound.Silence(seconds);
        var count = syllables.Length / 2;
        var lengths = Enumerable.Range(0, count).Select(_ => 0.8 + 0.4 * dice.NextDouble()).ToArray();
        var stresses = Enumerable.Range(0, count).Select(i => i == 0 ? 1 : 0.7 + 0.3 * dice.NextDouble()).ToArray();
        var stretch = seconds / lengths.Sum();
        var (shake, drift) = (Wander(dice, 31), Wander(dice, 5));
        var throat = new Throat(Widths);
        var (syllable, start) = (0, 0.0);
        var (phase, flow) = (0.0, 0.0);
        var (loud, air, lift) = (0.0, 0.0, 1.0);

        for (var i = 0; i < sound.Samples.Length; i++)
        {
            var t = (double)i / Sound.Rate;
            while (syllable < count - 1 && t - start > lengths[syllable] * stretch)
            {
                start += lengths[syllable++] * stretch;
            }

            if (i % 32 == 0)
            {
                // Each syllable opens from its consonant, swells, and sinks a little in level and pitch.
                var length = lengths[syllable] * stretch;
                var way = (t - start) / length;
                var open = Ease((t - start) / Math.Min(0.08, length * 0.5));
                var close = syllable == count - 1 ? Ease((1 - way) / 0.4) : 1;
                var onset = Consonants[syllables[syllable * 2]];
                loud = Mix(onset.Loud, stresses[syllable] * (1 - 0.35 * way), open) * close;
                air = Breath + onset.Air * (1 - open);
                lift = 1 + 0.10 * stresses[syllable] * (0.5 - way);
                throat.Move(Vowels[syllables[syllable * 2 + 1]], onset.First, onset.Second, open, Size);
            }

            phase += hz(t) * lift * (1 + 0.012 * drift(t) + 0.05 * Rough * shake(t)) / Sound.Rate;
            phase -= Math.Floor(phase);
            var next = Folds(phase);
            var pulse = (next - flow) * Sound.Rate / hz(t) * 0.25;
            flow = next;
            var breath = (dice.NextDouble() * 2 - 1) * air * (0.4 + next);
            sound.Samples[i] = (float)throat.Next((pulse * (1 + Rough * 0.8 * shake(t * 1.7)) + breath) * loud);
        }

        return sound.HighPass(90).Even();
    }

    // The folds open slowly, close quickly and rest: the quick closing is what makes a voice bright.
    private static double Folds(double phase) =>
        phase < 0.42 ? 0.5 - 0.5 * Math.Cos(Math.PI * phase / 0.42)
        : phase < 0.60 ? Math.Cos(Math.PI / 2 * (phase - 0.42) / 0.18)
        : 0;

    /// <summary>Five resonances in a row, as in a tube that is narrow here and wide there.</summary>
    private sealed class Throat(double[] widths)
    {
        private readonly double[] _hz = new double[5];
        private readonly double[] _input = new double[5];
        private readonly double[] _again = new double[5];
        private readonly double[] _back = new double[5];
        private readonly double[] _last = new double[5];
        private readonly double[] _before = new double[5];

        public void Move(double[] vowel, double first, double second, double open, double size)
        {
            for (var f = 0; f < 5; f++)
            {
                var from = f == 0 && first > 0 ? first : f == 1 && second > 0 ? second : vowel[f];
                var aim = Mix(from, vowel[f], open) * size;
                _hz[f] = _hz[f] == 0 ? aim : Mix(_hz[f], aim, 0.12);
                var shrink = Math.Exp(-Math.PI * widths[f] / Sound.Rate);
                _again[f] = 2 * shrink * Math.Cos(Math.Tau * _hz[f] / Sound.Rate);
                _back[f] = -shrink * shrink;
                _input[f] = 1 - _again[f] - _back[f];
            }
        }

        public double Next(double value)
        {
            for (var f = 0; f < 5; f++)
            {
                value = _input[f] * value + _again[f] * _last[f] + _back[f] * _before[f];
                (_before[f], _last[f]) = (_last[f], value);
            }

            return value;
        }
    }
}
