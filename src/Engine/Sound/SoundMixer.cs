namespace Vorn.Engine;

/// <summary>Mixes all voices into one stream of 48 kHz stereo. Plain arithmetic: it runs with a device, without one, and in a test.</summary>
internal sealed class SoundMixer
{
    public const int Rate = 48_000;
    public const int BlockFrames = 256;

    /// <summary>From here on a low-pass lets everything through.</summary>
    public const float OpenCutoff = 20_000;

    private const float Knee = 0.8f;

    private readonly float[] _left = new float[BlockFrames];
    private readonly float[] _right = new float[BlockFrames];
    private volatile Voice[] _voices = [.. Enumerable.Range(0, 64).Select(_ => new Voice())];
    private volatile Bus[] _buses = [];
    private long _clock;

    /// <summary>Frames mixed since the start.</summary>
    public long Clock => Interlocked.Read(ref _clock);

    /// <summary>Told every finished block. On the device's own thread when there is one.</summary>
    public event Action<ReadOnlySpan<float>>? Mixed;

    /// <summary>Buses in an order where each comes before the one above it.</summary>
    public void SetBuses(IEnumerable<Bus> buses) => _buses = [.. buses.OrderByDescending(Depth)];

    /// <summary>A voice to fill and hand over. Main thread.</summary>
    public Voice Rent()
    {
        foreach (var voice in _voices)
            if (voice is { IsPlaying: false, IsHeld: false })
                return voice;
        var count = _voices.Length;
        _voices = [.. _voices, .. Enumerable.Range(0, count).Select(_ => new Voice())];
        return _voices[count];
    }

    /// <param name="mayWait">Waits for files that are still being read. Never on the device's thread.</param>
    public void Mix(Span<float> output, bool mayWait)
    {
        for (var done = 0; done < output.Length; done += BlockFrames * 2)
            MixBlock(output[done..Math.Min(output.Length, done + BlockFrames * 2)], mayWait);
    }

    private void MixBlock(Span<float> output, bool mayWait)
    {
        var frames = output.Length / 2;
        var (voices, buses, clock) = (_voices, _buses, Clock);
        output.Clear();
        foreach (var voice in voices)
            if (voice.IsPlaying)
                voice.Mix(voice.Bus is { } bus ? bus.Sound(frames) : output, clock, mayWait, _left, _right);
        foreach (var bus in buses)
            if (bus.IsFed(frames))
                bus.Pass(bus.Above is { } above ? above.Sound(frames) : output);
        for (var i = 0; i < output.Length; i++)
            output[i] = UnderCeiling(output[i]);
        Interlocked.Add(ref _clock, frames);
        Mixed?.Invoke(output);
    }

    /// <summary>Loud moments are bent under the ceiling, so that nothing ever clips.</summary>
    private static float UnderCeiling(float value)
    {
        var size = Math.Abs(value);
        return size <= Knee ? value : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((size - Knee) / (1 - Knee)), value);
    }

    /// <summary>How fast each of two low-passes in a row follows its input.</summary>
    public static float Pull(float cutoff) => 1 - MathF.Exp(-MathF.Tau * Math.Max(cutoff, 10) / Rate);

    public static float FromDecibels(float decibels) => decibels <= -80 ? 0 : MathF.Pow(10, decibels / 20);

    private static int Depth(Bus bus) => bus.Above == null ? 0 : 1 + Depth(bus.Above);
}
