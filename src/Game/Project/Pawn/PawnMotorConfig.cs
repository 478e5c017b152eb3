namespace Vorn.Project.Pawn;

public enum PawnMotorMode { Parkour, Vehicle }

/// <summary>Everything that one way of travelling feels like. Lengths in metres, times in seconds, angles in degrees.</summary>
public sealed class PawnMotorConfig : Asset
{
    [Authored] public PawnMotorMode Mode = PawnMotorMode.Vehicle;
    [Authored] public float MaxMoveSpeed = 10;

    /// <summary>At full throttle a faster pawn keeps its speed up to this.</summary>
    [Authored] public float MaxGroundedSpeed = 25;
    [Authored] public float MoveAcceleration = 10;
    [Authored] public float BrakeDeacceleration = 30;

    /// <summary>Factor on the acceleration by the speed already had in the wanted direction, in m/s.</summary>
    [Authored] public Curve AccelerationCurve = Curve.Constant(1);
    [Authored] public bool UseSteeringAcceleration;
    [Authored] public Curve SteeringAccelerationCurve = Curve.Constant(1);
    [Authored] public Curve SteepTurningCurve = Curve.Constant(0);
    [Authored] public float MinSteepTurningAngle = 25;
    [Authored] public float MaxSteepTurningAngle = 65;
    [Authored] public float MoveAccelerationAir = 5;
    [Authored] public float BrakeDeaccelerationAir;
    [Authored] public float Drag;
    [Authored] public float BaseGripFactor = 1;
    [Authored] public bool MaintainMaxSpeedWhenGoingUpSlope;
    [Authored] public float MaxVelocity = 20;

    [Authored] public float DazedDuration = 1;
    [Authored] public Curve DazedProgressCurve = new();

    [Authored] public GroundModifierBehaviours GroundBehaviours = new();
    [Authored] public bool AppliesGroundModifiers = true;
    [Authored] public bool AppliesLastGroundModifiersInAir;
    [Authored] public float GroundTraceDistance = 0.5f;
    [Authored] public float GroundTraceRadius = 0.3f;
    [Authored] public LayerMask GroundLayerMask = LayerMask.All;
    [Authored] public float MaxSnapToGroundSpeed = 12;
    [Authored] public float MaxGroundDistanceBeforePlatformed = 1.1f;
    [Authored] public bool RotateWithPlatformEnabled;
    [Authored] public bool SnapToGround = true;
    [Authored] public float MaxSlopeAngle = 45;

    /// <summary>Speed a vehicle gains by landing on a slope that falls away: on level ground, and on the steepest.</summary>
    [Authored] public Vector2 LandingDisinclinationSpeedBoostRange;

    [Authored] public float TurnSpeed = 180;
    [Authored] public float TurnSpeedInAir = 360;

    /// <summary>Running time in which a lamp post or a neighbour is seen coming.</summary>
    [Authored] public float PostForesight = 0.25f;

    /// <summary>Air between it and the pawn's middle: half a child, and a little more.</summary>
    [Authored] public float PostBerth = 0.36f;

    [Authored] public float JumpHeight = 2;
    [Authored] public bool DoubleJumpEnabled = true;
    [Authored] public bool InheritVelocityFromMovingPlatformDuringJump;

    /// <summary>The first jump is still allowed this long after the ground ended.</summary>
    [Authored] public float CoyoteAirDuration = 0.5f;

    /// <summary>A jump asked for too early waits this long for the ground.</summary>
    [Authored] public float JumpQueueDuration = 1;

    [Authored] public bool GrindEnabled = true;
    [Authored] public bool ZiplineEnabled;
    [Authored] public float GrindMinimumSpeed = 8;
    [Authored] public float GrindInclineThresholdForMinimumSpeed = 0.2f;
    [Authored] public float GrindAttachDuration = 0.5f;
    [Authored] public float MinGrindJumpForwardSpeed = 1;
    [Authored] public float GrindMinimumSpeedToAttach = 2;
    [Authored] public float GrindAttachSpeedBoost = 1;
    [Authored] public float GrindDrag = 1;
    [Authored] public float GrindVelocityIsStationaryThreshold = 0.15f;
    [Authored] public float GrindMaxBoostSpeed = 10;
    [Authored] public float GrindMaxContinueAngle = 70;
    [Authored] public float GrindMaxAttachHeight = 1;
    [Authored] public float GrindMaxTurnAngle = 45;
    [Authored] public float GrindIgnoreJumpInputAfterInitDuration = 0.33f;

    [Authored] public bool GrindStreakEnabled;
    [Authored] public float GrindStreakMinSpeed = 8;
    [Authored] public float GrindStreakMaxSpeed = 20;
    [Authored] public float GrindStreakStartGrindThreshold = 0.5f;

    /// <summary>Rescues a pawn that hangs in the air.</summary>
    [Authored] public bool IsResetOnInfinityFallEnabled = true;
    [Authored] public float UpdateResetPositionDistance = 10;
    [Authored] public float MinimumFallTimeBeforeReset = 1;
    [Authored] public float MaximumVelocityForPositionReset = 0.25f;
    [Authored] public float ResetPositionScreenFadeTime = 0.3f;

    [Authored] public float EjectionCollisionPredictionTimeInSeconds = 0.35f;
    [Authored] public float EjectionGracePeriodInSeconds = 0.2f;

    [Authored] public bool VisualAlignToGround;
    [Authored] public float VisualAlignCheckDistance = 0.6f;
    [Authored] public float VisualAlignSpeedGrounded = 1;
    [Authored] public float VisualAlignSpeedAirborne = 1;

    [Authored] public float WindTurbineJumpSpamDelay = 1;
}
