/*
 * Follows one practice at a time from its start to a successful answer, and queues a record of
 * each answer, right or wrong, for the backend. Loading a profile opens the queue, and unloading
 * waits for pending answers before closing it. StartWordActivity has to come before the answers of
 * a practice, because the word, start time, source and mistake count it stores go into the
 * analytics and records made from them.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

/// <summary>Times each practice of the loaded child and hands every answer to the backend, from which it learns what comes next.</summary>
public sealed class WordEventsProfileModel(IWallClock clock, AppBackend appBackend, ProjectAnalytics analytics, TimePlayedStopwatchTracker stopwatchTracker)
{
    private readonly TimePlayedStopwatchTracker.Handle _timePlayedHandle = new();
    private readonly ProfileEventQueue _answers = new(
        "answers", (guid, batch, token) => appBackend.SendUserActivity(guid, batch, RequestBehaviourVorn.GetNoErrorHandlingNoUI(), token));

    private DateTime _activityStartTime;
    /// <summary>
    /// Stays set after a success, until the next practice replaces it.
    /// </summary>
    private string? _targetWordId;
    private int _mistakes;
    private PnsSource? _source;

    public void OnLoadingProfile(string profileGuid) => _answers.Open(profileGuid);

    public void StartWordActivity(WordActivityInteractionStartedEvent started)
    {
        stopwatchTracker.StartTimer(_timePlayedHandle);
        _activityStartTime = clock.NowUtc;
        (_targetWordId, _source, _mistakes) = (started.TargetWordId, started.PnsSource, 0);
        analytics.PnsStarted(started.TargetWordId, started.Activity, started.PnsSource);
    }

    public void RegisterWordInteraction(WordActivityInteractionEvent answer)
    {
        var now = clock.NowUtc;
        // A practice can take several answers. Success alone ends the timing and reports
        // completion, with the wrong answers counted since the start; two wrong and one right give
        // one report with 2 mistakes, but three queued records.
        if (answer.Success)
        {
            var seconds = stopwatchTracker.ConsumeAndReturnElapsedSeconds(_timePlayedHandle);
            analytics.PnsCompleted(_targetWordId, answer.Activity, _mistakes, seconds, answer.SentenceId, answer.IncorrectIds, _source);
        }
        else
            _mistakes++;

        // The start time is that of the practice, not of this answer, so repeated attempts share
        // it and differ in their end time and event id.
        var record = new WordInteractionEvent
        {
            Activity = answer.Activity.ToString(),
            TargetId = _targetWordId,
            SelectedId = answer.SelectedId,
            CorrectId = answer.CorrectId,
            Success = answer.Success,
            StartDt = _activityStartTime,
            EndDt = now,
            EventId = Guid.NewGuid().ToString(),
            IncorrectIds = answer.IncorrectIds,
            SentenceId = answer.SentenceId,
        };
        _answers.Push(Json.Write(record, omitNulls: true));
    }

    /// <summary>Before new words are fetched, so that the backend chooses them by every answer. An outage ends the wait.</summary>
    public Task WaitForPendingEventsAsync(CancellationToken token) => _answers.WaitForEffectAsync(token);

    public Task WaitForDeliveryAsync(CancellationToken token) => _answers.WaitForDeliveryAsync(token);

    public async Task OnUnloadingProfileAsync(CancellationToken token)
    {
        // Closing comes second, so that the answers still pending get their chance under the
        // profile they belong to.
        await WaitForPendingEventsAsync(token);
        _answers.Close();
    }

    /// <summary>
    /// Closes at once, without the wait that unloading makes.
    /// </summary>
    public void OnUnauthorized() => _answers.Close();
}
