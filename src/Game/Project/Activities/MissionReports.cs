/*
 * Turns the start, finish and abort of an activity into analytics calls, game progress events and
 * quest progress. Started must come first: it clears the streak flag and starts the one stopwatch
 * that Finished or Aborted then consumes. Between the two calls a lost word streak only sets the
 * flag, which Finished reads.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>What analytics, the parents' report and the league's quests hear of an activity, which all of them call a mission.</summary>
public sealed class MissionReports
{
    private readonly ProjectAnalytics _analytics;
    private readonly LeagueProfileModel _league;
    private readonly TimePlayedStopwatchTracker _stopwatches;
    private readonly TimePlayedStopwatchTracker.Handle _timePlayedHandle = new();
    private bool _wordStreakLostDuringMission;

    public MissionReports(ProjectAnalytics analytics, LeagueProfileModel league, WordStreakController wordStreak, TimePlayedStopwatchTracker stopwatches)
    {
        (_analytics, _league, _stopwatches) = (analytics, league, stopwatches);
        wordStreak.OnWordStreakLost += () => _wordStreakLostDuringMission = true;
    }

    public void Started(ActivityType type, string areaId)
    {
        _wordStreakLostDuringMission = false;
        _stopwatches.StartTimer(_timePlayedHandle);
        _analytics.MissionStarted(type.ToString(), areaId);
        new GameProgressEvent(new MissionStartedEvent { Id = type.ToString() }).Raise();
        QuestProgressEvent.CompleteQuest(QuestType.StartAMission).Raise();
    }

    public void Finished(ActivityType type)
    {
        // Kept in a local because the reading consumes the stopwatch, while both analytics and the
        // timed quest need the value.
        var seconds = _stopwatches.ConsumeAndReturnElapsedSeconds(_timePlayedHandle);
        _analytics.MissionCompleted(seconds);
        QuestProgressEvent.CompleteQuest(QuestType.CompleteAMission).Raise();
        QuestProgressEvent.AddProgress(QuestType.CompleteTwoMissions, 1).Raise();
        if (!_wordStreakLostDuringMission)
            QuestProgressEvent.CompleteQuest(QuestType.CompleteAMissionWithoutLosingWordStreak).Raise();
        // The quest states its limit in minutes: a requirement of 5 allows 300 seconds, and
        // exactly 300 still counts. Without that quest the pattern fails on null and nothing is
        // raised.
        if (_league.GetQuestProgressOfQuestTypeOrNull(QuestType.CompleteATimedMission) is { } timed && seconds <= timed.TotalProgressRequired * 60)
            QuestProgressEvent.CompleteQuest(QuestType.CompleteATimedMission).Raise();
        new GameProgressEvent(new MissionFinishedEvent { Id = type.ToString() }).Raise();
    }

    /// <summary>
    /// An aborted run consumes the stopwatch as a finished one does, but moves no quest.
    /// </summary>
    public void Aborted(ActivityType type)
    {
        _analytics.MissionFailed(_stopwatches.ConsumeAndReturnElapsedSeconds(_timePlayedHandle));
        new GameProgressEvent(new MissionAbortedEvent { Id = type.ToString() }).Raise();
    }
}
