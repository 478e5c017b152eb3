using System.Diagnostics;

namespace Vorn.Sounds;

/// <summary>Brings sounds to their level, describes and stores them.</summary>
public static class Writer
{
    private const double Ceiling = 0.80;
    private const double Knee = 0.55;

    /// <summary>
    /// Sets the level that the role asks for. Peaks that would leave the scale are bent under it, so nothing ever clips.
    /// </summary>
    public static void Level(Sound[] channels, Recipe recipe)
    {
        if (!recipe.Loops)
        {
            Trim(channels);
        }

        // Bending costs a little level, so look again until it fits.
        for (var missing = 1.0; Math.Abs(missing) > 0.02;)
        {
            missing = recipe.Role.Level - Heard(channels, recipe);
            var gain = Math.Pow(10, missing / 20);
            foreach (var channel in channels)
            {
                for (var i = 0; i < channel.Samples.Length; i++)
                {
                    channel.Samples[i] = (float)Bend(channel.Samples[i] * gain);
                }
            }
        }
    }

    /// <summary>What the game's sound settings need to know about a file, and what was measured.</summary>
    public static string Describe(Sound[] channels, Recipe recipe)
    {
        var facts = new List<string>
        {
            $"group: {recipe.Role.Group}",
            FormattableString.Invariant($"seconds: {channels[0].Seconds:0.000}"),
            FormattableString.Invariant($"loudness: {Heard(channels, recipe):0.0}"),
            FormattableString.Invariant($"peak: {Measures.Peak(channels):0.0}"),
            recipe.Loops
                ? FormattableString.Invariant($"loops: true, seam: {channels.Max(Measures.Seam):0.00}")
                : FormattableString.Invariant($"attack: {Measures.Attack(channels[0]):0.000}"),
        };
        if (channels.Length > 1)
        {
            facts.Add(FormattableString.Invariant($"speechRoom: {Measures.SpeechRoom(channels):0.00}"));
        }

        return $"{{ {string.Join(", ", facts)} }}";
    }

    /// <summary>Writes the ogg file with Debian's oggenc.</summary>
    public static void Save(string path, Sound[] channels)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        // A fixed serial number keeps the files the same in every run.
        var call = new ProcessStartInfo("oggenc", ["--quiet", "--quality", "3", "--serial", "1", "--output", path, "-"]) { RedirectStandardInput = true };
        using var encoder = Process.Start(call)!;
        using (var wave = new BinaryWriter(encoder.StandardInput.BaseStream))
        {
            WriteWave(wave, channels);
        }

        encoder.WaitForExit();
        if (encoder.ExitCode != 0)
        {
            throw new InvalidOperationException($"oggenc could not write {path}.");
        }
    }

    private static void WriteWave(BinaryWriter file, Sound[] channels)
    {
        var frames = channels[0].Samples.Length;
        var frameBytes = channels.Length * 2;
        file.Write("RIFF"u8);
        file.Write(36 + frames * frameBytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels.Length);
        file.Write(Sound.Rate);
        file.Write(Sound.Rate * frameBytes);
        file.Write((short)frameBytes);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(frames * frameBytes);
        for (var i = 0; i < frames; i++)
        {
            foreach (var channel in channels)
            {
                file.Write((short)Math.Round(channel.Samples[i] * short.MaxValue));
            }
        }
    }

    /// <summary>Music and loops count as a whole, everything else by its loudest moment.</summary>
    private static double Heard(Sound[] channels, Recipe recipe) =>
        recipe.Loops || channels.Length > 1 ? Measures.Loudness(channels) : Measures.Loudest(channels);

    /// <summary>What has sunk 55 dB below the peak is over; a short fade hides the cut.</summary>
    private static void Trim(Sound[] channels)
    {
        foreach (var channel in channels)
        {
            channel.HighPass(28);
        }

        var quiet = channels.Max(channel => channel.Samples.Max(Math.Abs)) * 0.0018;
        var end = channels.Max(channel => Array.FindLastIndex(channel.Samples, value => Math.Abs(value) > quiet)) + 1;
        foreach (var channel in channels)
        {
            channel.Cut((double)end / Sound.Rate).FadeOut(Math.Min(0.05, channel.Seconds / 4));
        }
    }

    private static double Bend(double value)
    {
        var size = Math.Abs(value);
        return size <= Knee ? value : Math.Sign(value) * (Knee + (Ceiling - Knee) * Math.Tanh((size - Knee) / (Ceiling - Knee)));
    }
}
