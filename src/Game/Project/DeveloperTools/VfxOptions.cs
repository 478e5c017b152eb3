using System.Text.RegularExpressions;

namespace Vorn.Project;

/// <summary>Takes things out of the picture, to see what they cost or what is behind them.</summary>
public sealed class VfxOptions : IDebugCategory
{
    public string CategoryName => "VFX";

    /// <summary>Those that are there, and those that would burst out later.</summary>
    public void DisableAllVFX()
    {
        foreach (var effect in FindAll<ParticleSystem>(includeInactive: true, includeTemplates: true))
            effect.Entity.SetActive(false);
    }

    /// <summary>A regular expression, for the names from the root down.</summary>
    public string Object_Name { get; set; } = "Sparks";

    public void Enable_Object() => WithMatchingObjects(Object_Name, static thing => thing.SetActive(true));
    public void Disable_Object() => WithMatchingObjects(Object_Name, static thing => thing.SetActive(false));
    public void Toggle_Object() => WithMatchingObjects(Object_Name, static thing => thing.SetActive(!thing.Active));

    public static void WithMatchingObjects(string pattern, Action<Entity> change)
    {
        var wanted = new Regex(pattern);
        var found = FindAll<Transform>(includeInactive: true, includeTemplates: true).Select(static thing => (thing.Entity, Path: ObjectUtilities.GetTransformPath(thing))).Where(thing => wanted.IsMatch(thing.Path)).ToList();
        foreach (var (entity, path) in found)
        {
            change(entity);
            Log.Info($"VFX: {path}={entity.Active}");
        }
        if (found.Count == 0)
            Log.Warning($"VFX: Did not find any objects in active scenes with name prefix '{pattern}'");
    }
}
