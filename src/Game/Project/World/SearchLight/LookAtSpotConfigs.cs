namespace Vorn.Project.LookAtSpotLight;

/// <summary>How far and how fast a search light turns. Angles in degrees; with a speed of 0 it never does.</summary>
public sealed class LookAtSpotRotationConstraintsConfig : Asset
{
    /// <summary>Over which an old aim gives way to a new one.</summary>
    [Authored] public float BlendTimeInSeconds = 1;
    [Authored] public float MaxPitchDownDegrees;
    [Authored] public float MaxPitchUpDegrees;

    /// <summary>From end to end; 360 turns all the way round.</summary>
    [Authored] public float MaxYawDegrees;
    [Authored] public float MaxYawRotationSpeedDegreesPerSecond;
    [Authored] public float MaxPitchRotationSpeedDegreesPerSecond;

    /// <summary>What it shines on is lit only when the camera is that near, in metres.</summary>
    [Authored] public float EnableSpotLightBeamHitToCameraDistance = 10;
}

[AuthoredRecord]
public record struct LookAtSpotLightBeamConfig
{
    public float Angle;
    public float Range;
    public Color Color;
}

/// <summary>A sweep: degrees over seconds.</summary>
[AuthoredRecord]
public record struct LookAtSpotAnimationBehaviourConfig
{
    public Curve Yaw;
    public Curve Pitch;
}
