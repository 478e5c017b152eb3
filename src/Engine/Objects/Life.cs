using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Making, destroying and finding objects. Imported statically by all game code.</summary>
public static class Life
{
    /// <summary>There, and not destroyed: the one test for references that may have died.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) => thing is not null and not EngineObject { IsGone: true };

    /// <summary>Takes effect at the end of the frame; until then the object stays usable.</summary>
    public static void Destroy(EngineObject? thing)
    {
        if (Alive(thing))
            GameLoop.Current.Removals.Add(thing!);
    }

    /// <summary>
    /// Copies the entity tree that <paramref name="template"/> stands on. References inside the tree point into the copy,
    /// assets stay shared. Without a parent the copy lands in the active scene.
    /// </summary>
    public static T Instantiate<T>(T template, Transform? parent = null) where T : Component =>
        (T)Cloner.Copy(template, parent, null, null);

    public static T Instantiate<T>(T template, Vector3 position, Quaternion rotation, Transform? parent = null) where T : Component =>
        (T)Cloner.Copy(template, parent, position, rotation);

    public static Entity Instantiate(Entity template, Transform? parent = null) =>
        Cloner.Copy(template.Transform, parent, null, null).Entity;

    public static Entity Instantiate(Entity template, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Cloner.Copy(template.Transform, parent, position, rotation).Entity;

    /// <summary>Moves the root of this object out of its scene, so that it survives every unload.</summary>
    public static void KeepAcrossScenes(Entity entity) => Scenes.Persistent.Adopt(entity.Transform.Root.Entity);

    /// <summary>The first component of a type, or with an interface, in the loaded scenes.</summary>
    public static T? FindFirst<T>(bool includeInactive = false) where T : class
    {
        foreach (var found in FindAll<T>(includeInactive))
            return found;
        return null;
    }

    /// <param name="includeTemplates">What copies are made of, too, as far as it has been read.</param>
    public static IEnumerable<T> FindAll<T>(bool includeInactive = false, bool includeTemplates = false) where T : class =>
        from roots in Scenes.AllWithPersistent.Select(static scene => scene.Roots).Append(includeTemplates && Scenes.Source is Content content ? content.Templates : [])
        from root in roots.ToArray()
        from found in root.GetAllInChildren<T>(includeInactive)
        select found;

    public static Entity? FindByName(string name) => FindEntity(entity => entity.Name == name);

    public static Entity? FindByTag(string tag) => FindEntity(entity => entity.Tag == tag);

    private static Entity? FindEntity(Func<Entity, bool> wanted) =>
        Scenes.AllWithPersistent.SelectMany(scene => scene.Roots.ToArray())
            .SelectMany(root => root.SelfAndDescendants(includeInactive: false)).FirstOrDefault(wanted);
}
