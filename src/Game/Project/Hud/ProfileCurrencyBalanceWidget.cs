/*
 * Keeps an IconValueView in step with the balance of one currency in the profile. Initialize,
 * called from outside or by OnStarted for an authored currency, writes the present balance and
 * then listens to the profile's currency controller until the widget is removed. Later changes
 * update the number and raise the hooks.
 */
namespace Vorn.Project;

/// <summary>Shows what the child has of one currency, for the life of the widget.</summary>
public sealed class ProfileCurrencyBalanceWidget : Component
{
    [Authored] private CurrencyConfig? _currencyConfig;
    [Authored] private IconValueView _iconValueView = null!;
    [Authored] public Hook OnBalanceIncreased = new();
    [Authored] public Hook OnBalanceDecreased = new();
    [Authored] public Hook OnInsufficientFunds = new();

    private CurrencyProfileController? _currencyProfileController;

    public bool IsInitialized { get; set; }
    public CurrencyConfig? Currency => _currencyConfig;

    public void Initialize(CurrencyConfig currencyConfig)
    {
        // A second run would subscribe the handlers again, and one change would then raise its
        // hook twice.
        if (IsInitialized)
        {
            Log.Error("Initialize was called on an already initialized widget. We have to manage callbacks better if we want to allow this. Bailing.");
            return;
        }
        _currencyConfig = currencyConfig;
        _currencyProfileController = GameSceneController.Instance!.Profile.Currency;
        _iconValueView.SetIcon(currencyConfig.IconSmall);
        // Written before the widget subscribes, so the opening balance raises no hook.
        _iconValueView.SetAmount(_currencyProfileController.GetBalance(currencyConfig.ItemId).Amount);
        _currencyProfileController.OnCurrencyChanged += OnCurrencyChanged;
        _currencyProfileController.OnNotEnoughCurrency += OnNotEnoughCurrency;
        IsInitialized = true;
    }

    /// <summary>For another currency: a widget keeps its own for life.</summary>
    public ProfileCurrencyBalanceWidget ReplaceByNew()
    {
        // The successor takes the same place among its siblings. Call Initialize on it with the
        // new currency before it starts, as OnStarted initializes only a widget that isn't yet.
        var successor = Instantiate(this, Transform.Parent);
        successor.Transform.SiblingIndex = Transform.SiblingIndex;
        Entity.SetActive(false);
        Destroy(Entity);
        return successor;
    }

    protected override void OnStarted()
    {
        // A screen that is only looked at has no child whose coins it could count.
        if (_currencyConfig != null && !IsInitialized && GameSceneController.Instance != null)
            Initialize(_currencyConfig);
    }

    protected override void OnRemoved()
    {
        // Null means that Initialize never got as far as subscribing, so there is nothing to undo.
        if (_currencyProfileController == null)
            return;
        _currencyProfileController.OnCurrencyChanged -= OnCurrencyChanged;
        _currencyProfileController.OnNotEnoughCurrency -= OnNotEnoughCurrency;
    }

    private void OnCurrencyChanged(CurrencyValue balance, int change)
    {
        // The controller reports other currencies too.
        if (balance.Id != _currencyConfig!.ItemId)
            return;
        _iconValueView.SetAmount(balance.Amount);
        // A change of 5 raises the first hook and -5 the second; 0 only sets the number.
        if (change > 0)
            OnBalanceIncreased.Raise();
        else if (change < 0)
            OnBalanceDecreased.Raise();
    }

    private void OnNotEnoughCurrency(CurrencyValue cost)
    {
        if (cost.Id == _currencyConfig!.ItemId)
            OnInsufficientFunds.Raise();
    }
}
