/*
 * Plays an activity for tests: it writes the calls it gets into Calls in their order, while the
 * test sets the progress and decides when the activity ends.
 */
namespace Vorn.Project.Tests;

/// <summary>Does nothing by itself; the test says how far it is.</summary>
public sealed class FakeActivity(ActivityType type) : IActivity
{
    public event Action<ActivityData>? OnActivityFinished;

    public ActivityConfig Config { get; } = new();
    public ActivityType ActivityType => type;
    public ActivityProgressState ProgressState { get; } = new() { TargetValue = 5 };
    public List<string> Calls { get; } = [];

    public void StartActivity(Area area) => Calls.Add("start");
    public void Abort() => Calls.Add("abort");
    public void CustomAbortQuery(AreaEnteredAction areaEnteredAction) => Calls.Add("ask");
    public void FrameUpdate() { }
    public void SpawnActivityRewards() => Calls.Add("rewards");
    /// <summary>
    /// Ends at once whatever completeWords says, and does nothing while nobody listens to the
    /// event.
    /// </summary>
    public void DebugFinishActivity(bool completeWords) => OnActivityFinished?.Invoke(new(this));
}
