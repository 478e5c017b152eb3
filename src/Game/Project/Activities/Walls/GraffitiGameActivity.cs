/*
 * Runs the daily wall painting: StartActivity sets up walls and words, divides the work into
 * padding, early and late phases, and listens for wall interactions. PaintWall acts on
 * _currentPhase, and each way through it that succeeds ends in CountStep, which raises that
 * phase's count and has ChooseCurrentPhase pick the next phase or finish. The set-up methods must
 * fill _words before _phases is built from it. Finish and Abort both go through CleanUp, which
 * stops listening and empties the spray cans.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>
/// The day's words, painted on the walls of an area: each wall costs a spray can and brings a word game, and the last one may
/// bring several.
/// </summary>
public sealed class GraffitiGameActivity(
    GameScene scene, GraffitiObjectSystem walls, CompleteWordActivityOverlayController starProgress, SpawnSystem spawns, SeasonController seasons) : IActivity
{
    private const string kLogPrefix = "GraffitiGameActivity: ";

    private readonly WallRewards _rewards = new(scene, spawns, seasons);
    private GraffitiPhases? _phases;
    private GraffitiWords? _words;
    private WordGamePhase _currentPhase;
    private Area? _currentArea;
    private GraffitiObject? _lastGraffitiWallInteractedWith;
    /// <summary>
    /// Picks the next play test setting in turn, and lives as long as this object, across several
    /// activities.
    /// </summary>
    private int _graffitiGameCounter;
    /// <summary>
    /// Counts single late words, since the phase counts their shared wall as one step.
    /// DebugFinishActivity needs it to tell which words are still left.
    /// </summary>
    private int _debugLateRepsCurrentlyCompletedCount;

    public event Action<ActivityData>? OnActivityFinished;

    public GraffitiGameConfig GraffitiGameConfig => scene.Config.GraffitiGame;
    public ActivityConfig Config => GraffitiGameConfig.Config;
    public ActivityType ActivityType => ActivityType.DailyWords;

    /// <summary>Without any wall there is nothing to do, which is not the same as having done it.</summary>
    public ActivityProgressState ProgressState => _phases == null
        ? new() { OverrideComplete = false } : new() { TargetValue = _phases.Target, CurrentValue = _phases.Completed };

    // Developers may ask for walls without a word.
    public bool DebugUseEnforcedPaddingWallsCounts { get; set; }
    public int DebugEnforcedAmountOfPaddingWalls { get; set; }
    public bool DebugAllowLateRepetitionsWithForcedPaddingWalls { get; set; }

    public void StartActivity(Area area)
    {
        // Has to come first, because sharing out the words and counting the padding walls read the
        // debug properties set here.
        ApplyPlayTestSettings();
        (_currentArea, _phases, _words, _debugLateRepsCurrentlyCompletedCount) = (area, null, null, 0);
        // Null means there is no wall at all and stops the start; 0 is a valid answer and means
        // that no wall goes without a word.
        if ((area.Config.HasWallSpawnsSetup ? SetUpMissionWalls(area) : SetUpOpenWildStyling(area)) is not { } paddingWalls)
        {
            Log.Error($"{kLogPrefix}Area '{area.AreaId}' has no walls to paint.", area);
            return;
        }
        _phases = new(GraffitiGameConfig, paddingWalls, _words!.EarlyRepetitions.Count, _words.LateRepetitions.Count > 0);
        Log.Info($"{kLogPrefix}words: result is padding phase: {paddingWalls} and early rep phase: {_words.EarlyRepetitions.Count} + latereps phase: {_words.LateRepetitions.Count}");
        if (_phases.Target == 0)
        {
            Log.Error($"{kLogPrefix}No words to do! shouldnt happen!");
            // Back to null, so that ProgressState reports "not complete" rather than a progress of
            // 0 out of 0.
            _phases = null;
            return;
        }
        ChooseCurrentPhase();
        // Cans left from earlier are taken away, so the activity begins with a balance of zero.
        EmptySpraycans();
        walls.OnSuccessfulWallInteraction += PaintWall;
    }

    public void Abort() => CleanUp();

    public void CustomAbortQuery(AreaEnteredAction areaEnteredAction) => throw new NotImplementedException("The walls are left with the general question.");

    public void FrameUpdate() { }

    /// <summary>
    /// Relies on the wall remembered by PaintWall, which CleanUp leaves in place, so the rewards
    /// can still be spawned after the activity has ended.
    /// </summary>
    public void SpawnActivityRewards() => _rewards.Spawn(GraffitiGameConfig.SpawnPatternRewardPairs, _lastGraffitiWallInteractedWith, isEndOfActivity: true);

    public void DebugSpawnReward(GraffitiObject wall) => _rewards.Spawn(GraffitiGameConfig.SpawnPatternRewardPairs, wall, isEndOfActivity: false);

    public void DebugSetNextEarlyRepetitionsWordActivityType(WordActivityType activity)
    {
        if (_phases == null || _phases[WordGamePhase.EarlyRepetitions].IsCompleted)
        {
            Log.Info("Attempted to set next wordactivity type when early repetitions have been completed! Ignoring!");
            return;
        }
        // The completed count is also the index of the next word, as in PaintWall. The entry is
        // replaced by a copy with the other activity, so this takes effect at the next painted
        // wall.
        var next = _phases[WordGamePhase.EarlyRepetitions].CurrentlyCompletedCount;
        _words!.EarlyRepetitions[next] = _words.EarlyRepetitions[next] with { Activity = activity };
        Log.Info($"Next word '{_words.EarlyRepetitions[next].Word.FullWord.Text}', had its activity set to {activity}");
    }

    public void DebugFinishActivity(bool completeWords)
    {
        if (_words == null || _phases == null)
            return;
        // Leaves out what is done: with 5 early words and 2 completed, the last 3 remain. The
        // counts have to be read before CompleteAll changes them.
        var left = _words.EarlyRepetitions.Skip(_phases[WordGamePhase.EarlyRepetitions].CurrentlyCompletedCount);
        if (!_phases[WordGamePhase.LateRepetitions].IsCompleted)
            left = left.Concat(_words.LateRepetitions.Skip(_debugLateRepsCurrentlyCompletedCount));
        if (completeWords)
            scene.Profile.DebugAddWordsToCollection([.. left]);
        _phases.CompleteAll();
        new ActivityChanged(this).Raise();
        Finish();
    }

    /// <returns>The walls without a word, or none when there is no wall at all.</returns>
    private int? SetUpMissionWalls(Area area)
    {
        var (strategy, picked, buffer) = spawns.SetupWalls(ActivityType.DailyWords);
        // Only the Distinct strategy uses the picked walls; any other falls back to the open
        // set-up.
        if (strategy != WallSpawnStrategy.Distinct)
            return SetUpOpenWildStyling(area);
        Log.Info($"{kLogPrefix}Setting up distinct missions");
        if (picked.Count == 0)
            return null;
        _words = ShareOutWords(picked.Count);
        // Buffer walls can be painted too, but words and padding are reckoned from the picked ones
        // alone. With 5 picked and 2 in the buffer, 7 walls are open for 5 walls' worth of work.
        var mission = picked.Union(buffer).ToList();
        mission.ForEach(static wall => wall.EnableSpawns(true));
        walls.SetupGraffitiObjectsForGraffitiActivity([.. mission.Select(static wall => wall.GraffitiObject!.Config!)]);
        return PaddingWallsFor(picked.Count, isWanted: true);
    }

    /// <inheritdoc cref="SetUpMissionWalls"/>
    private int? SetUpOpenWildStyling(Area area)
    {
        Log.Info($"{kLogPrefix}Setting up open wildstyling");
        // The smaller number wins: a limit of 8 in an area with 5 walls gives 5.
        var wallCount = Math.Min(area.Config.MaxWordInteractionsInArea, walls.GraffitiObjects.Count);
        if (wallCount == 0)
            return null;
        _words = ShareOutWords(wallCount);
        var paddingWalls = PaddingWallsFor(wallCount, GraffitiGameConfig.PaddingWallsEnabledInOpenWildStyling);
        // Opens more walls than are needed, to leave a choice: 4 word interactions, 2 padding
        // walls and 3 additional ones ask for 9.
        walls.SetupGraffitiObjectsForArea(_words.TotalWordInteractionsTodo + paddingWalls + area.Config.SpawnerSettings.AdditionalAvailableGraffitiObjects);
        return paddingWalls;
    }

    private GraffitiWords ShareOutWords(int wallCount) => new(
        scene.Words.GetWordsForActivity(ActivityType.DailyWords), wallCount, GraffitiGameConfig.MaxLateRepsPerActivity,
        DebugUseEnforcedPaddingWallsCounts ? new(DebugEnforcedAmountOfPaddingWalls, DebugAllowLateRepetitionsWithForcedPaddingWalls) : null);

    /// <summary>
    /// The debug setting overrules both flags, as &amp;&amp; binds tighter than ||. The result is
    /// what the words leave over: 6 walls with 4 word interactions give 2 padding walls, or 0 where
    /// padding is off. _words must be set by then.
    /// </summary>
    private int PaddingWallsFor(int wallCount, bool isWanted) =>
        DebugUseEnforcedPaddingWallsCounts || isWanted && GraffitiGameConfig.PaddingWallsEnabled ? wallCount - _words!.TotalWordInteractionsTodo : 0;

    /// <summary>The walls show what the next one means; when nothing is left, all is done.</summary>
    private void ChooseCurrentPhase()
    {
        // The last remaining step shows as Final whatever its phase: with a target of 5 and 4
        // completed, even a padding wall is Final.
        _currentPhase = _phases!.ChooseNext();
        if (_currentPhase == WordGamePhase.None)
            Finish();
        else
            walls.SetPhase(
                _phases.Target - _phases.Completed == 1 ? GraffitiObjectSystemPhase.Final
                : _currentPhase == WordGamePhase.Padding ? GraffitiObjectSystemPhase.Padding : GraffitiObjectSystemPhase.Default);
    }

    private void PaintWall(GraffitiObject wall)
    {
        // Kept for SpawnActivityRewards, which lets the final rewards burst from the wall painted
        // last.
        _lastGraffitiWallInteractedWith = wall;
        var interaction = new WallInteractionData
        {
            Target = wall,
            Source = new() { PnsPhase = _currentPhase.ToString(), AreaID = _currentArea!.AreaId, ZoneID = wall.ParentZone?.Id, ObjectID = wall.ObjectId },
        };
        switch (_currentPhase)
        {
            case WordGamePhase.Padding:
                PaintPaddingWall(wall);
                break;
            case WordGamePhase.EarlyRepetitions:
                // The completed count serves as the index: after 2 finished words,
                // EarlyRepetitions[2] is played. It moves on only when CompleteEarlyWord is called
                // back, so a game that is not completed brings the same word again.
                var next = _phases![WordGamePhase.EarlyRepetitions].CurrentlyCompletedCount;
                new StartGraffitiWallMiniGameEvent(_words!.EarlyRepetitions[next], interaction, CompleteEarlyWord).Raise();
                break;
            // A single late word is played like an early one and goes straight to CountStep,
            // without the sign and sound of CompleteLateWall. Two or more share one game on one
            // wall, and only its end counts as a step.
            case WordGamePhase.LateRepetitions when _words!.LateRepetitions.Count == 1:
                new StartGraffitiWallMiniGameEvent(_words.LateRepetitions[0], interaction, () => CountStep(WordGamePhase.LateRepetitions)).Raise();
                break;
            case WordGamePhase.LateRepetitions:
                new StartLateRepsMiniGameState(interaction, _words.LateRepetitions, () => CompleteLateWall(wall), () => _debugLateRepsCurrentlyCompletedCount++).Raise();
                break;
            default:
                Log.Error($"{kLogPrefix}No valid handling found for phase {_currentPhase}");
                break;
        }
    }

    private void PaintPaddingWall(GraffitiObject wall)
    {
        // No game follows here, so the wall is paid, signed, rewarded and counted within this one
        // call. CountStep stays last, because it may finish the activity and disable the walls.
        walls.SpendPrice(wall);
        PutSignOn(wall, GraffitiGameConfig.PaddingWallPaintedAudioEvent);
        _rewards.Spawn(GraffitiGameConfig.PaddingWallSpawnPatternRewardPairs, wall, isEndOfActivity: false);
        scene.Analytics.AreaSummaryTracker.NumPaddingWallsDone++;
        CountStep(WordGamePhase.Padding);
    }

    /// <summary>The last early word leaves its star to the celebration at the end, which would have nothing to show otherwise.</summary>
    private void CompleteEarlyWord()
    {
        var phase = _phases![WordGamePhase.EarlyRepetitions];
        // This word is not counted yet, hence the + 1: at the third of 3 words the count is 2, and
        // 2 + 1 < 3 is false, so the star is not consumed.
        starProgress.ShowWordActivityCompletion(new(this), null, canConsume: phase.CurrentlyCompletedCount + 1 < phase.TargetCountToComplete);
        CountStep(WordGamePhase.EarlyRepetitions);
    }

    private void CompleteLateWall(GraffitiObject wall)
    {
        PutSignOn(wall, GraffitiGameConfig.LateRepetitionWallPaintedAudioEvent);
        CountStep(WordGamePhase.LateRepetitions);
    }

    private void PutSignOn(GraffitiObject wall, AudioEvent? sound)
    {
        walls.AppleCharacterTagToGraffitiObjectInArea(wall);
        wall.TriggerInWorldGraffitiCloud();
        sound?.PlayOneShot();
    }

    private void CountStep(WordGamePhase phase)
    {
        // The word was practised to its end while the session was being taken down.
        if (_phases == null)
            return;
        // The count goes up before the event, so listeners see the new progress, and the event
        // goes out before the next phase is chosen, which may already finish the activity.
        _phases[phase].CurrentlyCompletedCount++;
        new ActivityChanged(this).Raise();
        ChooseCurrentPhase();
    }

    private void Finish()
    {
        // The walls go first, so none is open for painting while listeners react to the end.
        walls.DisableAllGraffitiObjects();
        OnActivityFinished?.Invoke(new(this));
        GraffitiGameConfig.CompletedActivityAudioEvent?.PlayOneShot();
        CleanUp();
    }

    private void CleanUp()
    {
        // Removing a handler that was never added does nothing, so this also holds when
        // StartActivity gave up before subscribing.
        walls.OnSuccessfulWallInteraction -= PaintWall;
        EmptySpraycans();
        _currentArea = null;
    }

    private void EmptySpraycans()
    {
        var currency = scene.Profile.Currency;
        // Spends exactly what is there, which brings the balance to zero.
        currency.SpendCurrency(currency.GetBalance(GraffitiGameConfig.SpraycanCurrency.ItemId));
    }

    private void ApplyPlayTestSettings()
    {
        // Needs both switches, at least one setting and more days played than the threshold: with
        // a threshold of 3, it begins at 4. Otherwise the debug properties keep their values.
        if (scene.Config.PlayTestConfig is not { Enabled: true, EnablePlayTestMissions: true, GraffitiGameMissionSettings: { Count: > 0 } settings } playTest
            || scene.Profile.DaysPlayed <= playTest.EnablePlayTestMissionsAfterDay)
            return;
        // Goes round the list: 3 settings are used in the order 0, 1, 2, 0.
        var wanted = settings[_graffitiGameCounter++ % settings.Count];
        DebugAllowLateRepetitionsWithForcedPaddingWalls = wanted.AllowLateRepetitionsWithForcedPaddingWalls;
        DebugEnforcedAmountOfPaddingWalls = wanted.EnforcedAmountOfPaddingWalls;
        DebugUseEnforcedPaddingWallsCounts = wanted.UseEnforcedPaddingWallsCounts;
    }
}
