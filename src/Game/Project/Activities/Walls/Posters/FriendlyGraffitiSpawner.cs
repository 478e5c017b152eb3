/*
 * Keeps at most one picture on the wall: a random one only fills an empty place, while a specific
 * one replaces what is there.
 */
namespace Vorn.Project;

/// <summary>What neighbours paint.</summary>
public sealed class FriendlyGraffitiSpawnerConfig : Asset
{
    [Authored] public List<Entity> FriendlyGraffitiTemplates = [];
}

/// <summary>Puts one finished picture on a wall.</summary>
public sealed class FriendlyGraffitiSpawner : Component
{
    [Authored] private FriendlyGraffitiSpawnerConfig _friendlyGraffitiSpawnerConfig = null!;
    [Authored] private Transform _friendlyGraffitiParent = null!;

    /// <summary>
    /// Tested with Alive and not just for null, as the picture may have been destroyed since it was
    /// made.
    /// </summary>
    private Entity? _friendlyGraffitiInstance;

    /// <summary>Leaves a picture that is there.</summary>
    public void SpawnRandomFriendlyGraffiti()
    {
        if (!Alive(_friendlyGraffitiInstance))
            SpawnSpecificGraffiti(RandomUtilities.RandomElement(_friendlyGraffitiSpawnerConfig.FriendlyGraffitiTemplates));
    }

    public void SpawnSpecificGraffiti(Entity template)
    {
        Destroy(_friendlyGraffitiInstance);
        _friendlyGraffitiInstance = Instantiate(template, _friendlyGraffitiParent);
    }
}
