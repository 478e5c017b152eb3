/*
 * Decides whether an item can be added to the profile and puts it where its kind belongs: currency
 * and food go to their controllers, the rest into the document. AddItem asks CanAddItem first,
 * stores the item, then sets the badge and announces it. Bundles and characters call AddItem again
 * for their parts and default gear, so each of those passes the same check. The profile document
 * must be loaded before use. A new item kind needs a case in both CanAddItem and AddItem.
 */
using System.Diagnostics.CodeAnalysis;
using Vorn.Core.VornBackend;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The one gate through which items enter the child's progress.</summary>
public sealed class ItemProfileHelper(
    GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage, CurrencyProfileController currency, FoodProfileController food)
{
    public event Action<ItemValue>? OnItemAdded;

    private ProfileStateDocument Document => storage.Value!;
    private GameConfig Config => gameConfig.Value;

    public bool CanAddItem(IItem? item)
    {
        if (item == null)
            return false;
        // Whatever can be owned more than once is accepted here, without a look at the profile.
        // The cases below apply to items that report false.
        if (item.CanOwnMultiple)
            return true;
        // Items rebuilt from stored values come here whatever their kind.
        switch (item.ItemType)
        {
            case ItemType.Currency:
                // As a single item, currency is accepted only while the balance is 0 or less.
                return currency.GetBalance(item.ItemId).Amount <= 0;
            case ItemType.Hat or ItemType.Outfit or ItemType.Backpack or ItemType.Shoe or ItemType.Vehicle:
                return !Document.OwnedGear(item.ItemType)!.Contains(item.ItemId);
            case ItemType.Bundle:
                // One part that can be added is enough. For a bundle with an owned hat and a new
                // shoe this is true, and AddItem then skips the hat. Bundles inside bundles are
                // checked the same way, so they must not form a circle.
                return FindBundle(item.ItemId)?.Items.Exists(part => CanAddItem(part.Item)) ?? false;
            case ItemType.Food:
                return !food.HasAnyFoodOfType(item.ItemId);
            case ItemType.Area:
                // An entry alone doesn't mean that the child has the area: one that is stored but
                // still locked can be added.
                return !(Document.Areas.TryGetValue(item.ItemId, out var area) && area.Unlocked);
            case ItemType.Character:
                return !Document.OwnedCharacters.ContainsKey(item.ItemId);
            default:
                Log.Warning($"Unhandled type {item.ItemType} considered not addable.");
                return false;
        }
    }

    /// <summary>Nobody pays for an item that isn't there, or for a bundle of things that the child has already.</summary>
    public bool GivesSomething(IItem item) => item.ItemType switch
    {
        ItemType.Bundle => FindBundle(item.ItemId)?.Items.Exists(part => CanAddItem(part.Item)) ?? false,
        ItemType.Character => FindCharacter(item.ItemId, "Will not add to profile.") != null,
        _ => true,
    };

    /// <param name="addBadge">Marks it as new until the child has looked at it.</param>
    public void AddItem(ItemValue value, bool addBadge)
    {
        var (item, amount) = value;
        if (!CanAddItem(item))
        {
            // A character that is already owned still gets whatever is missing of its default
            // gear, for instance a piece that joined the set later. Pieces that the child has are
            // turned away by CanAddItem.
            if (item is { ItemType: ItemType.Character } && FindCharacter(item.ItemId, "Unable to add default gear!") is { } owned)
                AddDefaultGearForCharacter(owned);
            return;
        }
        switch (item.ItemType)
        {
            case ItemType.Currency:
                currency.AddCurrency(item.ItemId, amount);
                break;
            case ItemType.Hat or ItemType.Outfit or ItemType.Backpack or ItemType.Shoe or ItemType.Vehicle:
                Document.OwnedGear(item.ItemType)!.Add(item.ItemId);
                break;
            case ItemType.Bundle:
                foreach (var part in FindBundle(item.ItemId)?.Items ?? [])
                    AddItem(part.AsItemValue, addBadge);
                // Returns before the badge and the event: each added part has already had its own,
                // and the bundle isn't owned as a thing in itself.
                return;
            case ItemType.Food:
                food.AddFood(item.ItemId, amount);
                break;
            case ItemType.Area:
                var state = Document.Areas.GetOrNew(item.ItemId);
                if (Config.GetAreaConfigOrNull(item.ItemId) is { } area)
                    state.Unlock(area);
                break;
            case ItemType.Character:
                if (FindCharacter(item.ItemId, "Will not add to profile.") is not { } character)
                    return;
                // The character is stored before its gear is added. The gear goes through AddItem
                // without badges, and its events come before the character's own.
                Document.OwnedCharacters[character.ItemId] = character.DefaultGearSet;
                AddDefaultGearForCharacter(character);
                break;
            default:
                // Ends without badge or event, because nothing was stored.
                return;
        }
        // Badges can return null, and then no mark is set.
        if (addBadge)
            Document.Badges(item.ItemType)?.Add(item.ItemId);
        // TotalAmount is the amount passed to this call, not the balance after it: 5 coins added
        // to 20 are reported as 5.
        new GameProgressEvent(new ItemReceived { Item = new() { Id = item.ItemId, Type = (int)item.ItemType }, TotalAmount = amount }).Raise();
        OnItemAdded?.Invoke(value);
    }

    public void AddDefaultGearForCharacter(CharacterConfig character)
    {
        foreach (var piece in character.GetDefaultItems())
            AddItem(new(piece, 1), addBadge: false);
    }

    /// <summary>The authored item behind a stored one; gear has no amount.</summary>
    public ItemConfigValue? GetItemConfigValueOrNull(ItemValue value)
    {
        // The item must not be null. The result is null for areas, characters and bundles, and for
        // an item whose config is no longer found.
        var (item, amount) = value;
        return item.ItemType switch
        {
            ItemType.Currency => Of(Config.Currencies.Find(config => config.ItemId == item.ItemId), amount),
            ItemType.Food => Of(Config.FoodsConfig.TryGetFoodConfig(item.ItemId, out var food) ? food : null, amount),
            ItemType.Hat => Of(Config.GearConfig.GetHatConfigOrNull(item.ItemId), 0),
            ItemType.Outfit => Of(Config.GearConfig.GetOutfitConfigOrNull(item.ItemId), 0),
            ItemType.Backpack => Of(Config.GearConfig.GetBackpackConfigOrNull(item.ItemId), 0),
            ItemType.Shoe => Of(Config.GearConfig.GetShoeConfigOrNull(item.ItemId), 0),
            ItemType.Vehicle => Of(Config.GearConfig.GetVehicleConfigOrNull(item.ItemId), 0),
            _ => null,
        };

        static ItemConfigValue? Of(ItemConfigBase? config, int amount) => config == null ? null : new() { Item = config, Amount = amount };
    }

    /// <summary>
    /// Takes the first item with the id. The assignment inside the comparison sets the out value in
    /// both cases, to null when nothing matches.
    /// </summary>
    public static bool TryFindItem<T>(List<T> items, string id, [NotNullWhen(true)] out T? item) where T : class, IItem =>
        (item = items.Find(candidate => candidate.ItemId == id)) != null;

    /// <summary>
    /// A missing bundle is logged here and returned as null. The callers treat it as one with no
    /// parts: nothing can be added and nothing is given.
    /// </summary>
    private ItemBundleConfig? FindBundle(string id)
    {
        if (!TryFindItem(Config.ItemBundles, id, out var bundle))
            Log.Error($"Bundle with id '{id}' does not exist in game config {Config.Name}");
        return bundle;
    }

    /// <summary>
    /// The consequence only completes the log message, so that it tells what the caller leaves
    /// undone.
    /// </summary>
    private CharacterConfig? FindCharacter(string id, string consequence)
    {
        var character = Config.GetCharacterConfigOrNull(id);
        if (character == null)
            Log.Error($"Character with id {id} was null. {consequence}");
        return character;
    }
}
