/*
 * Opens and closes a panel in the world, and lets its one button be pressed only in between.
 * WorldPopupView scales the canvas and raises its events; WorldPopupInteraction hangs on those to
 * connect and disconnect the button, and passes a press to its own listeners. These carry out the
 * deal and answer with NotifySuccess or NotifyFailed. The two purchase components only add price
 * and item displays on top.
 */
namespace Vorn.Project;

/// <summary>A panel in the world with one button: an offer, say. Designers wire what opens and closes it.</summary>
public sealed class WorldPopupView : Component
{
    [Authored] private Hook _onShow = new();
    [Authored] private Hook _onHide = new();
    [Authored] private Canvas _canvas = null!;
    [Authored] private EaseConfig _showEase = new();
    [Authored] private EaseConfig _hideEase = new();

    private Sequence? _sequence;
    private float _originalScale = 1;
    private bool _isShowing;

    public event Action<PawnController>? OnShow;
    public event Action? OnHide;

    public void ShowPopup(PawnController pawn)
    {
        _isShowing = true;
        // Listeners run before the canvas is switched on, so they can still fill in a price or a
        // state unseen.
        OnShow?.Invoke(pawn);
        _onShow.Raise();
        Play(new Sequence(this).Append(() => _canvas.Entity.SetActive(true)).Append(_showEase.ApplyTo(_canvas.Transform.TweenScale(_originalScale, _showEase.Duration))));
    }

    public void HidePopup()
    {
        // Closing what isn't open raises nothing. The flag falls before the events, so a listener
        // that hides the popup again ends here.
        if (!_isShowing)
            return;
        _isShowing = false;
        _onHide.Raise();
        OnHide?.Invoke();
        Play(new Sequence(this).Append(_hideEase.ApplyTo(_canvas.Transform.TweenScale(0, _hideEase.Duration))).Wait(_hideEase.Duration).Append(() => _canvas.Entity.SetActive(false)));
    }

    protected override void OnCreated()
    {
        // Must be read before the scale is set to zero below, or the popup would grow to nothing.
        // X stands for all axes, so the canvas should be scaled evenly.
        _originalScale = _canvas.Transform.LocalScale.X;
        _canvas.Entity.SetActive(false);
        _canvas.Transform.LocalScale = default;
    }

    protected override void OnRemoved() => _sequence?.Kill();

    private void Play(Sequence sequence)
    {
        // A popup reopened while it shrinks would otherwise be switched off by the last step of
        // the old sequence.
        _sequence?.Kill();
        _sequence = sequence;
    }
}

/// <summary>The button of a world popup. It only reports the press; whoever listens answers whether it worked.</summary>
public sealed class WorldPopupInteraction : Component
{
    [Authored] private WorldPopupView _popup = null!;
    [Authored] private VornButton _button = null!;
    [Authored] private Color _availableColor = new(0, 1, 0);
    [Authored] private Color _unavailableColor = new(0.5f, 0.5f, 0.5f);
    [Authored] public Hook OnSuccess = new();
    [Authored] public Hook OnFailed = new();

    public event Action? OnInteracted;

    public WorldPopupView Popup => _popup;

    /// <summary>
    /// Raises the event even if the popup is closed; only the button is tied to its opening.
    /// </summary>
    public void Interact() => OnInteracted?.Invoke();
    public void NotifySuccess() => OnSuccess.Raise();
    public void NotifyFailed() => OnFailed.Raise();

    /// <summary>
    /// An unavailable button is disabled as well as recoloured, while the popup stays open.
    /// </summary>
    public void SetAvailableState(bool available) => (_button.Enabled, _button.Color) = (available, available ? _availableColor : _unavailableColor);

    protected override void OnCreated()
    {
        _popup.OnShow += _ =>
        {
            // Shown twice, it must not sell twice.
            _button.onClick.Remove(Interact);
            _button.onClick.Add(Interact);
        };
        // Disconnected as soon as hiding begins, so a press during the shrink does nothing.
        _popup.OnHide += () => _button.onClick.Remove(Interact);
    }
}

/// <summary>An offer with its price.</summary>
public sealed class WorldPopupPurchase : Component
{
    [Authored] private IconValueView _priceValueView = null!;
    [Authored] private WorldPopupInteraction _interactionPopup = null!;

    public WorldPopupInteraction Interaction => _interactionPopup;
    public WorldPopupView Popup => _interactionPopup.Popup;

    /// <summary>
    /// Only displays the price; charging it is up to whoever listens to the interaction.
    /// </summary>
    public void SetPurchasePrice(CurrencyValueConfig price) => _priceValueView.SetCurrencyValue(price);
}

/// <summary>One currency for another.</summary>
public sealed class WorldPopupCurrencyPurchase : Component
{
    [Authored] private WorldPopupPurchase _purchasePopup = null!;
    [Authored] private IconValueView _purchaseItemValueView = null!;

    public WorldPopupInteraction Interaction => _purchasePopup.Interaction;
    public WorldPopupView Popup => _purchasePopup.Popup;

    /// <summary>
    /// The price goes to the inner offer's display, the item bought to this component's own.
    /// </summary>
    public void SetPurchasePrice(CurrencyValueConfig price) => _purchasePopup.SetPurchasePrice(price);
    public void SetPurchaseItem(CurrencyValueConfig item) => _purchaseItemValueView.SetCurrencyValue(item);
}
