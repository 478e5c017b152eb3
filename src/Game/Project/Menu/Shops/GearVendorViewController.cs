using System.Collections;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A visit to a shop for gear. So far it gives away the first vehicle; its shelves are still empty.</summary>
public sealed class GearVendorViewController(ScreenViewController screens, ProfileController profile, GameConfig gameConfig, PopupViewController popups) : IVendorStateController
{
    private GearVendor? _gearVendor;

    public bool IsVendorDone { get; private set; }
    public VendorExitReaction ExitReaction => VendorExitReaction.None;

    private GearVendorConfig Config => _gearVendor!.Config!;
    private FirstVehicleOfferingsFtueConfig FirstVehicle => gameConfig.Ftue.FirstVehicleOfferingsFtueConfig;
    private bool ShouldOpenBaitShop => Config.FirstVendorFtueIdOrNull is { IsCompleted: false };

    public void SetVendor(GearVendor vendor) => _gearVendor = vendor;

    public void ActivateVendor()
    {
        IsVendorDone = false;
        profile.Vendor.VisitVendor(Config.Id);
        if (!ShouldOpenBaitShop)
        {
            popups.OpenAcceptPopup("The shelves are still being filled. Come back soon!", Leave, Config.VendorName);
            return;
        }
        new FirstVehicleFtueViewController(screens, profile, FirstVehicle.FirstVehicleFtueViewTemplate, gameConfig).OpenFirstVehicleFtueView(() => Routine.Run(LeaveAfterCelebration()));
    }

    private IEnumerator LeaveAfterCelebration()
    {
        while (screens.ActivePopupsCount > 0)
            yield return null;
        Leave();
        // Outside the child learns to ride.
        if (FirstVehicle.VehicleTutorialFtueId is { IsCompleted: false } ride)
            FtueSystem.Instance.SetFtueState(ride, FtueStateType.Initiated, null);
    }

    private void Leave()
    {
        IsVendorDone = true;
        _gearVendor!.SetHighlightFeedback(false);
    }
}
