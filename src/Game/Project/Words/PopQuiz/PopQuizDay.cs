/*
 * Follows the state of the day's quiz and passes it to the quiz character of the current area, if
 * there is one. Each refresh of the word activities runs RefreshState; a character that registers
 * is constructed with the same kind of snapshot. BuildContext makes that snapshot and remembers
 * what has been told, namely the star count and the breakpoints reached, so that news is told
 * once.
 */
namespace Vorn.Project;

/// <summary>Knows how far the day is from its quiz, and tells the quiz character.</summary>
public sealed class PopQuizDay : IProfileSwitchHandler
{
    private readonly WordActivityController _words;
    private readonly GameConfig _gameConfig;
    private readonly ProfileController _profile;
    private readonly HashSet<float> _hitBreakpoints = [];
    /// <summary>
    /// Stars at the last snapshot; null before the first, which then counts nothing as earned.
    /// </summary>
    private int? _cachedCollectedStarsAmount;

    public PopQuizDay(GameScene scene)
    {
        (_words, _gameConfig, _profile) = (scene.Words, scene.Config, scene.Profile);
        _words.OnActivitiesRefreshed += RefreshState;
        scene.Listening.To<RegisterPopquizNPC>(registered => RegisterNpc(registered.PopQuizNpc));
        scene.Listening.To<UnregisterPopquizNPC>(_ => Npc = null);
        // The child may have bought what it was to win, and gets something else.
        scene.Listening.To<ChangeStateEvent>(change =>
        {
            if (change.FromState is VendorGameState && Alive(Npc))
                Npc!.ShowPrize();
        });
        // Takes the handler off again when the scene's listening ends, as the word controller
        // would otherwise keep calling this object.
        scene.Listening.Until(() => _words.OnActivitiesRefreshed -= RefreshState);
    }

    public PopQuizState CurrentState { get; private set; }

    /// <summary>None in areas without a quiz.</summary>
    public PopQuizNpc? Npc { get; private set; }

    private PopQuizConfig Config => _gameConfig.PopQuizConfig;

    public void RefreshState()
    {
        CurrentState = _words.PopQuizState;
        if (CurrentState == PopQuizState.CompletedForToday)
            new RefreshPlayerGuidanceSystemEvent("PopQuizCompleted").Raise();
        if (Alive(Npc))
            Npc!.HandleNewContextData(BuildContext());
    }

    public void ResetNonPersistedRuntimeState()
    {
        // Forgotten along with the star count, so another profile starts without the news of the
        // last one.
        _hitBreakpoints.Clear();
        (Npc, _cachedCollectedStarsAmount) = (null, null);
    }

    private void RegisterNpc(PopQuizNpc npc)
    {
        Npc = npc;
        // Read anew, because BuildContext uses it and no refresh need have come before the
        // registration.
        CurrentState = _words.PopQuizState;
        npc.Construct(Config, BuildContext(), _profile.RewardTrack, _gameConfig);
    }

    private PopQuizContextData BuildContext()
    {
        // Building a snapshot changes the memory, so build one only to hand it over: a second one
        // would report 0 earned stars.
        var (required, collected) = (_words.TotalWordStarsToday, _words.CollectedWordStarsToday);
        // After a snapshot at 5 stars, 7 give 2. Snapshots are made only for a character, so stars
        // earned in areas without one add up until the next registers.
        var earned = collected - (_cachedCollectedStarsAmount ?? collected);
        _cachedCollectedStarsAmount = collected;
        var focus = _gameConfig.CameraFocusSystemConfig;
        return new(
            CurrentState, required, collected, CheckBreakPoints((float)collected / required), earned, Math.Max(0, _words.PendingWordsCount),
            focus.OptionalBlockingFtuePair.IsInValidInterval ? focus.FtueCategory : null);
    }

    /// <summary>Each is hit once.</summary>
    private bool CheckBreakPoints(float progress)
    {
        var settings = Config.WordStarSettings;
        if (settings.AlwaysShowCameraSequence || settings.WordStarBreakpoints.Length == 0)
            return true;
        // Count goes through all of them, where Any would stop at the first and leave the others
        // to be hit later. With 0.25, 0.5 and 0.75, a progress of 0.6 marks two and gives true,
        // 0.7 gives false, and 0.8 gives true again.
        return settings.WordStarBreakpoints.Count(breakpoint => breakpoint <= progress && _hitBreakpoints.Add(breakpoint)) > 0;
    }
}
