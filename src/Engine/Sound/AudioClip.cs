namespace Vorn.Engine;

/// <summary>
/// A sound. Its length is known at once; the samples of a file are read in the background when they are first needed.
/// Freeing or destroying a clip that still plays is harmless: it falls silent.
/// </summary>
public sealed class AudioClip : Asset, IFileAsset<AudioClip>
{
    private const float Full = short.MaxValue;

    private readonly string? _path;
    private readonly Lock _gate = new();
    private volatile short[]? _samples;
    private Task? _reading;

    /// <summary>An empty clip to be filled with <see cref="Write"/>.</summary>
    public AudioClip(string name, int sampleCount, int channels, int rate)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(sampleCount);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(rate);
        ArgumentOutOfRangeException.ThrowIfNotEqual(channels is 1 or 2, true, nameof(channels));
        (Name, SampleCount, Channels, Rate) = (name, sampleCount, channels, rate);
        _samples = new short[sampleCount * channels];
    }

    private AudioClip(string name, string path)
    {
        (SampleCount, Channels, Rate) = SoundFile.Describe(path);
        if (Channels is not (1 or 2))
            throw new InvalidDataException($"{path} has {Channels} channels; one or two can be played.");
        (Name, _path) = (name, path);
    }

    public static IReadOnlyList<string> Endings { get; } = [".ogg", ".wav"];

    /// <summary>Samples for each channel.</summary>
    public int SampleCount { get; }
    public int Channels { get; }
    public int Rate { get; }

    /// <summary>In seconds.</summary>
    public float Length => (float)SampleCount / Rate;

    public bool IsFreed { get; private set; }

    /// <summary>Opens an ogg or wav file. Throws when it is missing or damaged.</summary>
    public static AudioClip Open(string path, string? name = null) => new(name ?? Path.GetFileNameWithoutExtension(path), path);

    public static AudioClip ReadFile(string path) => Open(path);

    /// <summary>Opens and decodes a file away from the main thread.</summary>
    public static async Task<AudioClip> OpenAsync(string path, string? name = null)
    {
        var clip = await Task.Run(() => Open(path, name));
        await clip.Prepare();
        return clip.IsFreed ? throw new InvalidDataException($"{path} can't be decoded.") : clip;
    }

    /// <summary>Begins to read the samples, so that a first play answers at once. A file that can't be read frees the clip.</summary>
    public Task Prepare()
    {
        lock (_gate)
            return _samples != null || IsFreed ? Task.CompletedTask : _reading ??= Task.Run(Decode);
    }

    private void Decode()
    {
        short[]? samples = null;
        try
        {
            samples = SoundFile.Decode(_path!);
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Error($"Sound {Name} can't be read: {problem.Message}");
        }
        lock (_gate)
        {
            _reading = null;
            IsFreed |= samples == null;
            _samples = IsFreed ? null : samples;
        }
    }

    /// <summary>Copies samples between -1 and 1, channels interleaved, starting with this frame.</summary>
    public int Read(Span<float> into, int firstFrame = 0)
    {
        var from = (SamplesNow() ?? []).AsSpan();
        from = from[Math.Clamp(firstFrame * Channels, 0, from.Length)..];
        var count = Math.Min(from.Length, into.Length);
        for (var i = 0; i < count; i++)
            into[i] = from[i] / Full;
        return count;
    }

    public void Write(ReadOnlySpan<float> values, int firstFrame = 0)
    {
        var to = (SamplesNow() ?? []).AsSpan();
        to = to[Math.Clamp(firstFrame * Channels, 0, to.Length)..];
        for (var i = 0; i < Math.Min(to.Length, values.Length); i++)
            to[i] = (short)(Math.Clamp(values[i], -1, 1) * Full);
    }

    /// <summary>Gives the memory back for good; whoever still plays the clip falls silent.</summary>
    public void Free()
    {
        lock (_gate)
            (IsFreed, _samples) = (true, null);
    }

    /// <summary>When a source last played it, in real seconds.</summary>
    internal double LastHeard { get; set; }

    /// <summary>Gives back what can be read again from the file.</summary>
    internal void Forget()
    {
        lock (_gate)
            if (_path != null)
                _samples = null;
    }

    /// <summary>What is there now, without waiting.</summary>
    internal short[]? Samples => _samples;

    /// <summary>Waits for the file if need be. None when the clip is freed.</summary>
    internal short[]? SamplesNow()
    {
        if (_samples == null)
            Prepare().GetAwaiter().GetResult();
        return _samples;
    }
}
