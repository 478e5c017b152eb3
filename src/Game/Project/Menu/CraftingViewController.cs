/*
 * Fills the collection screen with one button per currency and describes the one that was pressed.
 * OpenCraftingView navigates to the view and runs Fill, which reads the balances anew; Select then
 * changes description and highlight. Buttons are cached by item id and reused, and the selected
 * currency is remembered between openings.
 */
namespace Vorn.Project;

/// <summary>Shows what the child has of everything that can be collected. It changes nothing.</summary>
public sealed class CraftingViewController(
    ScreenViewController screenViewController, CraftingView view, CurrencyProfileController currencies, GameConfig gameConfig)
{
    private readonly Dictionary<string, ResourceButtonWidget> _resourceButtonWidgets = [];
    private CurrencyConfig? _selectedCurrency;

    public void OpenCraftingView() => screenViewController.NavigateTo(view, _ => Fill());

    public void DeselectButtons()
    {
        foreach (var button in _resourceButtonWidgets.Values)
            button.SelectionFeedback.SetActive(false);
    }

    private void Fill()
    {
        Describe(_selectedCurrency);
        // Hides all cached buttons first; only currencies that are still listed and not excluded
        // are switched on again below.
        foreach (var button in _resourceButtonWidgets.Values)
            button.Entity.SetActive(false);
        foreach (var currency in gameConfig.Currencies)
        {
            if (view.CurrenciesNotToShow.Any(hidden => hidden.ItemId == currency.ItemId))
                continue;
            if (!_resourceButtonWidgets.TryGetValue(currency.ItemId, out var button))
                _resourceButtonWidgets[currency.ItemId] = button = view.InstantiateResourceButtonWidget();
            button.SetCurrencyValue(new() { Config = currency, Amount = currencies.GetBalance(currency.ItemId).Amount });
            button.Entity.SetActive(true);
            // A reused button still carries the listener of the last opening, which would
            // otherwise pile up.
            button.Button.onClick.RemoveAll();
            button.Button.onClick.Add(() => Select(currency, button));
        }
    }

    private void Select(CurrencyConfig currency, ResourceButtonWidget button)
    {
        _selectedCurrency = currency;
        Describe(currency);
        // Clears every highlight before setting the new one, so that only one button looks
        // selected.
        DeselectButtons();
        button.SelectionFeedback.SetActive(true);
    }

    private void Describe(CurrencyConfig? currency)
    {
        view.DescriptionDisplay.Entity.SetActive(currency != null);
        if (currency != null)
            view.DescriptionDisplay.Set(currency.PrettyName, currency.Description);
    }
}
