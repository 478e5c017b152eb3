namespace Vorn.Engine;

/// <summary>What the interface keeps for one game loop: the canvases on show, stale layouts, pointers and focus.</summary>
internal sealed class InterfaceSystem
{
    private readonly List<Canvas> _canvases = [];
    private bool _isSorted = true;

    public InterfaceSystem()
    {
        Pointers = new(this);
        Focus = new(this);
        var loop = GameLoop.Current;
        loop.Add(Phase.Pointer, Pointers.Frame);
        loop.Add(Phase.Pointer, Focus.Frame, order: 1);
        loop.Add(Phase.Layout, Layout.RebuildStale);
        var artist = new CanvasArtist(this);
        loop.Add(Phase.Draw, () => artist.Draw(CanvasKind.World), order: 400);
        loop.Add(Phase.Draw, () => artist.Draw(CanvasKind.Screen), order: 500);
    }

    public static InterfaceSystem Current => GameLoop.Current.Get<InterfaceSystem>();

    public LayoutQueue Layout { get; } = new();
    public PointerTracker Pointers { get; }
    public FocusTracker Focus { get; }

    /// <summary>Those on show, the lowest first.</summary>
    public IReadOnlyList<Canvas> Canvases
    {
        get
        {
            if (!_isSorted)
            {
                // Few and nearly sorted; equal orders stay as they appeared.
                for (var i = 1; i < _canvases.Count; i++)
                    for (var j = i; j > 0 && Level(_canvases[j - 1]) > Level(_canvases[j]); j--)
                        (_canvases[j - 1], _canvases[j]) = (_canvases[j], _canvases[j - 1]);
                _isSorted = true;
            }
            return _canvases;
        }
    }

    public void Add(Canvas canvas)
    {
        _canvases.Add(canvas);
        _isSorted = false;
    }

    public void Remove(Canvas canvas) => _canvases.Remove(canvas);

    public void Resort() => _isSorted = false;

    // In the world, on the screen.
    private static long Level(Canvas canvas) => ((canvas.Kind == CanvasKind.World ? 0L : 1L) << 33) + canvas.SortOrder;
}
