using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>How the child comes out of a shop.</summary>
public enum VendorExitReaction { None, FoodPurchase }

/// <summary>What the screen of a shop offers to the state that opens it.</summary>
public interface IVendorStateController
{
    void ActivateVendor();
    bool IsVendorDone { get; }
    VendorExitReaction ExitReaction { get; }
}

/// <summary>The child is in a shop.</summary>
public sealed class VendorGameState(ScreenViewController screens, PawnController pawn, ProjectAnalytics analytics, GearVendorViewController gearVendor)
    : IGameControllerState, IGameControllerStateEnterEvent<OpenGearVendorEvent>
{
    private IVendorStateController _vendor = gearVendor;
    private Scene? _areaScene;

    public void EnterWithEvent(OpenGearVendorEvent value)
    {
        gearVendor.SetVendor(value.Vendor);
        Prepare(gearVendor);
    }

    public void Prepare(IVendorStateController vendor) => _vendor = vendor;

    public void Enter(IGameControllerState? previous)
    {
        MusicController.Instance?.InMenu();
        analytics.AreaSummaryTracker.NumShopsVisited++;
        screens.NavigateToNone();
        WorldArMarkerManager.HideAllMarkers();
        _areaScene = Scenes.Active;
        _vendor.ActivateVendor();
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        while (!_vendor.IsVendorDone)
            yield return null;
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        MusicController.Instance?.ExitMenu();
        if (_areaScene is { } scene && Scenes.Active != scene)
            Scenes.SetActive(scene);
        if (_vendor.ExitReaction == VendorExitReaction.FoodPurchase)
            pawn.Graphics?.PurchaseGear();
    }
}
