/*
 * Holds what designers set for a food stall: its texts, the food, the price of one unit and the
 * size and price of a bundle.
 */
namespace Vorn.Project;

/// <summary>A shop for one kind of food. Its name is its id, in progress too.</summary>
public sealed class FoodVendorConfig : Asset
{
    [Authored] public string VendorName = "Unnamed Vendor";
    [Authored] public string WelcomeMessageTitle = "Welcome";
    [Authored] public string WelcomeMessage = "You can buy food here";
    [Authored] public string AmountLabelFormat = "x{0}";
    [Authored] public FoodConfig FoodUnit = null!;
    [Authored] public CurrencyValueConfig FoodUnitCost = new();
    [Authored] public string FoodUnitDescriptionTitleFormat = "{0} {1}";
    [Authored] public string FoodUnitDescription = "Description of food item.";
    [Authored] public int BundleUnitsAmount = 6;
    [Authored] public CurrencyValueConfig BundleCost = new();
    /// <summary>
    /// The plural is a fixed s after the second argument: 6 and Apple give "6 Apples".
    /// </summary>
    [Authored] public string FoodBundleDescriptionTitleFormat = "{0} {1}s";
    [Authored] public string FoodBundleDescription = "Description of bundle.";
    [Authored] public Sprite? IconOverrideForBundle;

    /// <summary>
    /// Progress is looked up by this, so a renamed asset no longer finds what was stored under its
    /// old name.
    /// </summary>
    public string Id => Name;
}
