/*
 * Records the five pieces a character wears and makes changed copies, so that an outfit can be
 * compared or tried without touching the stored one.
 */
namespace Vorn.Project.Storage;

/// <summary>What a character wears, by item id.</summary>
public sealed class GearSet
{
    public string? Hat { get; set; }
    public string? Outfit { get; set; }
    public string? Backpack { get; set; }
    public string? Shoes { get; set; }
    public string? Vehicle { get; set; }

    /// <summary>
    /// Two empty places count as equal; ids are compared exactly, case included.
    /// </summary>
    public bool IsSameAs(GearSet other) =>
        (Hat, Outfit, Backpack, Shoes, Vehicle) == (other.Hat, other.Outfit, other.Backpack, other.Shoes, other.Vehicle);

    /// <summary>
    /// A shallow copy is enough while the properties are strings; a mutable one would be shared
    /// between both sets.
    /// </summary>
    public GearSet Clone() => (GearSet)MemberwiseClone();

    /// <summary>A copy that wears this piece in its place.</summary>
    public GearSet CloneWithItem(IItem item)
    {
        var copy = Clone();
        switch (item.ItemType)
        {
            case ItemType.Hat:
                copy.Hat = item.ItemId;
                break;
            case ItemType.Outfit:
                copy.Outfit = item.ItemId;
                break;
            case ItemType.Backpack:
                copy.Backpack = item.ItemId;
                break;
            case ItemType.Vehicle:
                copy.Vehicle = item.ItemId;
                break;
            case ItemType.Shoe:
                copy.Shoes = item.ItemId;
                break;
            default:
                // An item that isn't gear still yields a copy, unchanged, so callers never get
                // null.
                Log.Error($"Unable to insert non-gear item into GearSet, id: {item.ItemId}");
                break;
        }
        return copy;
    }
}
