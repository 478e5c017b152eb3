using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>A milestone of play for the parents' progress report.</summary>
public readonly record struct GameProgressEvent(NuviraGameEventBase GameEvent) : IGameEvent;
