namespace Vorn.Core;

public enum ScreenViewOrientation { Any, Portrait, Landscape }

public enum ScreenViewMouseCaptureState { Released, Captured }

/// <summary>
/// The base of every screen and popup. Views are passive: their controllers fill them while they are about to show
/// and listen to their events; the navigator decides when they show, hide and take input.
/// </summary>
public class ScreenView : Component
{
    /// <summary>What the key for "yes" presses while the screen is on top.</summary>
    public virtual VornButton? ConfirmButton => null;

    /// <summary>What the key that began a talk presses to go on with it. None where something is asked or sold: that would be answered unread.</summary>
    public virtual VornButton? GoOnButton => null;

    [Authored] private Canvas? _canvas;
    private CanvasGroup? _canvasGroup;
    [Authored] private ScreenViewOrientation _orientation;
    [Authored] private ScreenViewMouseCaptureState _mouseCaptureState;

    public event Action? OnShown;
    public event Action? OnHidden;
    public event Action? OnGoBackRequested;

    public Canvas? Canvas => _canvas;
    public ScreenViewOrientation Orientation => _orientation;
    public ScreenViewMouseCaptureState MouseCaptureState => _mouseCaptureState;

    /// <summary>
    /// Called once when the view begins to show, after it was filled and before its object is activated:
    /// a view that animates itself activates itself first.
    /// </summary>
    public virtual IScreenTransition GetShowingTransition() => InstantScreenTransition.Instance;

    public virtual void Shown() => OnShown?.Invoke();

    /// <summary>Not called when the view is hidden at once.</summary>
    public virtual IScreenTransition GetHidingTransition() => InstantScreenTransition.Instance;

    public virtual void Hidden() => OnHidden?.Invoke();

    /// <summary>Back buttons may be wired to this.</summary>
    public void NotifyGoBackRequested() => OnGoBackRequested?.Invoke();

    public void SetSortOrder(int order)
    {
        if (Alive(_canvas))
            _canvas.SortOrder = order;
        else
            Log.Error("Unable to set sort order on view (no Canvas found), either implement other GetComponent calls or manually set sort order.", Entity);
    }

    public void SetInteractable(bool interactable)
    {
        _canvasGroup ??= Get<CanvasGroup>() ?? Entity.Add<CanvasGroup>();
        _canvasGroup.Interactable = interactable;
    }
}
