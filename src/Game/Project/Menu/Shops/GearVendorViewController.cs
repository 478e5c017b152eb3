/*
 * Runs a visit to a gear shop, from opening its scene to leaving it. SetVendor must come first,
 * since Config is read from the vendor, and ActivateVendor then opens the view. BringCustomer sets
 * up the figure in the mirror, FillShelf lays out the items, Select tries one on, and Buy pays for
 * the selected one and puts it on if it fits. The view holds the selection between Select and Buy,
 * and Leave ends the visit through the onClosed callback.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>A visit to a shop for gear: everything can be tried on, and what is bought is worn at once.</summary>
public sealed partial class GearVendorViewController(ScreenViewController screens, ProfileController profile, GameConfig gameConfig, NotificationController notifications)
    : IVendorStateController
{
    /// <summary>
    /// Each currency on the shelf once, gathered by FillShelf and used again by Buy to refresh the
    /// balances.
    /// </summary>
    private readonly List<CurrencyConfig> _relevantCurrencies = [];
    private GearVendor? _gearVendor;
    private bool _isDone;
    /// <summary>
    /// Made anew for each opening, so it is null before the first one.
    /// </summary>
    private PawnGraphicsController? _pawnGraphicsController;

    public event Action<GearVendorView>? OnStartedShowing;
    public event Action<GearVendorView>? OnCloseClicked;

    public bool IsVendorDone => _isDone;
    public VendorExitReaction ExitReaction => VendorExitReaction.None;

    public bool HasAvailableItems => profile.Vendor.VendorConfigHasPurchasableItems(Config);
    /// <summary>
    /// All three must hold: the item is free, its stars are reached, and the profile can still take
    /// it. The back button is hidden on the strength of this, so it has to mean that a claim is
    /// possible.
    /// </summary>
    public bool HasAnyFreeClaimableItem => Config.Items.Exists(offer => offer.IsFree && offer.RequiredStars <= profile.CollectedStarCount && profile.CanAddItem(offer.Item));
    /// <summary>
    /// A shop without such a lesson gives false, because null does not match the pattern.
    /// </summary>
    public bool ShouldOpenBaitShop => Config.FirstVendorFtueIdOrNull is { IsCompleted: false };

    private GearVendorConfig Config => _gearVendor!.Config!;

    public void SetVendor(GearVendor vendor) => _gearVendor = vendor;

    public void ActivateVendor()
    {
        _isDone = false;
        OpenGearVendorView(() => _isDone = true);
    }

    public void OpenGearVendorView(Action onClosed)
    {
        profile.Vendor.VisitVendor(Config.Id);
        var decoration = new ShopDecoration(Config);
        screens.NavigateToScene<GearVendorView>(GearVendorView.kGearVendorViewScene, view =>
        {
            OnStartedShowing?.Invoke(view);
            Scenes.SetActive(view.Entity.Scene!);
            decoration.PutUp(view);
            CustomLightSettings.LightUp(view, view._sceneCustomLightSettings);
            // Has to come before the back button is set up below, which asks the figure whether it
            // has failed.
            BringCustomer(view);
            // The figure and the decoration belong to this one opening and go when the view is
            // hidden.
            view.OnHidden += () =>
            {
                _pawnGraphicsController!.Cleanup();
                decoration.TakeDown();
            };
            view._backButton.onClick.Add(() => Leave(view, onClosed));
            view.OnGoBackRequested += () =>
            {
                // Without this check, going back would get round a back button that is hidden
                // until something is claimed.
                if (view._backButton is { IsInteractable: true, Entity.ActiveInScene: true })
                    view._backButton.Press();
            };
            // Nobody is locked in with a mirror that stays empty.
            var mustClaim = Config.ForceBuyItemFtueIdOrNull is { IsCompleted: false } && HasAnyFreeClaimableItem;
            // Select ignores clicks until the figure is ready, so with a failed figure nothing
            // could be claimed and the button must stay.
            view._backButton.Entity.SetActive(!mustClaim || _pawnGraphicsController!.HasFailed);
            view._buyButton.onClick.Add(() => Buy(view));
            view._buyButton.Interactable = false;
            view.SetName(Config.VendorName);
            view.SetPriceElementsActive(false);
            view.AcquiredFeedbackElements.SetActive(false);
            Describe(view);
            FillShelf(view);
            // Comes after the shelf is filled, because taking the present refreshes the displays
            // that stand there.
            if (ShouldOpenBaitShop)
                OfferFirstVehicle(view);
            view.SetScrollViewStartingPosition();
        });
    }

    private void BringCustomer(GearVendorView view)
    {
        _pawnGraphicsController = new(gameConfig, view._pawnGraphicsParent, isMenuContext: true);
        _pawnGraphicsController.OnPawnGraphicsFullyLoaded += (_, _) => view.PawnGearHasBeenLoaded();
        _pawnGraphicsController.ReflectProfileState(profile.Character);
    }

    private void FillShelf(GearVendorView view)
    {
        _relevantCurrencies.Clear();
        // The sort is stable: items that need the same number of stars keep their order from the
        // config.
        var items = Config.SortItemsByRequiredStars ? Config.Items.OrderBy(static item => item.RequiredStars) : Config.Items.AsEnumerable();
        foreach (var item in items)
        {
            var display = view.InstantiateItemDisplay();
            Refresh(display, item);
            display.SetSelected(false);
            display.Button.onClick.Add(() => Select(view, display, item));
            // Adds only what is new: if coins are listed and a price names coins and gems, gems
            // are added. Except reads the whole list before it yields anything, so the list can
            // grow meanwhile.
            _relevantCurrencies.AddRange(item.PriceList.Select(static price => price.Config).OfType<CurrencyConfig>().Except(_relevantCurrencies));
        }
        view.RefreshCurrencyBalance(_relevantCurrencies, profile.Currency);
    }

    private void Refresh(GearItemDisplay display, VendorItem item)
    {
        // Owned means that the profile cannot take the item any more. An owned item is not shown
        // as locked, even when its stars are not reached.
        var isOwned = !profile.CanAddItem(item.Item);
        display.SetVendorItem(item, profile.CollectedStarCount, isLocked: !isOwned && IsLocked(item), isOwned);
    }

    /// <summary>
    /// Reaching the number is enough: with 10 stars required, 9 are locked and 10 are not.
    /// </summary>
    private bool IsLocked(VendorItem item) => profile.CollectedStarCount < item.RequiredStars;

    /// <summary>
    /// Called at opening and after each purchase, so the sold-out text appears once nothing
    /// purchasable is left.
    /// </summary>
    private void Describe(GearVendorView view)
    {
        if (HasAvailableItems)
            view.SetDescription(Config.WelcomeMessage, Config.WelcomeMessageTitle);
        else
            view.SetDescription(Config.SoldOutMessage, Config.SoldOutTitle);
    }

    private void Select(GearVendorView view, GearItemDisplay display, VendorItem item)
    {
        // Selecting changes the model in the mirror, so clicks are ignored until the figure is
        // ready.
        if (!_pawnGraphicsController!.IsReady)
            return;
        // From most of the shelf no arrow key leads to the button: the same thing once more does.
        if (Focus.ShowsRing && view.SelectedDisplay == display && view._buyButton is { IsInteractable: true, Entity.ActiveInScene: true } buy)
        {
            Focus.LeadTo(buy);
            return;
        }
        var isOwned = !profile.CanAddItem(item.Item);
        var isLocked = !isOwned && IsLocked(item);
        view.SetBuyPrice(item.PriceList, profile.Currency);
        // A locked item still shows its price; only an owned one hides it.
        view.SetPriceElementsActive(!isOwned);
        view.RefreshCurrencyBalanceDisplayHighlights(isOwned ? [] : item.PriceList);
        view.AcquiredFeedbackElements.SetActive(isOwned);
        view.BuyButtonLabel.Text = item.IsFree ? view.BuyButtonFreeItemText : view.BuyButtonDefaultText;
        view.SetDescription(item.Item.Description, item.Item.PrettyName);
        // One of three things is seen: the acquired mark for an owned item, the lock for one that
        // needs more stars, or the buy button. That button is there but cannot be pressed when the
        // balance is too small.
        view._buyButton.Entity.SetActive(!isOwned && !isLocked);
        view._buyButton.Interactable = !isOwned && !isLocked && profile.Currency.CanAfford(item.PriceListAsValues);
        view._lockedButtonRoot.SetActive(isLocked);
        // Set only now, because the check for a second click above compares with the selection
        // before this one.
        view.SetSelectedDisplay(display);
        DetermineSuitableCharacterModelForShowingItem(item.Item);
        view._audio.Select();
    }

    private void Buy(GearVendorView view)
    {
        if (view.SelectedDisplay is not { VendorItem: { } offer } display || IsLocked(offer))
            return;
        // A figure that is not ready costs only the gesture; the purchase goes ahead without it.
        var customer = _pawnGraphicsController!.IsReady ? _pawnGraphicsController.PawnGraphics : null;
        // The profile has the last word on the purchase. On a refusal the buttons, the price and
        // the balances stay as they were.
        if (!profile.TryBuyItem(Config.Id, new(offer.Item, 1), offer.PriceListAsValues))
        {
            customer?.PurchaseFail();
            view._audio.InsufficientFunds();
            return;
        }
        customer?.PurchaseGear();
        view._audio.Buy();
        display.SignalOnPurchaseItem();
        view.SignalBalanceChange(offer.PriceList);
        // From here the view is brought to the state that Select gives an owned item, without a
        // new click.
        view._buyButton.Interactable = false;
        view._buyButton.Entity.SetActive(false);
        view.SetPriceElementsActive(false);
        view._lockedButtonRoot.SetActive(false);
        view.AcquiredFeedbackElements.SetActive(true);
        Describe(view);
        view.RefreshCurrencyBalance(_relevantCurrencies, profile.Currency);
        view.RefreshCurrencyBalanceDisplayHighlights([]);
        PutOn(offer.Item);
        // Any purchase completes the lesson, not only a free one, and the back button that the
        // lesson may have hidden returns.
        if (Config.ForceBuyItemFtueIdOrNull is { IsCompleted: false } lesson)
            lesson.Complete();
        view._backButton.Entity.SetActive(true);
        // The buy button has just been hidden, so the focus needs a new place: the item that was
        // bought.
        if (Focus.ShowsRing)
            Focus.LeadTo(display.Button);
    }

    private void PutOn(ItemConfigBase item)
    {
        // Without a current character or gear set nothing is put on, and missing restrictions
        // count as not fitting. The item is then owned but not worn.
        if (profile.Character is { CurrentCharacterConfig: { } character, CurrentGearSet: { } gear } && GetGearRestrictionsOrNull(item)?.DoesFitCharacter(character) == true)
            profile.Character.SelectGearSet(gear.CloneWithItem(item));
    }

    /// <summary>The first vehicle is a present, handed over in its shop.</summary>
    private void OfferFirstVehicle(GearVendorView view)
    {
        var present = gameConfig.Ftue.FirstVehicleOfferingsFtueConfig;
        // Outside the child learns to ride.
        view._backButton.onClick.Add(() =>
        {
            if (present.VehicleTutorialFtueId is { IsCompleted: false } ride)
                ride.Initiate();
        });
        // The shelf and the mirror were set up before the present was taken, so both are brought
        // up to date with the profile afterwards.
        new FirstVehicleFtueViewController(screens, profile, present.FirstVehicleFtueViewTemplate, gameConfig).OpenFirstVehicleFtueView(() =>
        {
            _pawnGraphicsController!.ReflectProfileState(profile.Character);
            foreach (var display in view.Displays)
                Refresh(display, display.VendorItem!);
            view.OnPresentTaken.Raise();
        });
    }

    private void Leave(GearVendorView view, Action onClosed)
    {
        // What is worn needs no dot that says it is new.
        if (profile.Character.CurrentGearSet is { } gear)
            foreach (var (type, id) in ((ItemType, string?)[])
                [(ItemType.Hat, gear.Hat), (ItemType.Outfit, gear.Outfit), (ItemType.Backpack, gear.Backpack), (ItemType.Shoe, gear.Shoes), (ItemType.Vehicle, gear.Vehicle)])
                if (!string.IsNullOrEmpty(id))
                    notifications.ConsumeNotificationForItem(type, id);
        // onClosed comes last because it is what marks the visit as done.
        _gearVendor!.SetHighlightFeedback(false);
        OnCloseClicked?.Invoke(view);
        onClosed();
    }
}
