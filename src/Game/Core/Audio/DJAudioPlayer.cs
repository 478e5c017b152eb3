/*
 * Builds a new one-channel clip by reading a spoken clip at places given by a curve.
 * TryCalculateScratchClip picks a scratch curve at random, takes the input's first channel, finds
 * where the voice begins and fills the output sample by sample, scaled by the volume curve. It
 * returns false and a null clip when the input is null or empty, or when a place to read falls
 * below zero.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vorn.Core;

/// <summary>Makes a short record scratch out of a spoken clip: the place in it runs forth and back along a curve.</summary>
public sealed class DJAudioPlayer : Component
{
    /// <summary>Seconds.</summary>
    [Authored] private float _scratchTime;
    /// <summary>In samples.</summary>
    [Authored] private float _scratchAmplitude;
    [Authored] private Curve[] _scratchCurves = [];
    [Authored] private Curve _volumeCurve = Curve.Constant(1);
    /// <summary>The first sample above this is where the voice begins.</summary>
    [Authored] private float _silenceCutoff = 0.1f;
    private int _startSample;

    public bool TryCalculateScratchClip(AudioClip? input, [NotNullWhen(true)] out AudioClip? scratch)
    {
        scratch = null;
        if (input == null)
        {
            Log.Error("AudioClip was null, shouldn't happen - check stack trace for warnings about missing audio. Bailing.", this);
            return false;
        }
        var curveIndex = RandomUtilities.Range(0, _scratchCurves.Length);
        var samples = ReadFirstChannel(input);
        if (samples.Length == 0)
        {
            Log.Warning("Data from the inputClip was 0 length " + input.Name, this);
            return false;
        }

        // Gives -1 when no sample is above the cutoff; a curve value of 0 then makes the place
        // negative and ends the attempt below.
        _startSample = Array.FindIndex(samples, value => value > _silenceCutoff);
        // Follows the input's rate, so half a second at 44100 makes 22050 samples and the length
        // in seconds stays the same for other rates.
        var output = new float[(int)(_scratchTime * input.Rate)];
        for (var i = 0; i < output.Length; i++)
        {
            var share = (float)i / output.Length;
            var way = _scratchCurves[curveIndex].Evaluate(share);
            if (way < 0)
            {
                Log.Warning($"Curve value evaluated to less than zero, setting value to 0. Please ensure that the curve at scratchCurves index {curveIndex} is not less than 0 at any point.)", this);
                way = 0;
            }
            // With an amplitude of 8000 and a start at 1000, a curve value of 0.5 reads at 5000.
            // The upper bound keeps both neighbours below inside the array.
            var at = Math.Min(way * _scratchAmplitude + _startSample, samples.Length - 1);
            if (at < 0)
            {
                Log.Warning($"Curve evaluated to less than 0. This should only happen if the sample value is less than 0, sample value was {_startSample}", this);
                return false;
            }
            // The place is a fraction: 10.25 lies a quarter of the way from sample 10 to 11. For a
            // whole number both indexes are equal and the weight is 0.
            var (before, after) = ((int)MathF.Floor(at), (int)MathF.Ceiling(at));
            output[i] = _volumeCurve.Evaluate(share) * float.Lerp(samples[before], samples[after], at - before);
        }
        scratch = new AudioClip("Scratch", output.Length, 1, input.Rate);
        scratch.Write(output);
        return true;
    }

    private static float[] ReadFirstChannel(AudioClip clip)
    {
        var samples = new float[clip.SampleCount * clip.Channels];
        var count = clip.Read(samples) / clip.Channels;
        // Channels are interleaved, so frame i begins at i * Channels. Packing in place works
        // because the index read is never behind the one written.
        if (clip.Channels > 1)
            for (var i = 0; i < count; i++)
                samples[i] = samples[i * clip.Channels];
        return samples[..count];
    }
}
