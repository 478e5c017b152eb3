namespace Vorn.Core;

/// <summary>An object that only some kinds of device have.</summary>
public sealed class PlatformObjectEnabler : Component
{
    [Authored] private List<DeviceOS> _platformsObjectIsEnabledOn = [];

    protected override void OnCreated() => Entity.SetActive(_platformsObjectIsEnabledOn.Contains(PlatformDetectionUtilities.GetDeviceOS()));
}

/// <summary>A text that says something else on some kinds of device. The first that fits is taken.</summary>
public sealed class PlatformLabelSetter : Component
{
    [Authored] private List<DeviceOSToLabelTextData> _deviceOSToLabelTextDatas = [];
    [Authored] public Label Label = null!;

    [AuthoredRecord]
    public sealed class DeviceOSToLabelTextData
    {
        public string LabelText = "";
        public List<DeviceOS> DeviceOS = [];
    }

    protected override void OnCreated()
    {
        var device = PlatformDetectionUtilities.GetDeviceOS();
        if (_deviceOSToLabelTextDatas.Find(data => data.DeviceOS.Contains(device)) is { } found)
            Label.Text = found.LabelText;
        else
            Log.Warning($"Didnt find any label text for deviceOS {device} will not change", this);
    }
}
