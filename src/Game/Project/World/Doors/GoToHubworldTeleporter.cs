namespace Vorn.Project;

/// <summary>The way out of a district. It calls for attention as long as there is nothing else to do.</summary>
public sealed class GoToHubworldTeleporter : Component
{
    [Authored] private WorldArMarker _arMarker = null!;
    [Authored] private PointOfInterest _pointOfInterest = null!;
    [Authored] private List<Entity> _isTrackedElements = [];
    [Authored] private List<Entity> _notTrackedElements = [];

    private bool _activityActive;

    public void SetTrackedFeedback(bool tracked)
    {
        _activityActive = tracked;
        RefreshTrackedFeedback();
    }

    public void RefreshTrackedFeedback()
    {
        (_pointOfInterest.ForcePing, _pointOfInterest.Tracked) = (!_activityActive, !_activityActive);
        _isTrackedElements.ForEach(element => element.SetActive(!_activityActive));
        _notTrackedElements.ForEach(element => element.SetActive(_activityActive));
    }

    protected override void OnCreated()
    {
        RefreshTrackedFeedback();
        _arMarker.InteractHandler = static () =>
        {
            new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: true, AreaEnteredAction.ExitGate).Raise();
            return true;
        };
    }

    protected override void OnFrame()
    {
        if (GameSceneController.Instance is { ActivitySystem: { } activities } game && (activities.IsAnyActivityActive || IsHubByDay(game)) is var active && active != _activityActive)
            SetTrackedFeedback(active);
    }

    /// <summary>A season's hub has no activity of its own, but a stall and doors to call for the child until its words are done. Without doors nothing there calls.</summary>
    private static bool IsHubByDay(GameSceneController game) =>
        game.AreaLogic?.CurrentArea is { Config.IsHubWorld: true, TimeOfDay: SceneTimeOfDay.Day } hub && hub.Zones.Any(static zone => zone.AreaDoors.Count > 0);
}
