namespace Vorn.Core;

/// <summary>Enabled components of a type, scene by scene, so that systems need not search.</summary>
public abstract class SceneObject<T> : Component where T : SceneObject<T>
{
    private static readonly Dictionary<string, List<T>> _instances = [];
    private static readonly List<T> _empty = [];
    private string? _registeredIn;

    /// <summary>Every registered object, scene by scene in the order of their first registration.</summary>
    public static IEnumerable<T> AllObjects => _instances.Values.SelectMany(list => list);

    public static IReadOnlyList<T> GetObjects(string sceneName)
    {
        if (_instances.TryGetValue(sceneName, out var objects))
            return objects;
        Log.Error($"Can't find any objects for {sceneName}");
        return _empty;
    }

    public static IReadOnlyList<T> GetObjects(Entity entity) => GetObjects(entity.Scene!.Name);

    protected override void OnEnabled()
    {
        _registeredIn = Entity.Scene!.Name;
        if (!_instances.TryGetValue(_registeredIn, out var objects))
            _instances[_registeredIn] = objects = [];
        objects.Add((T)this);
    }

    protected override void OnDisabled()
    {
        // The object may stand in another scene by now.
        if (_registeredIn != null && _instances.TryGetValue(_registeredIn, out var objects))
            objects.Remove((T)this);
    }
}
