namespace Vorn.Sounds;

/// <summary>One way in which a struck body swings: how high, how long (until 60 dB quieter), how strongly.</summary>
public readonly record struct Mode(double Hz, double Seconds, double Strength);

/// <summary>What every sound starts from: tones, noise, ringing bodies, and crowds of tiny sounds. All of them peak at 1.</summary>
public static class Sources
{
    /// <summary>The frequency of a note such as "g4" or "f#5"; a4 is 440 Hz.</summary>
    public static double Hz(string note) => Hz(Pitch(note));

    public static double Hz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>The number of a note in semitones; c4 is 60.</summary>
    public static int Pitch(string note) =>
        "c d ef g a b".IndexOf(note[0]) + (note[1] == '#' ? 1 : 0) + 12 * (note[^1] - '0' + 1);

    public static Sound Tone(double seconds, Func<double, double> hz, Func<double, double>? wave = null)
    {
        wave ??= Math.Sin;
        var phase = 0.0;
        return Sound.From(seconds, t => wave(phase += Math.Tau * hz(t) / Sound.Rate));
    }

    public static Sound Tone(double seconds, double hz) => Tone(seconds, _ => hz);

    public static Sound Noise(Random dice, double seconds) =>
        Sound.From(seconds, _ => dice.NextDouble() * 2 - 1);

    /// <summary>A burst of air or friction in a band: it starts within the attack and has died after the seconds.</summary>
    public static Sound Puff(Random dice, double seconds, double hz, double narrow = 0.7, double attack = 0.001) =>
        Noise(dice, seconds).Band(hz, narrow).Shape(Curves.Fall(seconds, attack)).Even();

    /// <summary>Air that swells and fades while its band moves; the peak lies at a fraction of the seconds.</summary>
    public static Sound Gust(Random dice, double seconds, Func<double, double> hz, double narrow = 1.2, double peak = 0.4) =>
        Noise(dice, seconds).Band(hz, narrow).Band(hz, narrow * 0.6).Shape(Curves.Hump(seconds, peak)).Even();

    /// <summary>A body that was struck once: all its modes ring out together.</summary>
    public static Sound Ring(params Mode[] modes)
    {
        var sound = Sound.Silence(modes.Max(mode => mode.Seconds));
        foreach (var mode in modes)
        {
            AddMode(sound.Samples, 0, mode);
        }

        return sound.Even();
    }

    /// <summary>
    /// The modes of a body in proportion to its lowest one. Higher modes die sooner, and a soft hit hardly wakes them.
    /// </summary>
    public static Mode[] Body(double hz, double seconds, double softness, params double[] ratios) =>
        [.. ratios.Select((ratio, i) => new Mode(hz * ratio, seconds / Math.Pow(ratio, 0.8), Math.Exp(-softness * i)))];

    /// <summary>Many tiny knocks of random height, strength and moment: gravel, snow, crackle, rattling.</summary>
    public static Sound Grains(
        Random dice, double seconds, int count, double fromHz, double toHz, double ring, Func<double, double> density)
    {
        var sound = Sound.Silence(seconds + ring);
        for (var i = 0; i < count; i++)
        {
            var at = dice.NextDouble() * seconds;
            var hz = fromHz * Math.Pow(toHz / fromHz, dice.NextDouble());
            var strength = Math.Pow(dice.NextDouble(), 2) * density(at) * (dice.Next(2) * 2 - 1);
            AddMode(sound.Samples, (int)(at * Sound.Rate), new Mode(hz, ring * (0.4 + 0.6 * dice.NextDouble()), strength));
        }

        return sound.Even();
    }

    /// <summary>Drops and bubbles: short tones that rise while they close.</summary>
    public static Sound Bubbles(
        Random dice, double seconds, int count, double fromHz, double toHz, double ring, Func<double, double> density)
    {
        var sound = Sound.Silence(seconds + ring);
        for (var i = 0; i < count; i++)
        {
            var at = dice.NextDouble() * seconds;
            var hz = fromHz * Math.Pow(toHz / fromHz, dice.NextDouble());
            var length = ring * (0.3 + 0.7 * dice.NextDouble()) * Math.Sqrt(fromHz / hz);
            var rise = 0.2 + 0.8 * dice.NextDouble();
            sound.Add(
                Tone(length, t => hz * (1 + rise * t / length)).Shape(Curves.Fall(length, 0.002)),
                at, density(at) * (0.2 + 0.8 * dice.NextDouble()));
        }

        return sound.Even();
    }

    private static void AddMode(float[] samples, int from, Mode mode)
    {
        if (mode.Hz > Sound.Rate * 0.45 || mode.Strength == 0)
        {
            return;
        }

        // A damped sine by recurrence: each value follows from the two before it.
        var shrink = Math.Exp(-6.908 / (mode.Seconds * Sound.Rate));
        var turn = Math.Tau * mode.Hz / Sound.Rate;
        var (again, back) = (2 * shrink * Math.Cos(turn), shrink * shrink);
        var (before, now) = (0.0, mode.Strength * shrink * Math.Sin(turn));
        var end = Math.Min(samples.Length, from + (int)(mode.Seconds * Sound.Rate));
        for (var i = from + 1; i < end; i++)
        {
            samples[i] += (float)now;
            (before, now) = (now, again * now - back * before);
        }
    }
}
