/*
 * Gives items to the loaded child, free or for currency, and offers debugging shortcuts for gear,
 * characters and days played. Both ways of getting an item end in _itemHelper, which is told to
 * badge it as new. Only a purchase saves at once; after the other changes saving is up to the
 * caller.
 */
namespace Vorn.Project;

public sealed partial class ProfileController
{
    public bool CanAddItem(IItem? item) => _itemHelper.CanAddItem(item);

    public void AddFreeItem(ItemValue item) => _itemHelper.AddItem(item, addBadge: true);

    /// <param name="purchaseContext">Where it was bought, for analytics.</param>
    public bool TryBuyItem(string purchaseContext, ItemValue item, CurrencyValue cost) => TryBuyItem(purchaseContext, item, [cost]);

    public bool TryBuyItem(string purchaseContext, ItemValue item, IReadOnlyList<CurrencyValue> costs)
    {
        // Every reason to refuse is checked before the first coin is spent, so false means that
        // nothing has changed.
        if (!CanAddItem(item.Item) || !_itemHelper.GivesSomething(item.Item))
        {
            Log.Info($"Requested purchase of already owned item {item.Item?.ItemId} not allowed.");
            return false;
        }
        // Takes the whole list, so a price in two currencies is refused when one falls short,
        // before the other is spent.
        if (!Currency.CanAfford(costs))
            return false;
        foreach (var cost in costs)
            Currency.SpendCurrency(cost);
        AddFreeItem(item);
        _analytics.PurchaseItem(purchaseContext, item.Item, item.Amount, costs);
        // Saved after both payment and item, so that one save holds the two together.
        SaveNow();
        return true;
    }

    public void DebugAddAllGear()
    {
        var gear = Config.GearConfig;
        AddNew([.. gear.Hats, .. gear.Outfits, .. gear.Backpacks, .. gear.Shoes, .. gear.Vehicles, .. Config.Characters]);
    }

    public void DebugAddAllCharacters() => AddNew(Config.Characters);

    public void DebugRemoveAllGear()
    {
        // Each of these five types must have an owned list and a badge list, or the null-forgiving
        // calls throw. Badges go too, as they would point at gear that is no longer owned.
        // Characters stay.
        foreach (var type in (ItemType[])[ItemType.Backpack, ItemType.Hat, ItemType.Outfit, ItemType.Shoe, ItemType.Vehicle])
        {
            Document.OwnedGear(type)!.Clear();
            Document.Badges(type)!.Clear();
        }
        SetupDefaultCharacterAndGear();
    }

    public void DebugAddDaysPlayed(int days) => Document.DaysPlayed += days;

    private void AddNew(IEnumerable<IItem> items)
    {
        foreach (var item in items)
            _itemHelper.AddItem(new(item, 1), addBadge: true);
    }
}
