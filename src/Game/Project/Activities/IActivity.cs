namespace Vorn.Project;

/// <summary>The one thing that an area asks the child to do on a visit: its daily words, a race, the sentence game.</summary>
public interface IActivity
{
    ActivityConfig Config { get; }
    ActivityType ActivityType { get; }

    /// <summary>As it is now; it doesn't follow later progress.</summary>
    ActivityProgressState ProgressState { get; }

    /// <summary>Raised once, by the activity itself, when the child has done all of it.</summary>
    event Action<ActivityData>? OnActivityFinished;

    void StartActivity(Area area);

    /// <summary>Ends without having been done, and gives back what it holds.</summary>
    void Abort();

    /// <summary>Asks in its own words whether to go home; only for activities whose configuration names a view for that.</summary>
    void CustomAbortQuery(AreaEnteredAction areaEnteredAction);

    /// <summary>Once a frame of play.</summary>
    void FrameUpdate();

    /// <summary>What bursts out when all is done.</summary>
    void SpawnActivityRewards();

    /// <param name="completeWords">The child gets the stars for what was left.</param>
    void DebugFinishActivity(bool completeWords);
}

public sealed class ActivityProgressState
{
    public int TargetValue;
    public int CurrentValue;

    /// <summary>Off while an activity isn't over although its numbers agree.</summary>
    public bool OverrideComplete = true;

    public bool Completed => OverrideComplete && CurrentValue == TargetValue;
}

/// <summary>An activity that ended, or none.</summary>
public readonly record struct ActivityData(IActivity? Activity)
{
    public bool ContainsAnyActivity => Activity != null;
    public bool DoesActivityAwardStarProgress => Activity != null && Activity.Config.Kind != ActivityKind.Game;
}

/// <summary>An activity began or progressed. With none the child has left it.</summary>
public readonly record struct ActivityChanged(IActivity? Activity) : IGameEvent;

/// <summary>The child wants to know what there is to do.</summary>
public readonly record struct ActivityShowCurrentNotification : IGameEvent;
