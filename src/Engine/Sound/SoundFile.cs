using System.Buffers.Binary;
using Raylib_cs;

namespace Vorn.Engine;

/// <param name="Frames">Samples for each channel.</param>
internal readonly record struct SoundFormat(int Frames, int Channels, int Rate);

/// <summary>Reads ogg and wav files. Needs neither a window nor a sound device, and may run on any thread.</summary>
internal static class SoundFile
{
    // Otherwise the library reports every file it reads.
    static SoundFile() => Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

    /// <summary>Length and format from the first and last bytes of the file, without decoding it.</summary>
    public static SoundFormat Describe(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> head = stackalloc byte[64];
        head = head[..file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false)];
        if (head.StartsWith("RIFF"u8))
            return DescribeWave(file);
        var at = head.IndexOf("\u0001vorbis"u8);
        if (!head.StartsWith("OggS"u8) || at < 0 || at + 16 > head.Length)
            throw new InvalidDataException($"{path} is neither an ogg nor a wav file.");

        // The last page says how many samples the whole file has.
        var tail = new byte[Math.Min(file.Length, 65_536 + 282)];
        file.Seek(-tail.Length, SeekOrigin.End);
        file.ReadExactly(tail);
        var last = tail.AsSpan().LastIndexOf("OggS"u8);
        var frames = last < 0 || last + 14 > tail.Length ? 0 : BinaryPrimitives.ReadInt64LittleEndian(tail.AsSpan(last + 6));
        if (frames is <= 0 or > int.MaxValue)
            throw new InvalidDataException($"{path} is damaged or cut off.");
        return new((int)frames, head[at + 11], BinaryPrimitives.ReadInt32LittleEndian(head[(at + 12)..]));
    }

    private static SoundFormat DescribeWave(FileStream file)
    {
        var (channels, rate, frameBytes) = (0, 0, 0);
        var chunk = new byte[24];
        for (long at = 12; at + 8 <= file.Length;)
        {
            file.Position = at;
            file.ReadAtLeast(chunk, chunk.Length, throwOnEndOfStream: false);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(chunk.AsSpan(4));
            if (chunk.AsSpan().StartsWith("fmt "u8))
                (channels, rate, frameBytes) = (chunk[10], BinaryPrimitives.ReadInt32LittleEndian(chunk.AsSpan(12)), chunk[20]);
            else if (chunk.AsSpan().StartsWith("data"u8) && frameBytes > 0)
                return new((int)(Math.Min(size, file.Length - at - 8) / frameBytes), channels, rate);
            at += 8 + size + (size & 1);
        }
        throw new InvalidDataException($"{file.Name} holds no sound.");
    }

    /// <summary>All samples, 16 bits each, channels interleaved.</summary>
    public static unsafe short[] Decode(string path)
    {
        var bytes = File.ReadAllBytes(path);
        var wave = Raylib.LoadWaveFromMemory(bytes.AsSpan().StartsWith("RIFF"u8) ? ".wav" : ".ogg", bytes);
        try
        {
            if (wave.Data == null || wave.SampleCount == 0 || wave.Channels == 0)
                throw new InvalidDataException($"{path} can't be decoded.");
            if (wave.SampleSize != 16)
                Raylib.WaveFormat(ref wave, (int)wave.SampleRate, 16, (int)wave.Channels);
            return new ReadOnlySpan<short>(wave.Data, (int)(wave.SampleCount * wave.Channels)).ToArray();
        }
        finally
        {
            Raylib.UnloadWave(wave);
        }
    }
}
