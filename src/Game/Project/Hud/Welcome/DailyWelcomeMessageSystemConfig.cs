namespace Vorn.Project;

/// <summary>What a child that comes back is shown, and what is said with it.</summary>
public sealed class DailyWelcomeMessageSystemConfig : Asset
{
    [Authored] public CameraFocusStepCategory? DailyWelcomeMessageCategory;

    /// <summary>Nobody is greeted before this step of the tutorial is done.</summary>
    [Authored] public FtueId? EnablingFtue;
    [Authored] public string GateTerm = "area";
    [Authored] public string DoorTerm = "level";
    [Authored] public string? AreaCutCameraName;
    [Authored] public CameraFocusStepPriorityId? PopquizPriorityId;
    [Authored] public CameraFocusStepPriorityId? AreaGateUnlockablePriorityId;
    [Authored] public CameraFocusStepPriorityId? AreaDoorUnlockablePriorityId;
    [Authored] public Entity? AreaRelatedPortraitTemplate;

    /// <summary>{0} is the term, {1} the name.</summary>
    [Authored] public string UnlockableFormat = "Look! New available {0}: <b><color=yellow>{1}</color></b>!";
    [Authored] public AudioEvent? UnlockableAreaAudioEvent;
    [Authored] public AudioEvent? UnlockableLevelAudioEvent;
    [Authored] public bool MuteMusic;
}
