/*
 * Plays the ride through the audio event handler: single sounds, the loops of rail and rope, and a
 * rolling loop for each kind of ground under the wheels. In vehicle mode UpdateFrameState calls
 * HandleGroundAudio, which compares the grounds with _previousAudioEvents and hands the
 * differences to LeaveGround and EnterGround. Both of these read _prevState, so they must run
 * before the step overwrites it. FootPush and Pedal start a routine that moves two shared
 * modifiers, which HandleGroundAudio adds to volume and pitch at its next call.
 */
using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Rolling, grinding and launching, as they sound.</summary>
public sealed partial class PawnGraphics
{
    [Authored] private AudioEvent? _grindAudioEvent;
    [Authored] private List<AudioClip> _caughtByStreetCleanerClips = [];
    [Authored] private AudioClip? _caughtByStreetCleanerClip;
    [Authored] private AudioSource? _audioSource;
    [Authored] private Curve _groundAudioVolumeOverSpeedCurve = new();
    [Authored] private Curve _groundAudioPitchOverSpeedCurve = new();
    [Authored] private float _groundAudioFadeOutTime = 0.3f;
    [Authored] private float _groundAudioFadeInTime = 0.1f;
    [Authored] private AudioEvent? _startGrindEvent;
    [Authored] private AudioEvent? _startZiplineEvent;
    [Authored] private AudioEvent? _ziplineAudioEvent;
    [Authored] private AudioEvent? _backAgainAudioEvent;
    [Authored] private float _groundAudioTransitionSoundCooldown = 0.1f;
    [Authored] private float _footPushModifierTime = 1;
    [Authored] private Curve _groundAudioVolumeFootPushCurve = new();
    [Authored] private float _footPushVolumeGain = 1;
    [Authored] private Curve _groundAudioPitchFootPushCurve = new();
    [Authored] private float _footPushPitchGain = 1;
    [Authored] private float _footPushVolumeEndFadeSpeed = 0.1f;
    [Authored] private float _footPushPitchEndFadeSpeed = 0.1f;
    [Authored] private float _pedalModifierTime = 0.3f;
    [Authored] private Curve _groundAudioVolumePedalCurve = new();
    [Authored] private float _pedalVolumeGain = 1;
    [Authored] private Curve _groundAudioPitchPedalCurve = new();
    [Authored] private float _pedalPitchGain = 1;
    [Authored] private float _pedalVolumeEndFadeSpeed = 0.1f;
    [Authored] private float _pedalPitchEndFadeSpeed = 0.1f;
    [Authored] private AudioEvent? _timedEjection;
    [Authored] private AudioEvent? _superTimedEjection;

    /// <summary>
    /// The rolling loops that sounded after the last call of HandleGroundAudio, each listed once.
    /// </summary>
    private readonly List<AudioEvent> _previousAudioEvents = [];
    /// <summary>
    /// Minus infinity puts the last transition endlessly far back, so the first one passes the
    /// cooldown even at time 0.
    /// </summary>
    private double _lastGroundAudioTransitionInTime = double.NegativeInfinity;
    private double _lastGroundAudioTransitionOutTime = double.NegativeInfinity;
    /// <summary>
    /// Added to the volume from the speed curve, as its neighbour is to the pitch; both are back at
    /// 0 once a boost has run out.
    /// </summary>
    private float _propulsionVolumeModifier;
    private float _propulsionPitchModifier;
    private Routine? _propulsion;

    public void PlayAudioEvent(AudioEvent? audioEvent)
    {
        if (audioEvent is not null)
            _audioEventHandler.PlayOneShotEvent(audioEvent);
    }

    public void StartGrind() => PlayAudioEvent(_startGrindEvent);

    public void CaughtByStreetCleaner() =>
        _audioSource?.PlayOneShot(RandomUtilities.RandomElementWithFallback(_caughtByStreetCleanerClips, _caughtByStreetCleanerClip!));

    public void ClearGroundAudio()
    {
        // An empty list sends HandleGroundAudio down the path that fades out every rolling loop
        // and forgets it, whatever the speed.
        HandleGroundAudio([], 0);
        StopGrindSound();
    }

    /// <summary>On a rail or a rope; wheels are heard again by themselves.</summary>
    public void ResumeRideSound()
    {
        // Goes by the last stored step, so it does nothing unless the pawn was on a rail or a rope
        // then. The rolling loops need no call, as HandleGroundAudio brings them in again with the
        // next step on wheels.
        if (_prevState.Grinding)
            PlayAudioEvent(_prevState.Ziplining ? _ziplineAudioEvent : _grindAudioEvent);
    }

    public void SetAudioGroupOverride(List<AudioGroupConfig> groups)
    {
        // Loops begun under the old groups are ended before the groups change.
        ClearGroundAudio();
        _audioEventHandler.SetAudioGroupOverride(groups);
    }

    /// <summary>A push with the foot makes the wheels sing for a moment.</summary>
    public void FootPush() => Propel(_footPushModifierTime, _groundAudioVolumeFootPushCurve, _footPushVolumeGain, _groundAudioPitchFootPushCurve,
        _footPushPitchGain, _footPushVolumeEndFadeSpeed, _footPushPitchEndFadeSpeed);

    public void Pedal() => Propel(_pedalModifierTime, _groundAudioVolumePedalCurve, _pedalVolumeGain, _groundAudioPitchPedalCurve,
        _pedalPitchGain, _pedalVolumeEndFadeSpeed, _pedalPitchEndFadeSpeed);

    /// <summary>On firm ground after a mishap.</summary>
    public void BackAgain() => PlayAudioEvent(_backAgainAudioEvent);

    private void StartZipline()
    {
        PlayAudioEvent(_startZiplineEvent);
        PlayAudioEvent(_ziplineAudioEvent);
    }

    private void PlayGrindSound() => PlayAudioEvent(_grindAudioEvent);

    private void StopGrindSound()
    {
        // Stops both loops without asking which one runs, so the caller need not know whether the
        // ride was on a rail or a rope.
        _audioEventHandler.StopOneShotEvent(_grindAudioEvent);
        _audioEventHandler.StopOneShotEvent(_ziplineAudioEvent);
    }

    /// <summary>Every kind of ground under the wheels has its own loop, which comes and goes softly.</summary>
    private void HandleGroundAudio(List<Ground> grounds, float speed)
    {
        var volume = _groundAudioVolumeOverSpeedCurve.Evaluate(speed);
        var pitch = _groundAudioPitchOverSpeedCurve.Evaluate(speed);
        // Only the speed curve decides here; a boost does not keep the loops alive when the curve
        // gives 0. No transition sound is played on this path, just the fade.
        if (volume <= 0 || grounds.Count == 0)
        {
            foreach (var rolling in _previousAudioEvents)
                _audioEventHandler.FadeOutEvent(rolling, _groundAudioFadeOutTime, true);
            _previousAudioEvents.Clear();
            return;
        }
        // Compares roll events and not grounds: two kinds of ground that share one event pass into
        // each other without a fade or a transition.
        foreach (var rolling in _previousAudioEvents)
            if (!grounds.Exists(ground => ground.Audio?.Roll == rolling))
                LeaveGround(rolling);
        foreach (var ground in grounds)
            if (ground.Audio is { Roll: { } roll } audio && !_previousAudioEvents.Contains(roll))
                EnterGround(audio, roll);

        // Built anew from the grounds of this step. The Contains check lets grounds with rolls A,
        // A and B leave just A and B in the list, so each loop is set once.
        _previousAudioEvents.Clear();
        foreach (var ground in grounds)
            if (ground.Audio?.Roll is { } roll && !_previousAudioEvents.Contains(roll))
            {
                _previousAudioEvents.Add(roll);
                _audioEventHandler.SetVolumeForEvent(roll, volume + _propulsionVolumeModifier);
                _audioEventHandler.SetPitchForEvent(roll, pitch + _propulsionPitchModifier);
            }
    }

    private void LeaveGround(AudioEvent rolling)
    {
        // The ground is already gone from the current list, so its entry is looked up in the step
        // before. The cooldown limits only the transition sound, which would otherwise stutter
        // along a border; the fade below happens in any case.
        if (Time.Now - _lastGroundAudioTransitionOutTime > _groundAudioTransitionSoundCooldown
            && _prevState.GroundModifiers?.Find(ground => ground.Audio?.Roll == rolling && ground.Audio.TransitionOut is not null).Audio is { } left)
        {
            _lastGroundAudioTransitionOutTime = Time.Now;
            PlayAudioEvent(left.TransitionOut);
        }
        _audioEventHandler.FadeOutEvent(rolling, _groundAudioFadeOutTime, true);
    }

    private void EnterGround(GroundAudioCollectionConfig.GroundAudioEntry audio, AudioEvent roll)
    {
        // Asks for ground in the step before as well, so wheels that come down out of the air fade
        // the loop in without a transition sound. Coming and going have separate cooldowns.
        if (audio.TransitionIn is not null && _prevState.Grounded && Time.Now - _lastGroundAudioTransitionInTime > _groundAudioTransitionSoundCooldown)
        {
            _lastGroundAudioTransitionInTime = Time.Now;
            PlayAudioEvent(audio.TransitionIn);
        }
        _audioEventHandler.FadeInEvent(roll, _groundAudioFadeInTime);
    }

    private void Propel(float time, Curve volumeCurve, float volumeGain, Curve pitchCurve, float pitchGain, float volumeFade, float pitchFade)
    {
        // Two boosts running at once would both write the modifiers. Stopping the old one leaves
        // its last values in place, and the new one reads them as it starts.
        _propulsion?.Stop();
        _propulsion = Start(Boost());

        IEnumerator Boost()
        {
            // A boost on top of another one only adds what is missing.
            var (volume, pitch) = (volumeGain - _propulsionVolumeModifier, pitchGain - _propulsionPitchModifier);
            // With a gain of 1 and 0.25 left from the boost before, the curve is scaled by 0.75. A
            // time of 0 skips the loop, so nothing is divided by it.
            for (var passed = 0f; passed < time;)
            {
                passed += Time.Delta;
                _propulsionVolumeModifier = volumeCurve.Evaluate(passed / time) * volume;
                _propulsionPitchModifier = pitchCurve.Evaluate(passed / time) * pitch;
                yield return null;
            }
            // Takes a fixed amount at each resume, not for each second: from 1 with a fade of 0.1
            // it needs about ten. It runs until both modifiers are down, and the one that arrives
            // first waits at 0.
            while (_propulsionVolumeModifier > float.Epsilon || _propulsionPitchModifier > float.Epsilon)
            {
                _propulsionVolumeModifier = MathF.Max(0, _propulsionVolumeModifier - volumeFade);
                _propulsionPitchModifier = MathF.Max(0, _propulsionPitchModifier - pitchFade);
                yield return null;
            }
            // Also clears a value below 0, which a curve may leave behind and which the loop above
            // does not wait for.
            _propulsionVolumeModifier = _propulsionPitchModifier = 0;
        }
    }
}
