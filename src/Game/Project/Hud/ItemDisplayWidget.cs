/*
 * Turns an owned item into something to look at. SetItem switches the three displays off, looks
 * the item's id up in the config for its type and switches on the display that fits: Show puts
 * currencies and food in Icon or, with their amount, in IconValueView, while Load hands gear and
 * character pictures to SpriteLoader. The authored settings choose between the variants. An item
 * that its config doesn't know leaves the three displays off, though the optional text still names
 * it.
 */
namespace Vorn.Project;

/// <summary>The name and the description of an item.</summary>
public sealed class ItemDisplayTextWidget : Component
{
    [Authored] public Label? HeaderLabel;
    [Authored] public Label? DescriptionLabel;

    public void SetText(ItemConfigValue item)
    {
        (HeaderLabel!.Text, DescriptionLabel!.Text) = (item.Item.PrettyName, item.Item.Description);
        // Comes after both texts are set, so that the layout is worked out with the new ones.
        ObjectUtilities.RebuildUiLayout(Entity);
    }
}

/// <summary>Shows anything that can be owned: as an icon, an icon with its amount, or a picture that is loaded first.</summary>
public sealed class ItemDisplayWidget : Component
{
    public enum FoodDisplayOption { ShowType, ShowTypeAndAmount }
    public enum CharacterDisplayOption { ShowIcon, ShowFullBodySprite }
    public enum CurrencyDisplayOption { ShowType, ShowTypeAndAmount }

    [Authored] public Image? Icon;
    [Authored] public SpriteLoaderAsync? SpriteLoader;
    [Authored] public IconValueView? IconValueView;
    [Authored] public ItemDisplayTextWidget? OptionalDisplayText;
    [Authored] private FoodDisplayOption _foodDisplaySetting;
    [Authored] private CharacterDisplayOption _characterDisplaySetting;
    [Authored] private CurrencyDisplayOption _currencyDisplaySetting;

    public void SetItem(ItemConfigValue item, GameConfig gameConfig)
    {
        OptionalDisplayText?.SetText(item);
        // The former item may have used another display than this one will, so none may stay on
        // from before.
        Icon?.Entity.SetActive(false);
        SpriteLoader?.Entity.SetActive(false);
        IconValueView?.Entity.SetActive(false);
        var id = item.Item.ItemId;
        switch (item.Item.ItemType)
        {
            case ItemType.Currency when gameConfig.Currencies.Find(currency => currency.ItemId == id) is { } currency:
                Show(currency.IconSmall, item.Amount, _currencyDisplaySetting == CurrencyDisplayOption.ShowTypeAndAmount);
                break;
            case ItemType.Food when gameConfig.FoodsConfig.TryGetFoodConfig(id, out var food):
                Show(food.Icon, item.Amount, _foodDisplaySetting == FoodDisplayOption.ShowTypeAndAmount);
                break;
            // Only a currency or food whose id the guarded cases above didn't find gets here, so
            // this case has to stay below them.
            case ItemType.Currency or ItemType.Food:
                Log.Warning($"Unable to find currency type matching itemId {id}");
                break;
            case ItemType.Hat or ItemType.Outfit or ItemType.Backpack or ItemType.Vehicle or ItemType.Shoe:
                if (FindGearIcon(item.Item.ItemType, id, gameConfig.GearConfig) is { } gear)
                    Load(gear);
                break;
            case ItemType.Character:
                if (gameConfig.GetCharacterConfigOrNull(id) is { } character)
                    Load(_characterDisplaySetting == CharacterDisplayOption.ShowFullBodySprite ? character.FullBodySpriteReference : character.IconReference);
                break;
            default:
                Log.Warning($"Item with itemId: {id} unhandled. Will not display any icon.");
                break;
        }
    }

    /// <summary>
    /// The last arm stands for shoes, as SetItem lets only the five gear types through. A new gear
    /// type needs its own arm, or its id would be looked up among the shoes.
    /// </summary>
    private static AssetRef<Sprite>? FindGearIcon(ItemType type, string id, GearConfig gear) => type switch
    {
        ItemType.Hat => gear.GetHatConfigOrNull(id)?.IconReference,
        ItemType.Outfit => gear.GetOutfitConfigOrNull(id)?.IconReference,
        ItemType.Backpack => gear.GetBackpackConfigOrNull(id)?.IconReference,
        ItemType.Vehicle => gear.GetVehicleConfigOrNull(id)?.IconReference,
        _ => gear.GetShoeConfigOrNull(id)?.IconReference,
    };

    private void Show(Sprite? icon, int amount, bool showsAmount)
    {
        if (!showsAmount)
        {
            Icon!.Entity.SetActive(true);
            Icon.Sprite = icon;
            return;
        }
        // Switched on before the amount is set, because IconValueView lets a number run only while
        // it is active in the scene: with counting seconds authored, 3 runs up to 8, but a first 8
        // is written at once.
        IconValueView!.Entity.SetActive(true);
        IconValueView.SetIcon(icon);
        IconValueView.SetAmount(amount);
    }

    private void Load(AssetRef<Sprite> picture)
    {
        SpriteLoader!.Entity.SetActive(true);
        SpriteLoader.LoadSprite(picture, _ => Log.Error("Failed to load sprite async", this));
    }
}
