/*
 * Runs a timed race through the gates of an area's track and hands the result to the profile and
 * the overlay. StartActivity sets up the track with HandleCheckPoint as its callback; each gate
 * entered then records a time, moves the target on and, at the last gate, leads to
 * CrossFinishLine. The overlay answer that resumes play leads to FinishRace, which tells listeners
 * and only then clears the run. FrameUpdate must be called every frame, as the timer advances
 * nowhere else.
 */
namespace Vorn.Project;

/// <summary>A run against the clock through the gates of an area, for everybody who has done the day's words.</summary>
public sealed class RaceActivity : IActivity
{
    /// <summary>While no run is set up, the race never reads complete.</summary>
    private const int NoTarget = int.MaxValue;

    private readonly RaceProfileController _profile;
    private readonly RaceConfig _config;
    private readonly RaceCompletedOverlayController _overlay;
    private readonly CustomAbortQueryViewController _abortQuery;
    private readonly AreaConfig _startingArea;
    private readonly SeasonController _seasons;
    private readonly RaceGiver _giver;
    private readonly List<float> _currentCheckpointTimes = [];

    /// <summary>
    /// Read when a run is set up, so the times at the gates are compared with the best run before
    /// this one.
    /// </summary>
    private List<float> _bestCheckpointTimes = [];
    private RaceTrackController? _track;
    private Area? _startedInArea;
    /// <summary>
    /// Both the number of gates passed and the index of the next one.
    /// </summary>
    private int _currentCheckpoint;
    private int _targetCheckpoint = NoTarget;
    private float _raceTimer;
    private bool _updateTimer;

    public RaceActivity(
        RaceProfileController profile, RaceConfig config, RaceCompletedOverlayController overlay, CustomAbortQueryViewController abortQuery, AreaConfig startingArea,
        SeasonController seasons, HudView hud, Listening listening)
    {
        (_profile, _config, _overlay, _abortQuery, _startingArea, _seasons) = (profile, config, overlay, abortQuery, startingArea, seasons);
        _giver = new(this, hud, listening);
    }

    public event Action<ActivityData>? OnActivityFinished;

    public RaceConfig RaceConfig => _config;
    public ActivityConfig Config => _config.Config;
    public ActivityType ActivityType => ActivityType.RaceActivity;
    public ActivityProgressState ProgressState => new() { TargetValue = _targetCheckpoint, CurrentValue = _currentCheckpoint };

    /// <summary>The race was run to its end, and can be run again.</summary>
    public bool IsRestartable { get; private set; }
    public bool HasRun => Alive(_startedInArea);
    public bool IsUnderWay => _currentCheckpoint > 0;

    public void StartActivity(Area area)
    {
        // Set before the track is looked for, so HasRun holds and the area can be reloaded even
        // when no race can be run in it.
        _startedInArea = area;
        if (SetUpRun(area))
            MusicController.Instance?.Race();
    }

    public void Abort()
    {
        ResetRaceState();
        _overlay.Hide();
        MusicController.Instance?.AbortRace();
    }

    public void FrameUpdate()
    {
        if (_updateTimer)
            _raceTimer += Time.Delta;
    }

    /// <summary>The finish line has given them.</summary>
    public void SpawnActivityRewards() { }

    public void CustomAbortQuery(AreaEnteredAction areaEnteredAction)
    {
        var isInSeason = Alive(_startedInArea) && _seasons.IsAreaContainedInActiveSeason(_startedInArea.AreaId);
        var texts = Config.AbortViewTexts.Choose(
            ProgressState.Completed, isInSeason ? _seasons.CurrentSeasonOrNull!.HubArea.PrettyName : _startingArea.PrettyName,
            isInSeason ? _seasons.CurrentSeasonOrNull!.ExitRaceToSeasonHubAudioEvent : Config.AbortViewAudioEvent);
        // Leaves the play state while the question is open; the answer to stay raises
        // StartPlayEvent to return to it.
        new ChangeStateToNoneEvent().Raise();
        _abortQuery.PopupCustomAbortQuery(
            Config.CustomAbortQueryViewTemplateOrNull!, texts, () => new GoToHubworldEvent(areaEnteredAction).Raise(), static () => new StartPlayEvent().Raise(), RetryRace);
    }

    /// <summary>
    /// Jumps to the end without CrossFinishLine, so no time is stored, no place is rewarded and no
    /// overlay is shown.
    /// </summary>
    public void DebugFinishActivity(bool completeWords)
    {
        _updateTimer = false;
        _currentCheckpoint = _targetCheckpoint;
        MusicController.Instance?.EndRace();
        FinishRace();
    }

    public void ResetAndRetryRace()
    {
        new WorldARMarkersToggleHighlightingEvent(NewState: true).Raise();
        ResetRaceState();
        RetryRace();
    }

    /// <summary>The area is loaded anew, with the race, and the child stands where it began.</summary>
    private void RetryRace()
    {
        // Hides the giver and unhooks its answer first, so that it can't be asked again while the
        // area loads.
        _giver.Forget();
        var area = _startedInArea!.Config;
        new LoadAreaWithActivityEvent
        {
            Area = area,
            ActivityOrNone = ActivityType.RaceActivity,
            HubWorldSpawnTarget = WorldAreaTeleporter.FindStart(area, ActivityType.RaceActivity),
            AreaEnteredAction = AreaEnteredAction.Activity,
        }.Raise();
    }

    /// <returns>False in an area without a usable track: it can be entered and played in, but there is no race.</returns>
    private bool SetUpRun(Area area)
    {
        ResetRaceState();
        IsRestartable = false;
        _track = area.Zones.Select(static zone => zone.RaceTrackController).FirstOrDefault(static track => track != null);
        if (_track == null || !_track.RaceTrack.IsValid())
        {
            Log.Error($"RaceActivity: Area '{area.AreaId}' has no race track that can be run.", area);
            _track = null;
            return false;
        }
        _bestCheckpointTimes = _profile.GetPlayersBestCheckpointTimesInArea(area.AreaId);
        // With 5 gates the last index is 4 and the target 5, so the progress reads 5 of 5 once the
        // finish is passed.
        _targetCheckpoint = _track.SetupTrack(HandleCheckPoint).LastCheckPointIndex + 1;
        _track.RefreshTrackProgress(0, _config);
        return true;
    }

    /// <summary>
    /// Is not told which gate was entered: it relies on RefreshTrackProgress leaving only the
    /// trigger of gate _currentCheckpoint active. At the start gate the timer still stands at 0, so
    /// the list of times begins with 0 and ends up with one entry per gate.
    /// </summary>
    private void HandleCheckPoint()
    {
        _currentCheckpointTimes.Add(_raceTimer);
        // Before the finish takes the HUD away: a banner that comes then waits for it, and would be read at the start of the next run.
        if (_currentCheckpoint > 0)
            _config.CheckPointReachedMessage?.RaiseGameEventWithMessageFormat(_currentCheckpoint < _bestCheckpointTimes.Count
                ? _config.FormatTimeComparison(_raceTimer, _bestCheckpointTimes[_currentCheckpoint]) : _config.FormatTimer(_raceTimer));
        if (_currentCheckpoint == 0)
            _updateTimer = true;
        else if (_currentCheckpoint + 1 == _targetCheckpoint)
            CrossFinishLine();
        // After the finish this index lies past the last gate, so no gate is shown as the target
        // and every trigger is off.
        _track!.RefreshTrackProgress(_currentCheckpoint + 1, _config);
        _currentCheckpoint++;
        new ActivityChanged(this).Raise();
    }

    private void CrossFinishLine()
    {
        _updateTimer = false;
        var areaId = _startedInArea!.AreaId;
        // Read before the new time is stored. On NoRecord the run is appended to it, so 75 after
        // 50, 60 and 70 is shown as 50, 60, 70, 75; otherwise the updated list already contains
        // it.
        var before = _profile.GetTopThreeRaceTimesInArea(areaId);
        _profile.TryBeatPersonalBest(areaId, _currentCheckpointTimes);
        var result = _profile.TryBeatTopThree(areaId, _raceTimer);
        List<float> times = result == RaceResult.NoRecord ? [.. before, _raceTimer] : _profile.GetTopThreeRaceTimesInArea(areaId);
        Log.Info($"Race completed, result: {result}, finishTime: {_raceTimer}");
        new ChangeStateToNoneEvent().Raise();
        MusicController.Instance?.EndRace();
        _overlay.ShowRaceCompletedOverlay(areaId, result, times, ResetAndRetryRace, static () => new GoToHubworldEvent(AreaEnteredAction.Activity).Raise(), () =>
        {
            new StartPlayEvent().Raise();
            FinishRace();
        });
    }

    private void FinishRace()
    {
        IsRestartable = true;
        _giver.Celebrate();
        // Listeners must hear of the finish before the reset: until then ProgressState reads 5 of
        // 5 for a track of 5 gates, afterwards 0 of NoTarget.
        new ActivityChanged(this).Raise();
        OnActivityFinished?.Invoke(new(this));
        ResetRaceState();
    }

    /// <summary>
    /// Leaves IsRestartable and _startedInArea alone, since the giver's offer to race again depends
    /// on both after the reset.
    /// </summary>
    private void ResetRaceState()
    {
        (_raceTimer, _currentCheckpoint, _targetCheckpoint, _updateTimer) = (0, 0, NoTarget, false);
        _currentCheckpointTimes.Clear();
    }
}
