/*
 * Compares the orientation a screen asks for with the one the device has and, where they differ,
 * applies the new one and shows the turn overlay for its waiting time. The task ends after that
 * wait, so a caller can hold its screen back until then. Any, a free rotation and a matching
 * orientation end it without a wait.
 */
namespace Vorn.Core;

/// <summary>Turns the device the way a screen wants it, and asks the player to turn it too. Desktops need no turning.</summary>
public sealed class OrientationHelper(OrientationViewController orientationViewController, IScreenRotation? rotation = null)
{
    private readonly IScreenRotation _rotation = rotation ?? new DesktopRotation();

    public async Task SetOrientationAsync(ScreenViewOrientation orientation, CancellationToken cancellationToken)
    {
        if (orientation == ScreenViewOrientation.Any)
            return;
        if (orientation is not (ScreenViewOrientation.Portrait or ScreenViewOrientation.Landscape))
            Log.Error("Recieved unknown ScreenViewOrientation - defaulting to Landscape");
        var config = orientation == ScreenViewOrientation.Portrait ? OrientationConfig.GetPortraitConfig() : OrientationConfig.GetLandscapeConfig();
        if (_rotation.IsFree)
        {
            _rotation.Orientation = ScreenOrientation.AutoRotation;
            return;
        }
        if (_rotation.Orientation == config.Orientation)
            return;

        Log.Info($"OrientationHelper determined we need to switch orientation from current: {_rotation.Orientation}, to new: {config.Orientation}");
        _rotation.Apply(config);
        orientationViewController.ShowOrientationView();
        // WaitTime is in seconds: 1.5 becomes 1500 milliseconds.
        await Frames.Delay(TimeSpan.FromMilliseconds((int)(orientationViewController.WaitTime * 1000)), cancellationToken);
        orientationViewController.HideOrientationView();
    }
}
