/*
 * Runs a visit to a food stall, from opening its scene to the press on the back button. SetVendor
 * has to come first, because all texts, prices and the food itself are read from the vendor's
 * config. ActivateVendor then clears the last visit's result and opens the view, where a click on
 * an offer selects it and Buy takes the selection from the view. IsVendorDone and ExitReaction
 * tell the outside how the visit stands.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>A visit to a food stall, with one kind of food to buy by the piece or by the bag.</summary>
public sealed class FoodVendorViewController(ScreenViewController screens, ProfileController profile) : IVendorStateController
{
    private FoodVendor? _foodVendor;
    private bool _isDone;
    private VendorExitReaction _exitReaction;

    public event Action<FoodVendorView>? OnStartedShowingView;
    public event Action<FoodVendorView>? OnCloseClicked;

    public bool IsVendorDone => _isDone;
    public VendorExitReaction ExitReaction => _exitReaction;

    /// <summary>
    /// Fails on null until SetVendor has been called with a vendor that has a config.
    /// </summary>
    private FoodVendorConfig Config => _foodVendor!.Config!;

    public void SetVendor(FoodVendor vendor) => _foodVendor = vendor;

    /// <summary>
    /// Both results are reset because the controller can serve many visits; a leftover true would
    /// end the next one at once.
    /// </summary>
    public void ActivateVendor()
    {
        (_isDone, _exitReaction) = (false, VendorExitReaction.None);
        OpenFoodVendorView(() => _isDone = true);
    }

    public void OpenFoodVendorView(Action onClosed) => screens.NavigateToScene<FoodVendorView>(FoodVendorView.kFoodVendorViewScene, view =>
    {
        OnStartedShowingView?.Invoke(view);
        Scenes.SetActive(view.Entity.Scene!);
        CustomLightSettings.LightUp(view, view._sceneCustomLightSettings);
        profile.Vendor.VisitVendor(Config.Id);
        view._backButton.onClick.Add(() =>
        {
            // onClosed comes last, so the highlight is off and the listeners have been told before
            // the visit counts as done.
            _foodVendor!.SetHighlightFeedback(false);
            OnCloseClicked?.Invoke(view);
            onClosed();
        });
        view.OnGoBackRequested += view._backButton.Press;
        view._buyButton.onClick.Add(() => Buy(view));
        Welcome(view);
        LayOut(view);
    });

    private void Welcome(FoodVendorView view)
    {
        var food = Config.FoodUnit;
        view.UpdateInventoryDisplay(food.Icon, profile.Food.GetBalance(food.ItemId));
        view.SetName(Config.VendorName);
        if (food.Model != null)
            view.InstantiateFoodModel(food.Model);
        else
            Log.Warning("FoodVendorView cannot display food model because it's not assigned in the config.");
        // Nothing is selected yet, so there is nothing to buy; a click on an offer decides anew.
        view._buyButton.Interactable = false;
        view.SetPriceElementsActive(false);
        view.SetDescription(Config.WelcomeMessage, Config.WelcomeMessageTitle);
        view.SetDisplayMode(FoodVendorView.DisplayMode.Welcome);
        // Only the first ability gets an icon, and food without abilities leaves the icon
        // untouched.
        if (food.Abilities is [var ability, ..])
            view.SetAbilityIcon(ability.IconReference);
    }

    private void LayOut(FoodVendorView view)
    {
        // One food is offered twice, as a single unit and as a bundle with its own cost and
        // amount.
        Offer(view, Config.FoodUnitCost, 1, Config.FoodUnitDescriptionTitleFormat, Config.FoodUnitDescription);
        var bundle = Offer(view, Config.BundleCost, Config.BundleUnitsAmount, Config.FoodBundleDescriptionTitleFormat, Config.FoodBundleDescription);
        if (Config.IconOverrideForBundle != null)
            bundle.SetIconOverride(Config.IconOverrideForBundle);
    }

    private FoodItemDisplay Offer(FoodVendorView view, CurrencyValueConfig cost, int amount, string titleFormat, string description)
    {
        var display = view.InstantiateItemDisplay();
        display.SetItem(Config.FoodUnit, cost, amount, Config.AmountLabelFormat);
        display.SetSelected(false);
        display.Button.onClick.Add(() =>
        {
            // The balance is asked at each click, not when the shelf is laid out, so money spent
            // since then counts.
            view.SetBuyPrice(cost, profile.Currency.CanAfford(cost.AsValue));
            view.SetPriceElementsActive(true);
            view._buyButton.Interactable = profile.Currency.CanAfford(cost.AsValue);
            view.SetDescription(description, string.Format(CultureInfo.InvariantCulture, titleFormat, amount, Config.FoodUnit.PrettyName));
            view.SetSelectedDisplay(display);
            view._audio.Select();
            view.SetDisplayMode(FoodVendorView.DisplayMode.ItemSelected);
        });
        return display;
    }

    private void Buy(FoodVendorView view)
    {
        // A press without a selected offer does nothing, not even a sound.
        if (view.SelectedDisplay is not { FoodConfig: { } food } offer)
            return;
        // The amount comes from the offer: for a bundle of five, one press asks for five units at
        // the bundle's cost. A refusal leaves the selection in place.
        if (!profile.TryBuyItem(Config.Id, new(food, offer.AmountOfFoodUnits), offer.Cost))
        {
            view._audio.InsufficientFunds();
            return;
        }
        view.UpdateInventoryDisplay(food.Icon, profile.Food.GetBalance(food.ItemId));
        view._audio.Buy();
        view.DoPurchaseFeedback();
        // Stays for the rest of the visit, even if a later purchase is refused.
        _exitReaction = VendorExitReaction.FoodPurchase;
    }
}
