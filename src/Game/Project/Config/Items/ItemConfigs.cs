/*
 * Holds the items that designers author, along with the lists and tables that pick among them.
 * Each concrete config derives from ItemConfigBase, names its ItemType and takes its id from the
 * asset's name. CharacterConfig points at four pieces of gear and offers them as ids or as
 * configs. FoodsConfig finds a food by id, while LootTableConfig draws one item by weight.
 */
using System.Diagnostics.CodeAnalysis;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>An item as designers write it. Its id is the asset's name.</summary>
public abstract class ItemConfigBase : Asset, IItem
{
    private string? _cachedId;

    [Authored] public string PrettyName = "No name";
    [Authored] public string Description = "No description";

    /// <summary>
    /// The name is read on first use and then kept, so renaming the asset afterwards doesn't change
    /// the id of this instance. An empty name isn't settled on: the next read tries again.
    /// </summary>
    public string ItemId => string.IsNullOrEmpty(_cachedId) ? _cachedId = Name : _cachedId;
    public abstract ItemType ItemType { get; }
    public virtual bool CanOwnMultiple => true;
}

public sealed class CharacterConfig : ItemConfigBase
{
    [Authored] public AssetRef<Sprite> IconReference;
    [Authored] public AssetRef<Sprite> FullBodySpriteReference;
    [Authored] public AssetRef<CharacterModelConfig> ModelReference;
    [Authored] public AssetRef<Entity> CharacterGraffiti;

    // Default gear for this character
    [Authored] public HatConfig DefaultHat = null!;
    [Authored] public OutfitConfig DefaultOutfit = null!;
    [Authored] public BackpackConfig DefaultBackpack = null!;
    [Authored] public ShoeConfig DefaultShoes = null!;

    public override ItemType ItemType => ItemType.Character;
    public override bool CanOwnMultiple => false;

    /// <summary>
    /// Builds a fresh set of ids on each read. All four defaults must be assigned, because a
    /// missing one throws here, whereas GetDefaultItems would pass the null on inside its list.
    /// </summary>
    public GearSet DefaultGearSet => new()
    {
        Hat = DefaultHat.ItemId,
        Outfit = DefaultOutfit.ItemId,
        Backpack = DefaultBackpack.ItemId,
        Shoes = DefaultShoes.ItemId,
    };

    public List<ItemConfigBase> GetDefaultItems() => [DefaultHat, DefaultOutfit, DefaultBackpack, DefaultShoes];
}

public sealed class CurrencyConfig : ItemConfigBase
{
    [Authored] public Sprite? IconSmall;
    [Authored] public AudioEvent? ReceivedCurrencyAudioEvent;

    /// <summary>The rich-text tag that shows the icon inside texts.</summary>
    [Authored] public string IconMarkUpTag = "";

    public override ItemType ItemType => ItemType.Currency;
}

public sealed class FoodConfig : ItemConfigBase
{
    [Authored] public List<AbilityConfig> Abilities = [];
    [Authored] public Sprite? Icon;
    [Authored] public Sprite? IconSimplistic;
    [Authored] public Entity? Model;
    [Authored] public float Duration = 5;

    /// <summary>Seconds until the next bite of this food.</summary>
    [Authored] public float ActivationCooldown = 5;

    public override ItemType ItemType => ItemType.Food;
}

public sealed class ItemBundleConfig : ItemConfigBase
{
    [Authored] public List<ItemConfigValue> Items = [];

    public override ItemType ItemType => ItemType.Bundle;
}

public sealed class FoodsConfig : Asset
{
    [Authored] public List<FoodConfig> FoodConfigs = [];

    /// <summary>
    /// Returns the first food whose id matches exactly; food is null whenever the answer is false.
    /// </summary>
    public bool TryGetFoodConfig(string? id, [NotNullWhen(true)] out FoodConfig? food) =>
        (food = FoodConfigs.Find(config => config.ItemId == id)) != null;
}

/// <summary>A prize drawn by weight.</summary>
public sealed class LootTableConfig : Asset
{
    [Authored] public List<LootItem> Items = [];

    public ItemConfigBase? RollItem()
    {
        // A sum of zero covers an empty table as well as one whose weights are all 0, so the draw
        // below has some weight to work with.
        if (Items.Sum(item => item.Weight) == 0)
            return null;
        // Two draws: first an entry by its weight, then one of that entry's Items. Adding an item
        // to an entry therefore splits the entry's chance and doesn't raise it. The fallback is
        // null, so callers must expect null from here too.
        return RandomUtilities.RandomElementWithFallback(RandomUtilities.RollTable(Items.ToArray(), item => item.Weight).Items, null!);
    }
}

[AuthoredRecord]
public sealed class LootItem
{
    public List<ItemConfigBase> Items = [];
    public int Weight;
}
