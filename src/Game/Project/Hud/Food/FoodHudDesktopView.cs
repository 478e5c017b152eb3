/*
 * Eats foods by id and keeps the hotkeys in step with what is left. Construct must come first: it
 * hands over the controllers, subscribes to amounts and shows the current ones. TryConsumeFood
 * leaves the decision to the profile controller and, if that agrees, starts the abilities of the
 * food. Changed amounts come in through OnFoodAmountChanged, which also picks another food when
 * the equipped one runs out.
 */
namespace Vorn.Project;

/// <summary>The foods that a key eats. Those the child has none of are not shown.</summary>
public sealed class FoodHudDesktopView : Component
{
    [Authored] private List<FoodDesktopHotkey> _foodDesktopHotkeys = [];

    private FoodProfileController? _foodProfileController;
    private FoodsConfig _foodsConfig = null!;
    private ProjectAnalytics _analytics = null!;
    private AbilityController _abilities = null!;

    public void Construct(FoodProfileController foodProfileController, FoodsConfig foodsConfig, ProjectAnalytics analytics, AbilityController abilities)
    {
        (_foodProfileController, _foodsConfig, _analytics, _abilities) = (foodProfileController, foodsConfig, analytics, abilities);
        foodProfileController.OnFoodAmountChanged += OnFoodAmountChanged;
        foreach (var hotkey in _foodDesktopHotkeys)
            hotkey.Show(foodProfileController.GetBalance(hotkey.FoodConfig.ItemId));
    }

    /// <summary>Not while the last one still goes down, and not without any left.</summary>
    public bool TryConsumeFood(string id)
    {
        // An id that the configuration does not know is logged as an error and eats nothing.
        if (!_foodsConfig.TryGetFoodConfig(id, out var food))
        {
            Log.Error($"Invalid FoodConfig id: {id}");
            return false;
        }
        // The food is taken before its abilities are added, so a refusal gives no effect and is
        // not counted; it makes the hotkeys of that food flash.
        if (_foodProfileController!.TryConsumeFood(id))
        {
            _abilities.AddAbilites(food.Abilities, food.Duration);
            _analytics.AreaSummaryTracker.NumFoodPowerUpsConsumed++;
            return true;
        }
        foreach (var hotkey in _foodDesktopHotkeys)
            if (hotkey.FoodConfig.ItemId == id)
                hotkey.FlashNotEnoughFood();
        return false;
    }

    protected override void OnRemoved()
    {
        // Null if the view is removed before Construct has run; there is then nothing to
        // unsubscribe.
        if (_foodProfileController != null)
            _foodProfileController.OnFoodAmountChanged -= OnFoodAmountChanged;
    }

    private void OnFoodAmountChanged(string id, int amount)
    {
        foreach (var hotkey in _foodDesktopHotkeys)
            if (hotkey.FoodConfig.ItemId == id)
                hotkey.Show(amount);
        // Goes on just for the equipped food, and just when none is left: going from 2 to 1 ends
        // here, going from 1 to 0 does not.
        if (amount > 0 || _foodProfileController!.EquippedFood != id)
            return;
        _foodProfileController.UnequipCurrentlyEquippedFood();
        // Takes the first food in the order of the configuration that the child still has. If
        // there is none, nothing stays equipped.
        if (_foodsConfig.FoodConfigs.Find(food => _foodProfileController.HasAnyFoodOfType(food.ItemId)) is { } next)
            _foodProfileController.EquipFood(next.ItemId);
    }
}

/// <summary>One food with its key and how much of it is left.</summary>
public sealed class FoodDesktopHotkey : Component
{
    [Authored] private IconValueView _iconValueView = null!;
    [Authored] private FoodConfig _foodConfig = null!;
    [Authored] private Hook _onNotEnoughFood = new();

    public FoodConfig FoodConfig => _foodConfig;

    public void Show(int amount)
    {
        _iconValueView.SetAmount(amount);
        // Hides the whole hotkey at zero and brings it back as soon as there is some again.
        Entity.SetActive(amount > 0);
    }

    public void FlashNotEnoughFood() => _onNotEnoughFood.Raise();
}
