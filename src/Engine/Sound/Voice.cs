namespace Vorn.Engine;

/// <summary>How much of the clip's left and right channel reaches the left and right ear.</summary>
internal readonly record struct Ears(float LeftToLeft, float RightToLeft, float LeftToRight, float RightToRight)
{
    public float Sum => LeftToLeft + RightToLeft + LeftToRight + RightToRight;
    public bool AreSilent => Sum < 1e-4f;
}

/// <summary>Share of three copies that trail the sound and waver, which makes one instrument sound like several.</summary>
public readonly record struct ChorusMix(float First, float Second, float Third)
{
    public bool IsDry => First <= 0 && Second <= 0 && Third <= 0;
}

/// <summary>
/// One clip being played. The main thread hands it over with <see cref="IsPlaying"/> and only turns its knobs from then on;
/// the mixing thread hands it back the same way. So neither ever waits for the other.
/// </summary>
internal sealed class Voice
{
    private const float Scale = 1f / 32768;

    private volatile bool _isPlaying;

    /// <summary>A source still asks for it. Main thread only.</summary>
    public bool IsHeld;

    // Knobs.
    public AudioClip Clip = null!;
    public Bus? Bus;
    /// <summary>Of this play alone; the source's own is in <see cref="Gains"/> as well.</summary>
    public float Volume;
    public bool Loop;
    public float Pitch;
    public float Cutoff;
    public Ears Gains;
    public ChorusMix Chorus;
    public volatile bool IsPaused;
    public volatile bool IsStopping;
    /// <summary>Sample number on the mixer's clock; 0 starts as soon as possible.</summary>
    public long StartAt;
    private volatile int _seekTo = -1;

    // The mixing thread's own.
    private double _at;
    private Ears _now;
    private bool _isFresh;
    private float _left1, _left2, _right1, _right2;

    public bool IsPlaying => _isPlaying;

    /// <summary>Frame of the clip that is heard now.</summary>
    public int Position
    {
        get => _seekTo is var wanted and >= 0 ? wanted : (int)_at;
        set => _seekTo = value;
    }

    public void HandOver(int firstFrame)
    {
        (_at, _isFresh, _seekTo, IsStopping, IsPaused, IsHeld) = (firstFrame, true, -1, false, false, true);
        _left1 = _left2 = _right1 = _right2 = 0;
        _isPlaying = true;
    }

    /// <summary>Fades out within a block and is free for others.</summary>
    public void Release() => (IsStopping, IsHeld) = (true, false);

    /// <summary>Adds up to a block of sound to the output. <paramref name="left"/> and <paramref name="right"/> are scratch room.</summary>
    public void Mix(Span<float> output, long clock, bool mayWait, float[] left, float[] right)
    {
        // One number that is none would stay in the filters of the buses, and nothing would be heard any more.
        if (!float.IsFinite(Gains.Sum + Pitch + Cutoff))
        {
            _isPlaying &= !IsStopping;
            return;
        }
        var frames = output.Length / 2;
        var late = StartAt - clock;
        if (late >= frames && !IsStopping)
            return;
        var skip = (int)Math.Clamp(late, 0, frames);
        var samples = mayWait ? Clip.SamplesNow() : Clip.Samples;
        if (samples == null || samples.Length == 0 || (IsStopping && (_isFresh || _now.AreSilent)))
        {
            // A file that is still being read is waited for, unless the sound had to keep a time.
            if (Clip.IsFreed || samples?.Length == 0 || IsStopping || (StartAt > 0 && Skip((frames - skip) * Step)))
                _isPlaying = false;
            return;
        }
        if (_seekTo is var wanted and >= 0)
            (_at, _seekTo) = (wanted, -1);
        var goal = IsPaused || IsStopping ? default : Gains;
        if (IsPaused && _now.AreSilent)
            return;
        if (_isFresh)
        {
            // The first block begins at full strength, so that attacks stay sharp.
            (_now, _isFresh) = (goal, false);
            if (Pitch < 0 && _at == 0)
                _at = Clip.SampleCount - 1;
        }
        if (_now.AreSilent && goal.AreSilent)
        {
            if (Skip((frames - skip) * Step))
                _isPlaying = false;
            return;
        }
        var count = frames - skip;
        var isStereo = Clip.Channels == 2;
        var end = Resample(samples, left.AsSpan(0, count), right.AsSpan(0, count), isStereo);
        if (Cutoff < SoundMixer.OpenCutoff)
            Muffle(left.AsSpan(0, count), right.AsSpan(0, count), isStereo);
        Add(output[(skip * 2)..], left.AsSpan(0, count), (isStereo ? right : left).AsSpan(0, count), goal);
        if (end || (IsStopping && _now.AreSilent))
            _isPlaying = false;
    }

    private double Step => (double)Pitch * Clip.Rate / SoundMixer.Rate;

    /// <summary>Moves on unheard. True at the end of the clip.</summary>
    private bool Skip(double way)
    {
        _at += way;
        var length = Clip.SampleCount;
        if (_at >= 0 && _at < length)
            return false;
        if (!Loop)
            return true;
        _at = (_at % length + length) % length;
        return false;
    }

    private bool Resample(short[] samples, Span<float> left, Span<float> right, bool isStereo)
    {
        var step = Step;
        var begin = _at;
        var ended = false;
        for (var i = 0; i < left.Length; i++)
        {
            if (ended)
            {
                left[i] = right[i] = 0;
                continue;
            }
            left[i] = At(samples, _at, 0);
            if (isStereo)
                right[i] = At(samples, _at, 1);
            ended = Skip(step);
        }
        if (Chorus.IsDry)
            return ended;
        Follow(samples, left, right, isStereo, begin, Chorus.First, 0);
        Follow(samples, left, right, isStereo, begin, Chorus.Second, 1);
        Follow(samples, left, right, isStereo, begin, Chorus.Third, 2);
        return ended;
    }

    /// <summary>A copy of the sound that trails by 20 to 40 ms and wavers around that.</summary>
    private void Follow(short[] samples, Span<float> left, Span<float> right, bool isStereo, double at, float mix, int number)
    {
        if (mix <= 0)
            return;
        for (var i = 0; i < left.Length; i++, at += Step)
        {
            var waver = Math.Sin(at / Clip.Rate * Math.Tau * 0.8 + number * Math.Tau / 3);
            var from = at - Clip.Rate * (0.02 + number * 0.01 + waver * 0.002);
            if (from < 0)
                continue;
            left[i] += At(samples, from, 0) * mix;
            if (isStereo)
                right[i] += At(samples, from, 1) * mix;
        }
    }

    /// <summary>The value between two samples, on a smooth line through four of them.</summary>
    private float At(short[] samples, double place, int channel)
    {
        var channels = Clip.Channels;
        var first = (int)place;
        var t = (float)(place - first);
        float a, b, c, d;
        var at = first * channels + channel;
        if (first > 0 && at + 2 * channels < samples.Length)
            (a, b, c, d) = (samples[at - channels], samples[at], samples[at + channels], samples[at + 2 * channels]);
        else
            (a, b, c, d) = (AtEdge(samples, first - 1, channel), AtEdge(samples, first, channel), AtEdge(samples, first + 1, channel), AtEdge(samples, first + 2, channel));
        return (b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))) * Scale;
    }

    private float AtEdge(short[] samples, int frame, int channel)
    {
        var frames = samples.Length / Clip.Channels;
        if (frame < 0 || frame >= frames)
        {
            if (!Loop)
                return 0;
            frame = (frame % frames + frames) % frames;
        }
        return samples[frame * Clip.Channels + channel];
    }

    private void Muffle(Span<float> left, Span<float> right, bool isStereo)
    {
        var pull = SoundMixer.Pull(Cutoff);
        for (var i = 0; i < left.Length; i++)
        {
            _left1 += pull * (left[i] - _left1);
            left[i] = _left2 += pull * (_left1 - _left2);
            if (!isStereo)
                continue;
            _right1 += pull * (right[i] - _right1);
            right[i] = _right2 += pull * (_right1 - _right2);
        }
    }

    /// <summary>Gains move to their goal within the block: a jump would click.</summary>
    private void Add(Span<float> output, ReadOnlySpan<float> left, ReadOnlySpan<float> right, Ears goal)
    {
        var share = 1f / left.Length;
        var (ll, rl, lr, rr) = _now;
        var (dll, drl, dlr, drr) = ((goal.LeftToLeft - ll) * share, (goal.RightToLeft - rl) * share, (goal.LeftToRight - lr) * share, (goal.RightToRight - rr) * share);
        for (var i = 0; i < left.Length; i++)
        {
            ll += dll;
            rl += drl;
            lr += dlr;
            rr += drr;
            output[2 * i] += left[i] * ll + right[i] * rl;
            output[2 * i + 1] += left[i] * lr + right[i] * rr;
        }
        _now = goal;
    }
}
