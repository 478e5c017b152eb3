/*
 * Reads and replaces the reminder stubs in the loaded child's progress document, which must be
 * there before any call.
 */
using Vorn.Project.Storage;
using Stub = Vorn.Project.Storage.MobileNotificationDynamicData.MobileNotificationStub;

namespace Vorn.Project;

/// <summary>Keeps for the reminders what they remember about this child.</summary>
public sealed class MobileNotificationsProfileController(IProfileStorage<ProfileStateDocument> storage)
{
    private List<Stub> Stubs => storage.Value!.MobileNotificationData.NotificationStubs;

    /// <summary>
    /// A new array, so the caller can go through it while stubs are set.
    /// </summary>
    public Stub[] GetMobileNotificationProfileData() => [.. Stubs];

    public void SetMobileNotificationProfileData(IEnumerable<Stub> stubs) =>
        storage.Value!.MobileNotificationData.NotificationStubs = [.. stubs];

    public void SetSingleMobileNotificationProfileData(Stub stub)
    {
        var index = Stubs.FindIndex(known => known.AssetID == stub.AssetID);
        // Takes the known stub out before adding the new one, so an AssetID isn't doubled; the
        // updated stub moves to the end.
        if (index >= 0)
            Stubs.RemoveAt(index);
        Stubs.Add(stub);
    }
}
