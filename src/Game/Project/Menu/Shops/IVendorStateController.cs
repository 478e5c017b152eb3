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
