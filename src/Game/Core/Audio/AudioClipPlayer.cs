/*
 * Plays clip entries through one AudioSource per sound event, made on the first play and kept in a
 * record for later ones. PlayOneShot drops a play that comes too soon after the last or exceeds
 * the event's cap, delays one that would coincide with the same clip elsewhere, and otherwise
 * starts the source or lays a one-shot over it. Volume and pitch calls find the record by its
 * event and work from the values its play began with. Caps and coinciding clips are judged across
 * players through the shared Together object of the current game loop. Spacing is measured on the
 * sound clock, caps on the game clock.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>
/// Turns clip entries into sound, with one source for each sound event. Keeps repeats of an event apart, caps how many play at
/// once, and lets the same clip on two players start a moment apart, because two copies in step sound hollow.
/// </summary>
public sealed partial class AudioClipPlayer : Component
{
    [Authored] private float _volume = 1;
    [Authored] private MixerGroup? _mixerGroup;
    /// <summary>
    /// Seconds between two plays of one event on this player; a play that comes sooner is dropped,
    /// not queued.
    /// </summary>
    [Authored] private double _minimumTimeBetweenSameClip = 0.2f;
    /// <summary>
    /// Serves both as the window in which equal clips count as coinciding and as the delay given to
    /// the later one, in seconds.
    /// </summary>
    [Authored] private float _globalMinimumTimeBetweenSameClip = 0.01f;
    [Authored] private float _spatialBlend;
    [Authored] private float _dopplerAmount = 1;
    [Authored] private float _maxDistance = 150;
    [Authored] private RolloffMode _rolloffMode = RolloffMode.Linear;
    [Authored] private bool _excludeFromReverbs;
    [Authored] private bool _customSpread;
    [Authored] private float _spreadAmount;
    [Authored] private Curve? _spreadCurve;
    /// <summary>
    /// Holds at most one record per event, because FindOrCreate is the one place that adds to it.
    /// </summary>
    private readonly List<PlayingClip> _currentClips = [];

    private static Together All => GameLoop.Current.Get<Together>();

    public MixerGroup? MixerGroup => _mixerGroup;

    public void SetMixerGroup(MixerGroup? group) => _mixerGroup = group;

    public float SpatialBlend
    {
        get => _spatialBlend;
        set
        {
            _spatialBlend = value;
            // Sources made later take the value from the field in FindOrCreate.
            foreach (var playing in _currentClips)
                playing.Source.SpatialBlend = value;
        }
    }

    public void SetExcludeFromReverbs(bool exclude)
    {
        _excludeFromReverbs = exclude;
        foreach (var playing in _currentClips)
            playing.Source.BypassListenerEffects = exclude;
    }

    /// <summary>
    /// Forgets the capped plays, so each cap counts from nothing again; the shared list of clips is
    /// left alone.
    /// </summary>
    public static void ResetStaticValues() => All.ConcurrentAudioEventCounts.Clear();

    protected override void OnRemoved()
    {
        // The shared list outlives this player, and GetClipWillPhase reads the source of each
        // record in it.
        foreach (var playing in _currentClips)
            All.Clips.Remove(playing);
    }

    /// <param name="mixerGroup">Takes the place of the player's own group.</param>
    public void PlayOneShot(AudioClipEntry? entry, MixerGroup? mixerGroup = null, float volume = 1, float pitch = 1)
    {
        if (entry?.Event is not { } audioEvent)
        {
            Log.Error($"AudioClipPlayer: Attempting to play null {(entry == null ? "clip" : "event")}. hostObject: {Name}", this);
            return;
        }
        if (!entry.HasClip)
            return;
        var playing = FindOrCreate(audioEvent);
        var clip = entry.GetNextClip();
        // With 0.2, a play at 10.0 makes one at 10.1 fall away, while one at 10.3 goes through.
        if (Sound.Now - playing.LastPlayed < _minimumTimeBetweenSameClip)
            return;
        if (audioEvent.CapConcurrent && CalcEventIsCapped(audioEvent))
            return;

        // Worked out before the source gets this clip and LastPlayed is renewed; afterwards the
        // play would find itself in the list and be delayed on its own account.
        var delay = GetClipWillPhase(clip) ? _globalMinimumTimeBetweenSameClip : 0;
        // Set first: a play takes its group from the source.
        playing.Source.Output = mixerGroup ?? _mixerGroup;
        // A busy source keeps its running sound, and the new clip is laid over it; level, pitch
        // and looping of the source are then not set anew.
        if (playing.Source.IsPlaying)
        {
            if (delay > 0)
                Start(PlayOneShotLater(playing.Source, clip, volume, delay));
            else
                playing.Source.PlayOneShot(clip, volume);
        }
        else
        {
            SetInitialClipValues(playing, entry);
            playing.Source.Volume *= volume;
            playing.Source.Pitch *= pitch;
            // Set after SetInitialClipValues, which puts a clip into the source too: what sounds
            // must be the clip that the delay and the stored end were worked out for.
            playing.Source.Clip = clip;
            if (delay > 0)
                playing.Source.PlayDelayed(delay);
            else
                playing.Source.Play();
        }
        playing.LastPlayed = Sound.Now;
        if (audioEvent.CapConcurrent)
            StoreEvent(audioEvent, (float)Time.Now + (clip?.Length ?? 0) + delay);
    }

    /// <summary>The records stay for later plays.</summary>
    public void StopAllClips()
    {
        foreach (var playing in _currentClips)
        {
            playing.Source.Stop();
            All.Clips.Remove(playing);
        }
    }

    public void StopOneShotEvent(AudioEvent? audioEvent) => Find(audioEvent)?.Source.Stop();

    public void SetVolumeForEvent(AudioEvent? audioEvent, float volume)
    {
        if (Find(audioEvent) is not { } playing)
            return;
        // Kept in the record as a factor of its own, so a running fade goes on multiplying with it
        // instead of overwriting it.
        playing.Volume = volume;
        ApplyVolume(playing);
    }

    /// <param name="pitch">Added to the pitch that the play began with.</param>
    public void SetPitchForEvent(AudioEvent? audioEvent, float pitch)
    {
        if (Find(audioEvent) is { } playing)
            playing.Source.Pitch = playing.InitialPitch + pitch;
    }

    /// <summary>-1 when the event never played here.</summary>
    public float GetVolumeForEvent(AudioEvent? audioEvent) => Find(audioEvent)?.Source.Volume ?? -1;

    /// <inheritdoc cref="GetVolumeForEvent"/>
    public float GetPitchForEvent(AudioEvent? audioEvent) => Find(audioEvent)?.Source.Pitch ?? -1;

    /// <summary>
    /// Records are made for real events, so null finds nothing and the callers treat it like an
    /// event that never played.
    /// </summary>
    private PlayingClip? Find(AudioEvent? audioEvent)
    {
        foreach (var playing in _currentClips)
            if (playing.Event == audioEvent)
                return playing;
        return null;
    }

    private PlayingClip FindOrCreate(AudioEvent audioEvent)
    {
        if (Find(audioEvent) is { } known)
            return known;
        var source = Entity.Add<AudioSource>();
        source.SpatialBlend = _spatialBlend;
        var playing = new PlayingClip(source, audioEvent);
        _currentClips.Add(playing);
        All.Clips.Add(playing);
        return playing;
    }

    private void SetInitialClipValues(PlayingClip playing, AudioClipEntry entry)
    {
        playing.InitialVolume = entry.Volume + RandomUtilities.Range(-entry.VolumeRandomization, entry.VolumeRandomization) * _volume;
        // A pitch of 1 with a randomization of 0.1 lands between 0.9 and 1.1, drawn anew each time
        // the values are set.
        playing.InitialPitch = entry.Pitch + RandomUtilities.Range(-entry.PitchRandomization, entry.PitchRandomization);
        var source = playing.Source;
        (source.Volume, source.Pitch, source.Loop) = (playing.InitialVolume, playing.InitialPitch, entry.Looping);
        (source.Rolloff, source.MaxDistance, source.DopplerLevel) = (_rolloffMode, _maxDistance, _dopplerAmount);
        source.BypassListenerEffects = _excludeFromReverbs;
        if (_customSpread)
            (source.Spread, source.SpreadCurve) = (_spreadAmount, _spreadCurve);
        source.Clip = entry.GetNextClip();
    }

    /// <summary>
    /// The product of fade, player level, the play's initial level and the level set by callers:
    /// 0.5 * (0.8 * (1 * 0.5)) gives 0.2. Any one of them at 0 silences the source.
    /// </summary>
    private void ApplyVolume(PlayingClip playing) =>
        playing.Source.Volume = playing.FaderVolume * (_volume * (playing.InitialVolume * playing.Volume));

    private static bool CalcEventIsCapped(AudioEvent audioEvent)
    {
        // Below the cap there is no need to clear out ended plays, so old ends may stay in the
        // list until the cap is reached.
        if (!All.ConcurrentAudioEventCounts.TryGetValue(audioEvent, out var ends) || ends.Count < audioEvent.MaxConcurrent)
            return false;
        // Runs backwards because RemoveAt shifts what follows. With a cap of 2, ends at 9.5 and 12
        // and the clock at 10, the first goes, one remains and the play is allowed.
        for (var i = ends.Count - 1; i >= 0; i--)
            if (ends[i] < Time.Now)
                ends.RemoveAt(i);
        return ends.Count >= audioEvent.MaxConcurrent;
    }

    private static void StoreEvent(AudioEvent audioEvent, float end)
    {
        if (!All.ConcurrentAudioEventCounts.TryGetValue(audioEvent, out var ends))
            All.ConcurrentAudioEventCounts[audioEvent] = ends = [];
        ends.Add(end);
    }

    private bool GetClipWillPhase(AudioClip? clip)
    {
        // Without this, a null clip would match every source that has no clip yet.
        if (clip == null)
            return false;
        foreach (var playing in All.Clips)
            if (playing.Source.Clip == clip && Sound.Now - playing.LastPlayed < _globalMinimumTimeBetweenSameClip)
                return true;
        return false;
    }

    /// <summary>
    /// Used for a source that is already playing, where PlayDelayed would act on the source itself
    /// instead of adding a sound to it.
    /// </summary>
    private static IEnumerator PlayOneShotLater(AudioSource source, AudioClip? clip, float volume, float delay)
    {
        yield return Wait.RealSeconds(delay);
        source.PlayOneShot(clip, volume);
    }

    /// <summary>What all players know of each other.</summary>
    private sealed class Together
    {
        /// <summary>When the capped plays of each event end, on the game clock.</summary>
        public Dictionary<AudioEvent, List<float>> ConcurrentAudioEventCounts { get; } = [];
        public List<PlayingClip> Clips { get; } = [];
    }
}
