namespace Vorn.Project;

/// <summary>What kind of thing the camera is asked to show: unlocks, welcomes, lessons. One kind plays at a time.</summary>
public sealed class CameraFocusStepCategory : IdAsset<CameraFocusStepCategory>;

/// <summary>What comes first within a category.</summary>
public sealed class CameraFocusStepPriorityId : IdAsset<CameraFocusStepPriorityId>;

public enum HubworldFocusType { None, Door, Vendor, Gate }

/// <summary>One look that somebody asks for.</summary>
/// <param name="FtueId">Completed when the child has seen it.</param>
public readonly record struct SimpleFocusStepData(
    CameraFocusSequenceRunner.SequenceStep? SequenceStep, FtueId? FtueId = null, bool MuteMusic = false,
    CameraFocusStepPriorityId? PriorityId = null, CameraFocusStepCategory? CategoryOrNull = null);

/// <summary>Something of the hub that can be opened now; the camera focus system finds the words for it.</summary>
/// <param name="IsUnlocked">For a gate: it stands open already, and what lies behind it can be opened.</param>
public readonly record struct HubworldFocusStepData(
    SimpleFocusStepData SimpleFocusStepData, HubworldFocusType HubworldFocusType, bool IsUnlocked, string Name, string? OptionalOverrideCameraName = null);

/// <param name="IsContextualStep">Comes on top of the most steps that its category plays.</param>
public readonly record struct RegisterSimpleCameraSequenceStep(SimpleFocusStepData Data, bool IsContextualStep = false) : IGameEvent;

public readonly record struct RegisterMultipleSimpleCameraSequenceSteps(IEnumerable<SimpleFocusStepData> Datas) : IGameEvent;

public readonly record struct RegisterAreaCameraSequenceStep(HubworldFocusStepData Data) : IGameEvent;
