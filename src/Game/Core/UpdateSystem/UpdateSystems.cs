namespace Vorn.Core;

public interface IFrameUpdatable
{
    void OnUpdate();
}

public interface IFrameLateUpdatable
{
    void OnLateUpdate();
}

/// <summary>One host that steps all items of a kind in one loop; made at the first registration, kept across scenes.</summary>
public abstract class UpdateSystemBase<TSystem, TItem> : Component
    where TSystem : UpdateSystemBase<TSystem, TItem>, new()
    where TItem : class, IFrameUpdatable
{
    protected readonly ItemList<TItem> _elements = new();

    protected static TSystem Instance => GetOrCreateInstance();

    protected static TSystem GetOrCreateInstance() => SystemHost.GetOrMake<TSystem>();

    public static void Register(TItem item) => GetOrCreateInstance()._elements.Add(item);

    public static void Unregister(TItem item) => GameLoop.Current.Find<TSystem>()?._elements.Remove(item);

    protected override void OnFrame() => _elements.Walk(static item => item.OnUpdate());
}

/// <summary>The same for the phase that follows all frame updates.</summary>
public abstract class LateUpdateSystemBase<TSystem, TItem> : Component
    where TSystem : LateUpdateSystemBase<TSystem, TItem>, new()
    where TItem : class, IFrameLateUpdatable
{
    private readonly ItemList<TItem> _elements = new();

    public static void Register(TItem item) => SystemHost.GetOrMake<TSystem>()._elements.Add(item);

    public static void Unregister(TItem item) => GameLoop.Current.Find<TSystem>()?._elements.Remove(item);

    protected override void OnLateFrame() => _elements.Walk(static item => item.OnLateUpdate());
}

internal static class SystemHost
{
    /// <summary>The run's one component of a kind, on an entity of its own that outlives the scenes.</summary>
    public static T GetOrMake<T>() where T : Component, new()
    {
        if (GameLoop.Current.Find<T>() is { } known)
            return known;
        var host = new Entity(typeof(T).Name);
        KeepAcrossScenes(host);
        var made = host.Add<T>();
        GameLoop.Current.Keep(made);
        return made;
    }
}

/// <summary>A list that may change while it is walked: a removal skips no neighbour, an addition is met at the end.</summary>
public sealed class ItemList<T> where T : class
{
    private readonly List<T> _items = [];
    private int _at = -1;

    public int Count => _items.Count;

    public void Add(T item) => _items.Add(item);

    public void Remove(T item)
    {
        var index = _items.IndexOf(item);
        if (index < 0)
            return;
        _items.RemoveAt(index);
        if (index <= _at)
            _at--;
    }

    public void Walk(Action<T> step)
    {
        for (_at = 0; _at < _items.Count; _at++)
            step(_items[_at]);
        _at = -1;
    }

    public T[] ToArray() => [.. _items];
}
