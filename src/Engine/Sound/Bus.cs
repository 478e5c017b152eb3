namespace Vorn.Engine;

/// <summary>Where the voices of one mixer group meet: low-pass, ducking and level, then on to the bus above.</summary>
internal sealed class Bus
{
    /// <summary>A sound of this strength lowers another fully: about quiet speech.</summary>
    private const float FullDuck = 0.05f;

    private readonly float[] _sound = new float[SoundMixer.BlockFrames * 2];
    private bool _isFed;
    private float _gain = float.NaN;
    private float _duck = 1;
    private float _left1, _left2, _right1, _right2;

    // Knobs of the main thread.
    public Bus? Above;
    public float Gain = 1;
    public float Cutoff = SoundMixer.OpenCutoff;
    /// <summary>While that bus is heard, this one sinks to at least <see cref="LeastDuck"/> of its level.</summary>
    public Bus? DuckedBy;
    public float DuckingSend;
    public float LeastDuck = 1;

    /// <summary>Highest value of the last block, as it left the bus.</summary>
    public float Peak { get; private set; }

    /// <summary>Where voices and lower buses add their sound for this block.</summary>
    public Span<float> Sound(int frames)
    {
        var sound = _sound.AsSpan(0, frames * 2);
        if (!_isFed)
            sound.Clear();
        _isFed = true;
        return sound;
    }

    /// <summary>False when nobody added anything in this block.</summary>
    public bool IsFed(int frames)
    {
        if (_isFed)
            return true;
        if (DuckedBy is { } other)
            Duck(other, frames);
        (_gain, Peak) = (Gain * _duck, 0);
        return false;
    }

    public void Pass(Span<float> output)
    {
        _isFed = false;
        var sound = _sound.AsSpan(0, output.Length);
        if (Cutoff < SoundMixer.OpenCutoff)
            Muffle(sound);
        if (DuckedBy is { } other)
            Duck(other, sound.Length / 2);
        var goal = Gain * _duck;
        if (float.IsNaN(_gain))
            _gain = goal;
        var change = (goal - _gain) * 2 / sound.Length;
        var peak = 0f;
        for (var i = 0; i < sound.Length; i += 2)
        {
            _gain += change;
            var (left, right) = (sound[i] * _gain, sound[i + 1] * _gain);
            output[i] += left;
            output[i + 1] += right;
            peak = Math.Max(peak, Math.Max(Math.Abs(left), Math.Abs(right)));
        }
        (_gain, Peak) = (goal, peak);
    }

    private void Muffle(Span<float> sound)
    {
        var pull = SoundMixer.Pull(Cutoff);
        for (var i = 0; i < sound.Length; i += 2)
        {
            _left1 += pull * (sound[i] - _left1);
            sound[i] = _left2 += pull * (_left1 - _left2);
            _right1 += pull * (sound[i + 1] - _right1);
            sound[i + 1] = _right2 += pull * (_right1 - _right2);
        }
    }

    private void Duck(Bus other, int frames)
    {
        var goal = 1 - (1 - LeastDuck) * Math.Clamp(other.Peak * DuckingSend / FullDuck, 0, 1);
        var seconds = goal < _duck ? 0.05f : 0.5f;
        _duck += (goal - _duck) * (1 - MathF.Exp(-frames / (seconds * SoundMixer.Rate)));
    }
}
