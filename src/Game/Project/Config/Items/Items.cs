namespace Vorn.Project;

/// <summary>The numbers stand in stored progress.</summary>
public enum ItemType { None, Currency, Hat, Outfit, Backpack, Vehicle, Bundle, Food, Area, Shoe, Character }

/// <summary>Something a child can own; progress stores it by its id.</summary>
public interface IItem
{
    string ItemId { get; }
    ItemType ItemType { get; }
    bool CanOwnMultiple { get; }
}

/// <summary>An item whose id may have been another one in earlier versions.</summary>
public interface IRenameableItem
{
    List<string> RenamedIds { get; }
}

/// <summary>An item rebuilt from stored values.</summary>
public sealed class GenericItem(string itemId, ItemType itemType, bool canOwnMultiple) : IItem
{
    public string ItemId { get; set; } = itemId;
    public ItemType ItemType { get; set; } = itemType;
    public bool CanOwnMultiple { get; set; } = canOwnMultiple;
}

public readonly record struct ItemValue(IItem Item, int Amount);

[AuthoredRecord]
public struct ItemConfigValue
{
    public ItemConfigBase Item;
    public int Amount;

    public readonly ItemValue AsItemValue => new(Item, Amount);
}

public readonly record struct CurrencyValue(string Id, int Amount)
{
    public override string ToString() => $"Currency({Id}: {Amount})";
}

[AuthoredRecord]
public sealed class CurrencyValueConfig
{
    public CurrencyConfig? Config;
    public int Amount;

    public CurrencyValue AsValue => new(Config?.ItemId ?? "NONE", Amount);
}
