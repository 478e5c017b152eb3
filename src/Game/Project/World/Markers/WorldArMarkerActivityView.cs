/*
 * Fills the marker of a door with its area's progress, teaser and next activity, and swaps its
 * icon for a background while the marker is highlighted. PopulateActivityView must run first: it
 * makes the activity icon and subscribes ShowHighlight to the marker. From then on each highlight
 * change runs one tween on the background, and the icon root comes back only once that has shrunk
 * away.
 */
namespace Vorn.Project;

/// <summary>The picture of the next thing to do, on the marker of a door.</summary>
public sealed class ArActivityIcon : Component
{
    [Authored] public SpriteLoaderAsync SpriteLoader = null!;
}

/// <summary>The marker of a door: near by it unfolds to what waits behind, and how far the child has come there.</summary>
public sealed class WorldArMarkerActivityView : Component
{
    [Authored] private WorldArMarker _marker = null!;
    [Authored] private Transform? _activityIconParent;
    [Authored] private ArActivityIcon? _activityIconTemplate;

    /// <summary>While this door is the one that guidance means.</summary>
    [Authored] private Entity? _tracked;
    [Authored] private Entity? _untracked;
    [Authored] private SpriteLoaderAsync? _activityBackground;
    [Authored] private Transform? _activityProgressViewParent;
    [Authored] private Transform _iconRoot = null!;
    [Authored] private Transform _backgroundRoot = null!;
    [Authored] private EaseConfig _backgroundShowEase = new();
    [Authored] private EaseConfig _backgroundHideEase = new();

    private ArActivityIcon? _activityIconInstance;
    private Tween? _currentEase;
    private bool _isPopulated;

    public void PopulateActivityView(AreaConfig area)
    {
        var activities = GameSceneController.Instance!.ActivitySystem;
        var next = activities.GetNextActivityForAreaOrNull(area);
        if (_activityProgressViewParent != null)
            LevelDoorProgress.Show(area, next, _activityProgressViewParent);
        LevelDoorProgress.ShowTeaser(area, _activityBackground);
        // No next activity, or one of kind Game, makes no icon. The last check keeps a second call
        // from stacking another copy.
        if (next is { Config.Kind: not ActivityKind.Game } && _activityIconTemplate != null && _activityIconInstance == null)
        {
            _activityIconInstance = Instantiate(_activityIconTemplate, _activityIconParent);
            _activityIconInstance.SpriteLoader.LoadSprite(activities.WorldArStarIcon);
        }
        // Populating again refreshes progress and teaser but must not subscribe twice, or each
        // highlight change would run ShowHighlight twice.
        if (!_isPopulated)
            _marker.OnHighlightChanged += ShowHighlight;
        _isPopulated = true;
        UpdateActivityIconEnabledState();
    }

    public void SetTracked(bool tracked)
    {
        _tracked?.SetActive(tracked);
        _untracked?.SetActive(!tracked);
    }

    public void SetIconRootActive(bool active) => _iconRoot.Entity.SetActive(active);

    public void UpdateActivityIconEnabledState()
    {
        // The icon may never have been made, or be gone already. Its visibility follows whether a
        // next word activity exists, not which area this door leads to.
        if (GameSceneController.Instance?.ActivitySystem is { } activities && Alive(_activityIconInstance))
            _activityIconInstance.Entity.SetActive(activities.GetNextWordActivityOrNull() != null);
    }

    protected override void OnCreated()
    {
        _backgroundRoot.LocalScale = default;
        _backgroundRoot.Entity.SetActive(false);
    }

    protected override void OnRemoved()
    {
        _currentEase?.Kill();
        _marker.OnHighlightChanged -= ShowHighlight;
    }

    private void ShowHighlight(bool highlighted)
    {
        UpdateActivityIconEnabledState();
        // Two tweens on the same scale would pull against each other when the highlight flips
        // midway.
        _currentEase?.Kill();
        SetIconRootActive(false);
        // Needed for growing, since creation and the end of each shrink switch the background off.
        _backgroundRoot.Entity.SetActive(true);
        var ease = highlighted ? _backgroundShowEase : _backgroundHideEase;
        _currentEase = ease.ApplyTo(_backgroundRoot.TweenScale(highlighted ? 1 : 0, ease.Duration)).OnComplete(() =>
        {
            // After growing to 1 the background stays and the icon root remains hidden; after
            // shrinking to 0 it is the other way round.
            _backgroundRoot.Entity.SetActive(highlighted);
            SetIconRootActive(!highlighted);
        });
    }
}
