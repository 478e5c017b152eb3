namespace Vorn.Sounds;

/// <summary>
/// One channel of sound at 44.1 kHz. Its operations change it and return it, so that a recipe reads as one chain.
/// </summary>
public sealed class Sound(float[] samples)
{
    public const int Rate = 44100;

    public float[] Samples { get; private set; } = samples;

    public double Seconds => (double)Samples.Length / Rate;

    public static Sound Silence(double seconds) => new(new float[(int)Math.Round(seconds * Rate)]);

    /// <summary>A sound made of its value at each moment, counted in seconds.</summary>
    public static Sound From(double seconds, Func<double, double> value)
    {
        var sound = Silence(seconds);
        for (var i = 0; i < sound.Samples.Length; i++)
        {
            sound.Samples[i] = (float)value((double)i / Rate);
        }

        return sound;
    }

    /// <summary>Lays another sound on top, from a moment on; the sound grows when the layer reaches further.</summary>
    public Sound Add(Sound layer, double at = 0, double gain = 1)
    {
        var start = (int)Math.Round(at * Rate);
        if (start + layer.Samples.Length > Samples.Length)
        {
            var longer = new float[start + layer.Samples.Length];
            Samples.CopyTo(longer, 0);
            Samples = longer;
        }

        var factor = (float)gain;
        for (var i = 0; i < layer.Samples.Length; i++)
        {
            Samples[start + i] += layer.Samples[i] * factor;
        }

        return this;
    }

    /// <summary>Multiplies the sound with a curve over its seconds.</summary>
    public Sound Shape(Func<double, double> curve)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            Samples[i] *= (float)curve((double)i / Rate);
        }

        return this;
    }

    public Sound Times(double factor)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            Samples[i] *= (float)factor;
        }

        return this;
    }

    /// <summary>Brings the highest peak to 1, so that the gain of a layer says how high it stands among the others.</summary>
    public Sound Even()
    {
        var peak = Samples.Length == 0 ? 0 : Samples.Max(Math.Abs);
        return peak == 0 ? this : Times(1 / peak);
    }

    public Sound Cut(double seconds)
    {
        var length = Math.Min(Samples.Length, (int)Math.Round(seconds * Rate));
        Samples = Samples[..length];
        return this;
    }

    /// <summary>Keeps only the end. Steady sounds lose their beginning this way, where filters were still settling.</summary>
    public Sound Last(double seconds)
    {
        Samples = Samples[^(int)Math.Round(seconds * Rate)..];
        return this;
    }

    public Sound FadeOut(double seconds)
    {
        var end = Seconds;
        return Shape(t => t < end - seconds ? 1 : Curves.Ease((end - t) / seconds));
    }

    public Sound Pass(Filter filter)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            Samples[i] = (float)filter.Next(Samples[i]);
        }

        return this;
    }

    /// <summary>A filter whose frequency moves with the seconds.</summary>
    public Sound Pass(Filter filter, Func<double, double> hz)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            if (i % 16 == 0)
            {
                filter.Tune(hz((double)i / Rate));
            }

            Samples[i] = (float)filter.Next(Samples[i]);
        }

        return this;
    }

    public Sound LowPass(double hz) => Pass(Filter.LowPass(hz));

    public Sound HighPass(double hz) => Pass(Filter.HighPass(hz));

    public Sound Band(double hz, double q) => Pass(Filter.Band(hz, q));

    public Sound Band(Func<double, double> hz, double q) => Pass(Filter.Band(1000, q), hz);

    /// <summary>Bends loud peaks softly, which adds warmth and density; more drive bends more.</summary>
    public Sound Warm(double drive)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            Samples[i] = (float)(Math.Tanh(Samples[i] * drive) / drive);
        }

        return this;
    }

    /// <summary>Closes a circle: what rings on after the given seconds goes on at the start.</summary>
    public Sound Wrap(double seconds)
    {
        var circle = new float[(int)Math.Round(seconds * Rate)];
        for (var i = 0; i < Samples.Length; i++)
        {
            circle[i % circle.Length] += Samples[i];
        }

        Samples = circle;
        return this;
    }

    /// <summary>
    /// Turns the sound into a seamless loop: its last seconds are blended over its first, so the end runs into the start.
    /// </summary>
    public Sound Loop(double blend)
    {
        var overlap = (int)(blend * Rate);
        var length = Samples.Length - overlap;
        var loop = Samples[..length];
        for (var i = 0; i < overlap; i++)
        {
            var angle = (double)i / overlap * Math.PI / 2;
            loop[i] = (float)(loop[i] * Math.Sin(angle) + Samples[length + i] * Math.Cos(angle));
        }

        Samples = loop;
        return this;
    }
}
