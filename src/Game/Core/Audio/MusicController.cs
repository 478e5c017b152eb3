/*
 * Moves the game's sound between situations such as world, menu, quiz and race, by changing mixer
 * snapshots and by fading, starting and stopping playlists. Longer changes run as routines: those
 * of a quiz and of a race's end are kept in _turns, and World, Quiz and Race drop what is left of
 * them before they begin. Cutscene music goes to the remix players, single events to the clip
 * player. Missing snapshots, sources or a missing PlaylistPlayer leave out their step and do not
 * stop the rest.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>
/// The mood of the game: which mix is heard, which music plays and how loud. "Active" and "Calm" carry the same world music
/// in two moods and go together; "Other" has quizzes and races.
/// </summary>
public sealed partial class MusicController : SingletonComponent<MusicController>
{
    private const float kGoonsMutedVolume = -80;

    [Authored] private AudioMixer _mixer = null!;
    [Authored] private List<AudioGroupConfig> _groups = [];
    [Authored] private AudioClipPlayer _player = null!;
    [Authored] private List<ParameterSetting> _defaultParameterSettings = [];
    [Authored] private MixerSnapshot? _pnsSnapshot;
    [Authored] private float _pnsTransitionLength = 1;
    [Authored] private MixerSnapshot? _pnsOutroSnapshot;
    [Authored] private AudioSource? _pnsWinSource;
    [Authored] private MixerSnapshot? _worldSnapshot;
    [Authored] private float _worldTransitionLength = 1;
    [Authored] private AudioSource? _popQuizWinSource;
    [Authored] private AudioSource? _popQuizStartSource;
    [Authored] private float _delayPopQuizMusicTime = 2;
    [Authored] private float _popQuizOutroTime = 5;
    [Authored] private HorizontalRemixMapping[] _cutscenes = [];
    [Authored] private MixerSnapshot? _cutsceneSnapshot;
    [Authored] private MixerSnapshot? _cutsceneSnapshotNoMusic;
    [Authored] private AudioSource? _raceEndSource;
    [Authored] private MixerSnapshot? _worldMutedSnapshot;
    [Authored] private float _worldMutedTransitionLength = 1;
    [Authored] private MixerSnapshot? _menuSnapshot;
    [Authored] private float _menuTransitionLength = 1;
    [Authored] private MixerGroup? _firstVoiceGroup;
    [Authored] private MixerGroup? _secondVoiceGroup;
    [Authored] private MixerGroup? _goonsGroup;
    [Authored] private float _defaultGoonsVolume;

    /// <summary>
    /// Kept outside _turns, so DropTurns does not reach it and Race has to stop it separately.
    /// </summary>
    private Routine? _abortRaceRoutine;
    /// <summary>Whatever still begins a quiz, or winds up one or a race that is over.</summary>
    private readonly List<Routine> _turns = [];

    private static PlaylistPlayer? Playlists => PlaylistPlayer.Instance;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Set once, here: a PlaylistPlayer that appears later keeps its own cross-fade time.
        if (Playlists is { } playlists)
            playlists.CrossFadeTime = 2;
    }

    public void World()
    {
        // Comes first, so that a routine still waiting cannot change the volumes set below.
        DropTurns();
        _worldSnapshot?.TransitionTo(_worldTransitionLength);
        FadeWorldMusic(1, 0.5f);
        // Needed besides DropTurns, which stops "Other" only while a turn is unfinished; quiz or
        // race music in full swing has none.
        Playlists?.Stop("Other");
        FadeToDefaults();
    }

    public void WorldMuted() => _worldMutedSnapshot?.TransitionTo(_worldMutedTransitionLength);

    /// <summary>
    /// Brings back the snapshot and the default parameters but leaves the playlists' volumes alone;
    /// after a quiz EndPopQuiz raises those.
    /// </summary>
    public void WorldUnMuted()
    {
        _worldSnapshot?.TransitionTo(_worldMutedTransitionLength);
        FadeToDefaults();
    }

    public void LevelStart() => FadeWorldMusic(1, 0.5f);

    public void InMenu() => _menuSnapshot?.TransitionTo(_menuTransitionLength);

    public void ExitMenu()
    {
        _worldSnapshot?.TransitionTo(_menuTransitionLength);
        // A race goes on, and to its own tune.
        if (Playlists?.Find("Other")?.CurrentSong == null)
            FadeWorldMusic(1, 0.5f);
        FadeToDefaults();
    }

    public void PnS() => _pnsSnapshot?.TransitionTo(_pnsTransitionLength);

    public void PnSWin()
    {
        _pnsOutroSnapshot?.TransitionTo(_pnsTransitionLength);
        _pnsWinSource?.Play();
    }

    public void FocusSequence() => _cutsceneSnapshot?.TransitionTo(2);

    public void FocusSequenceNoMusic() => _cutsceneSnapshotNoMusic?.TransitionTo(2);

    public void FocusSequenceEnd()
    {
        _worldSnapshot?.TransitionTo(1);
        StopAllVoice();
    }

    public void StopAllVoice()
    {
        UIAudioManager.Instance?.StopGroup(_firstVoiceGroup);
        UIAudioManager.Instance?.StopGroup(_secondVoiceGroup);
    }

    /// <summary>
    /// Written at once, without a fade. The mixer is taken from the group, so nothing happens when
    /// no group is set.
    /// </summary>
    public void SetGoonsMutedState(bool muted) => _goonsGroup?.Mixer?.SetFloat("GoonVolume", muted ? kGoonsMutedVolume : _defaultGoonsVolume);

    public void Quiz()
    {
        // Has to come before the new routine is added, which would otherwise be stopped and
        // cleared with the old ones.
        DropTurns();
        _turns.Add(Start(StartPopQuiz()));
    }

    /// <summary>
    /// Added without dropping the others, so it can run beside EndQuiz: this one silences "Other",
    /// that one brings the world music back.
    /// </summary>
    public void StopQuizMusic() => _turns.Add(Start(StopPopQuizMusic()));

    public void EndQuiz() => _turns.Add(Start(EndPopQuiz()));

    public void Race()
    {
        // An abort still in its two-second wait would go on to stop "Other" under the new race.
        _abortRaceRoutine?.Stop();
        _abortRaceRoutine = null;
        DropTurns();
        // Follows DropTurns, which may itself stop "Other" and would take the race music with it.
        Playlists?.StartPlaylist("Other", "Other", "Race");
        Playlists?.FadeToVolume("Other", 1, 0.1f);
        FadeWorldMusic(0, 0.5f);
        FadeToDefaults();
    }

    public void EndRace() => _turns.Add(Start(RaceEnd()));

    public void AbortRace() => _abortRaceRoutine = Start(RaceAbort());

    /// <summary>
    /// One key may belong to several mappings, whose players then all start. A key without a
    /// mapping does nothing.
    /// </summary>
    public void StartFTUEMusic(string key)
    {
        foreach (var player in Remixes(key))
            player.Play();
    }

    public void AdvanceFTUEMusic(string key)
    {
        foreach (var player in Remixes(key))
            player.Advance(skip: true);
    }

    public void StopFTUEMusic(string key)
    {
        foreach (var player in Remixes(key))
            player.Stop();
    }

    public void FadeIn(List<AudioFader> faders) => faders.ForEach(fader => fader.FadeIn());

    public void FadeOut(List<AudioFader> faders) => faders.ForEach(fader => fader.FadeOut());

    public void PlayOneShotEvent(AudioEvent audioEvent)
    {
        if (_groups == null)
        {
            Log.Warning("Attempting to play audioEvent, but no AudioGroups were found", this);
            return;
        }
        // Groups are asked in list order and the first with a clip for the event wins, so the
        // order of _groups matters when two know the same event.
        foreach (var group in _groups)
            if (group.GetClipForEvent(audioEvent) is { } entry)
            {
                _player.PlayOneShot(entry);
                return;
            }
        Log.Error($"Unable to find clip for event: {audioEvent}", this);
    }

    /// <summary>
    /// Evaluated while the caller loops, so the check for living players is made at the moment of
    /// use.
    /// </summary>
    private IEnumerable<HorizontalRemixPlayer> Remixes(string key) =>
        _cutscenes.Where(mapping => mapping.key == key && Alive(mapping.player)).Select(mapping => mapping.player!);

    private static void FadeWorldMusic(float volume, float seconds)
    {
        Playlists?.FadeToVolume("Active", volume, seconds);
        Playlists?.FadeToVolume("Calm", volume, seconds);
    }

    /// <summary>A new race or quiz must not lose its music to the end of the last one.</summary>
    private void DropTurns()
    {
        // A wind-down stopped half-way no longer reaches its own Stop of "Other", so that is made
        // up for here. When all turns are done the playlist is left alone.
        if (_turns.Exists(turn => !turn.IsDone))
            Playlists?.Stop("Other");
        foreach (var turn in _turns)
            turn.Stop();
        _turns.Clear();
    }

    private IEnumerator StartPopQuiz()
    {
        _popQuizStartSource?.Play();
        FadeWorldMusic(0, 0.5f);
        // At once and not faded: the end of an earlier quiz or race leaves "Other" at 0, and the
        // quiz music would start unheard.
        Playlists?.FadeToVolume("Other", 1, 0);
        WorldMuted();
        // If DropTurns stops the routine during this wait, the quiz music does not start at all.
        yield return Wait.Seconds(_delayPopQuizMusicTime);
        Playlists?.StartPlaylist("Other", "Quiz");
    }

    private IEnumerator StopPopQuizMusic()
    {
        Playlists?.FadeToVolume("Other", 0, 3);
        WorldUnMuted();
        // The fade above takes 3 seconds, so at the default of 5 the playlist stops 2 seconds
        // after it has gone silent. A time below 3 would cut the fade off.
        yield return Wait.Seconds(_popQuizOutroTime);
        Playlists?.Stop("Other");
    }

    private IEnumerator EndPopQuiz()
    {
        _popQuizWinSource?.Play();
        // Leaves the win sound alone for a while: with the default of 5 and the fade of 5, the
        // world music is back in full after about 10 seconds.
        yield return Wait.Seconds(_popQuizOutroTime);
        FadeWorldMusic(1, 5);
    }

    private IEnumerator RaceEnd()
    {
        _raceEndSource?.Play();
        Playlists?.FadeToVolume("Other", 0, 0.25f);
        // As long as the fade, so the playlist stops once it is silent. With the 5 seconds and the
        // fade of 4 below, the world music is full again after 9.25.
        yield return Wait.Seconds(0.25f);
        Playlists?.Stop("Other");
        yield return Wait.Seconds(5);
        FadeWorldMusic(1, 4);
    }

    private static IEnumerator RaceAbort()
    {
        Playlists?.FadeToVolume("Other", 0, 2);
        // Matches the fade of 2 seconds, so the music is silent before it is stopped.
        yield return Wait.Seconds(2);
        Playlists?.Stop("Other");
        Log.Info("Finished aborting race music");
    }
}
