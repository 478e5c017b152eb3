/*
 * Listens for activity changes while it is enabled, and switches all its objects on or off
 * together with each one.
 */
namespace Vorn.Project;

/// <summary>Shows things only while an activity of certain types is under way.</summary>
public sealed class ToggleOnActivityChange : Component
{
    [Authored] private List<ActivityType> _activityTypes = [];
    [Authored] private List<Entity> _toggledObjects = [];

    protected override void OnEnabled() => GameEventChannel<ActivityChanged>.Instance.AddListener(OnActivityChanged);

    protected override void OnDisabled() => GameEventChannel<ActivityChanged>.Instance.RemoveListener(OnActivityChanged);

    private void OnActivityChanged(ActivityChanged change)
    {
        // On only for an activity that is not completed and whose type is listed; none at all, a
        // completed one or another type switches off.
        var isOn = change.Activity is { ProgressState.Completed: false } activity && _activityTypes.Contains(activity.ActivityType);
        _toggledObjects.ForEach(thing => thing.SetActive(isOn));
    }
}
