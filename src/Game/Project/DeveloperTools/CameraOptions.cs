/*
 * Exposes the camera's settings as console options. The properties hold no values of their own:
 * they read from and write to the pawn input's config or its camera, so a change acts on the very
 * objects the game uses.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>How the camera follows the child. What is set here holds until the game ends.</summary>
public sealed class CameraOptions(PawnInputController input) : IDebugCategory
{
    public string CategoryName => "Camera";

    /// <summary>
    /// Fetched anew on each access, so the options follow the input if its config is replaced.
    /// </summary>
    private PawnInputControllerConfig Config => input.Config;

    public bool Recenter_When_Moving { get => Config.RecenterCameraWhenMoving; set => Config.RecenterCameraWhenMoving = value; }
    public bool Recenter_When_Not_Moving { get => Config.RecenterCameraWhenNotMoving; set => Config.RecenterCameraWhenNotMoving = value; }
    public bool Recenter_By_Joystick_Strength { get => Config.RecenterByJoystickStrength; set => Config.RecenterByJoystickStrength = value; }

    [Option(Least = 0.01, Most = 3, Step = 0.1)] public float Recenter_Duration { get => Config.RecenterDuration; set => Config.RecenterDuration = value; }

    [Option(Least = 0.01, Most = 3, Step = 0.1)]
    public float Recenter_Duration_While_Not_Moving { get => Config.RecenterDurationWhileNotMoving; set => Config.RecenterDurationWhileNotMoving = value; }

    [Option(Least = 0.01, Most = 3)]
    public float Recenter_To_Target_Heading_Duration_On_Grinds { get => Config.RecenterDurationOnGrinds; set => Config.RecenterDurationOnGrinds = value; }

    /// <summary>
    /// Belongs to the camera and not to the config, so it can be read or set only while the input
    /// has a free-look camera.
    /// </summary>
    [Option(Least = 40, Most = 100)] public float FieldOfView { get => input.FreeLookCamera!.FieldOfView; set => input.FreeLookCamera!.FieldOfView = value; }

    public void Test_Sequence()
    {
        DeveloperConsole.Current.HidePanel();
        // Needs a sequence runner in the scene and takes the first one found.
        FindFirst<CameraFocusSequenceRunner>()!.TestSequence();
    }
}
