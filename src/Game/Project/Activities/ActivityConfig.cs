using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>A game brings no stars.</summary>
public enum ActivityKind { Word, Game }

/// <summary>How an activity is shown, announced and left.</summary>
public sealed class ActivityConfig : Asset
{
    [Authored] public ActivityKind Kind;
    [Authored] public string PrettyName = "";
    [Authored] public CustomAbortQueryView? CustomAbortQueryViewTemplateOrNull;
    [Authored] public AbortViewTexts AbortViewTexts = new();
    [Authored] public AudioEvent? AbortViewAudioEvent;
    [Authored] public AudioEvent? completedActivityAudioEvent;
    [Authored] public Sprite? Icon;
    [Authored] private Sprite? _objectiveIconInProgressOrNull;
    [Authored] public PopupView? Popup;
    [Authored] public Entity? MessagePortraitTemplate;
    [Authored] public List<SpawnRestrictionData> InitialSpawnRestrictions = [];
    [Authored] public bool HudUseGeneric = true;
    [Authored] public bool HudShowSpraycans;

    /// <summary>{0} of {1}.</summary>
    [Authored] public string HudInProgressTextFmt = @"Do {0}\{1} things";
    [Authored] public Entity? MissionFinishedMessageTemplate;

    /// <summary>Shown at every start.</summary>
    [Authored] public FtueInGameSequence ActivityFtue = new();

    public bool HasCustomAbortQueryHandling => CustomAbortQueryViewTemplateOrNull != null;
    public Sprite? ObjectiveIconInProgress => _objectiveIconInProgressOrNull ?? Icon;
}

/// <summary>The camera looks from one thing to the next while somebody tells about them.</summary>
[AuthoredRecord]
public sealed class FtueInGameSequence
{
    public List<FtueInGameSequenceStep> Steps = [];
}

[AuthoredRecord]
public sealed class FtueInGameSequenceStep
{
    public string Message = "";
    public FtueElementId? CameraFocusTargetType;
    public bool CameraCut = true;
    public AudioEvent? VoiceAudio;
}
