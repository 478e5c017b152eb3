namespace Vorn.Project;

/// <summary>A request for the tutorial's speech bubble.</summary>
public record struct FtueHudMessage
{
    public string Message;
    public Entity? Image;
    public Entity? IconOverride;
    public bool RequiresTapToContinue;
    public bool Fullscreen;
    public bool ReverseAlignment;
    public AudioEvent? VoiceAudioEvent;
    public bool MuteMusic;
    public bool MuteCharacterSFX;
    public Action? TapToContinueCallback;

    /// <summary>None leaves it to the bubble.</summary>
    public float? TapToContinueDelayOverride;
    public bool ShouldClearCompleteWordActivityOverlay;
}
