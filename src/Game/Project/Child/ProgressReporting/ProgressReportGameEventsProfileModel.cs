/*
 * Wraps each milestone with an id and a time and queues it for the backend, which gets them in
 * batches under the child's guid. OnLoadingProfile must open the queue before LogEvent is of use,
 * and unloading waits for delivery before it closes.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Hands the milestones of the loaded child to the backend, for the parents' progress report.</summary>
public sealed class ProgressReportGameEventsProfileModel(AppBackend appBackend, IWallClock clock)
{
    private readonly ProfileEventQueue _milestones = new(
        "milestones", (guid, batch, token) => appBackend.PostNuviraGameEvent(guid, batch, RequestBehaviourVorn.GetNoErrorHandlingNoUI(), token));

    /// <summary>Another device has the child now; this one still shows it for a moment.</summary>
    private bool _hasLetGo;

    public void OnLoadingProfile(string profileGuid)
    {
        _hasLetGo = false;
        _milestones.Open(profileGuid);
    }

    public void LogEvent(GameProgressEvent progress)
    {
        var milestone = progress.GameEvent;
        // Must be asked before IsOpen: OnUnauthorized closes the queue too, and late milestones
        // would otherwise be logged as errors.
        if (_hasLetGo)
            return;
        if (!_milestones.IsOpen)
        {
            Log.Error($"ProgressReportGameEventsProfileModel: UserGuid is null. Profile was unloaded while a GameProgressEvent was fired.  Event: {milestone.EventName}.");
            return;
        }
        // The time is taken now and not at delivery, so a batch that goes out late still tells
        // when things happened.
        _milestones.Push(Json.Write(new NuviraGameEventContainer
        {
            EventId = Guid.NewGuid().ToString(),
            EventDt = clock.NowUtc,
            Type = milestone.EventName,
            Data = milestone,
        }));
    }

    public async Task OnUnloadingProfileAsync(CancellationToken token)
    {
        await _milestones.WaitForDeliveryAsync(token);
        _milestones.Close();
    }

    public void OnUnauthorized()
    {
        _hasLetGo = true;
        _milestones.Close();
    }
}
