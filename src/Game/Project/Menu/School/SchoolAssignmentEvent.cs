namespace Vorn.Project;

/// <summary>The child wants to see what its teacher has asked for.</summary>
public readonly record struct SchoolAssignmentEvent : IGameEvent;
