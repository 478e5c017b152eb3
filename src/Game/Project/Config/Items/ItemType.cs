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
