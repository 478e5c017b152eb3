namespace Vorn.Project;

/// <summary>The child wants to know about the quiz.</summary>
public readonly record struct StartPopQuizMiniGameEvent : IGameEvent;

/// <summary>The quiz has a place in this area.</summary>
public readonly record struct RegisterPopquizNPC(PopQuizNpc PopQuizNpc) : IGameEvent;

public readonly record struct UnregisterPopquizNPC : IGameEvent;

/// <summary>What the quiz character shows of the day.</summary>
/// <param name="HitProgressBreakpoint">The stars have come far enough to be shown to the child.</param>
/// <param name="DeltaStarsEarned">Since it was told last.</param>
/// <param name="CameraFocusStepCategoryOrNull">While only lessons may take the camera, the stars are one: told afterwards, their number would be wrong.</param>
public readonly record struct PopQuizContextData(
    PopQuizState State, int TodaysStarsRequiredForPopQuiz, int CollectedWordStarsToday, bool HitProgressBreakpoint, int DeltaStarsEarned, int RemainingWordStarsForPopquiz,
    CameraFocusStepCategory? CameraFocusStepCategoryOrNull);
