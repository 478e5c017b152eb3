namespace Vorn.Project.Pawn;

/// <summary>Sensitivities and guards of the player's input. Times in seconds.</summary>
public sealed class GameInputConfig : Asset
{
    [Authored] public float MouseCameraPanSensitivity = 0.002f;
    [Authored] public float MouseCameraPanSensitivityEditor = 0.005f;
    [Authored] public float GamepadCameraPanSensitivity = 0.1f;

    /// <summary>Up and down against left and right.</summary>
    [Authored] public float GamepadCameraHeightFactor = 0.4f;
    [Authored] public float InteractTimerDuration = 0.05f;
    [Authored] public float JumpTimerDuration = 0.05f;
    [Authored] public float TopScreenTimerDuration = 1;
    [Authored] public float AcceptHUDTimerDuration = 0.2f;
    [Authored] public float DeclineHUDTimerDuration = 0.2f;

    /// <summary>Until a child counts as away: while things vanish by themselves, and otherwise.</summary>
    [Authored] public float PlayerAfkLowThreshold = 15;
    [Authored] public float PlayerAfkHighThreshold = 30;
}
