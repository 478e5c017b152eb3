/*
 * Holds the authored priorities, caps and texts by which CameraFocusSystem chooses and words its
 * looks. The system asks for category priorities to find the winner, for the winner's settings to
 * cap its steps and clear the others, and for step priorities to sort the requests. Lookups
 * compare ids in plain lists and take the first match. FindFault reports a list whose priorities
 * rise on the way down.
 */
namespace Vorn.Project;

/// <summary>Which looks come first, how many of them at a time, and what is said with those of the hub.</summary>
public sealed class CameraFocusSystemConfig : Asset, ICheckedRecord
{
    [Authored] public HubworldFocusStepConfig HubworldFocusStepConfig = new();

    /// <summary>Seconds, for a sequence that begins with a flight.</summary>
    [Authored] public float CameraSequenceTapToContinueDelay = 1;

    /// <summary>Until this step of the tutorial is done nothing takes the camera.</summary>
    [Authored] public FtueId? EnablingFtue;

    /// <summary>Within it only lessons may.</summary>
    [Authored] public FtueInterval OptionalBlockingFtuePair;
    /// <summary>
    /// Stands in for requests that name no category. It needs a mapping of its own, or it ranks as
    /// -1.
    /// </summary>
    [Authored] public CameraFocusStepCategory DefaultCategory = null!;
    [Authored] public CameraFocusStepCategory? FtueCategory;
    [Authored] public List<StepCategorySetting> StepCategoryMappings = [];
    /// <summary>
    /// Goes to requests without a priority id, and to ids that have no setting.
    /// </summary>
    [Authored] public int DefaultStepPriority;
    [Authored] public List<FocusStepSetting> FocusStepPriotySettings = [];

    [AuthoredRecord]
    public sealed class StepCategorySetting
    {
        public CameraFocusStepCategory? Category;

        /// <summary>The highest plays.</summary>
        public int CategoryPriority;
        public CategorySettingsData CategorySettingsData;
    }

    /// <summary>
    /// A struct, so an unmapped category gets plain defaults: nothing else cleared and no cap.
    /// </summary>
    [AuthoredRecord]
    public struct CategorySettingsData
    {
        /// <summary>Whatever else waited is dropped.</summary>
        public bool ClearsOtherCategories;
        public bool HasMaxSteps;
        public int MaxStepsForCategory;
    }

    [AuthoredRecord]
    public sealed class FocusStepSetting
    {
        public CameraFocusStepPriorityId? FocusStepId;
        public int IdPriority;
    }

    public int GetPriorityForStepCategory(CameraFocusStepCategory category)
    {
        if (StepCategoryMappings.Find(mapping => mapping.Category == category) is { } found)
            return found.CategoryPriority;
        Log.Error($"No mapping found for {category.Id}!");
        // Below any mapping of 0 or more, so an unmapped category plays after those.
        return -1;
    }

    public bool TryGetCategorySettingsData(CameraFocusStepCategory category, out CategorySettingsData settings)
    {
        var found = StepCategoryMappings.Find(mapping => mapping.Category == category);
        // The system reads ClearsOtherCategories without looking at the result, so the settings
        // must be usable when nothing is found.
        settings = found?.CategorySettingsData ?? default;
        return found != null;
    }

    public int GetStepPriority(CameraFocusStepPriorityId? priority)
    {
        // No id is a normal case and isn't logged; an id without a setting is logged as an error
        // but gets the same priority.
        if (priority == null)
            return DefaultStepPriority;
        if (FocusStepPriotySettings.Find(setting => setting.FocusStepId == priority) is { } found)
            return found.IdPriority;
        Log.Error($"No mapping found for {priority.Id} returning default priority");
        return DefaultStepPriority;
    }

    /// <summary>Both lists are read from the top: what comes first plays first.</summary>
    public string? FindFault() =>
        FindMisplaced(StepCategoryMappings, static mapping => (mapping.Category?.Name, mapping.CategoryPriority))
        ?? FindMisplaced(FocusStepPriotySettings, static setting => (setting.FocusStepId?.Name, setting.IdPriority));

    private static string? FindMisplaced<T>(List<T> list, Func<T, (string? Name, int Priority)> read)
    {
        // Comparing neighbours is enough to find a rise, and equal priorities pass. For 30, 10, 20
        // it stops at the third entry and says that it belongs above the second. The var patterns
        // always match and only name the two values.
        for (var i = 1; i < list.Count; i++)
            if (read(list[i - 1]) is var above && read(list[i]) is var here && here.Priority > above.Priority)
                return $"{here.Name} ({here.Priority}) belongs above {above.Name} ({above.Priority}), the highest priority first.";
        return null;
    }
}

/// <summary>What the child is told when something of the hub can be opened. {0} is its name.</summary>
public sealed class HubworldFocusStepConfig : Asset
{
    [Authored] public string UnlockCamName = "CutCamera";
    [Authored] public string UnlockCutCamName = "CutCamera";
    [Authored] public Entity? PortraitTemplate;
    [Authored] public string DoorUnlockableMessageFormat = "Door to {0} can be opened !";
    [Authored] public string DoorBehindGateUnlockableMessageFormat = "Door behind {0} can be opened !";
    [Authored] public string GateUnlockableMessageFormat = "Gate to {0} can be opened !";
    [Authored] public string UnlockSequenceFinishedMessage = "Go ahead and unlock the new areas !";
    [Authored] public string VendorUnlockMessageFormat = "The {0} vendor has just unlocked!";
    [Authored] public AudioEvent? DoorBehindGateUnlockableAudio;
    [Authored] public AudioEvent? DoorBehindGateUnlockableVoiceAudio;
    [Authored] public AudioEvent? DoorUnlockableAudio;
    [Authored] public AudioEvent? DoorUnlockableVoiceAudio;
    [Authored] public AudioEvent? GateUnlockableAudio;
    [Authored] public AudioEvent? GateUnlockableVoiceAudio;
    [Authored] public AudioEvent? VendorUnlockAudio;
    [Authored] public AudioEvent? VendorUnlockVoiceAudio;
    /// <summary>
    /// Replaces the step's own value for the looks of the hub. The runner prepares all steps before
    /// the first look, so one such look asks for no music from the start of the sequence.
    /// </summary>
    [Authored] public bool MuteMusic = true;
}
