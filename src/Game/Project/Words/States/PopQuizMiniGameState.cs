/*
 * Leads through the end of a day in one coroutine: Play reads the prizes, Talk asks whether to
 * start, and a yes leads to PlayQuiz, ClaimPrize and EndDay. Popups and the quiz report through
 * callbacks that set a flag, and the coroutine waits a frame at a time until the flag changes. The
 * prize is booked at the first answer, while its celebration comes only after the quiz. CloseGames
 * puts camera, music and markers back and breaks off a running quiz.
 */
using System.Collections;
using System.Globalization;

namespace Vorn.Project;

/// <summary>The child speaks with the quiz character. When all words of the day are done it can play the quiz, takes its prize and ends the day.</summary>
public sealed class PopQuizMiniGameState(
    GameScene scene, PopQuizDay day, PopQuizViewController quiz, TimePlayedStopwatchTracker stopwatches,
    DailyStreakInGameController dailyStreak, LeagueController league, GamePlayTestController playTests)
    : WordGameState(scene)
{
    private const string kPopQuizAnalyticsMissionId = "PopQuiz";

    /// <summary>
    /// Started in Enter and read when the quiz is over, so the reported time includes the dialogue
    /// before it.
    /// </summary>
    private readonly TimePlayedStopwatchTracker.Handle _timePlayedHandle = new();
    private VirtualCamera? _currentVirtualCam;
    /// <summary>
    /// Read once before the dialogue together with _position and _claimedDates. The claim screen
    /// still needs the values from before the prize was claimed, so don't read them again after
    /// GrantPrize.
    /// </summary>
    private IReadOnlyList<ItemConfigValue> _rewards = [];
    private IReadOnlyList<string?> _claimedDates = [];
    private int _position;
    /// <summary>
    /// True from the start of the quiz until its end callback; PlayQuiz waits on it, and CloseGames
    /// learns from it whether there is a quiz to break off.
    /// </summary>
    private bool _isAsking;

    private PopQuizConfig Config => Scene.Config.PopQuizConfig;
    private PlayTestConfig PlayTest => Scene.Config.PlayTestConfig;
    private RewardTrackProfileController RewardTrack => Scene.Profile.RewardTrack;

    public override void Enter(IGameControllerState? previous)
    {
        base.Enter(previous);
        stopwatches.StartTimer(_timePlayedHandle);
        day.Npc?.SetMarkersShown(false);
    }

    /// <summary>Every answer is booked when it is given.</summary>
    protected override void StoreAnswers() { }

    protected override void CloseGames()
    {
        // Null switches the current camera off without choosing another.
        LookThrough(null);
        if (_isAsking)
        {
            _isAsking = false;
            quiz.BreakOff();
            MusicController.Instance?.World();
        }
        if (Alive(day.Npc))
            day.Npc!.SetMarkersShown(true);
    }

    protected override IEnumerator Play()
    {
        // In a play test whose days end with the quiz, a finished day gets no dialogue: it expires
        // at once and play goes on.
        if (day.CurrentState == PopQuizState.CompletedForToday && PlayTest is { Enabled: true, PopQuizExpiresDayOnCompletion: true })
        {
            yield return TellThatDayEnds();
            Log.Error($"Days played {Scene.Profile.DaysPlayed}");
            Scene.Profile.DailyActivities.DebugExpireDay();
            new StartPlayEvent().Raise();
            yield break;
        }
        ReadPrizes();
        if (Alive(day.Npc))
            LookThrough(day.Npc!.DialogueCamera);
        // Null means that no button has been pressed yet, which is different from a no.
        bool? wantsToPlay = null;
        Talk(answer => wantsToPlay = answer);
        while (wantsToPlay == null)
            yield return null;
        if (wantsToPlay == true)
            yield return PlayQuiz();
        new StartPlayEvent().Raise();
    }

    private void ReadPrizes()
    {
        RewardTrack.ValidateRewardTrack();
        var track = RewardTrack.GetCurrentPrizeTrack()!;
        (_rewards, _position, _claimedDates) = (RewardTrack.CurrentTrackRewards, track.PositionInTrack, track.ClaimedDateStrings());
        // Only logged: the quiz can still be played, and GrantPrize then finds no prize.
        if (_position >= _rewards.Count)
            Log.Error($"No PopQuiz prize in track at index {_position}");
    }

    /// <summary>
    /// Fills the dialogue for the state of the day. Only an available quiz offers a yes; the other
    /// states have a single button that answers no.
    /// </summary>
    private void Talk(Action<bool> onAnswered) => Scene.Screens.PopupTemplate(Config.PopQuizNPCPDialoguePopup, view =>
    {
        var state = day.CurrentState;
        view.SetupRewardView(_rewards, _position, Scene.Config, state, _claimedDates, state == PopQuizState.NeedToCompleteDailyWordStars ? Scene.Words.DailyWordStarProgress : 0);
        switch (state)
        {
            case PopQuizState.Available:
                Say(view, Config.PopQuizAvailable, Config.PopQuizAvailableAudio);
                Answer(view.StartQuizButton, view.StartQuizButtonText, Config.StartablePopupMessageAccept, true);
                Answer(view.DeclineQuizButton, view.DeclineQuizButtonText, Config.StartablePopupMessageDecline, false);
                break;
            case PopQuizState.CompletedForToday:
                Say(view, "", Config.PopQuizCompletedAudio);
                view.StartSubheaderCountdown(Config);
                Answer(view.PopQuizUnavailableButton, view.PopQuizUnavailableButtonText, Config.UnavailableMessageAccept, false);
                break;
            // The day's words aren't done yet, so the stars collected and the number of words
            // still open are shown, and that number is put into the text as well.
            default:
                view.ShowDayStars(Scene.Words.CollectedWordStarsToday, Scene.Words.PendingWordsCount);
                Say(view, string.Format(CultureInfo.InvariantCulture, Config.PopQuizUnavailable, Scene.Words.PendingWordsCount), Config.PopQuizUnavailableAudio);
                Answer(view.PopQuizUnavailableButton, view.PopQuizUnavailableButtonText, Config.UnavailableMessageAccept, false);
                break;
        }

        void Answer(VornButton button, Label label, string text, bool wantsToPlay)
        {
            label.Text = text;
            button.onClick.Add(() =>
            {
                MusicController.Instance?.StopAllVoice();
                // The dialogue is closed before the answer is given, so it is still the latest
                // screen when HideLatest runs.
                Scene.Screens.HideLatest();
                onAnswered(wantsToPlay);
            });
            // Going back counts as a no. Without this, leaving the dialogue that way would give no
            // answer and Play would keep waiting.
            if (!wantsToPlay)
                view.OnGoBackRequested += button.Press;
        }
    });

    private IEnumerator PlayQuiz()
    {
        if (Alive(day.Npc))
            LookThrough(day.Npc!.ActivityCamera);
        Scene.Analytics.MissionStarted(kPopQuizAnalyticsMissionId, Scene.Profile.Area.SelectedAreaId ?? "");
        MusicController.Instance?.Quiz();
        _isAsking = true;
        var (hasAnswered, hasSavedStreak) = (false, false);
        ItemConfigValue? prize = null;
        // The first callback may come for many answers but acts only once; the second marks the
        // end. A quiz with nothing to ask ends without the first, which leaves hasAnswered false.
        quiz.ActivatePopQuizAsync(Scene.Words.GetPopQuizWords(), () =>
        {
            if (hasAnswered)
                return;
            hasAnswered = true;
            hasSavedStreak = dailyStreak.TrySaveStreak();
            prize = GrantPrize();
        }, () =>
        {
            _isAsking = false;
            MusicController.Instance?.EndQuiz();
        });
        while (_isAsking)
            yield return null;
        // A quiz that had nothing to ask has ended no day.
        if (!hasAnswered)
        {
            Log.Error($"PopQuiz has no words. Should not happen. CurrentState: {day.CurrentState}");
            yield break;
        }
        Scene.Analytics.MissionCompleted(stopwatches.ConsumeAndReturnElapsedSeconds(_timePlayedHandle));
        Scene.Analytics.AttributionCustomEvent("day_completed");
        // Without a prize the celebration is left out, but the day is still ended.
        if (prize is { } won)
            yield return ClaimPrize(won);
        yield return EndDay(hasSavedStreak);
    }

    /// <summary>The first answer earns it, as it saves the streak, so that nobody who leaves early loses it.</summary>
    private ItemConfigValue? GrantPrize()
    {
        Log.Info("Daycycle: PopQuiz daily prize granted!");
        // With 5 rewards, position 2 gives the third one and position 5 gives null. The day is
        // completed in both cases.
        ItemConfigValue? prize = _position < _rewards.Count ? _rewards[_position] : null;
        if (RewardTrack.CurrentDailyPrizeReward != null)
            RewardTrack.ClaimRewardAndProgressTrack();
        Scene.Profile.DayCompleted();
        Scene.Analytics.DailyActivitiesRewardClaimed(prize);
        if (prize == null)
            Log.Error("Daycycle: PopQuiz daily prize was null. \nReward-claim celebration sequence will be skipped after PopQuiz-completion.");
        return prize;
    }

    /// <summary>
    /// Only shows the prize; GrantPrize has already booked it, so leaving during these popups
    /// doesn't take it away.
    /// </summary>
    private IEnumerator ClaimPrize(ItemConfigValue prize)
    {
        if (Alive(day.Npc))
            LookThrough(day.Npc!.DialogueCamera);
        var isOver = false;
        Scene.Screens.PopupTemplate(Config.PopQuizNPCPDialoguePopup, view =>
        {
            Say(view, Config.PopQuizClaimReward, Config.PopQuizClaimRewardAudio);
            view.SetupRewardClaimView(_rewards, _position, Scene.Config, _claimedDates, () =>
            {
                // The dialogue goes before the celebration opens; the other way round, HideLatest
                // would meet the celebration.
                Scene.Screens.HideLatest();
                Scene.Screens.PopupTemplate(Config.ClaimedRewardCelebration, celebration => celebration.StartItemClaimedCelebrationSequence(prize, Scene.Config, () =>
                {
                    Scene.Screens.Hide(celebration);
                    isOver = true;
                }));
            });
        });
        while (!isOver)
            yield return null;
    }

    private IEnumerator EndDay(bool hasSavedStreak)
    {
        var isDebriefed = false;
        var texts = Config.WordStarDebriefingConfig;
        Scene.Popups.OpenAcceptPopup(texts.Message, () => isDebriefed = true, texts.Title, texts.AcceptButtonText, texts.PopupViewTemplate, texts.NoMoreWordStarsEvent);
        while (!isDebriefed)
            yield return null;
        // Either play test setting leads here. The day expires only with the first, while the
        // skipping of days is called for both.
        if (PlayTest is { Enabled: true, PopQuizExpiresDayOnCompletion: true } or { Enabled: true, PopQuizSkipDaysAheadEnabled: true })
        {
            yield return TellThatDayEnds();
            if (PlayTest.PopQuizExpiresDayOnCompletion)
                Scene.Profile.DailyActivities.DebugExpireDay();
            playTests.ExecuteSkipDaysForPopQuizSession();
        }
        // Comes after a possible expiry, so that the state is worked out from the day as it now
        // stands.
        day.RefreshState();
        // The streak was saved at the first answer; its announcement has waited until the prize
        // and the debriefing are over.
        if (hasSavedStreak)
            dailyStreak.ShowStreakSavedAnnouncement();
        if (league.HasActiveLeague)
            league.QueueLeagueAnnouncements();
    }

    private IEnumerator TellThatDayEnds()
    {
        var isAccepted = false;
        var texts = Config.DayEndedPopupConfig;
        Scene.Popups.OpenAcceptPopup(texts.Message, () => isAccepted = true, texts.Title, texts.AcceptButtonText);
        while (!isAccepted)
            yield return null;
    }

    private static void Say(PopQuizNPCView view, string text, AudioEvent? voice)
    {
        view.DescriptionText.Text = text;
        // Silence comes first, or it would cut off the new voice too. Without a voice, the old one
        // still stops.
        VoiceOverAudioController.SilenceEverybody();
        if (voice != null)
            UIAudioManager.Instance?.PlayOneShotEvent(voice, interruptGroup: false);
    }

    /// <summary>
    /// Keeps one camera active for this state: the old one goes off before the new one comes on,
    /// and asking for the same camera again changes nothing. The old one may have been destroyed
    /// together with its character, so it is checked first.
    /// </summary>
    private void LookThrough(VirtualCamera? camera)
    {
        if (_currentVirtualCam == camera)
            return;
        if (Alive(_currentVirtualCam))
            PopQuizNpc.SetCameraActive(_currentVirtualCam!, false);
        if (camera != null)
            PopQuizNpc.SetCameraActive(camera, true);
        _currentVirtualCam = camera;
    }
}
