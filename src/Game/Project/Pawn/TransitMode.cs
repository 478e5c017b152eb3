namespace Vorn.Project;

/// <summary>On foot, or on the equipped vehicle.</summary>
public enum TransitMode { Parkour, Vehicle }
