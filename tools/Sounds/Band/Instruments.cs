using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>Plays one note: how high, how long it is held, how hard (0 to 1).</summary>
public delegate Sound Instrument(double hz, double seconds, double force, Random dice);

/// <summary>The band's tuned instruments. All of them are soft: nothing here may tire a child's ear.</summary>
public static class Instruments
{
    // ---- Struck bars and tines ----

    public static Sound Marimba(double hz, double seconds, double force, Random dice) =>
        Ring(
            new(hz, 1.1 * Math.Sqrt(262 / hz), 1),
            new(hz * 3.98, 0.22, 0.20 * force),
            new(hz * 9.6, 0.07, 0.10 * force * force))
        .Add(Mallet(dice, 900, force * 0.25));

    public static Sound Kalimba(double hz, double seconds, double force, Random dice) =>
        Ring(
            new(hz, 1.5 * Math.Sqrt(392 / hz), 1),
            new(hz * 2.0, 0.5, 0.10),
            new(hz * 5.42, 0.16, 0.16 * force),
            new(hz * 8.1, 0.06, 0.08 * force),
            new(210, 0.07, 0.35 * force))
        .Add(Mallet(dice, 1800, force * 0.12));

    public static Sound Vibes(double hz, double seconds, double force, Random dice) =>
        Held(
            Ring(new(hz, 3.2, 1), new(hz * 4.0, 1.0, 0.12 * force), new(hz * 10.1, 0.15, 0.05 * force))
                .Shape(t => 0.86 + 0.14 * Math.Cos(Math.Tau * 4.6 * t)),
            seconds, 0.25);

    public static Sound Bells(double hz, double seconds, double force, Random dice) =>
        Ring(
            new(hz, 1.8, 1),
            new(hz * 1.0015, 1.5, 0.4),
            new(hz * 2.76, 0.7, 0.22 * force),
            new(hz * 5.40, 0.3, 0.10 * force));

    /// <summary>A tuned steel drum: its upper notes bloom a moment after the stroke.</summary>
    public static Sound Pan(double hz, double seconds, double force, Random dice) =>
        Ring(new(hz, 0.9, 1), new(hz * 1.006, 0.7, 0.3))
        .Add(Ring(new(hz * 2.003, 0.6, 0.55 * force), new(hz * 3.01, 0.35, 0.28 * force), new(hz * 4.1, 0.2, 0.12 * force))
            .Shape(t => Ease(t / 0.012)))
        .Add(Mallet(dice, 1500, force * 0.15));

    // ---- Plucked strings ----

    public static Sound Ukulele(double hz, double seconds, double force, Random dice) =>
        Held(
            String(hz, 1.1 * Math.Sqrt(330 / hz), force, 0.28, 4200, dice).Add(String(hz * 1.0012, 0.8, force, 0.21, 4200, dice))
                .Pass(Filter.Bell(420, 1.2, 4)),
            seconds, 0.07);

    /// <summary>A string stopped by the palm: more knock than note.</summary>
    public static Sound Muted(double hz, double seconds, double force, Random dice) =>
        String(hz, 0.20, force, 0.2, 2600, dice).Add(Mallet(dice, 700, force * 0.5));

    public static Sound UprightBass(double hz, double seconds, double force, Random dice) =>
        Held(
            String(hz, 1.9, force, 0.36, 450, dice).Add(Mallet(dice, 500, force * 0.25)),
            seconds, 0.06);

    // ---- Blown and bowed ----

    public static Sound Whistle(double hz, double seconds, double force, Random dice) =>
        Blown(hz, seconds, dice, 0.045, 0.006, 1, 0.10, 0.05)
        .Add(Gust(dice, seconds, _ => hz, 6, 0.1), 0, 0.08)
        .Add(Puff(dice, 0.05, hz * 2.5, 2, 0.01), 0, 0.08 * force);

    public static Sound Clarinet(double hz, double seconds, double force, Random dice) =>
        Blown(hz, seconds, dice, 0.03, 0.004, 1, 0.04, 0.42, 0.05, 0.20, 0.04, 0.08, 0.02, 0.03);

    /// <summary>Two reeds a little apart, as in a squeeze box.</summary>
    public static Sound Reeds(double hz, double seconds, double force, Random dice) =>
        Blown(hz * 1.0016, seconds, dice, 0.035, 0.001, 1, 0.55, 0.42, 0.30, 0.20, 0.15, 0.10, 0.07, 0.05)
        .Add(Blown(hz * 0.9984, seconds, dice, 0.035, 0.001, 1, 0.50, 0.40, 0.25, 0.20, 0.12, 0.08, 0.05));

    public static Sound Horn(double hz, double seconds, double force, Random dice) =>
        Blown(hz, seconds, dice, 0.04, 0.003, [.. Enumerable.Range(1, 10).Select(n => Math.Exp(-(n - 1) * (0.75 - 0.35 * force)))])
        .LowPass(900 + 1800 * force);

    public static Sound Tuba(double hz, double seconds, double force, Random dice) =>
        Blown(hz, seconds, dice, 0.03, 0.002, 1, 0.65, 0.32, 0.18, 0.09, 0.04).LowPass(700);

    public static Sound Strings(double hz, double seconds, double force, Random dice) =>
        Blown(hz * 1.003, seconds, dice, 0.25, 0.002, 1, 0.5, 0.33, 0.2, 0.14, 0.1, 0.07)
        .Add(Blown(hz * 0.997, seconds, dice, 0.30, 0.002, 1, 0.5, 0.33, 0.2, 0.14, 0.1, 0.07))
        .Add(Blown(hz * 1.0005, seconds, dice, 0.28, 0.002, 1, 0.4, 0.25, 0.1))
        .LowPass(2200);

    // ---- Keys ----

    /// <summary>An electric piano: a tine whose swing bends the tone at first and then leaves it round.</summary>
    public static Sound Keys(double hz, double seconds, double force, Random dice)
    {
        var turn = Math.Tau * hz;
        return Held(
            Sound.From(Math.Min(seconds + 0.3, 3), t =>
                Math.Sin(turn * t + (0.25 + 1.1 * force * Math.Exp(-t / 0.25)) * Math.Sin(turn * t))
                * Math.Exp(-t / 1.1) * Ease(t / 0.003)
                + 0.10 * force * Math.Sin(7 * turn * t) * Math.Exp(-t / 0.05)),
            seconds, 0.12);
    }

    // ---- How they are made ----

    /// <summary>A string plucked at a fraction of its length: overtones with a knot there stay silent.</summary>
    private static Sound String(double hz, double seconds, double force, double at, double brightHz, Random dice)
    {
        var count = (int)Math.Min(28, 9000 / hz);
        var modes = new Mode[count];
        for (var n = 1; n <= count; n++)
        {
            var tone = hz * n * Math.Sqrt(1 + 0.00006 * n * n);
            var strength = Math.Abs(Math.Sin(Math.PI * n * at)) / n
                * Math.Exp(-tone / (brightHz * (0.5 + force))) * (0.85 + 0.3 * dice.NextDouble());
            modes[n - 1] = new(tone, seconds / (1 + 0.22 * (n - 1)), strength * 2);
        }

        return Ring(modes);
    }

    /// <summary>
    /// A steady tone of harmonics with a living breath: it opens within the attack, scoops into the note, and trembles only
    /// when held.
    /// </summary>
    private static Sound Blown(double hz, double seconds, Random dice, double attack, double tremble, params double[] harmonics)
    {
        var drift = Wander(dice, 4);
        var swell = Wander(dice, 3);
        return Tone(
                seconds + 0.06,
                t => hz * (1 - 0.012 * Math.Exp(-t / 0.03) + 0.0012 * drift(t)
                    + tremble * Ease((t - 0.25) / 0.3) * Math.Sin(Math.Tau * 5.2 * t)),
                phase =>
                {
                    // sin(n + 1) follows from sin(n) and sin(n - 1), which spares a sine for every harmonic.
                    var (before, now, twice, sum) = (0.0, Math.Sin(phase), 2 * Math.Cos(phase), 0.0);
                    foreach (var harmonic in harmonics)
                    {
                        sum += harmonic * now;
                        (before, now) = (now, twice * now - before);
                    }

                    return sum;
                })
            .Shape(t => Ease(t / attack) * (0.65 + 0.35 * Math.Exp(-t / 0.18) + 0.05 * swell(t)) * Ease((seconds + 0.06 - t) / 0.07))
            .Even();
    }

    /// <summary>The soft knock of whatever strikes or plucks.</summary>
    private static Sound Mallet(Random dice, double hz, double strength) =>
        Puff(dice, 0.03, hz, 0.8, 0.0015).Times(strength);

    private static Sound Held(Sound sound, double seconds, double release) =>
        sound.Cut(seconds + release).Shape(t => Ease((seconds + release - t) / release));
}
