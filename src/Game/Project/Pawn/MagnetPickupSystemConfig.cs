namespace Vorn.Project;

/// <summary>How collected things fly to the pawn. Seconds, metres, metres a second.</summary>
public sealed class MagnetPickupSystemConfig : Asset
{
    [Authored] public float Duration = 0.3f;
    [Authored] public float ExtraDurationPerPickupInFlight = 0.02f;
    [Authored] public float DistanceThresholdForLongDistanceDuration = 10;
    [Authored] public float LongDistanceDuration = 0.3f;

    /// <summary>A faster pawn is followed faster.</summary>
    [Authored] public float PawnVelocityPickupSpeedupThreshold = 5;
    [Authored] public float PawnVelocityThresholdFractionMultiplierForPickupSpeedup = 1.2f;
    [Authored] public float BaseSpeedupWhenAboveThreshold = 0.2f;

    /// <summary>From the share of the time to the share of the way. It draws back a little before it comes.</summary>
    [Authored] public Curve SpeedOfMovement = Curve.Linear((0, 0), (0.2f, -0.08f), (1, 1));

    /// <summary>These two by the share of the way.</summary>
    [Authored] public Curve HeightRelativeToPawnInFlight = Curve.Linear((0, 0), (1, 1));
    [Authored] public Curve HeightOffsetCurve = Curve.Linear((0, 0), (0.4f, 0.5f), (1, 0));
    [Authored] public Curve PickupScaleCurve = Curve.Linear((0, 1), (0.3f, 1.15f), (1, 0.3f));
}
