namespace Vorn.Project;

/// <summary>The question whether to go back to the hub; {0} is the hub's name.</summary>
public sealed class HubWorldConfig : Asset
{
    [Authored] public string ReturnToHubTitle = "Return to Hub?";
    [Authored] public string ReturnToHubMessage = "Would you like to return to Hub?";
    [Authored] public string ReturnToHubAcceptButtonText = "Yes, take me to Hub";
    [Authored] public string ReturnToHubDeclineButtonText = "No, stay here";
    [Authored] public PopupView? ReturnToHubPopupTemplate;
    [Authored] public AudioEvent? ReturnToHubAudioEvent;
}

/// <summary>The texts of a new play day.</summary>
public sealed class DailyActivitiesConfig : Asset
{
    [Authored] public string NewDayPopupTitle = "NEW DAY";
    [Authored] public string NewDayPopupMesssage = "A new day has started!<br>New Daily Activities are ready.";
    [Authored] public string NewDayPopupAcceptButtonText = "CONTINUE";
    [Authored] public PopupView? NewDayPopupTemplate;
    [Authored] public AudioEvent? NewDayPopupAudioEvent;
    [Authored] public string WordCompletedFormat = "{0} more to go";
}

/// <summary>When the child counts as away.</summary>
public sealed class IdleTrackerConfig : Asset
{
    [Authored] public float MousePositionDeltaThresholdForIdle = 0.1f;
    [Authored] public float UserIsIdleAfterDurationThreshold = 60;
    [Authored] public bool DoIncludeIdleTimeDuringLoadingView;
}

public sealed class LowPerformanceSessionControllerConfig : Asset
{
    [Authored] public bool ApplyLowPerformanceSettingsInEditor;

    /// <summary>No decision before so many frames of one area.</summary>
    [Authored] public int MinimumFrameBucketCountBeforeApply = 800;

    /// <summary>Share of very slow frames above which the device counts as slow.</summary>
    [Authored] public float BadFramesRatioRequiredToApply = 0.333f;
}

public sealed class AttributionConfig : Asset
{
    [Authored] public string AttributionDevKey = "";
    [Authored] public string IosAppId = "";
}
