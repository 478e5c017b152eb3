/*
 * Small components that turn events in the scene into sound. The particle and collision components
 * detect their own trigger and limit repeats with a cooldown, while the others play on creation,
 * on enabling or when called. Shop sounds go through the shared UIAudioManager, and the padlock
 * plays its unlock event directly; the rest use an authored or found AudioSource.
 */
namespace Vorn.Core;

/// <summary>Sounds whenever new particles are born.</summary>
public sealed class ParticleSystemBurstAudio : Component
{
    [Authored] private AudioSource _source = null!;
    [Authored] private AudioClip[] _audioClips = [];
    [Authored] private float _cooldown;
    private ParticleSystem? _particles;
    private float _timer;
    private int _lastCount;

    protected override void OnCreated() => _particles = Get<ParticleSystem>();

    protected override void OnFrame()
    {
        // Unscaled time lets the cooldown run out even while game time is slowed.
        if (_timer > 0)
            _timer -= Time.UnscaledDelta;
        var count = _particles?.Count ?? 0;
        // Only a net rise since the last frame counts: 10 to 14 sounds, but four births against
        // four deaths leave the count level and go unheard.
        if (count > _lastCount && _timer <= 0 && _audioClips.Length > 0)
        {
            _timer = _cooldown;
            _source.PlayOneShot(RandomUtilities.RandomElement(_audioClips));
        }
        // Stored during the cooldown too, so a burst that falls within it is dropped and not
        // played late.
        _lastCount = count;
    }
}

/// <summary>Hard bumps sound, from a shuffled list.</summary>
public sealed class PlaySoundOnCollision : Component, IContactHandler
{
    private const float LeastSpeed = 5;

    [Authored] private List<AudioClip> _clips = [];
    [Authored] private float chanceToPlay = 1;
    [Authored] private AudioSource? _audioSource;
    [Authored] private float _cooldown = 0.4f;
    private double _lastPlayed = double.NegativeInfinity;
    private int _index;

    protected override void OnCreated()
    {
        // Reorders the list itself, which is then played from front to back.
        RandomUtilities.ShuffleInPlaceNoRepeats(_clips);
        if (_audioSource == null)
            Log.Warning("AudioSource is not set on " + Name, this);
    }

    public void OnContactEnter(Contact contact)
    {
        // A bump must pass all of these tests, and one that is turned down uses up neither the
        // cooldown nor a clip. A chance of 0 turns down each draw.
        if (_clips.Count == 0 || _audioSource == null || contact.RelativeVelocity.Length() <= LeastSpeed
            || RandomUtilities.Range(0f, 1f) >= chanceToPlay || Sound.Now <= _lastPlayed + _cooldown)
            return;
        _audioSource.Clip = _clips[_index];
        _audioSource.Play();
        _lastPlayed = Sound.Now;
        // With three clips, indices 0, 1 and 2 each play once before the list is shuffled again
        // and starts over.
        if (++_index < _clips.Count)
            return;
        _index = 0;
        RandomUtilities.ShuffleInPlaceNoRepeats(_clips);
    }
}

/// <summary>One clip of a list, at random.</summary>
public sealed class RandomSoundPlayer : Component
{
    [Authored] private bool _playOnStart;
    [Authored] private bool _playOnEnable;
    [Authored] private List<AudioClip> _clips = [];
    [Authored] private AudioSource? _audioSource;

    protected override void OnCreated()
    {
        // An authored source wins; Get is asked only when none is set.
        _audioSource ??= Get<AudioSource>();
        if (_playOnStart)
            Play();
    }

    protected override void OnEnabled()
    {
        // Comes on top of the play in OnCreated when both flags are set.
        if (_playOnEnable)
            Play();
    }

    public void Play() => _audioSource?.PlayOneShot(RandomUtilities.RandomElement(_clips));
}

/// <summary>Padlocks rattle when shaken and spring open.</summary>
public sealed class PadlockAudio : Component
{
    [Authored] private AudioSource _shakeAudioSource = null!;
    [Authored] private AudioClip[] _largeShakeClips = [];
    [Authored] private AudioClip[] _smallShakeClips = [];
    [Authored] private AudioEvent? _unlockAudio;

    // Called by the clips of the lock's animation.
    public void LargeShakeSound() => Shake(_largeShakeClips);
    public void SmallShakeSound() => Shake(_smallShakeClips);

    public void UnlockSound() => _unlockAudio?.PlayOneShot();

    private void Shake(AudioClip[] clips)
    {
        if (clips.Length > 0)
            _shakeAudioSource.PlayOneShot(clips[RandomUtilities.Range(0, clips.Length - 1)]);
    }
}

/// <summary>The door bell of a shop and what happens in it.</summary>
public sealed class VendorAudio : Component
{
    [Authored] private AudioEvent? _openVendorEvent;
    [Authored] private AudioEvent? _closeVendorEvent;
    [Authored] private AudioEvent? _buyEvent;
    [Authored] private AudioEvent? _insufficientFundsEvent;
    [Authored] private AudioEvent? _selectEvent;

    /// <summary>
    /// The door bell hangs on enabling and disabling, so switching the component on or off is
    /// enough to ring it.
    /// </summary>
    protected override void OnEnabled() => Play(_openVendorEvent);
    protected override void OnDisabled() => Play(_closeVendorEvent);

    public void Buy() => Play(_buyEvent);
    public void InsufficientFunds() => Play(_insufficientFundsEvent);
    public void Select() => Play(_selectEvent);

    /// <summary>
    /// Does nothing without a manager. Passing false lets the sounds overlap, so a purchase doesn't
    /// cut off the door bell.
    /// </summary>
    private static void Play(AudioEvent? audioEvent) => UIAudioManager.Instance?.PlayOneShotEvent(audioEvent, interruptGroup: false);
}
