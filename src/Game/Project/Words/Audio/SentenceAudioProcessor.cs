/*
 * Hides one word of a recorded sentence and returns the result as a new mono clip.
 * MuteTargetWordInClip copies the voice into a buffer, turns the word's times into sample
 * positions, lets Widen move the edges and Fill write over the range, and then has Stretch bring a
 * short gap up to the configured pause. Fill and Stretch take their samples from Tone, Effect or
 * plain zeros, by the fill option. Effect keeps its reading position in a field between calls, so
 * one instance handles one clip at a time.
 */
namespace Vorn.Project;

/// <summary>Replaces the spoken word of a sentence by a tone, silence or an effect.</summary>
public sealed class SentenceAudioProcessor
{
    public enum FillOptions { SineWave660Hz = 0, Silence = 1, EffectSound = 2 }

    /// <summary>
    /// 2π × 660 = 4146.9: the 660 Hz of the fill option as an angle per second.
    /// </summary>
    private const float ToneRadiansPerSecond = 4146.9023f;
    private const float ToneVolume = 0.1f;
    private const int EdgeSamples = 100;
    private const float LongestPause = 0.04f;

    private readonly SentenceAudioProcessorConfig _config;
    private readonly float[] _effectSoundBuffer;
    /// <summary>
    /// Where the effect is read next, counted in samples of the effect and with a fraction. Each
    /// call of Effect moves it on, so a gap has to be filled from left to right.
    /// </summary>
    private double _effectSoundPosition;

    public SentenceAudioProcessor(SentenceAudioProcessorConfig config)
    {
        _config = config;
        // Read whatever the fill option is, so the config needs an effect clip even for a tone or
        // silence.
        var effect = config.EffectSound;
        _effectSoundBuffer = ReadMono(effect, effect.SampleCount);
    }

    public AudioClip MuteTargetWordInClip(AudioClip clip, SentenceAudioData.Timing timing) => MuteTargetWordInClip(clip, timing.Start, timing.End);

    /// <summary>A new clip, twice as long so that the gap may grow. Start and end in seconds.</summary>
    public AudioClip MuteTargetWordInClip(AudioClip clip, float start, float end)
    {
        // One channel is enough for a voice, and keeps times and samples in step.
        var buffer = ReadMono(clip, clip.SampleCount * 2);
        var (left, right) = (Sample(start), Sample(end));
        if (_config.WaveDescentCutoff > 0 && (start, end) != (0, 0))
        {
            var (from, to) = Widen(buffer, left, right, _config.WaveDescentCutoff, (int)(LongestPause * clip.Rate));
            Fill(buffer, from, to, clip.Rate, fadesSilence: true);
        }
        // Stretch may go over the same gap again and has to begin the effect anew, not where Fill
        // stopped.
        ResetEffectSound();
        if (_config.MinimumPauseEnabled)
            Stretch(buffer, left, right, clip.Rate);

        var muted = new AudioClip("SentenceGamePlaybackBuffer", buffer.Length, 1, clip.Rate);
        muted.Write(buffer);
        return muted;

        // At 24000 samples a second, 1.5 seconds is sample 36000. Times before the start or beyond
        // the buffer are pulled to its ends.
        int Sample(float seconds) => Math.Clamp((int)MathF.Floor(seconds * clip.Rate), 0, buffer.Length);
    }

    public void ResetEffectSound() => _effectSoundPosition = 0;

    /// <summary>Moves both ends of the gap outwards over the quiet around the word, up to its neighbours. Quiet neighbours stay: it looks no farther than the pause between two words.</summary>
    private static (int Left, int Right) Widen(float[] buffer, int left, int right, float cutoff, int most)
    {
        // Each edge is measured against the average of the 100 samples at its outer side. With a
        // cutoff of 50 and an average of 0.001, a sample has to exceed 0.051 to move the edge.
        var after = Average(buffer, right, right + EdgeSamples);
        var before = Average(buffer, left - EdgeSamples + 1, left + 1);
        var (from, to) = (left, right);
        // Walks outwards, at most 0.04 seconds (about 960 samples at a rate of 24000), and the
        // first sample above the threshold becomes the new edge. If there is none, the edge stays
        // as it was timed.
        for (var i = Math.Min(left, buffer.Length - 1); i >= Math.Max(0, left - most); i--)
            if (buffer[i] > before + before * cutoff)
            {
                from = i;
                break;
            }
        for (var i = right; i < Math.Min(buffer.Length, right + most); i++)
            if (buffer[i] > after + after * cutoff)
            {
                to = i;
                break;
            }
        return (from, to);
    }

    private void Stretch(float[] buffer, int left, int right, int rate)
    {
        var pause = (int)MathF.Floor(_config.MinimumPauseDuration * rate);
        if (right - left >= pause)
        {
            Fill(buffer, left, right, rate, fadesSilence: false);
            return;
        }
        // The word is wiped before the copy below, which starts at left and would otherwise carry
        // it along to be heard after the pause.
        for (var i = left; i <= right && i < buffer.Length; i++)
            buffer[i] = _config.FillOption == FillOptions.SineWave660Hz ? Tone(i, rate) : 0;
        // Moves everything from left onwards by one pause; Array.Copy copes with the overlap. With
        // left 24000, right 30000 and a pause of 12000, the speech at 30000 lands at 42000. What
        // is pushed off the end is the empty second half of the buffer, as long as the pause is no
        // longer than the clip.
        if (left + pause < buffer.Length)
            Array.Copy(buffer, left, buffer, left + pause, buffer.Length - left - pause);
        for (var i = left; i < left + pause && i < buffer.Length; i++)
            buffer[i] = _config.FillOption switch
            {
                FillOptions.SineWave660Hz => Tone(i, rate),
                FillOptions.EffectSound => Effect(buffer[i], i, left, left + pause, rate),
                _ => 0,
            };
    }

    private void Fill(float[] buffer, int left, int right, int rate, bool fadesSilence)
    {
        // The range includes left but not right. Fading silence scales the voice down over the
        // first 100 samples and up again over the last 100, because a sudden jump to zero can be
        // heard as a click.
        for (var i = left; i < right && i < buffer.Length; i++)
            buffer[i] = _config.FillOption switch
            {
                FillOptions.SineWave660Hz => Tone(i, rate),
                FillOptions.EffectSound => Effect(buffer[i], i, left, right, rate),
                FillOptions.Silence when fadesSilence && i < left + EdgeSamples => buffer[i] * (left + EdgeSamples - i) / EdgeSamples,
                FillOptions.Silence when fadesSilence && i > right - EdgeSamples => buffer[i] * (i - (right - EdgeSamples)) / EdgeSamples,
                FillOptions.Silence => 0,
                _ => throw new NotImplementedException(
                    $"An un-implemented fillOption '{_config.FillOption}' was configured for SentenceAudioProcessor, targetWord silencing will likely fail"),
            };
    }

    private static float Tone(int index, int rate) => ToneVolume * (float)Math.Sin((double)ToneRadiansPerSecond * index / rate);

    /// <summary>Fades in over what is there, and out to silence.</summary>
    private float Effect(float sample, int index, int left, int right, int rate)
    {
        // The fades as sample positions: at a rate of 24000 with a fade of 0.2 seconds, a gap from
        // 24000 to 48000 is faded in by 28800 and begins to fade out after 43200.
        var fade = _config.EffectSoundFadeDurationInSeconds;
        var fadedIn = (int)MathF.Floor(((float)left / rate + fade) * rate);
        var fadesOut = (int)MathF.Floor(((float)right / rate - fade) * rate);
        var (at, last) = ((int)_effectSoundPosition, _effectSoundBuffer.Length - 1);
        // The position mostly falls between two samples, so their values are blended. An effect of
        // 48000 samples a second in a voice of 24000 advances by 2 each time; at its end the last
        // sample is held.
        var effect = float.Lerp(_effectSoundBuffer[at], _effectSoundBuffer[Math.Min(at + 1, last)], (float)(_effectSoundPosition - at));
        // Sounds have more samples a second than voices, and would be played too low and too slowly.
        _effectSoundPosition = Math.Min(_effectSoundPosition + (double)_config.EffectSound.Rate / rate, last);
        if (index < fadedIn)
            return sample + (float)(index - left) / (fadedIn - left) * (effect - sample);
        // The second condition catches a fade of 0, where the division would have nothing to
        // divide by.
        return index <= fadesOut || right <= fadesOut ? effect : effect * (right - index) / (right - fadesOut);
    }

    /// <summary>Of those samples in the range that exist.</summary>
    private static float Average(float[] buffer, int from, int to)
    {
        (from, to) = (Math.Max(0, from), Math.Min(buffer.Length, to));
        var sum = 0f;
        for (var i = from; i < to; i++)
            sum += buffer[i];
        // An edge at the very start or end of the buffer may leave no samples; 0 then stands in
        // for a 0/0 that would be NaN.
        return to > from ? sum / (to - from) : 0;
    }

    private static float[] ReadMono(AudioClip clip, int length)
    {
        // Two channels lie interleaved, so moment i is at 2i and 2i + 1. The length must be at
        // least the clip's sample count; whatever goes beyond it stays silent.
        var samples = new float[clip.SampleCount * clip.Channels];
        clip.Read(samples);
        var mono = new float[length];
        for (var i = 0; i < clip.SampleCount; i++)
            mono[i] = clip.Channels == 1 ? samples[i] : (samples[i * 2] + samples[i * 2 + 1]) / 2;
        return mono;
    }
}
