using System.Diagnostics.CodeAnalysis;

namespace Vorn.Core;

public static class ObjectUtilities
{
    /// <summary>"Root/Child/Name" for log lines.</summary>
    public static string GetTransformPath(Entity? entity) => GetTransformPath(entity?.Transform);

    public static string GetTransformPath(Transform? transform) =>
        transform == null ? "null"
        : transform.Parent == null ? transform.Name
        : $"{GetTransformPath(transform.Parent)}/{transform.Name}";

    public static List<Transform> GetChildTransforms(Transform parent) => [.. parent.Children];

    /// <summary>The pooled object of a key, awake; the factory makes it the first time.</summary>
    public static T ActivateFromPool<TKey, T>(Dictionary<TKey, T> pool, TKey key, Func<T> onCreateInstance) where TKey : notnull where T : Component
    {
        if (!pool.TryGetValue(key, out var instance))
            return pool[key] = onCreateInstance();
        instance.Entity.SetActive(true);
        return instance;
    }

    public static bool TryGetOrAddComponent<T>(Entity entity, out T component) where T : Component, new()
    {
        component = entity.Get<T>() ?? entity.Add<T>();
        return true;
    }

    public static bool TryGetComponentInParents<T>(Entity entity, [NotNullWhen(true)] out T? component) where T : class =>
        (component = entity.GetInParents<T>()) != null;

    public static void RemoveComponentIfExists<T>(Entity entity) where T : Component => Destroy(entity.Get<T>());

    /// <summary>Lays out the first group found from here on down, so that sizes can be read on the next line.</summary>
    public static void RebuildUiLayout(Entity root) => root.GetInChildren<LayoutGroup>()?.Rebuild();
}
