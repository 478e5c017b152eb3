/*
 * Holds what designers set for a gear shop: the stars that open it, its look and texts, and its
 * items, each with a star requirement and prices of its own.
 */
namespace Vorn.Project;

/// <summary>A shop for gear. Its name is its id, in progress too.</summary>
public sealed class GearVendorConfig : Asset
{
    /// <summary>Word stars that open it; 0 is never locked.</summary>
    [Authored] public int StarUnlockRequirement;
    [Authored] public AssetRef<Sprite> BackgroundSpriteOverride;
    [Authored] public AssetRef<Entity> PlatformTemplateReference;
    [Authored] public string VendorName = "Unnamed Vendor";
    [Authored] public string WelcomeMessageTitle = "Welcome";
    [Authored] public string WelcomeMessage = "Welcome to the shop. \n\n Select an item to try.";
    [Authored] public string SoldOutTitle = "Sold Out";
    [Authored] public string SoldOutMessage = "Everything has been sold. \n\n Check back later for new stock.";
    [Authored] public bool SortItemsByRequiredStars = true;
    [Authored] public List<VendorItem> Items = [];
    [Authored] public FtueId? ForceBuyItemFtueIdOrNull;
    [Authored] public FtueId? FirstVendorFtueIdOrNull;

    public string Id => Name;
}

[AuthoredRecord]
public sealed class VendorItem
{
    public int RequiredStars;
    public ItemConfigBase Item = null!;
    public List<CurrencyValueConfig> PriceList = [];

    public string Name => Item?.ItemId ?? "Missing Item";
    /// <summary>
    /// True for an empty list and for one whose amounts are all 0; prices of 0 and 5 together are
    /// not free.
    /// </summary>
    public bool IsFree => !PriceList.Exists(price => price.Amount > 0);
    /// <summary>
    /// Builds a new list on each read, so adding to or removing from it leaves PriceList as it is.
    /// </summary>
    public List<CurrencyValue> PriceListAsValues => [.. PriceList.Select(price => price.AsValue)];
}
