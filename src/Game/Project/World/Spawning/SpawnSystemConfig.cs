namespace Vorn.Project;

/// <summary>What stands for each kind of thing that appears in areas.</summary>
public sealed class SpawnSystemConfig : Asset
{
    [Authored] private SpawnEntry[] _spawnEntries = [];

    /// <summary>Nothing pops up nearer to the pawn.</summary>
    [Authored] public float MinDistanceToPawnBeforeSpawning = 5;
    [Authored] public Spawnable? BackupSpawnable;
    [Authored] public SpawnPointSettings? DefaultSpawnPointSettings;

    /// <summary>Rolls anew on each call where templates have weights.</summary>
    public SpawnableData GetSpawnableData(SpawnableType? type)
    {
        if (type is null)
            return new(BackupSpawnable, new());
        if (Array.Find(_spawnEntries, entry => entry.Type == type) is not { } found)
        {
            Log.Error($"Unable to return spawnable for type {type.Id}, returning fallback.", type);
            return new(BackupSpawnable, new());
        }
        var settings = found.SpawnEntrySettings;
        var template = settings is { UseRandomWeightedTemplate: true, WeightedTemplates.Length: > 0 }
            ? RandomUtilities.RollTable(settings.WeightedTemplates, static candidate => candidate.Weight).Template : found.Template;
        return new(template, settings);
    }

    public readonly record struct SpawnableData(Spawnable? Template, SpawnEntrySettings SpawnEntrySettings);

    [AuthoredRecord]
    public sealed class SpawnEntry
    {
        public SpawnableType? Type;
        public Spawnable? Template;
        public SpawnEntrySettings SpawnEntrySettings = new();
    }

    [AuthoredRecord]
    public sealed class SpawnEntrySettings
    {
        public bool UseRandomWeightedTemplate;
        public WeightedTemplate[] WeightedTemplates = [];

        /// <summary>Goes with the activity that it was laid out for.</summary>
        public bool DespawnsAfterActivityEnded;
    }

    [AuthoredRecord]
    public sealed class WeightedTemplate
    {
        public int Weight;
        public Spawnable? Template;
    }
}
