/*
 * Keeps the unlocked and visited marks of shops in the loaded profile, and tells whether a shop
 * still has something to sell by asking the item helper about its offers.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Which shops are open to the child, and which it has seen.</summary>
public sealed class VendorProfileController(IProfileStorage<ProfileStateDocument> storage, ItemProfileHelper itemHelper)
{
    public List<string> UnlockedButNotVisitedVendors => [.. storage.Value!.Vendors.Where(vendor => vendor.Value is { Unlocked: true, Visited: false }).Select(vendor => vendor.Key)];

    public VendorState GetVendor(string vendorId) => storage.Value!.Vendors.GetOrNew(vendorId);

    public void UnlockVendor(string vendorId) => GetVendor(vendorId).Unlocked = true;

    public void VisitVendor(string vendorId) => GetVendor(vendorId).Visited = true;

    /// <summary>
    /// One offer that can still be added is enough; a shop without offers gives false.
    /// </summary>
    public bool VendorConfigHasPurchasableItems(GearVendorConfig config) => config.Items.Exists(offer => itemHelper.CanAddItem(offer.Item));
}
