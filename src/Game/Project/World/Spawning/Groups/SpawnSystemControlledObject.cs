/*
 * Switches listed scenery on or off as one set: InitGroup walks the authored entries and gives
 * each living object the state that its entry names. Entries whose object is gone are skipped, and
 * of two entries for one object the later wins.
 */
namespace Vorn.Project;

/// <summary>Scenery that comes and goes with a spawn group.</summary>
public sealed class SpawnSystemControlledObject : Component
{
    public void SetEnabledState(bool enabled) => Entity.SetActive(enabled);
}

[AuthoredRecord]
public sealed class SpawnSystemControlledObjectData
{
    public SpawnSystemControlledObject? SpawnSystemControlledObject;
    public bool Enabled;
}

public sealed class SpawnSystemObjectEnablerDisablerGroup : Component
{
    [Authored] private List<SpawnSystemControlledObjectData> _objects = [];

    public void InitGroup()
    {
        foreach (var entry in _objects)
            if (Alive(entry.SpawnSystemControlledObject))
                entry.SpawnSystemControlledObject.SetEnabledState(entry.Enabled);
    }
}
