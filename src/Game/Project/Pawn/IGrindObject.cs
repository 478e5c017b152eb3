namespace Vorn.Project.Pawn;

/// <summary>A rail to stand on or a line to hang from.</summary>
public interface IGrindObject
{
    bool IsZipline { get; }

    /// <summary>The composite rail that a piece belongs to.</summary>
    IGrindObject? Parent { get; set; }

    GrindResult GetGrindResult(Vector3 currentPosition, Vector3 direction);

    // Written by the piece that was touched, read once when the pawn attaches.
    bool ApplySpeedMultiplier { get; set; }
    float SpeedMultiplier { get; set; }
    bool IsMotorised { get; set; }
    float MotorSpeed { get; set; }
}

/// <param name="GrindDirection">Along the rail, the way that agrees with the travel.</param>
/// <param name="Outside">Too far away to be on the rail.</param>
public readonly record struct GrindResult(Vector3 ClosestPoint, Vector3 GrindDirection, bool Outside);
