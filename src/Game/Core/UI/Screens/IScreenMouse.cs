namespace Vorn.Core;

/// <summary>Who captures and releases the desktop's mouse for the screens: the game's input, once there is a game.</summary>
public interface IScreenMouse
{
    void CaptureMouseAndUpdateHudElements();
    void ReleaseMouseAndStopCameraPan();
}
