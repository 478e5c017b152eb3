/*
 * Moves the volume of one AudioSource, and its pitch if asked, between silence and the level the
 * source had on creation. FadeIn and FadeOut stop whatever routine runs and start Fade, which sets
 * the state flags and does any pause or removal that was put off until its end. Volume changes
 * pass through ApplyVolume, so the outside factor VolumeControl holds during a fade as well. A
 * sound that shall outlive its scene is moved under a shared parent in OnStarted and waits for a
 * scene event, which fades it out and then destroys its entity.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Fades one audio source in and out along curves, if asked with its pitch, and can outlive its scene until it is silent.</summary>
public sealed class AudioFader : Component
{
    [Authored] private float _volumeControl = 1;
    [Authored] private float _volume = 1;
    [Authored] private float _pitch = 1;
    [Authored] private float _pitchRandomization;
    [Authored] private float _fadeInTime;
    [Authored] private Curve _fadeInCurve = Curve.Linear((0, 0), (1, 1));
    [Authored] private float _fadeOutTime;
    [Authored] private Curve _fadeOutCurve = Curve.Linear((0, 1), (1, 0));
    [Authored] private AudioSource _audioSource = null!;
    [Authored] private bool _fadeInOnStart;
    [Authored] private bool _fadeInOnEnable;
    [Authored] private bool _muteOnAwake;
    [Authored] private bool _playAudioOnFadeIn;
    [Authored] private bool _stopAudioOnFadeOut;
    [Authored] private float _initialSoundTime;
    [Authored] private bool _randomizeInitialSoundTime;
    [Authored] private bool _fadePitch;
    [Authored] private float _minimumPitch;
    [Authored] private float _maximumPitch = 1;
    [Authored] private Curve _pitchFadeInCurve = Curve.Linear((0, 0), (1, 1));
    [Authored] private Curve _pitchFadeOutCurve = Curve.Linear((0, 1), (1, 0));
    [Authored] private bool _dontDestroyUntilFadedOut;
    /// <summary>The scene whose arrival ends the sound; without one it ends when its own scene goes.</summary>
    [Authored] private string _fadeOutOnScene = "";

    /// <summary>
    /// Drawn once on creation and added to each pitch that a fade sets.
    /// </summary>
    private float _randomPitch;
    /// <summary>
    /// The level of the source on creation, and the goal of each fade in.
    /// </summary>
    private float _initVolume;
    /// <summary>
    /// Turns when a fade begins to move, not when it ends: true from the first step of a fade in,
    /// false from the first step of a fade out.
    /// </summary>
    private bool _fadedIn;
    private Scene? _originScene;
    private bool _stopWhenPossible;
    /// <summary>
    /// Tells the fade that ends next to destroy the entity.
    /// </summary>
    private bool _destroyAfterFade;

    public bool Fading { get; private set; }
    public bool FadedIn => _fadedIn;

    public AudioSource AudioSource { get => _audioSource; set => _audioSource = value; }

    /// <summary>A factor from outside, 0 to 2.</summary>
    public float VolumeControl
    {
        get => _volumeControl;
        set
        {
            _volumeControl = value;
            ApplyVolume();
        }
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            ApplyVolume();
        }
    }

    protected override void OnCreated()
    {
        // The source's own level is the starting point and replaces the authored _volume. This
        // must come before muting, or every fade in would aim at 0.
        Volume = _initVolume = _audioSource.Volume;
        _randomPitch = RandomUtilities.Range(0, _pitchRandomization);
        if (_muteOnAwake)
            _audioSource.Volume = 0;
        if (_fadePitch)
            _audioSource.Pitch = _minimumPitch;
    }

    protected override void OnEnabled()
    {
        if (_fadeInOnEnable)
            FadeIn();
    }

    protected override void OnStarted()
    {
        if (_dontDestroyUntilFadedOut)
            OutliveScene();
        if (_fadeInOnStart)
            FadeIn();
    }

    protected override void OnDisabled()
    {
        // The routine ends with the object: nobody else would say that the fade is over.
        (_fadedIn, Fading, _stopWhenPossible) = (false, false, false);
        _audioSource.Volume = _initVolume;
    }

    protected override void OnRemoved()
    {
        // Both are taken off whichever was added, since removing a handler that is not there does
        // nothing. A handler left behind would be called on a removed component.
        Scenes.SceneLoaded -= DestroyAfterFadeOut;
        Scenes.SceneUnloaded -= DestroyWithOrigin;
    }

    public void FadeIn()
    {
        if (_fadedIn)
            return;
        if (_playAudioOnFadeIn)
        {
            Volume = 0;
            _audioSource.Play();
            // Stays 0.1 seconds short of the end, so a clip of 3 seconds starts somewhere from 0
            // to 2.9; a missing or very short clip starts at 0.
            if (_randomizeInitialSoundTime)
                _initialSoundTime = RandomUtilities.Range(0, Math.Max(0, (_audioSource.Clip?.Length ?? 0) - 0.1f));
            // Seconds times samples per second: 1.5 at a rate of 48000 is sample 72000.
            _audioSource.TimeSamples = (int)(_initialSoundTime * (_audioSource.Clip?.Rate ?? 0));
        }
        StopAllRoutines();
        // An inactive entity starts no fade; OnEnabled can ask again once it is active, if so
        // authored.
        if (Entity.ActiveInScene)
            Start(Fade(isFadeIn: true, 0));
    }

    public void FadeOut() => FadeOut(0);

    public void FadeOut(float delay)
    {
        if (!_fadedIn)
            return;
        StopAllRoutines();
        Start(Fade(isFadeIn: false, delay));
    }

    /// <summary>Pauses the source, at once or when the running fade ends.</summary>
    public void StopWhenDoneFading()
    {
        if (Fading)
            _stopWhenPossible = true;
        else
            _audioSource.Pause();
    }

    private IEnumerator Fade(bool isFadeIn, float delay)
    {
        Fading = true;
        yield return Wait.RealSeconds(delay);

        var pitch = _audioSource.Pitch;
        // The current pitch is one end of the range, so a fade that follows a broken one starts
        // from where the pitch stands. The fade out curve falls from 1 to 0 by default and so
        // leads from high down to low.
        var (low, high) = isFadeIn ? (pitch, _maximumPitch) : (_minimumPitch, pitch);
        var (time, volumeCurve, pitchCurve) = isFadeIn
            ? (_fadeInTime, _fadeInCurve, _pitchFadeInCurve) : (_fadeOutTime, _fadeOutCurve, _pitchFadeOutCurve);
        _fadedIn = isFadeIn;
        // Read after the delay, so changes of the volume during the wait are taken into account.
        var start = _volume;
        for (var t = 0f; t < time; t += Time.Delta)
        {
            var level = volumeCurve.Evaluate(t / time);
            // Fading in from 0.2 to 1, a curve value of 0.5 gives 0.6. Fading out from 0.8, a
            // curve value of 0.25 gives 0.8 - 0.8 * 0.75 = 0.2.
            Volume = isFadeIn
                ? start + (_initVolume - start) * Math.Clamp(level, 0, 1)
                : start - start * Math.Clamp(1 - level, 0, 1);
            if (_fadePitch)
                SetPitch(low + (high - low) * Math.Clamp(pitchCurve.Evaluate(t / time), 0, 1));
            yield return null;
        }

        // The loop ends before t reaches the full time, and a time of 0 skips it, so the end
        // values are set here whatever the curves say.
        Volume = isFadeIn ? _initVolume : 0;
        if (_fadePitch)
            SetPitch(isFadeIn ? _maximumPitch : _minimumPitch);
        if (_stopWhenPossible || (!isFadeIn && _stopAudioOnFadeOut))
            _audioSource.Pause();
        (Fading, _stopWhenPossible) = (false, false);
        if (_destroyAfterFade)
            Destroy(Entity);
        yield return null;
    }

    private void SetPitch(float pitch) => _audioSource.Pitch = _randomPitch + _pitch * pitch;

    private void ApplyVolume() => _audioSource.Volume = _volume * _volumeControl;

    private void OutliveScene()
    {
        // Read before the move to the other parent, so that it names the scene the sound came
        // from.
        _originScene = Entity.Scene;
        Transform.SetParent(SystemHost.GetOrMake<AudioFaderParent>().Transform);
        // If the awaited scene is already loaded its arrival has passed, so the sound is tied to
        // the end of its own scene instead.
        if (_fadeOutOnScene.Length == 0 || Scenes.IsLoaded(_fadeOutOnScene))
            Scenes.SceneUnloaded += DestroyWithOrigin;
        else
            Scenes.SceneLoaded += DestroyAfterFadeOut;
    }

    private void DestroyWithOrigin(Scene scene)
    {
        if (scene == _originScene)
            FadeOutAndDestroy();
    }

    public void DestroyAfterFadeOut(Scene scene)
    {
        if (scene.Name == _fadeOutOnScene)
            FadeOutAndDestroy();
    }

    private void FadeOutAndDestroy()
    {
        // With nothing audible to fade, FadeOut would return at once and no routine would come to
        // destroy the entity.
        if (!Fading && !_fadedIn)
        {
            Destroy(Entity);
            return;
        }
        // Set before FadeOut, which returns without effect when a fade out is already moving; that
        // running fade then sees the flag at its end.
        _destroyAfterFade = true;
        FadeOut();
    }
}

/// <summary>Holds the sounds that outlive their scenes.</summary>
public sealed class AudioFaderParent : Component;
