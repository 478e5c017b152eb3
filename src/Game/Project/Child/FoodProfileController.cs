/*
 * Keeps the child's food amounts and the equipped food in the stored profile document, and raises
 * events when they change. Amounts change through ChangeFood, which AddFood and TryConsumeFood
 * both use, so that listeners hear of it. Eating also depends on a cooldown, whose start times
 * live in memory here and not in the document. The document must be loaded before anything is read
 * or changed.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What the child has to eat, and which of it is at hand.</summary>
public sealed class FoodProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    private readonly Dictionary<string, double> _lastConsumedTimes = [];

    /// <summary>The food's id and its new amount.</summary>
    public event Action<string, int>? OnFoodAmountChanged;
    public event Action<string?>? OnEquippedFoodChanged;

    private ProfileStateDocument Document => storage.Value!;
    private FoodsConfig Config => gameConfig.Value.FoodsConfig;

    public string? EquippedFood => Document.EquippedFood;
    public bool HasFoodEquipped => !string.IsNullOrEmpty(EquippedFood);

    public int GetBalance(string id) => Document.Foods.GetValueOrDefault(id);

    public bool HasAnyFoodOfType(string id) => GetBalance(id) > 0;

    /// <summary>Also those that are used up.</summary>
    public List<string> GetEncounteredFoodIds() => [.. Document.Foods.Keys];

    /// <summary>
    /// Doesn't check that the child has any of this food; TryConsumeEquippedFood finds that out
    /// when it is eaten.
    /// </summary>
    public void EquipFood(string id)
    {
        Document.EquippedFood = id;
        OnEquippedFoodChanged?.Invoke(id);
    }

    public void UnequipCurrentlyEquippedFood() => Document.EquippedFood = null;

    public bool TryConsumeEquippedFood() => HasFoodEquipped && TryConsumeFood(EquippedFood!);

    public bool TryConsumeFood(string id)
    {
        // Nothing is taken and no cooldown starts unless both checks pass. Eating the last one
        // leaves an entry of 0, so GetEncounteredFoodIds still lists the food.
        if (!HasAnyFoodOfType(id) || IsOnCooldown(id))
            return false;
        ChangeFood(id, -1);
        _lastConsumedTimes[id] = Time.Now;
        return true;
    }

    /// <summary>
    /// Eaten at 100 with a cooldown of 5, a food is refused while the time is below 105 and can be
    /// eaten again at 105. Food without a config has no cooldown.
    /// </summary>
    public bool IsOnCooldown(string id) =>
        Config.TryGetFoodConfig(id, out var food) && _lastConsumedTimes.TryGetValue(id, out var last) && Time.Now < last + food.ActivationCooldown;

    /// <summary>
    /// A negative amount takes food away. There is no lower limit here, so the caller has to check
    /// the balance first, as TryConsumeFood does.
    /// </summary>
    public void ChangeFood(string id, int amount)
    {
        Document.Foods[id] = GetBalance(id) + amount;
        OnFoodAmountChanged?.Invoke(id, GetBalance(id));
    }

    /// <summary>The first food goes straight into the hand.</summary>
    public void AddFood(string id, int amount)
    {
        // The amount goes in before the food is equipped, so listeners to the equip event already
        // find the new balance.
        ChangeFood(id, amount);
        if (!HasFoodEquipped)
            EquipFood(id);
    }

    public void NotifyCurrentState()
    {
        // Goes through the config and not the stored amounts, so a food that the child has never
        // had is reported with 0.
        foreach (var food in Config.FoodConfigs)
            OnFoodAmountChanged?.Invoke(food.ItemId, GetBalance(food.ItemId));
        OnEquippedFoodChanged?.Invoke(EquippedFood);
    }

    /// <summary>Food that is no longer in the game can't stay in the hand; its amount waits for its return.</summary>
    public void ValidateFoodStorage()
    {
        if (!HasFoodEquipped || !Document.Foods.ContainsKey(EquippedFood!) || Config.TryGetFoodConfig(EquippedFood, out _))
            return;
        Log.Info($"Validation - Unequipping food with invalid id {EquippedFood}.");
        Document.EquippedFood = null;
        OnEquippedFoodChanged?.Invoke(null);
    }

    public void DebugConsumeAllFood() => Document.Foods.Clear();

    public void DebugAddFood(int amount)
    {
        foreach (var food in Config.FoodConfigs)
            AddFood(food.ItemId, amount);
    }
}
