/*
 * Pretends to run on a given device, wakes an entity with a label setter and an enabler, and
 * checks the text and whether the entity stays active.
 */
namespace Vorn.Core.Tests;

public sealed class PlatformPartsTests : GameTest
{
    [Theory]
    [InlineData(DeviceOS.Android, "Tap", true)]
    [InlineData(DeviceOS.Chromebook, "Press a key", false)]
    [InlineData(DeviceOS.iOS, "as written", true)]
    public void EachKindOfDeviceHasItsOwnWordsAndThings(DeviceOS device, string text, bool isThere)
    {
        PlatformDetectionUtilities.Pretend(device);
        try
        {
            var thing = new Entity("thing");
            // Both components must have their fields before they wake, as they act on waking.
            thing.SetActive(false);
            var label = new Entity("label").Add<Label>();
            label.Text = "as written";
            // Android stands in both entries and the first wins; iOS stands in neither, so its
            // text stays.
            thing.Add<PlatformLabelSetter>().Author(("Label", label), ("_deviceOSToLabelTextDatas", new List<PlatformLabelSetter.DeviceOSToLabelTextData>
            {
                new() { LabelText = "Tap", DeviceOS = [DeviceOS.Android] },
                new() { LabelText = "Press a key", DeviceOS = [DeviceOS.Android, DeviceOS.Chromebook] },
            }));
            thing.Add<PlatformObjectEnabler>().Author(("_platformsObjectIsEnabledOn", new List<DeviceOS> { DeviceOS.Android, DeviceOS.iOS }));
            thing.SetActive(true);
            Assert.Equal((text, isThere), (label.Text, thing.Active));
        }
        finally
        {
            // The pretence is static and must end even when the check fails.
            PlatformDetectionUtilities.Pretend(null);
        }
    }
}
