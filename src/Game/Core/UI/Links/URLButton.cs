/*
 * Decides once, on creation, whether its button can be pressed on this device, and adds the click
 * that opens the address if so.
 */
namespace Vorn.Core;

public enum PlatformEnabled { All, Mobile, StandaloneWindows }

/// <summary>Opens one address, on the kinds of device it is meant for.</summary>
public sealed class URLButton : Component
{
    [Authored] public VornButton? Button;
    [Authored] public string URLToOpen = "";
    [Authored] private PlatformEnabled _platformEnabled;

    protected override void OnCreated()
    {
        Button ??= Get<VornButton>();
        if (Button == null)
        {
            Log.Warning("Button not found", this);
            return;
        }
        var device = PlatformDetectionUtilities.GetDeviceOS();
        // Mobile has no arm of its own: it falls to the last one, which accepts Android and iOS.
        Button.Interactable = _platformEnabled switch
        {
            PlatformEnabled.All => true,
            PlatformEnabled.StandaloneWindows => device == DeviceOS.StandaloneWindows,
            _ => device is DeviceOS.Android or DeviceOS.iOS,
        };
        // The address is read at the click, so a later change of the field counts.
        if (Button.Interactable)
            Button.onClick.Add(() => Browser.Open(URLToOpen));
    }
}
