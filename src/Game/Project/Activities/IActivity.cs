namespace Vorn.Project;

/// <summary>Something with an aim that the child does in an area, such as its daily words.</summary>
public interface IActivity
{
    ActivityType ActivityType { get; }

    /// <summary>As it is now; it doesn't follow later progress.</summary>
    ActivityProgressState ProgressState { get; }
}

public sealed class ActivityProgressState
{
    public int TargetValue;
    public int CurrentValue;

    /// <summary>Off while an activity isn't over although its numbers agree.</summary>
    public bool OverrideComplete = true;

    public bool Completed => OverrideComplete && CurrentValue == TargetValue;
}

/// <summary>An activity began or progressed. With none the child has left it.</summary>
public readonly record struct ActivityChanged(IActivity? Activity) : IGameEvent;
