namespace Vorn.Project.Pawn;

/// <summary>How the stick is read, and when the camera goes back behind the pawn. Times in seconds.</summary>
public sealed class PawnInputControllerConfig : Asset
{
    [Authored] public bool RecenterCameraWhenMoving = true;
    [Authored] public bool RecenterCameraWhenNotMoving = true;
    [Authored] public bool RecenterCameraOnGrinds = true;
    [Authored] public float RecenterDurationOnGrinds = 0.2f;
    [Authored] public float RecenterDuration = 0.7f;
    [Authored] public float RecenterDurationWhileNotMoving = 0.4f;
    [Authored] public float RecenterLerpFactor = 1;

    /// <summary>
    /// From -1, walking towards the camera, to 1, walking away from it. The camera only goes back where this is above 0:
    /// walking sideways turns it, walking straight does not.
    /// </summary>
    [Authored] public Curve RecenterTurningInfluenceCurve = Curve.Linear((-0.95f, 0), (0, 1), (0.95f, 0));
    [Authored] public bool RecenterByJoystickStrength;
    [Authored] public float RecenterCooldownAfterLookInput = 1;
    [Authored] public Curve JoystickStrenghRecenterFactorCurve = new();
    [Authored] public float RecenterDurationAtMinimumJoystickInput = 100;
    [Authored] public float JoystickDeadZonePct = 0.1f;
    [Authored] public float JoystickMaxZonePct = 0.9f;

    public string GetPrettyName() =>
        Name.StartsWith(nameof(PawnInputControllerConfig), StringComparison.Ordinal) && Name.Length > nameof(PawnInputControllerConfig).Length
            ? Name[(nameof(PawnInputControllerConfig).Length + 1)..] : Name;
}
