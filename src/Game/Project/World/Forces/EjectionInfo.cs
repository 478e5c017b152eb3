namespace Vorn.Project;

/// <summary>What a launch pad hands to the pawn's motor. Heights are heights of the world.</summary>
public record struct EjectionInfo
{
    public bool IsSuperEjection;
    public float RegularEjectionTargetY;

    /// <summary>Reached instead when the player jumps at the right moment.</summary>
    public float TimedEjectionTargetY;
    public bool TimedJumpEnabled;
}
