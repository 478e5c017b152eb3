/*
 * Runs a visit to either shop as one game state. The enter event sets the vendor and chooses the
 * controller, Enter opens its screen, Execute waits until that screen is done, and Exit brings
 * back the world. EnterWithEvent has to come before Enter, which activates whichever controller
 * was prepared last.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>The child is in a shop.</summary>
public sealed class VendorGameState(GameScene scene, FoodVendorViewController foodVendor, GearVendorViewController gearVendor)
    : IGameControllerState, IGameControllerStateEnterEvent<OpenFoodVendorEvent>, IGameControllerStateEnterEvent<OpenGearVendorEvent>
{
    private IVendorStateController _vendor = gearVendor;
    private Scene? _areaScene;

    public void EnterWithEvent(OpenFoodVendorEvent value)
    {
        foodVendor.SetVendor(value.Vendor);
        Prepare(foodVendor);
    }

    public void EnterWithEvent(OpenGearVendorEvent value)
    {
        gearVendor.SetVendor(value.Vendor);
        Prepare(gearVendor);
    }

    public void Prepare(IVendorStateController vendor) => _vendor = vendor;

    public void Enter(IGameControllerState? previous)
    {
        MusicController.Instance?.InMenu();
        scene.Analytics.AreaSummaryTracker.NumShopsVisited++;
        scene.Screens.NavigateToNone();
        WorldArMarkerManager.HideAllMarkers();
        // Kept before the shop opens, so that Exit can make the same scene active again, provided
        // it is still loaded.
        _areaScene = Scenes.Active;
        _vendor.ActivateVendor();
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        // Looks once per step of the coroutine; only a finished vendor raises the event that goes
        // back to play.
        while (!_vendor.IsVendorDone)
            yield return null;
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        MusicController.Instance?.ExitMenu();
        WorldArMarkerManager.ShowMarkersAgain();
        // Also when something else has ended the visit. Whoever has its first wheels from here is being taught to ride by now.
        scene.Input.ReturnToLesson("left the shop");
        if (_areaScene is { IsLoaded: true } area)
            Scenes.SetActive(area);
        // The reaction is read from the controller that was open, so _vendor must not change
        // before this.
        if (_vendor.ExitReaction == VendorExitReaction.FoodPurchase)
            scene.Pawn.Graphics?.PurchaseFood();
    }
}
