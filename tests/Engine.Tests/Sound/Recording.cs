/*
 * Listens to Sound.Mixed from construction until Dispose and appends each block to one list, so
 * that tests can measure what was mixed. The list interleaves left and right; Level and FirstSound
 * count in frames of two samples, 48,000 to the second. Forget empties the list, after which frame
 * 0 is the next one mixed.
 */
namespace Vorn.Engine.Tests;

/// <summary>Everything that the loop mixes from now on.</summary>
internal sealed class Recording : IDisposable
{
    private readonly List<float> _samples = [];
    /// <summary>
    /// Kept in a field because Dispose must unsubscribe the same delegate that was added; a second
    /// lambda would not match.
    /// </summary>
    private readonly Action<ReadOnlySpan<float>> _keep;

    public Recording()
    {
        _keep = block => _samples.AddRange(block);
        Sound.Mixed += _keep;
    }

    public int Frames => _samples.Count / 2;
    public float Left(int frame) => _samples[frame * 2];
    public float Right(int frame) => _samples[frame * 2 + 1];

    /// <summary>Root mean square of one ear between two times in seconds.</summary>
    public float Level(double from, double to, bool right = false)
    {
        var (first, last) = ((int)(from * 48_000), Math.Min(Frames, (int)(to * 48_000)));
        var sum = 0.0;
        for (var i = first; i < last; i++)
            sum += _samples[i * 2 + (right ? 1 : 0)] * (double)_samples[i * 2 + (right ? 1 : 0)];
        return (float)Math.Sqrt(sum / (last - first));
    }

    public float Peak => _samples.Count == 0 ? 0 : _samples.Max(Math.Abs);

    public int FirstSound(int from = 0)
    {
        for (var i = from; i < Frames; i++)
            if (Math.Abs(Left(i)) > 1e-4f || Math.Abs(Right(i)) > 1e-4f)
                return i;
        return -1;
    }

    public void Forget() => _samples.Clear();

    public void Dispose() => Sound.Mixed -= _keep;

    /// <summary>
    /// A cosine begins at its full strength, so with the default of 0.5 the very first sample
    /// already passes the threshold of FirstSound.
    /// </summary>
    public static AudioClip Tone(float hertz = 440, float seconds = 1, float strength = 0.5f, int rate = 48_000)
    {
        var values = new float[(int)(seconds * rate)];
        for (var i = 0; i < values.Length; i++)
            values[i] = strength * MathF.Cos(i * hertz * MathF.Tau / rate);
        var clip = new AudioClip("Tone", values.Length, 1, rate);
        clip.Write(values);
        return clip;
    }
}
