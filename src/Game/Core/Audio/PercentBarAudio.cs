/*
 * Keeps one audio source in step with a value that other code pushes in through SetPercentage.
 * Enabling the component starts playback, each update sets pitch and volume and resets a timer,
 * and OnFrame pauses the source once that timer reaches its limit. Stop fades out instead, and its
 * flag keeps later updates from restarting the source until Play clears it.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>A loop that rises with a filling bar. It pauses when the bar stands still and goes on with it.</summary>
public sealed class PercentBarAudio : Component
{
    [Authored] private AudioSource _audioSource = null!;
    [Authored] private Curve _pitchCurve = Curve.Constant(1);
    [Authored] private Curve _volumeCurve = Curve.Constant(1);
    [Authored] private Curve _fadeCurve = Curve.Linear((0, 1), (1, 0));
    [Authored] private float _fadeTime;
    [Authored] private float _timeWithoutUpdateBeforeMute;
    [Authored] private AudioClip? _startClip;
    private float _initialVolume;
    private float _muteTimer;
    private bool _stopped;

    /// <summary>
    /// Read once, so that SetPercentage scales the starting level and not a volume it has already
    /// changed.
    /// </summary>
    protected override void OnCreated() => _initialVolume = _audioSource.Volume;

    protected override void OnEnabled() => Play();

    protected override void OnDisabled()
    {
        StopAllRoutines();
        _audioSource.Stop();
    }

    public void Play()
    {
        if (!Entity.ActiveInScene)
            return;
        // Ends a fade still running from Stop, which would otherwise go on to silence the new
        // playback.
        StopAllRoutines();
        (_stopped, _muteTimer) = (false, 0);
        _audioSource.Play();
        _audioSource.PlayOneShot(_startClip);
    }

    /// <param name="percentage">0 to 1.</param>
    public void SetPercentage(float percentage)
    {
        _muteTimer = 0;
        if (!_stopped && !_audioSource.IsPlaying)
            _audioSource.Play();
        _audioSource.Pitch = _pitchCurve.Evaluate(percentage);
        _audioSource.Volume = _volumeCurve.Evaluate(percentage) * _initialVolume;
    }

    public void Stop()
    {
        if (!Entity.ActiveInScene || _stopped)
            return;
        Start(Fade());
        _stopped = true;
    }

    protected override void OnFrame()
    {
        if (_muteTimer < _timeWithoutUpdateBeforeMute)
            _muteTimer += Time.Delta;
        else if (!_stopped)
            _audioSource.Pause();
    }

    private IEnumerator Fade()
    {
        var volume = _audioSource.Volume;
        // A fade time of 0 skips the loop, so nothing is divided by zero and the source just
        // stops.
        for (var timer = 0f; timer < _fadeTime;)
        {
            timer += Time.Delta;
            _audioSource.Volume = volume * _fadeCurve.Evaluate(timer / _fadeTime);
            yield return null;
        }
        _audioSource.Stop();
    }
}
