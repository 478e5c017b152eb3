namespace Vorn.Project;

/// <summary>Puts a place of the world on the map, as long as it is switched on.</summary>
public sealed class PointOfInterest : Component
{
    [Authored] private bool _tracked;
    [Authored] private bool _forcePing;
    [Authored] private bool _useWorldSpaceRotation;
    [Authored] private int _sortOrder;
    [Authored] private bool _fadeOutOnEdge = true;
    [Authored] private float _scaleFactor = 1;
    [Authored] private Sprite? _sprite;
    [Authored] private Sprite? _spriteTracked;
    [Authored] private float _farFadeDistance;

    private sealed class Register
    {
        public readonly List<PointOfInterest> Active = [];
        public Action<PointOfInterest>? Added, Removed, Updated;
    }

    private static Register Current => GameLoop.Current.Get<Register>();

    /// <summary>In the order in which they were switched on.</summary>
    public static IReadOnlyList<PointOfInterest> ActiveList => Current.Active;

    public static event Action<PointOfInterest> OnPointOfInterestAdded { add => Current.Added += value; remove => Current.Added -= value; }
    public static event Action<PointOfInterest> OnPointOfInterestRemoved { add => Current.Removed += value; remove => Current.Removed -= value; }
    public static event Action<PointOfInterest> OnPointOfInterestStateUpdated { add => Current.Updated += value; remove => Current.Updated -= value; }

    public Sprite? Sprite => _sprite;
    public Sprite? SpriteTracked => _spriteTracked;
    public bool UseWorldSpaceRotation => _useWorldSpaceRotation;
    public float FarFadeDistance => _farFadeDistance;
    public float ScaleFactor => _scaleFactor;
    public int SortOrder => _sortOrder;

    /// <summary>How much the map shows of its sign: 1, or 0 where others have taken its place.</summary>
    internal float Presence { get; set; }

    public bool ForcePing { get => _forcePing; set => _forcePing = value; }

    public bool Tracked
    {
        get => _tracked;
        set
        {
            if (_tracked != value)
                ToggleTracked();
        }
    }

    public bool FadesOutOnEdge
    {
        get => _fadeOutOnEdge;
        set
        {
            if (_fadeOutOnEdge != value)
                ToggleFadesOutOnEdge();
        }
    }

    /// <summary>For places that are built and not authored, before they wake.</summary>
    /// <param name="fadesOutOnEdge">False keeps it on the rim, to show the way from afar.</param>
    internal void SetUp(Sprite sprite, bool fadesOutOnEdge, int sortOrder) =>
        (_sprite, _fadeOutOnEdge, _sortOrder) = (sprite, fadesOutOnEdge, sortOrder);

    public void ToggleTracked()
    {
        _tracked = !_tracked;
        Current.Updated?.Invoke(this);
    }

    public void ToggleFadesOutOnEdge()
    {
        _fadeOutOnEdge = !_fadeOutOnEdge;
        Current.Updated?.Invoke(this);
    }

    protected override void OnEnabled()
    {
        Current.Active.Add(this);
        Current.Added?.Invoke(this);
    }

    protected override void OnDisabled()
    {
        Current.Active.Remove(this);
        Current.Removed?.Invoke(this);
    }
}
