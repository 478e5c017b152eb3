/*
 * Shows the equipped food as a button that eats it, and a menu of the other foods in stock.
 * FoodHudView.Construct makes one menu button per configured food, hooks up the presses and
 * subscribes to the profile controller, so it must run before anything else here is used. Choosing
 * a food only tells the controller to equip it; the picture changes when the controller's events
 * lead to Refresh, which works everything out anew from its balances. FoodHudButton draws a single
 * food and serves both the eating button and the menu.
 */
using System.Collections;
using Vorn.Core.Interaction;

namespace Vorn.Project;

/// <summary>For fingers: the food in the child's hand as a button, and a choice of what else it has.</summary>
public sealed class FoodHudView : Component
{
    [Authored] private float _foodSelectionAutoCloseDuration = 5;
    [Authored] private FoodHudButton _consumeFoodButton = null!;
    [Authored] private Entity _equippedFoodElements = null!;
    [Authored] private Entity _foodSelectionElements = null!;
    [Authored] private Entity _foodSelectionMenu = null!;
    [Authored] private HudButton _toggleFoodSelectionButton = null!;
    [Authored] private Image _toggleFoodButtonImage = null!;
    [Authored] private Sprite? _foodSelectionOpenArrow;
    [Authored] private Sprite? _foodSelectionCloseArrow;
    [Authored] private FoodHudButton _foodHudButtonTemplate = null!;
    [Authored] private Hook _onNotEnoughFood = new();

    private readonly Dictionary<FoodConfig, FoodHudButton> _foodSelectionButtons = [];
    private FoodProfileController? _foodProfileController;
    private Func<string, bool> _eat = null!;
    /// <summary>
    /// Runs while the menu is open and is null once ShowSelection has closed it.
    /// </summary>
    private Routine? _foodSelectionAutoCloseRoutine;

    public bool IsFoodSelectionShown => _foodSelectionMenu.Active;

    /// <param name="eat">Answers whether the child could.</param>
    public void Construct(FoodProfileController foodProfileController, FoodsConfig foodsConfig, Func<string, bool> eat)
    {
        (_foodProfileController, _eat) = (foodProfileController, eat);
        foreach (var food in foodsConfig.FoodConfigs)
        {
            var button = _foodSelectionButtons[food] = Instantiate(_foodHudButtonTemplate, _foodSelectionMenu.Transform);
            button.HudButton.OnPointerClick.Add(() => Choose(food));
        }
        _consumeFoodButton.HudButton.OnPointerDown.Add(ConsumeFood);
        _toggleFoodSelectionButton.OnPointerDown.Add(() => ShowSelection(!IsFoodSelectionShown));
        foodProfileController.OnFoodAmountChanged += OnFoodAmountChanged;
        foodProfileController.OnEquippedFoodChanged += OnEquippedFoodChanged;
        // The events report only later changes, so the closed menu and the first amounts have to
        // be set here.
        ShowSelection(false);
        Refresh();
    }

    public void ConsumeFood()
    {
        // The order matters: with the HUD off the screen or no food equipped, nothing is eaten and
        // nothing flashes. Only an attempt that _eat answers with false raises the hook.
        if (Entity.ActiveInScene && _foodProfileController!.HasFoodEquipped && !_eat(_foodProfileController.EquippedFood!))
            FlashNotEnoughFood();
    }

    public void FlashNotEnoughFood() => _onNotEnoughFood.Raise();

    /// <summary>The HUD makes way for something else, and nothing would close the choice afterwards.</summary>
    protected override void OnDisabled()
    {
        if (IsFoodSelectionShown)
            ShowSelection(false);
    }

    protected override void OnRemoved()
    {
        // Without Construct there is no controller and nothing to unsubscribe from.
        if (_foodProfileController == null)
            return;
        _foodProfileController.OnFoodAmountChanged -= OnFoodAmountChanged;
        _foodProfileController.OnEquippedFoodChanged -= OnEquippedFoodChanged;
    }

    private void OnFoodAmountChanged(string id, int amount) => Refresh();

    private void OnEquippedFoodChanged(string? id) => Refresh();

    /// <summary>
    /// Ignores which food changed and redraws all. With A equipped at 0, B at 3 and C at 0, the
    /// eating button shows A with 0, the menu offers B alone, and the choice stays visible. With B
    /// equipped instead, nothing is left to choose and the choice is hidden.
    /// </summary>
    private void Refresh()
    {
        var hasChoice = false;
        _equippedFoodElements.SetActive(_foodProfileController!.HasFoodEquipped);
        foreach (var (food, button) in _foodSelectionButtons)
        {
            var amount = _foodProfileController.GetBalance(food.ItemId);
            var isEquipped = food.ItemId == _foodProfileController.EquippedFood;
            if (isEquipped)
                _consumeFoodButton.SetValue(food, amount);
            button.SetValue(food, amount);
            button.Entity.SetActive(!isEquipped && amount > 0);
            hasChoice |= !isEquipped && amount > 0;
        }
        _foodSelectionElements.SetActive(hasChoice);
    }

    private void Choose(FoodConfig food)
    {
        // A refused food leaves both the equipped one and the open menu as they are.
        if (!_foodProfileController!.HasAnyFoodOfType(food.ItemId))
            return;
        _foodProfileController.EquipFood(food.ItemId);
        ShowSelection(false);
    }

    /// <summary>
    /// Opening and closing both go through here, which keeps menu, arrow and countdown in step.
    /// </summary>
    private void ShowSelection(bool shown)
    {
        _foodSelectionMenu.SetActive(shown);
        _toggleFoodButtonImage.Sprite = shown ? _foodSelectionCloseArrow : _foodSelectionOpenArrow;
        // An old countdown must not close a menu opened anew. With 5 seconds, a menu opened at 0,
        // closed at 2 and reopened at 3 closes at 8, not at 5.
        _foodSelectionAutoCloseRoutine?.Stop();
        _foodSelectionAutoCloseRoutine = shown ? Start(CloseLater()) : null;

        IEnumerator CloseLater()
        {
            yield return Wait.Seconds(_foodSelectionAutoCloseDuration);
            ShowSelection(false);
        }
    }
}

/// <summary>A food, how much of it there is, and what it does.</summary>
public sealed class FoodHudButton : Component
{
    [Authored] private HudButton _hudButton = null!;
    [Authored] private IconValueView _iconValueView = null!;
    [Authored] private SpriteLoaderAsync _powerupIcon = null!;

    private FoodConfig? _shown;

    public HudButton HudButton => _hudButton;

    public void SetValue(FoodConfig food, int amount)
    {
        // Set before the early return, because the amount can change while the food stays the
        // same; the icons are only loaded for another food.
        _iconValueView.SetAmount(amount);
        if (food == _shown)
            return;
        _shown = food;
        _iconValueView.SetIcon(food.IconSimplistic);
        if (food.Abilities.Count > 0)
            _powerupIcon.LoadSprite(food.Abilities[0].IconReference);
    }
}
