/*
 * Fades a sound event by moving the FaderVolume of its record towards a target, apart from the
 * level set through SetVolumeForEvent; ApplyVolume multiplies the two. FadeInEvent and
 * FadeOutEvent both end in Fade, which keeps one running routine per record. A first fade in goes
 * through the handler's PlayOneShotEvent, which leads to the record being made.
 */
using System.Collections;

namespace Vorn.Core;

public sealed partial class AudioClipPlayer
{
    public void FadeOutEvent(AudioEvent? audioEvent, float time, bool stopAfterFade)
    {
        if (Find(audioEvent) is { } playing)
            Fade(playing, 0, time, stopAfterFade);
        else
            Log.Warning($"AudioClipPlayer: Tried to fade event {audioEvent}, but it was not playing. hostObject: {Name}", this);
    }

    /// <summary>An event that played before restarts silent; the caller then sets its level with <see cref="SetVolumeForEvent"/>.</summary>
    public void FadeInEvent(AudioEvent? audioEvent, float time, AnimatorAudioEventsHandler handler)
    {
        if (Find(audioEvent) is { } playing)
        {
            if (handler.GetCurrentClipForEvent(audioEvent) is { } entry)
                SetInitialClipValues(playing, entry);
            // Silenced before Play, because SetInitialClipValues may just have put the full level
            // into the source.
            playing.Volume = 0;
            ApplyVolume(playing);
            playing.FadeRoutine?.Stop();
            if (!playing.Source.IsPlaying)
                playing.Source.Play();
        }
        else
        {
            handler.PlayOneShotEvent(audioEvent);
            playing = Find(audioEvent);
            // Still no record when the event is null or the groups yield no clip for it.
            if (playing == null)
            {
                Log.Warning($"AudioClipPlayer: Tried to fade in clip for {audioEvent} but it was not found. hostObject: {Name}", this);
                return;
            }
        }
        Fade(playing, 1, time, stopAfterFade: false);
    }

    private void Fade(PlayingClip playing, float target, float time, bool stopAfterFade)
    {
        playing.FadeRoutine?.Stop();
        playing.FadeRoutine = null;
        // Starts from the present fader level, so a fade out broken off at 0.4 turns back from 0.4
        // without a jump.
        var fade = Start(HandleFade(playing, playing.FaderVolume, target, time, stopAfterFade));
        // A fade of no length can be over before Start returns; storing it then would leave a
        // finished routine in the record.
        if (!fade.IsDone)
            playing.FadeRoutine = fade;
    }

    private IEnumerator HandleFade(PlayingClip playing, float origin, float target, float time, bool stopAfterFade)
    {
        // A time of 0 or less skips the loop, so t / time never divides by zero and the target is
        // set at once.
        for (var t = 0f; t < time;)
        {
            t += Time.Delta;
            playing.FaderVolume = float.Lerp(origin, target, Math.Clamp(t / time, 0, 1));
            ApplyVolume(playing);
            yield return null;
        }
        playing.FaderVolume = target;
        ApplyVolume(playing);
        playing.FadeRoutine = null;
        if (stopAfterFade)
            playing.Source.Stop();
    }
}
