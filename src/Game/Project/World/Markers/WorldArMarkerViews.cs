/*
 * Draws the state of a WorldArMarker and passes taps on to it. Two of the views subscribe to the
 * marker's events and set sprite and colour from them; the fuller one also grows a background and
 * shows when combat blocks the marker. Both read the marker's present state once at the start,
 * because events tell only of changes. The pointer target works the other way, calling Interact on
 * the marker, and the last component shows its target only while the pointer isn't a finger.
 */
namespace Vorn.Project;

/// <summary>The usual look of a marker: an icon, and a piece with the key that grows behind it once this marker is meant.</summary>
public sealed class WorldArMarkerView : Component
{
    [Authored] private WorldArMarker _marker = null!;
    [Authored] private Image? _icon;
    [Authored] private Sprite? _highlightedSprite;
    [Authored] private Sprite? _defaultSprite;
    [Authored] private Color _iconInteractableColor = Color.White;
    [Authored] private Color _iconNonInteractableColor = new(0.5f, 0.5f, 0.5f);
    [Authored] private Transform _backgroundRoot = null!;
    [Authored] private EaseConfig _backgroundShowEase = new();
    [Authored] private EaseConfig _backgroundHideEase = new();

    /// <summary>Shown while an enemy is in the way.</summary>
    [Authored] private Entity? _blocked;

    /// <summary>
    /// The running grow or shrink; replaced with each highlight change and killed on removal.
    /// </summary>
    private Sequence? _sequence;

    protected override void OnCreated()
    {
        _blocked?.SetActive(false);
        _marker.OnHighlightChanged += ShowHighlight;
        _marker.OnInteractableChanged += ShowInteractable;
        _marker.OnInCombatStateChanged += ShowCombat;
        // No event has told the colour yet, so it is taken from the marker directly.
        ShowInteractable(_marker.Interactable);
        // Starts as if a shrink had just ended, ready for the first highlight.
        _backgroundRoot.LocalScale = default;
        _backgroundRoot.Entity.SetActive(false);
    }

    protected override void OnRemoved()
    {
        _sequence?.Kill();
        _marker.OnHighlightChanged -= ShowHighlight;
        _marker.OnInteractableChanged -= ShowInteractable;
        _marker.OnInCombatStateChanged -= ShowCombat;
    }

    private void ShowHighlight(bool highlighted)
    {
        // Without a sprite for the new state the icon keeps the one it has.
        if (_icon != null && (highlighted ? _highlightedSprite : _defaultSprite) is { } sprite)
            _icon.Sprite = sprite;
        // The blocked sign depends on the highlight too, so it has to be worked out again here
        // even though the combat state hasn't changed. That relies on the marker having updated
        // IsHighlighted before it raises the event.
        ShowCombat(_marker.InCombatState);
        // Otherwise the end of an earlier shrink could switch off a background that is growing
        // again.
        _sequence?.Kill();
        _backgroundRoot.Entity.SetActive(true);
        var ease = highlighted ? _backgroundShowEase : _backgroundHideEase;
        // The wait lasts as long as the ease, so the step added below for a shrink comes after it
        // and the shrinking can be seen.
        _sequence = new Sequence(this).Append(ease.ApplyTo(_backgroundRoot.TweenScale(highlighted ? 1 : 0, ease.Duration))).Wait(ease.Duration);
        if (!highlighted)
            _sequence.Append(() => _backgroundRoot.Entity.SetActive(false));
    }

    private void ShowInteractable(bool interactable)
    {
        if (_icon != null)
            _icon.Color = interactable ? _iconInteractableColor : _iconNonInteractableColor;
    }

    /// <summary>Only the marker that is meant hears when the enemy has left.</summary>
    private void ShowCombat(bool inCombat) => _blocked?.SetActive(inCombat && _marker is { IsBlockedByCombat: true, IsHighlighted: true });
}

/// <summary>One picture that follows its marker.</summary>
public sealed class WorldArMarkerIconView : Component
{
    [Authored] private WorldArMarker? _marker;
    [Authored] private Image? _icon;
    [Authored] private Sprite? _highlightedSprite;
    [Authored] private Sprite? _defaultSprite;
    [Authored] private Color _iconInteractableColor = Color.White;
    [Authored] private Color _iconNonInteractableColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>
    /// Takes effect at once on a marker that isn't highlighted; otherwise the new sprite appears
    /// when the highlight ends.
    /// </summary>
    public void SetDefaultSprite(Sprite sprite)
    {
        _defaultSprite = sprite;
        Refresh();
    }

    public void SetHighlightedSprite(Sprite sprite)
    {
        _highlightedSprite = sprite;
        Refresh();
    }

    /// <summary>
    /// A marker set by hand wins over one found among the parents.
    /// </summary>
    protected override void OnCreated() => _marker ??= GetInParents<WorldArMarker>();

    protected override void OnEnabled()
    {
        if (_marker == null)
            return;
        _marker.OnHighlightChanged += ShowHighlight;
        _marker.OnInteractableChanged += ShowInteractable;
        // Events were missed while this was disabled, so sprite and colour are brought up to date.
        Refresh();
    }

    protected override void OnDisabled()
    {
        if (_marker == null)
            return;
        _marker.OnHighlightChanged -= ShowHighlight;
        _marker.OnInteractableChanged -= ShowInteractable;
    }

    private void Refresh()
    {
        ShowHighlight(_marker is { IsHighlighted: true });
        // With no marker the picture looks usable and not highlighted, so it can also stand alone.
        ShowInteractable(_marker is null or { Interactable: true });
    }

    private void ShowHighlight(bool highlighted)
    {
        if (_icon != null && (highlighted ? _highlightedSprite : _defaultSprite) is { } sprite)
            _icon.Sprite = sprite;
    }

    private void ShowInteractable(bool interactable)
    {
        if (_icon != null)
            _icon.Color = interactable ? _iconInteractableColor : _iconNonInteractableColor;
    }
}

/// <summary>Lets a finger use the marker by a tap on it. A press that slides away does nothing.</summary>
public sealed class WorldArMarkerPointerTarget : Component, IPointerDown, IPointerHover, IPointerClick
{
    [Authored] private WorldArMarker? _marker;

    /// <summary>
    /// Set by a press and cleared when the pointer leaves. Sliding back doesn't set it again, so
    /// press, leave, return and release does nothing.
    /// </summary>
    private bool _interactionAllowed;

    protected override void OnCreated() => _marker ??= GetInParents<WorldArMarker>();

    void IPointerDown.OnPointerDown(PointerEvent pointer) => _interactionAllowed = true;
    void IPointerHover.OnPointerEnter(PointerEvent pointer) { }
    void IPointerHover.OnPointerExit(PointerEvent pointer) => _interactionAllowed = false;

    void IPointerClick.OnPointerClick(PointerEvent pointer)
    {
        if (_interactionAllowed)
            _marker?.Interact();
    }
}

/// <summary>Awake only where keys press things; fingers press the thing itself.</summary>
public sealed class KeysOnly : Component
{
    [Authored] private Entity _target = null!;

    /// <summary>
    /// Asked every frame, so changing between finger and mouse is followed right away.
    /// </summary>
    protected override void OnFrame() => _target.SetActive(!Input.MouseIsFinger);
}
