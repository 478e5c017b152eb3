/*
 * Runs the dressing room on a working copy of the gear. OpenInventoryView clones the profile's
 * set, then Fill collects what is owned and lays out one category. A pick replaces the copy and
 * raises OnTryOutGear, but the profile learns of it only through Save, which PickCharacter calls
 * before it switches. Each category has a GearShelf that makes and shows its buttons, while this
 * class keeps the current category and the selected place. After a change in the profile, Refresh
 * has to be called with the new character and gear, because the copy does not follow by itself.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// The dressing room. What is picked shows on the figure at once, and goes into the profile when the child leaves
/// or becomes somebody else.
/// </summary>
public sealed class InventoryViewController
{
    private readonly ScreenViewController _screenViewController;
    private readonly InventoryView _view;
    private readonly GameConfig _gameConfig;
    private readonly CharacterProfileController _profile;
    private readonly NotificationController _notifications;
    private readonly Dictionary<InventoryCategory, GearShelf> _shelves;
    private readonly List<CharacterConfig> _ownedCharacters = [];

    /// <summary>Being edited; never the profile's own.</summary>
    private GearSet _currentGearSet = new();
    /// <summary>
    /// Null when the worn item does not lie on the shelf shown; the next pick then has nothing to
    /// deselect.
    /// </summary>
    private ItemButtonWidget? _selectedPlace;

    public InventoryViewController(
        ScreenViewController screenViewController, InventoryView view, GameConfig gameConfig, CharacterProfileController profile, NotificationController notifications)
    {
        (_screenViewController, _view, _gameConfig, _profile, _notifications) = (screenViewController, view, gameConfig, profile, notifications);
        _shelves = BuildShelves(view, gameConfig.GearConfig);
        foreach (var (category, shelf) in _shelves)
            shelf.Tab.onClick.Add(() => ShowCategory(category, force: false));
        // Goes through StepCategory, which presses a tab and so ends in the same click handler as
        // a touch.
        view.OnTabRequested += StepCategory;
    }

    public event Action<InventoryCategory>? OnCategorySwitched;

    /// <summary>To be seen on the figure, not to be stored.</summary>
    public event Action<GearSet>? OnTryOutGear;

    /// <summary>The child puts on what it had not looked at yet.</summary>
    public event Action? OnNewItemWorn;

    public InventoryCategory CurrentCategory { get; private set; } = InventoryCategory.None;

    /// <summary>
    /// Searched anew on each read, and null until CollectOwned has filled the list or when the
    /// profile's character is not in it. The shelf then shows only gear without a character
    /// restriction.
    /// </summary>
    private CharacterConfig? CurrentCharacter => _ownedCharacters.Find(character => character.ItemId == _profile.CurrentCharacter);

    public void OpenInventoryView()
    {
        // Cloned before the screen opens, because Fill already marks the worn items from this
        // copy.
        _currentGearSet = _profile.CurrentGearSet?.Clone() ?? new();
        _screenViewController.NavigateTo(_view, _ => Fill());
    }

    /// <summary>
    /// Without force, a second press on the open tab does nothing. With force the same category is
    /// laid out again, which is needed when the owned items, the gear or the character have
    /// changed.
    /// </summary>
    public void ShowCategory(InventoryCategory category, bool force)
    {
        if (category == CurrentCategory && !force)
            return;
        if (!_shelves.TryGetValue(category, out var shelf))
        {
            Log.Error("Attempted to enable a not meaningful category, should never happen.");
            return;
        }
        // On a forced redraw this is the same shelf. It still has to be hidden first, because Show
        // only switches on what fits and would leave the places of gear that no longer fits
        // visible.
        if (_shelves.TryGetValue(CurrentCategory, out var former))
            former.Hide();
        _view._categoryTitleLabel.Text = shelf.Header;
        _view.SelectTab(category);
        var worn = shelf.Show(CurrentCharacter, _currentGearSet, item => _notifications.HasNotificationForItem(item.ItemType, item.ItemId), PickItem);
        _selectedPlace = worn?.Place;
        Describe(worn?.Item);
        // What is new lies first.
        if (category != CurrentCategory && _view._gearScrollViewContent.GetInParents<ScrollView>() is { } window)
            window.VerticalPosition = 0;
        // Set only now, because the hiding and the scroll check above need the former category. A
        // forced redraw of the same category therefore keeps its scroll position.
        CurrentCategory = category;
        OnCategorySwitched?.Invoke(category);
    }

    /// <summary>The profile has another character or other gear now.</summary>
    public void Refresh(CharacterConfig character, GearSet gearSet)
    {
        // Replaces the working copy, so picks that have not been saved by now are dropped.
        _currentGearSet = gearSet.Clone();
        ShowCategory(CurrentCategory, force: true);
        RefreshCharacters();
        RefreshNews();
    }

    public void Save()
    {
        // A profile without a gear set gives null here, which is not true either, so the copy is
        // stored then too. Only an equal set is skipped.
        if (_profile.CurrentGearSet?.IsSameAs(_currentGearSet) != true)
            _profile.SelectGearSet(_currentGearSet);
    }

    private static Dictionary<InventoryCategory, GearShelf> BuildShelves(InventoryView view, GearConfig gear)
    {
        var place = view._gearScrollViewContent;
        return new()
        {
            [InventoryCategory.Hats] = new GearShelf<HatConfig, HatModelConfig, HatButtonWidget>(
                ItemType.Hat, view._hatsHeader, view._hatsButton, view._notificationBubbleHats, gear.GetHatConfigOrNull, view._hatButtonTemplate, view.HatButtons, place),
            [InventoryCategory.Outfits] = new GearShelf<OutfitConfig, OutfitModelConfig, OutfitButtonWidget>(
                ItemType.Outfit, view._outfitsHeader, view._outfitsButton, view._notificationBubbleOutfits, gear.GetOutfitConfigOrNull, view._outfitButtonTemplate,
                view.OutfitButtons, place),
            [InventoryCategory.Vehicles] = new GearShelf<VehicleConfig, VehicleModelConfig, VehicleButtonWidget>(
                ItemType.Vehicle, view._vehiclesHeader, view._vehiclesButton, view._notificationBubbleVehicles, gear.GetVehicleConfigOrNull, view._vehicleButtonTemplate,
                view.VehicleButtons, place),
            [InventoryCategory.Backpacks] = new GearShelf<BackpackConfig, BackpackModelConfig, BackpackButtonWidget>(
                ItemType.Backpack, view._backpacksHeader, view._backpacksButton, view._notificationBubbleBackpacks, gear.GetBackpackConfigOrNull, view._backpackButtonTemplate,
                view.BackpackButtons, place),
            [InventoryCategory.Shoes] = new GearShelf<ShoeConfig, ShoeModelConfig, ShoesButtonWidget>(
                ItemType.Shoe, view._shoesHeader, view._shoesButton, view._notificationBubbleShoes, gear.GetShoeConfigOrNull, view._shoesButtonTemplate, view.ShoesButtons, place),
        };
    }

    /// <summary>
    /// The order matters: the owned items and characters come first, since the tabs depend on
    /// IsEmpty and ShowCategory on CurrentCharacter.
    /// </summary>
    private void Fill()
    {
        CollectOwned();
        foreach (var shelf in _shelves.Values)
            shelf.Tab.Entity.SetActive(!shelf.IsEmpty);
        if (_shelves.Values.All(static shelf => shelf.IsEmpty))
            Log.Error("InventoryView was populated without any owned gear. Sould never happen, at least default gear should be owned.");
        // Opens where the child last was, otherwise at the view's first category, and at the hats
        // if that is None as well.
        var category = CurrentCategory != InventoryCategory.None ? CurrentCategory : _view._firstCategory;
        ShowCategory(category == InventoryCategory.None ? InventoryCategory.Hats : category, force: true);
        foreach (var character in _ownedCharacters)
        {
            // The buttons stay in the view's dictionary, so opening the room again reuses them and
            // the click handler is added only once for each character.
            if (!_view.CharacterButtons.TryGetValue(character, out var button))
            {
                _view.CharacterButtons[character] = button = Instantiate(_view._characterButtonTemplate, _view._charactersScrollViewContent.Transform);
                button.Populate(character);
                button.Button.onClick.Add(() => PickCharacter(character));
            }
            button.Entity.SetActive(true);
        }
        RefreshCharacters();
        RefreshNews();
    }

    private void CollectOwned()
    {
        _shelves[InventoryCategory.Hats].Collect(_profile.OwnedHats);
        _shelves[InventoryCategory.Outfits].Collect(_profile.OwnedOutfits);
        _shelves[InventoryCategory.Backpacks].Collect(_profile.OwnedBackpacks);
        _shelves[InventoryCategory.Vehicles].Collect(_profile.OwnedVehicles);
        _shelves[InventoryCategory.Shoes].Collect(_profile.OwnedShoes);
        _ownedCharacters.Clear();
        // An id without a config gives null, which OfType leaves out.
        _ownedCharacters.AddRange(_profile.OwnedCharacters.Select(_gameConfig.GetCharacterConfigOrNull).OfType<CharacterConfig>());
    }

    private void PickItem(ItemConfigBase item, ItemButtonWidget place)
    {
        // Remembered before the notification is consumed, because OnNewItemWorn depends on it at
        // the end. The bubble goes even if the item is already worn and the method returns early.
        var isNew = _notifications.HasNotificationForItem(item.ItemType, item.ItemId);
        if (isNew)
        {
            _notifications.ConsumeNotificationForItem(item.ItemType, item.ItemId);
            place.NotificationBubble.SetActive(false);
            RefreshNews();
        }
        // Who was called away from the shop wears what is still new.
        if (_shelves[CurrentCategory].WornIn(_currentGearSet) == item.ItemId)
            return;
        _currentGearSet = _currentGearSet.CloneWithItem(item);
        _selectedPlace?.SetSelected(false);
        _selectedPlace = place;
        place.SetSelected(true);
        Describe(item);
        OnTryOutGear?.Invoke(_currentGearSet);
        if (isNew)
            OnNewItemWorn?.Invoke();
    }

    private void PickCharacter(CharacterConfig character)
    {
        _notifications.ConsumeNotificationForItem(ItemType.Character, character.ItemId);
        RefreshCharacters();
        if (character.ItemId == _profile.CurrentCharacter)
            return;
        // Has to come before SelectCharacter, while the gear tried on still belongs to the
        // character that the profile has. The new figure's shelf and selection are not drawn here
        // but in Refresh.
        Save();
        _profile.SelectCharacter(character);
        // Goes on only with a gear set whose vehicle is null or empty. Without a set, or with a
        // vehicle in it, there is nothing to fill in.
        if (_profile.CurrentGearSet is not { Vehicle: null or "" } gear)
            return;
        // Not one that only somebody else can ride.
        var vehicle = _profile.OwnedVehicles.Find(id => _gameConfig.GearConfig.GetVehicleConfigOrNull(id)?.GearRestrictions.DoesFitCharacter(character) == true);
        if (vehicle == null)
            return;
        // Changed on a clone and handed over through SelectGearSet, so that the profile's own set
        // is not altered behind its back.
        var copy = gear.Clone();
        copy.Vehicle = vehicle;
        _profile.SelectGearSet(copy);
    }

    private void StepCategory(int step)
    {
        // Steps through the tabs in the order they have on screen, leaving out empty shelves,
        // whose tabs Fill hides. Adding the count makes a step back wrap round: with five tabs, -1
        // from the first gives (0 - 1 + 5) % 5 = 4, the last. Forward from there, (4 + 1 + 5) % 5
        // = 0 is the first again.
        var tabs = _shelves.Where(static shelf => !shelf.Value.IsEmpty).OrderBy(static shelf => shelf.Value.Tab.Transform.SiblingIndex).Select(static shelf => shelf.Key).ToList();
        if (tabs.Count > 0)
            _shelves[tabs[(tabs.IndexOf(CurrentCategory) + step + tabs.Count) % tabs.Count]].Tab.Press();
    }

    private void Describe(ItemConfigBase? item) => (_view._gearNameLabel.Text, _view._gearDescriptionLabel.Text) = (item?.PrettyName ?? "", item?.Description ?? "");

    private void RefreshCharacters()
    {
        foreach (var (character, button) in _view.CharacterButtons)
        {
            button.SetSelected(character.ItemId == _profile.CurrentCharacter);
            button.NotificationBubble.SetActive(_notifications.HasNotificationForItem(ItemType.Character, character.ItemId));
        }
    }

    private void RefreshNews()
    {
        // Counts only news that fits the current character, so this has to run again after a
        // switch. Without a current character the bubbles are off.
        foreach (var shelf in _shelves.Values)
            shelf.News.SetActive(CurrentCharacter is { } character && _notifications.HasAnyItemTypeNotificationForItemFittingCharacter(shelf.Type, character));
    }
}
