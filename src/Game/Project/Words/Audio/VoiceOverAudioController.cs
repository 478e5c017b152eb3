/*
 * Plays spoken clips by priority, either one at a time with a queue or as a stitched sequence.
 * Both ways may first wait for a clip to load, then compare _silences with the number noted
 * before, and give up if a stop came in between. Follow records the running sequence and its
 * priority, and OnComplete clears them at its end. Clips of equal priority wait in _clipQueue,
 * which PlayQueue empties through the voice source. StopCurrentAudioAndResetPriority puts all of
 * this state back to idle.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>The one voice of the game: everything that is spoken goes through it, so that no two things are said at once.</summary>
public sealed class VoiceOverAudioController : SingletonComponent<VoiceOverAudioController>, IAreaLogicHandler
{
    private const string DuckingParameter = "VoiceSFXDuckingSendLevel";
    private const float SecondsBetweenClips = 0.1f;

    [Authored] private DJAudioPlayer _djAudioPlayer = null!;
    [Authored] private AudioSource _voiceoverSource = null!;
    [Authored] private AudioSource _scratchAudioSource = null!;
    [Authored] private AudioMixer _mixer = null!;

    private readonly Queue<AudioClip?> _clipQueue = new();
    /// <summary>
    /// None while nothing is spoken. It belongs to what plays, not to what is still loading.
    /// </summary>
    private VoiceOverPriority _currentClipPriority;
    private Sequence? _currentlyPlayingAudioSequenceOrNull;
    /// <summary>
    /// True while PlayQueue is at work; OnComplete then leaves the state alone.
    /// </summary>
    private bool _clipsRoutineRunning;

    /// <summary>How often everybody has fallen silent. What was still loading then isn't said any more.</summary>
    private int _silences;

    public AudioMixer AudioMixer => _mixer;
    public VoiceOverPriority CurrentClipPriority => _currentClipPriority;
    public bool ActiveWhileZoneIsLocked => true;

    public bool IsPlayingAudio
    {
        // Reading this may also repair the state: a priority left over without a sequence or queue
        // is logged and reset. A clip that is still loading doesn't count as playing.
        get
        {
            if (_clipsRoutineRunning || _currentlyPlayingAudioSequenceOrNull != null)
                return true;
            if (_currentClipPriority > VoiceOverPriority.None)
            {
                Log.Error("VoiceOverAudioController has a priority while no clips are actually playing. Shouldn't happen!", this);
                _currentClipPriority = VoiceOverPriority.None;
            }
            return false;
        }
    }

    private static WordEngineAssetManager Cache => WordEngineAssetManager.Instance;
    private static CancellationToken ApplicationQuit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <summary>
    /// Equal is not higher: a second Instruction doesn't cut off the first.
    /// </summary>
    public bool IsGivenPriorityHigherThanCurrentPriority(VoiceOverPriority priority) => priority > _currentClipPriority;

    /// <summary>Stops whatever plays, however important.</summary>
    public void InterruptAndPlay(VoiceOverPriority priority, VoiceOverControllerAudioClip clip)
    {
        // Resets the priority to None, so that the clip counts as more important than what plays
        // and isn't queued.
        StopCurrentAudioAndResetPriority();
        PlayOrEnqueueSyllableAudio(priority, clip);
    }

    public void PlayOrEnqueueSyllableAudio(VoiceOverPriority priority, VoiceOverControllerAudioClip clip) =>
        PlayOrEnqueueSyllableAudio(priority, clip, ApplicationQuit).Forget();

    /// <summary>A clip as important as the one that plays waits for its end.</summary>
    public async Task PlayOrEnqueueSyllableAudio(VoiceOverPriority priority, VoiceOverControllerAudioClip request, CancellationToken token)
    {
        var mayQueue = !IsGivenPriorityHigherThanCurrentPriority(priority);
        if (!mayQueue)
            StopCurrentAudioAndResetPriority();

        // Noted after the stop above, so that this request doesn't cancel itself. Each later stop
        // raises the number, and a clip that finishes loading after it is dropped.
        var silences = _silences;
        var clip = request.AudioClip ?? await Cache.LoadAudioFromCacheAsync(request.AudioFilePath, token);
        if (silences != _silences)
            return;
        if (clip == null)
        {
            Log.Warning($"AudioFilePath: '{request.AudioFilePath}' had no audio in cache. Bailing.");
            OnComplete();
            return;
        }
        if (request.IsScratchClip && !_djAudioPlayer.TryCalculateScratchClip(clip, out clip))
        {
            Log.Warning($"VOAudioSystem failed to create scratchclip from path: {request.AudioFilePath}. Bailing.");
            OnComplete();
            return;
        }

        // The priority is compared again because loading takes time. If an Instruction was playing
        // at the request but has ended since, the current priority is None, and the new
        // Instruction plays at once instead of being queued.
        if (mayQueue && priority == _currentClipPriority)
        {
            _clipQueue.Enqueue(clip);
            if (!_clipsRoutineRunning)
                Start(PlayQueue());
            return;
        }
        _voiceoverSource.Clip = clip;
        _voiceoverSource.Play();
        // Makes no sound itself: it only lasts as long as the clip, so that its end can report the
        // clip's end through OnComplete.
        var timer = new Sequence();
        timer.Wait(clip.Length);
        Follow(timer, priority);
    }

    public void PlayVoiceOverAudio(VoiceOverPriority priority, IReadOnlyList<VoiceOverControllerAudioClip> clips) =>
        PlayVoiceOverAudioAsync(priority, clips, ApplicationQuit).Forget();

    /// <summary>Plays the clips as one sequence; ends when it has begun. Ask first whether something more important is being said.</summary>
    public async Task PlayVoiceOverAudioAsync(VoiceOverPriority priority, IReadOnlyList<VoiceOverControllerAudioClip> clips, CancellationToken token)
    {
        // Equal priority isn't queued here: Follow ends the running sequence and the new one takes
        // its place.
        if (IsGivenPriorityHigherThanCurrentPriority(priority))
            StopCurrentAudioAndResetPriority();
        if (priority == VoiceOverPriority.DefinitionCard)
            _mixer.SetFloat(DuckingParameter, 0);

        var (loaded, silences) = (new List<ClipAndSource>(), _silences);
        // Everything is loaded before the first clip plays, so that no download tears a hole into
        // the sequence. Scratches get a source of their own, and one that can't be made is left
        // out without stopping the rest.
        foreach (var request in clips)
        {
            var clip = request.AudioClip ?? await Cache.LoadAudioFromCacheAsync(request.AudioFilePath, token);
            if (!request.IsScratchClip)
                loaded.Add(new(_voiceoverSource, clip));
            else if (_djAudioPlayer.TryCalculateScratchClip(clip, out var scratch))
                loaded.Add(new(_scratchAudioSource, scratch));
            else
                Log.Warning($"VOAudioSystem failed to create scratchclip from path: {request.AudioFilePath}. Skipping.");
        }
        if (silences != _silences)
            return;
        // With 0.1 seconds between clips, one of 1 second and one of 2 start at 0 and 1.1, and the
        // sequence ends at 3.2.
        Follow(AudioClipStitcher.StitchAudioInSequence(loaded, SecondsBetweenClips), priority);
    }

    public void StopCurrentAudioAndResetPriority()
    {
        // Has to change with every stop: it is the only sign by which a request that is still
        // loading learns of it.
        _silences++;
        StopAllRoutines();
        // PlayQueue is cut off before it can clear its own flag. Left set, the flag would make
        // IsPlayingAudio true for good and keep later clips in the queue from being started.
        _clipsRoutineRunning = false;
        _clipQueue.Clear();
        _currentlyPlayingAudioSequenceOrNull?.Kill();
        _currentlyPlayingAudioSequenceOrNull = null;
        _voiceoverSource.Stop();
        _voiceoverSource.Clip = null;
        _currentClipPriority = VoiceOverPriority.None;
    }

    /// <summary>For whoever speaks next: neither a line nor a word goes on.</summary>
    public static void SilenceEverybody()
    {
        MusicController.Instance?.StopAllVoice();
        Instance?.StopCurrentAudioAndResetPriority();
    }

    public void UnloadAudioAssetsAfterVOFinishes() => Start(UnloadWhenSilent());

    public void AreaUnloading() => StopCurrentAudioAndResetPriority();

    private void Follow(Sequence sequence, VoiceOverPriority priority)
    {
        // What played until now goes on as far as it has come, but nothing more follows from it.
        _currentlyPlayingAudioSequenceOrNull?.Kill();
        _currentlyPlayingAudioSequenceOrNull = sequence;
        _currentClipPriority = priority;
        // Real time, because the voice keeps its speed when the game is slowed.
        sequence.InRealTime().OnComplete(OnComplete);
    }

    private void OnComplete()
    {
        // The timer of the first clip may end while queued clips still wait. If A lasts 1 second
        // and B is queued at 0.5, the call at 1 second is ignored, and the priority holds until
        // PlayQueue has finished B.
        if (_clipsRoutineRunning)
            return;
        _currentlyPlayingAudioSequenceOrNull = null;
        _currentClipPriority = VoiceOverPriority.None;
    }

    private IEnumerator PlayQueue()
    {
        _clipsRoutineRunning = true;
        // Looks once a frame. The clip that was playing when the queue began is waited for as
        // well, since it uses the same source.
        while (_voiceoverSource.IsPlaying || _clipQueue.Count > 0)
        {
            if (!_voiceoverSource.IsPlaying)
            {
                _voiceoverSource.Clip = _clipQueue.Dequeue();
                _voiceoverSource.Play();
            }
            yield return null;
        }
        // Must be cleared before OnComplete, which otherwise returns without resetting the
        // priority.
        _clipsRoutineRunning = false;
        OnComplete();
    }

    private IEnumerator UnloadWhenSilent()
    {
        // Waits because the clip being spoken may come from the cache that is emptied here.
        while (IsPlayingAudio)
            yield return null;
        Cache.UnloadAllAudio();
    }
}
