namespace Vorn.Project;

/// <summary>Brings the map nearer or takes it back. A target of 0 or less is the map's own.</summary>
public readonly record struct RequestZoomEvent(bool ResetZoom, float ZoomTargetOverride) : IGameEvent;
