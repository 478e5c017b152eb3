/*
 * Keeps the balances in the profile document as a dictionary from currency id to amount, where a
 * missing entry counts as zero. Adding and spending both end in ChangeCurrency, which stores the
 * sum and then raises OnCurrencyChanged. DepleteCurrencies and SpendAllCurrencyDebug write the
 * balances themselves and raise the event on their own. Spending doesn't look at the balance, so
 * callers ask CanAfford first and may call RaiseNotEnoughCurrency instead.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What the child has to spend.</summary>
public sealed class CurrencyProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    /// <summary>The new balance, and by how much it changed.</summary>
    public event Action<CurrencyValue, int>? OnCurrencyChanged;
    public event Action<CurrencyValue>? OnNotEnoughCurrency;

    private Dictionary<string, int> Balances => storage.Value!.Currencies;

    public CurrencyValue GetBalance(string id) => new(id, Balances.GetValueOrDefault(id));

    public bool CanAfford(CurrencyValue cost) => GetBalance(cost.Id).Amount >= cost.Amount;

    /// <summary>All of it together, also where two costs take from one purse.</summary>
    public bool CanAfford(IEnumerable<CurrencyValue> costs) =>
        costs.GroupBy(cost => cost.Id).All(purse => CanAfford(new CurrencyValue(purse.Key, purse.Sum(cost => cost.Amount))));

    public void AddCurrency(string id, int amount) => ChangeCurrency(new(id, amount));

    public void AddCurrency(CurrencyValue value) => ChangeCurrency(value);

    /// <summary>
    /// Takes the cost as a positive amount and turns the sign: a cost of 20 becomes a change of
    /// -20.
    /// </summary>
    public void SpendCurrency(CurrencyValue value) => ChangeCurrency(value with { Amount = -value.Amount });

    /// <summary>Whoever spends has asked before whether there is enough.</summary>
    public void ChangeCurrency(CurrencyValue change)
    {
        // No change leaves no new entry behind and wakes no listener.
        if (change.Amount == 0)
            return;
        // With 30 in the purse and a change of -20, 10 is stored and listeners get the balance 10
        // with the change -20.
        Balances[change.Id] = GetBalance(change.Id).Amount + change.Amount;
        OnCurrencyChanged?.Invoke(GetBalance(change.Id), change.Amount);
    }

    public void RaiseNotEnoughCurrency(CurrencyValue value) => OnNotEnoughCurrency?.Invoke(value);

    public void NotifyCurrentState()
    {
        // A change of 0 marks a refresh rather than a gain or a loss.
        foreach (var currency in gameConfig.Value.Currencies)
            OnCurrencyChanged?.Invoke(GetBalance(currency.ItemId), 0);
    }

    /// <summary>Takes all that the child has of these.</summary>
    public void DepleteCurrencies(IEnumerable<CurrencyConfig> currencies)
    {
        foreach (var currency in currencies)
            if (Balances.TryGetValue(currency.ItemId, out var balance))
            {
                // The old balance was read before this, so listeners learn how much was taken: 30
                // is told as 0 and -30. Currencies without an entry are passed over silently.
                Balances[currency.ItemId] = 0;
                OnCurrencyChanged?.Invoke(new(currency.ItemId, 0), -balance);
            }
    }

    public void AddDebugCurrency(int amount)
    {
        foreach (var currency in gameConfig.Value.Currencies)
            AddCurrency(currency.ItemId, amount);
    }

    public void SpendAllCurrencyDebug()
    {
        // Clearing goes past ChangeCurrency, so the listeners have to be told afterwards; they see
        // balances of 0 with a change of 0.
        Balances.Clear();
        NotifyCurrentState();
    }
}
