using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>One kind of gear in the dressing room: what the child owns of it, and its places on the shelf.</summary>
internal abstract class GearShelf(ItemType type, string header, VornButton tab, Entity news)
{
    public ItemType Type => type;
    public string Header => header;
    public VornButton Tab => tab;
    public Entity News => news;

    public abstract bool IsEmpty { get; }

    /// <summary>Ids that are no longer in the game are left out.</summary>
    public abstract void Collect(IEnumerable<string> ownedIds);

    /// <summary>Lays out what fits the character.</summary>
    /// <returns>What is worn and where it lies, if it lies here.</returns>
    public abstract (ItemConfigBase Item, ItemButtonWidget Place)? Show(
        CharacterConfig? character, GearSet gear, Func<ItemConfigBase, bool> isNew, Action<ItemConfigBase, ItemButtonWidget> onPicked);

    public abstract void Hide();

    public string? WornIn(GearSet gear) => Type switch
    {
        ItemType.Hat => gear.Hat,
        ItemType.Outfit => gear.Outfit,
        ItemType.Vehicle => gear.Vehicle,
        ItemType.Backpack => gear.Backpack,
        _ => gear.Shoes,
    };
}

/// <param name="places">Made when they are first needed, and kept as long as the menu.</param>
internal sealed class GearShelf<TConfig, TModel, TWidget>(
    ItemType type, string header, VornButton tab, Entity news, Func<string, TConfig?> find, TWidget template, Dictionary<TConfig, TWidget> places, UiRect parent)
    : GearShelf(type, header, tab, news)
    where TConfig : GearItemConfigBase<TModel> where TModel : class where TWidget : GearButtonWidget<TConfig, TModel>
{
    private readonly List<TConfig> _owned = [];

    public override bool IsEmpty => _owned.Count == 0;

    public override void Collect(IEnumerable<string> ownedIds)
    {
        _owned.Clear();
        _owned.AddRange(ownedIds.Select(find).OfType<TConfig>());
    }

    public override (ItemConfigBase Item, ItemButtonWidget Place)? Show(
        CharacterConfig? character, GearSet gear, Func<ItemConfigBase, bool> isNew, Action<ItemConfigBase, ItemButtonWidget> onPicked)
    {
        (ItemConfigBase, ItemButtonWidget)? worn = null;
        var next = 0;
        foreach (var item in _owned)
        {
            if (character == null ? item.GearRestrictions.HasCharacterRestriction : !item.GearRestrictions.DoesFitCharacter(character))
                continue;
            if (!places.TryGetValue(item, out var place))
            {
                places[item] = place = Instantiate(template, parent.Transform);
                place.Populate(item);
                place.Button.onClick.Add(() => onPicked(item, place));
            }
            // Whoever wears it, a thing lies where it lay: in the order in which it was won.
            place.Transform.SiblingIndex = next++;
            var isWorn = item.ItemId == WornIn(gear);
            place.Entity.SetActive(true);
            place.SetSelected(isWorn);
            place.NotificationBubble.SetActive(isNew(item));
            if (isWorn)
                worn = (item, place);
        }
        return worn;
    }

    public override void Hide()
    {
        foreach (var place in places.Values)
            place.Entity.SetActive(false);
    }
}
