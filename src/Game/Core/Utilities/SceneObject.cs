namespace Vorn.Core;

/// <summary>Enabled components of a type, scene by scene, so that systems need not search.</summary>
public abstract class SceneObject<T> : Component where T : SceneObject<T>
{
    private string? _registeredIn;

    private static Dictionary<string, List<T>> Scenes => GameLoop.Current.Get<Register>().Scenes;

    /// <summary>Every registered object, scene by scene in the order of their first registration.</summary>
    public static IEnumerable<T> AllObjects => Scenes.Values.SelectMany(list => list);

    public static IReadOnlyList<T> GetObjects(string sceneName)
    {
        if (Scenes.TryGetValue(sceneName, out var objects))
            return objects;
        Log.Error($"Can't find any objects for {sceneName}");
        return [];
    }

    public static IReadOnlyList<T> GetObjects(Entity entity) => GetObjects(entity.Scene!.Name);

    protected override void OnEnabled()
    {
        _registeredIn = Entity.Scene!.Name;
        if (!Scenes.TryGetValue(_registeredIn, out var objects))
            Scenes[_registeredIn] = objects = [];
        objects.Add((T)this);
    }

    protected override void OnDisabled()
    {
        // The object may stand in another scene by now.
        if (_registeredIn != null && Scenes.TryGetValue(_registeredIn, out var objects))
            objects.Remove((T)this);
    }

    private sealed class Register
    {
        public Dictionary<string, List<T>> Scenes { get; } = [];
    }
}
