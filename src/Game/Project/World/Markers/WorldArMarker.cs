/*
 * Holds the state of one marker, whether it is showing, highlighted, interactable or held up by
 * combat, and tells listeners through Hooks and C# events. The marker does not choose its own
 * moment: ShowMarker, HideMarker, SetHighlight and Tick are called from outside, and Interact runs
 * the InteractHandler that was set. While enabled it stands in ActiveList, which, like
 * CurrentTarget and AreAllHidden, lives in one Markers object of the current GameLoop. Showing and
 * hiding both animate the canvas through Play, which lets one sequence run at a time.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>
/// A sign above something that the child can use: a door, a wall, a shop. <see cref="WorldArMarkerManager"/> decides when it
/// shows and which one is meant; what a press does stands in <see cref="InteractHandler"/>.
/// </summary>
public sealed class WorldArMarker : Component
{
    public enum EnabledByType { Camera, Pawn, Either }

    [Authored] private Hook _onShow = new();
    [Authored] private Hook _onHide = new();
    [Authored] private Hook _onHighlightEnabled = new();
    [Authored] private Hook _onHighlightDisabled = new();
    [Authored] private Hook _onInteractionEnabled = new();
    [Authored] private Hook _onInteractionDisabled = new();
    [Authored] private Hook _onInteractionSucceeded = new();
    [Authored] private Hook<PawnController?> _onInteractionSucceededWithPawn = new();
    [Authored] private Hook _onInteractionFailed = new();
    [Authored] private Canvas _canvas = null!;

    /// <summary>For fingers; awake only while the marker is highlighted.</summary>
    [Authored] private Entity? _pointerTarget;
    [Authored] private EaseConfig _showEase = new();
    [Authored] private EaseConfig _hideEase = new();
    [Authored] private bool _interactable = true;
    [Authored] private bool _allowInteractionAttemptsWhileNotInteractible;

    // Metres and degrees.
    [Authored] private float _visibleDistance = 100;
    [Authored] private float _interactionDistance = 10;
    [Authored] private float _pawnInteractionAngle = 45;
    [Authored] private float _cameraInteractionAngle = 22.5f;
    [Authored] private bool _ignoreYAxisInteractionAngle = true;

    /// <summary>For something wide: whoever faces its forward faces it, wherever along it the marker hangs.</summary>
    [Authored] private Transform? _surface;
    [Authored] private bool _isBlockedByCombat;

    /// <summary>For designers: a red line leads to the enemy.</summary>
    [Authored] private bool _debugBlockingGoon;
    [Authored] private EnabledByType _enabledBy;

    private PawnController? _pawn;
    private Sequence? _sequence;
    private float _originalScale = 1;

    public event Action<PawnController>? OnShow;
    public event Action? OnHide;
    public event Action<bool>? OnHighlightChanged;
    public event Action<bool>? OnInteractableChanged;
    public event Action<bool>? OnInCombatStateChanged;

    /// <summary>Every awake marker, in the order in which they woke.</summary>
    public static List<WorldArMarker> ActiveList => GameLoop.Current.Get<Markers>().Active;

    /// <summary>What a press of the interact key uses.</summary>
    public static WorldArMarker? CurrentTarget
    {
        // A destroyed marker can still be stored as the target; the check turns it into null, so
        // callers need to test only for that.
        get => GameLoop.Current.Get<Markers>() is var markers && Alive(markers.Target) ? markers.Target : null;
        set => GameLoop.Current.Get<Markers>().Target = value;
    }

    internal static bool AreAllHidden { get => GameLoop.Current.Get<Markers>().AreAllHidden; set => GameLoop.Current.Get<Markers>().AreAllHidden = value; }

    /// <summary>Does what the marker offers, and answers whether it worked.</summary>
    public Func<bool>? InteractHandler { get; set; }

    public bool Interactable
    {
        get => _interactable;
        set
        {
            // Listeners hear of changes alone; the first value is told by OnCreated.
            if (_interactable == value)
                return;
            _interactable = value;
            TellInteractable();
        }
    }

    public bool IsShowing { get; private set; }
    public bool IsHighlighted { get; private set; }
    public bool InCombatState { get; private set; }

    /// <summary>Who was near when the marker last showed.</summary>
    public PawnController? Pawn => _pawn;
    /// <summary>
    /// The size to which ShowMarker grows the canvas. OnCreated takes it from the canvas, and a new
    /// value counts from the next show on.
    /// </summary>
    public float OriginalScale { get => _originalScale; set => _originalScale = value; }
    public Transform CanvasTransform => _canvas.Transform;
    public EnabledByType EnabledBy => _enabledBy;
    public bool IsBlockedByCombat => _isBlockedByCombat;
    public bool IgnoreYAxisInteractionAngle => _ignoreYAxisInteractionAngle;
    public Transform? Surface => _surface;
    public float VisibleDistance => _visibleDistance;
    public float InteractionDistance => _interactionDistance;
    public float PawnInteractionAngle => _pawnInteractionAngle;
    public float CameraInteractionAngle => _cameraInteractionAngle;
    public Hook OnInteractionSucceeded => _onInteractionSucceeded;
    public Hook<PawnController?> OnInteractionSucceededWithPawn => _onInteractionSucceededWithPawn;
    public Hook OnInteractionFailed => _onInteractionFailed;

    /// <summary>Hangs the usual marker over something that is built by code.</summary>
    public static WorldArMarker Make(string icon, Vector3 at, Transform parent)
    {
        var marker = Instantiate(Content.Current.Template("world/Marker"), parent);
        marker.Transform.LocalPosition = at;
        marker.Get<WorldArMarker>()!.SetIcon(Sprite.FindIcon(icon)!);
        return marker.Get<WorldArMarker>()!;
    }

    public void SetIcon(Sprite icon)
    {
        foreach (var view in GetAllInChildren<WorldArMarkerIconView>(includeInactive: true))
        {
            view.SetDefaultSprite(icon);
            view.SetHighlightedSprite(icon);
        }
    }

    public void ShowMarker(PawnController pawn)
    {
        (_pawn, IsShowing) = (pawn, true);
        OnShow?.Invoke(pawn);
        _onShow.Raise();
        // The canvas must be awake before it grows. There is no check for a marker that already
        // shows: another call takes over the new pawn, raises the hooks again and starts the
        // animation anew.
        Play(new Sequence(this).Append(() => _canvas.Entity.SetActive(true)).Append(_showEase.ApplyTo(CanvasTransform.TweenScale(_originalScale, _showEase.Duration))));
    }

    public void HideMarker()
    {
        if (!IsShowing)
            return;
        IsShowing = false;
        _onHide.Raise();
        OnHide?.Invoke();
        // The canvas goes off only after the shrinking has had its time. A show in between kills
        // this sequence and with it the pending switch-off, which would otherwise blank the marker
        // just shown.
        Play(new Sequence(this).Append(_hideEase.ApplyTo(CanvasTransform.TweenScale(0, _hideEase.Duration))).Wait(_hideEase.Duration).Append(() => _canvas.Entity.SetActive(false)));
    }

    /// <summary>The one that is meant, or not any more.</summary>
    public void SetHighlight(bool highlighted)
    {
        // Listeners are told on every call, whether the value is new or not; a caller that wants
        // to announce only changes must compare first.
        IsHighlighted = highlighted;
        (highlighted ? _onHighlightEnabled : _onHighlightDisabled).Raise();
        OnHighlightChanged?.Invoke(highlighted);
        _pointerTarget?.SetActive(highlighted);
    }

    /// <summary>Takes part, or is out of the game until it is called back.</summary>
    public void SetActive(bool active)
    {
        // Disabling takes the marker out of ActiveList through OnDisabled. Enabling puts it back
        // but does not show it; that takes a ShowMarker.
        Enabled = active;
        if (!active)
            HideMarker();
    }

    public bool Interact() => Interact(out _);

    /// <param name="blockedByCombatState">Refused without a word, since the enemy in the way says it all.</param>
    public bool Interact(out bool blockedByCombatState)
    {
        blockedByCombatState = false;
        // With interaction switched off in the input, the press is dropped without raising the
        // failed hook.
        if (Alive(GameInput.Instance) && !GameInput.Instance.IsInputEnabled(GameInput.DisabledInput.Interact))
            return false;
        if (_isBlockedByCombat)
        {
            // Asked anew at the press, since Tick keeps the state up to date only while the marker
            // is highlighted.
            SetCombatState();
            if (InCombatState)
            {
                blockedByCombatState = true;
                return false;
            }
        }
        // The order matters: the handler does its work inside this condition, so it runs only when
        // the marker is interactable or attempts are allowed regardless. No handler, no permission
        // and a handler that answers false all end in the failed hook.
        if (InteractHandler == null || !_interactable && !_allowInteractionAttemptsWhileNotInteractible || !InteractHandler())
        {
            _onInteractionFailed.Raise();
            return false;
        }
        _onInteractionSucceeded.Raise();
        // Null when the marker was never shown.
        _onInteractionSucceededWithPawn.Raise(_pawn);
        return true;
    }

    public void SetCombatState()
    {
        var isBlocked = NpcBehaviourBrain.ActivityShouldBeBlockedByGoons(out var goon);
        if (_debugBlockingGoon && goon != null)
            DrawOnce.Line(Transform.Position, goon.Position, new(1, 0, 0));
        if (isBlocked == InCombatState)
            return;
        InCombatState = isBlocked;
        OnInCombatStateChanged?.Invoke(isBlocked);
    }

    public void Tick()
    {
        // Only a highlighted marker that combat can block puts the question to NpcBehaviourBrain
        // here.
        if (_isBlockedByCombat && IsHighlighted)
            SetCombatState();
    }

    /// <summary>Lies over an area of the world's interface instead of above a thing.</summary>
    public void SetPopupBounds(UiRect popupBounds)
    {
        // Under the same parent as the bounds, their local values can be copied as they are and
        // land on the same place.
        Transform.SetParent(popupBounds.Transform.Parent, keepWorldPlacement: false);
        (Transform.LocalPosition, Transform.LocalRotation) = (popupBounds.Transform.LocalPosition, popupBounds.Transform.LocalRotation);
        var rect = _canvas.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.Position, rect.Size) = (popupBounds.AnchorMin, popupBounds.AnchorMax, popupBounds.Position, popupBounds.Size);
        (CanvasTransform.LocalScale, CanvasTransform.LocalPosition, CanvasTransform.LocalRotation) = (popupBounds.Transform.LocalScale, default, Quaternion.Identity);
    }

    protected override void OnCreated()
    {
        // Must be read before the scale is set to zero below, or ShowMarker would grow the canvas
        // to nothing.
        _originalScale = CanvasTransform.LocalScale.X;
        _canvas.Entity.SetActive(false);
        CanvasTransform.LocalScale = default;
        TellInteractable();
        // The flag is false already; the call is for the hooks and the pointer target, which goes
        // to sleep.
        SetHighlight(false);
    }

    protected override void OnEnabled() => ActiveList.Add(this);

    protected override void OnDisabled() => ActiveList.Remove(this);

    protected override void OnRemoved() => _sequence?.Kill();

    private void TellInteractable()
    {
        (_interactable ? _onInteractionEnabled : _onInteractionDisabled).Raise();
        OnInteractableChanged?.Invoke(_interactable);
    }

    private void Play(Sequence sequence)
    {
        // Both animations set the same scale, so the old one has to stop before the new one takes
        // over.
        _sequence?.Kill();
        _sequence = sequence;
    }

    private sealed class Markers
    {
        public List<WorldArMarker> Active { get; } = [];
        public WorldArMarker? Target { get; set; }
        public bool AreAllHidden { get; set; }
    }
}
