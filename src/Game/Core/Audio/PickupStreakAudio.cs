/*
 * Turns a count of quick pickups into pitch, volume, chorus mix and choice of clip. The base class
 * counts and plays in PlayAudio, while subclasses supply clips and curves through the abstract
 * properties. The generic layer hands each instance to the game loop on creation, which is how
 * Instance finds the one of its kind.
 */
namespace Vorn.Core;

/// <summary>Pickups taken in quick succession climb in pitch. Runs of three semitones share a clip, then the next clip takes over.</summary>
public abstract class PickupStreakAudio : Component
{
    /// <summary>
    /// About the twelfth root of 2, the frequency ratio between neighbouring semitones.
    /// </summary>
    private const float Semitone = 1.05946f;
    private const int Steps = 12;

    [Authored] private AudioSource _audioSource = null!;
    [Authored] private ChorusFilter? _chorusFilter;
    [Authored] private float _longLinePitchIncrease = 0.01f;
    private float _initialVolume;
    /// <summary>
    /// Makes the first gap infinite, so the first pickup starts the count at 0.
    /// </summary>
    private double _lastPickup = double.NegativeInfinity;
    private int _counter;

    protected abstract AudioClip[] Clips { get; }
    protected abstract Curve VolumeByCount { get; }
    protected abstract Curve ChorusMixByCount { get; }

    protected override void OnCreated() => _initialVolume = _audioSource.Volume;

    public void PlayAudio()
    {
        _counter = Sound.Now - _lastPickup < 1 ? _counter + 1 : 0;
        _lastPickup = Sound.Now;
        var step = Math.Min(_counter, Steps);
        // Count 5 gives step 5 and two semitones, about 1.122. From count 12 on the step stays at
        // 12, whose remainder is 0, and only the small increase goes on: count 15 gives 1.03 with
        // the default of 0.01.
        _audioSource.Pitch = MathF.Pow(Semitone, step % 3) + _longLinePitchIncrease * Math.Clamp(_counter - Steps, 0, 1000);
        _audioSource.Volume = VolumeByCount.Evaluate(_counter) * _initialVolume;
        if (_chorusFilter != null)
            _chorusFilter.WetMix1 = _chorusFilter.WetMix2 = _chorusFilter.WetMix3 = ChorusMixByCount.Evaluate(_counter);
        // Step 12 asks for index 4, so five clips cover the whole climb; a shorter list stays on
        // its last clip.
        if (Clips.Length > 0)
            _audioSource.PlayOneShot(Clips[Math.Min(step / 3, Clips.Length - 1)]);
    }
}

/// <summary>The last one made of a kind serves all pickups of that kind.</summary>
public abstract class PickupStreakAudio<T> : PickupStreakAudio where T : PickupStreakAudio<T>
{
    public static T? Instance => GameLoop.Current.Find<T>();

    protected override void OnCreated()
    {
        // Stores the volume that PlayAudio multiplies by; without this call it would be 0.
        base.OnCreated();
        // The cast holds as long as a subclass passes itself as T.
        GameLoop.Current.Keep((T)this);
    }
}

public sealed class SpraycanPickupAudio : PickupStreakAudio<SpraycanPickupAudio>
{
    [Authored] private AudioClip[] _spraycanClips = [];
    [Authored] private Curve _spraycanCountVolume = Curve.Constant(1);
    [Authored] private Curve _spraycanCountChorusMix = Curve.Constant(0);

    protected override AudioClip[] Clips => _spraycanClips;
    protected override Curve VolumeByCount => _spraycanCountVolume;
    protected override Curve ChorusMixByCount => _spraycanCountChorusMix;
}

public abstract class CoinStreakAudio<T> : PickupStreakAudio<T> where T : CoinStreakAudio<T>
{
    [Authored] private AudioClip[] _coinClips = [];
    [Authored] private Curve _coinCountVolume = Curve.Constant(1);
    [Authored] private Curve _coinCountChorusMix = Curve.Constant(0);

    protected override AudioClip[] Clips => _coinClips;
    protected override Curve VolumeByCount => _coinCountVolume;
    protected override Curve ChorusMixByCount => _coinCountChorusMix;
}

public sealed class CoinPickupAudio : CoinStreakAudio<CoinPickupAudio>;

public sealed class SeasonPickupAudio : CoinStreakAudio<SeasonPickupAudio>;
