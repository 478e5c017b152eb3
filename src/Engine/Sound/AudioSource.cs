using System.Numerics;

namespace Vorn.Engine;

public enum RolloffMode
{
    /// <summary>Half as loud at twice the distance.</summary>
    Logarithmic,
    /// <summary>Evenly down to silence at the greatest distance.</summary>
    Linear,
}

/// <summary>
/// Plays one clip, and any number of one-shots over it. Everything but the clip can be changed while it sounds;
/// another clip, the clip's end as an object, and sleep make the source fall silent.
/// </summary>
public sealed class AudioSource : Component
{
    private const float SpeedOfSound = 343;

    /// <summary>A faster move is a jump to another place and bends no pitch.</summary>
    private const float FastestMove = 100;

    private readonly List<Voice> _oneShots = [];
    private Voice? _voice;
    private AudioClip? _clip;
    private int _position;
    private Vector3 _lastPlace;
    private float _doppler = 1;
    private LowPassFilter? _lowPass;
    private ChorusFilter? _chorus;

    [Authored] public float Volume { get; set; } = 1;

    /// <summary>Speed and pitch together; negative plays backwards.</summary>
    [Authored] public float Pitch { get; set; } = 1;
    [Authored] public bool Loop { get; set; }
    [Authored] public MixerGroup? Output { get; set; }
    [Authored] public bool PlayOnEnable { get; set; }

    /// <summary>0 is heard the same everywhere, 1 comes from the source's place.</summary>
    [Authored] public float SpatialBlend { get; set; }

    /// <summary>-1 is left, 1 is right. For sounds without a place.</summary>
    [Authored] public float Pan { get; set; }
    [Authored] public RolloffMode Rolloff { get; set; }
    [Authored] public float MinDistance { get; set; } = 1;
    [Authored] public float MaxDistance { get; set; } = 500;
    [Authored] public float DopplerLevel { get; set; } = 1;

    /// <summary>Degrees over which a placed sound is spread: 0 is a point, 180 is the same in both ears.</summary>
    [Authored] public float Spread { get; set; }

    /// <summary>Spread as a share of 360 degrees over the distance as a share of the greatest one; takes the place of <see cref="Spread"/>.</summary>
    [Authored] public Curve? SpreadCurve { get; set; }

    /// <summary>Filters at the listener leave this source alone.</summary>
    [Authored] public bool BypassListenerEffects { get; set; }

    [Authored]
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            Silence(ref _voice);
            (_clip, _position) = (value, 0);
        }
    }

    /// <summary>Something of this source sounds or is about to.</summary>
    public bool IsPlaying
    {
        get
        {
            if (_voice is { IsPaused: false, IsPlaying: true })
                return true;
            foreach (var shot in _oneShots)
                if (shot.IsPlaying)
                    return true;
            return false;
        }
    }

    /// <summary>Sample of the clip that is heard now; setting it also decides where the next play begins.</summary>
    public int TimeSamples
    {
        get => _voice is { IsPlaying: true } ? _voice.Position : _position;
        set
        {
            _position = Math.Clamp(value, 0, Math.Max(0, (_clip?.SampleCount ?? 1) - 1));
            if (_voice != null)
                _voice.Position = _position;
        }
    }

    /// <summary>Place in the clip in seconds.</summary>
    public float PlayTime
    {
        get => _clip == null ? 0 : (float)TimeSamples / _clip.Rate;
        set => TimeSamples = _clip == null ? 0 : (int)(value * _clip.Rate);
    }

    /// <summary>Starts the clip, from the beginning if it sounds already; a paused one goes on.</summary>
    public void Play() => Begin(startAt: 0);

    public void PlayDelayed(float seconds) => PlayScheduled(Sound.Now + seconds);

    /// <summary>Starts exactly at a time of <see cref="Sound.Now"/>, to the sample.</summary>
    public void PlayScheduled(double time) => Begin(Math.Max(1, (long)Math.Round(time * SoundMixer.Rate)));

    public void Pause()
    {
        if (_voice != null)
            _voice.IsPaused = true;
    }

    public void Stop()
    {
        _position = 0;
        Silence(ref _voice);
        foreach (var shot in _oneShots)
            shot.Release();
        _oneShots.Clear();
    }

    /// <summary>Plays a clip once over whatever sounds here; <see cref="Clip"/> stays as it is.</summary>
    public void PlayOneShot(AudioClip? clip, float volume = 1)
    {
        if (Launch(clip, volume, loop: false, startAt: 0, position: 0) is { } voice)
            _oneShots.Add(voice);
    }

    protected internal override void OnEnabled()
    {
        (_lowPass, _chorus) = (Get<LowPassFilter>(), Get<ChorusFilter>());
        if (PlayOnEnable)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    private void Begin(long startAt)
    {
        if (_voice is { IsPaused: true, IsPlaying: true } && startAt == 0)
        {
            _voice.IsPaused = false;
            return;
        }
        var position = _voice == null ? _position : 0;
        Silence(ref _voice);
        _position = 0;
        _voice = Launch(_clip, 1, Loop, startAt, position);
    }

    private Voice? Launch(AudioClip? clip, float volume, bool loop, long startAt, int position)
    {
        if (!IsRunning || !Life.Alive(clip) || clip.IsFreed)
            return null;
        Sound.Prepare(clip);
        var voice = Sound.Mixer.Rent();
        (voice.Clip, voice.Volume, voice.Loop, voice.StartAt) = (clip, volume, loop, startAt);
        if (!IsPlaying)
            (_lastPlace, _doppler) = (Transform.Position, 1);
        Turn(voice, Sound.Place);
        voice.HandOver(position);
        Sound.Steer(this);
        return voice;
    }

    private static void Silence(ref Voice? voice)
    {
        voice?.Release();
        voice = null;
    }

    /// <summary>Turns the knobs of all voices to what holds in this frame. False when nothing sounds any more.</summary>
    internal bool Steer(in ListenerPlace? ears)
    {
        Follow(ears);
        if (_voice != null && !Keep(_voice, ears))
            _voice = null;
        for (var i = _oneShots.Count - 1; i >= 0; i--)
            if (!Keep(_oneShots[i], ears))
                _oneShots.RemoveAt(i);
        return _voice != null || _oneShots.Count > 0;
    }

    private bool Keep(Voice voice, in ListenerPlace? ears)
    {
        if (!voice.IsPlaying || !Life.Alive(voice.Clip) || voice.Clip.IsFreed)
        {
            voice.Release();
            return false;
        }
        voice.Clip.LastHeard = Time.RealNow;
        if (voice == _voice)
            voice.Loop = Loop;
        Turn(voice, ears);
        return true;
    }

    private void Turn(Voice voice, in ListenerPlace? ears)
    {
        voice.Bus = Sound.BusOf(Output);
        voice.Pitch = Pitch * _doppler;
        voice.Gains = Gains(ears, Math.Max(0, Volume * voice.Volume));
        voice.Cutoff = Math.Min(
            Life.Alive(_lowPass) && _lowPass.IsRunning ? _lowPass.CutoffFrequency : SoundMixer.OpenCutoff,
            ears is { } place && !BypassListenerEffects ? place.Cutoff : SoundMixer.OpenCutoff);
        voice.Chorus = Life.Alive(_chorus) && _chorus.IsRunning ? new(_chorus.WetMix1, _chorus.WetMix2, _chorus.WetMix3) : default;
    }

    private Ears Gains(in ListenerPlace? ears, float volume)
    {
        var flat = volume * (1 - SpatialBlend);
        var (left, right) = (flat * Math.Min(1, 1 - Pan), flat * Math.Min(1, 1 + Pan));
        if (SpatialBlend <= 0)
            return new(left, 0, 0, right);

        // A placed sound has one channel: both of a stereo clip together, half each.
        var (pan, strength) = (0f, 1f);
        if (ears is { } place)
        {
            var way = Transform.Position - place.Position;
            var distance = way.Length();
            strength = Strength(distance);
            var spread = SpreadCurve?.Evaluate(Math.Clamp(distance / MaxDistance, 0, 1)) * 360 ?? Spread;
            // Very close by, a sound has no side.
            pan = distance < 1e-3f ? 0 : Vector3.Dot(way / Math.Max(distance, 1), place.Right) * (1 - spread / 180);
        }
        var placed = volume * SpatialBlend * strength;
        var (near, far) = (placed * Math.Min(1, 1 - 0.8f * pan), placed * Math.Min(1, 1 + 0.8f * pan));
        return new(left + near / 2, near / 2, far / 2, right + far / 2);
    }

    private float Strength(float distance)
    {
        if (distance <= MinDistance)
            return 1;
        return Rolloff == RolloffMode.Linear
            ? Math.Clamp((MaxDistance - distance) / Math.Max(1e-3f, MaxDistance - MinDistance), 0, 1)
            : MinDistance / Math.Min(distance, Math.Max(MinDistance, MaxDistance));
    }

    /// <summary>What comes closer sounds higher.</summary>
    private void Follow(in ListenerPlace? ears)
    {
        var place = Transform.Position;
        var moved = place - _lastPlace;
        _lastPlace = place;
        var goal = 1f;
        if (ears is { } heard && DopplerLevel * SpatialBlend > 0 && Time.UnscaledDelta > 0)
        {
            var way = place - heard.Position;
            var speed = Vector3.Dot(moved - heard.Moved, way / Math.Max(1, way.Length())) / Time.UnscaledDelta;
            if (Math.Abs(speed) < FastestMove)
                goal = 1 - DopplerLevel * SpatialBlend * speed / SpeedOfSound;
        }
        // Frames of uneven length would make the pitch tremble.
        _doppler += (goal - _doppler) * Math.Min(1, Time.UnscaledDelta * 8);
    }
}
