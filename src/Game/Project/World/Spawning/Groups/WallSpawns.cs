/*
 * Splits an authored list of walls into picked ones and a reserve, and lets the things around a
 * wall come and go with it. SetupWalls cuts the list by position, so the order of the list decides
 * which walls are picked; SortGraffitiObjects puts the highest priority first. An entry may point
 * to a WallSpawnPointGroup, which goes to sleep when it is created and wakes through EnableSpawns.
 */
namespace Vorn.Project;

public enum WallSpawnStrategy { Distinct, Open }

public enum WallPriority { Low, Medium, High }

/// <param name="BufferWalls">Take the place of picked ones that can't be used.</param>
public readonly record struct WallSpawnsSpawnResult(
    WallSpawnStrategy WallSpawnStrategy, List<PrioritizedWallSpawnEntry> PickedWalls, List<PrioritizedWallSpawnEntry> BufferWalls);

/// <summary>The walls that the wall mission uses, the most wanted first.</summary>
public sealed class WallSpawns : Component
{
    [Authored] private WallSpawnStrategy _strategy;
    [Authored] private int _wallSpawnBuffer = 2;
    [Authored] private List<PrioritizedWallSpawnEntry> _prioritizedWallSpawns = [];

    public bool IsDistinctMissionStrategy => _strategy == WallSpawnStrategy.Distinct;

    private bool _wallSpawnsBufferInvalid => _wallSpawnBuffer >= _prioritizedWallSpawns.Count;

    /// <summary>
    /// The last _wallSpawnBuffer entries are the reserve: of 5 walls with a buffer of 2, indexes 0
    /// to 2 are picked and 3 and 4 held back. Open gives two empty lists.
    /// </summary>
    public WallSpawnsSpawnResult SetupWalls()
    {
        var (picked, buffer) = (new List<PrioritizedWallSpawnEntry>(), new List<PrioritizedWallSpawnEntry>());
        if (_strategy == WallSpawnStrategy.Open)
            return new(_strategy, picked, buffer);
        // Reported only. With a buffer as large as the list no index lies before the cut, so the
        // living walls all go into the reserve and none is picked.
        if (_wallSpawnsBufferInvalid)
            Log.Error("Buffer is more than contained walls! Verify setup!", this);
        // The cut goes by the index in the whole list, so a missing wall leaves its own part one
        // short and doesn't move the border.
        for (var i = 0; i < _prioritizedWallSpawns.Count; i++)
            if (!Alive(_prioritizedWallSpawns[i].GraffitiObject))
                Log.Error("Current walls graffiti object was null! skipping!", this);
            else
                (i < _prioritizedWallSpawns.Count - _wallSpawnBuffer ? picked : buffer).Add(_prioritizedWallSpawns[i]);
        return new(_strategy, picked, buffer);
    }

    /// <summary>
    /// Compares b with a, so that High comes before Low. List.Sort isn't stable: walls of equal
    /// priority may change places.
    /// </summary>
    public void SortGraffitiObjects() => _prioritizedWallSpawns.Sort(static (a, b) => b.WallPriority.CompareTo(a.WallPriority));

    /// <summary>For towns, which know their walls from a list.</summary>
    internal void SetUp(IEnumerable<GraffitiObject> walls, int buffer) =>
        (_prioritizedWallSpawns, _wallSpawnBuffer) = ([.. walls.Select(static wall => new PrioritizedWallSpawnEntry { GraffitiObject = wall })], buffer);
}

[AuthoredRecord]
public sealed class PrioritizedWallSpawnEntry
{
    public GraffitiObject? GraffitiObject;
    public WallPriority WallPriority = WallPriority.Medium;
    public WallSpawnPointGroup? OptionalWallSpawnPointGroup;

    public void EnableSpawns(bool enabled)
    {
        if (Alive(OptionalWallSpawnPointGroup))
            OptionalWallSpawnPointGroup.EnableSpawns(enabled);
    }
}

/// <summary>What lies about only while its wall is wanted.</summary>
public sealed class WallSpawnPointGroup : Component, IAutoRenamable
{
    private readonly List<SpawnPoint> _spawnPoints = [];
    private readonly List<PathSpawner> _pathSpawners = [];

    public string GetAutoRenamableName() => "WallSpawnPointGroup";

    public void EnableSpawns(bool enabled) => Entity.SetActive(enabled);

    protected override void OnCreated()
    {
        _spawnPoints.AddRange(GetAllInChildren<SpawnPoint>());
        _pathSpawners.AddRange(GetAllInChildren<PathSpawner>());
        Entity.SetActive(false);
    }
}
