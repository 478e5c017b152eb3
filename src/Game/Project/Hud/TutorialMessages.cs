namespace Vorn.Project;

/// <summary>Brings what the tutorial says to the HUD. The child stands still while a message waits for its tap.</summary>
public sealed class TutorialMessages(GameScene scene)
{
    private bool _isControlTaken, _isSoundTaken;

    /// <summary>A message that came while an area was loading keeps the child where it is when play begins.</summary>
    public bool HoldsPawn => _isControlTaken && (scene.Hud.FtueMessage.IsShowing || scene.Hud.FtueMessageFullScreen.IsShowing);

    public void Show(FtueHudMessage message)
    {
        if (message.RequiresTapToContinue)
        {
            _isControlTaken = true;
            scene.PawnInput.InControl = false;
            scene.Pawn.Motor.KillVelocity();
        }
        else
            // This one takes the place of a message whose tap will never come.
            GiveControlBack();
        GiveSoundBack();
        if (message.MuteCharacterSFX)
            MusicController.Instance?.FocusSequence();
        if (message.MuteMusic)
            MusicController.Instance?.FocusSequenceNoMusic();
        _isSoundTaken = message.MuteCharacterSFX || message.MuteMusic;
        scene.Hud.ShowMessage(
            message.Message, message.Image, message.IconOverride, message.RequiresTapToContinue, message.Fullscreen, message.VoiceAudioEvent,
            () =>
            {
                if (message.RequiresTapToContinue)
                {
                    GiveControlBack();
                    GiveSoundBack();
                }
                message.TapToContinueCallback?.Invoke();
            },
            message.TapToContinueDelayOverride ?? -1, message.ReverseAlignment);
    }

    public void Hide()
    {
        GiveControlBack();
        GiveSoundBack();
        scene.Hud.HideMessage();
    }

    private void GiveControlBack()
    {
        if (!_isControlTaken)
            return;
        _isControlTaken = false;
        // Whoever plays again later gets it then.
        scene.PawnInput.InControl = scene.States.Current is PlayingState;
        scene.Pawn.Motor.KillVelocity();
    }

    private void GiveSoundBack()
    {
        if (!_isSoundTaken)
            return;
        _isSoundTaken = false;
        MusicController.Instance?.FocusSequenceEnd();
    }
}
