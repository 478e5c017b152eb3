/*
 * Gives one place per enumeration, drawn from its own transform and its children, which are
 * gathered once in OnCreated.
 */
namespace Vorn.Project;

/// <summary>One thing at a time: here, or where one of its children stands.</summary>
public class SpawnPoint : SpawnerBase, IAutoRenamable, IAutoChildRenamable
{
    private readonly List<Transform> _randomLocations = [];

    public override bool IsSpawnerActive => Entity.ActiveInScene && Enabled;

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations()
    {
        // Drawn when the result is walked through, so doing that twice can give two places. Before
        // OnCreated the list is empty and its own transform stands in.
        var place = RandomUtilities.RandomElementWithFallback(_randomLocations, Transform);
        yield return (place.Position, place.Rotation);
    }

    public string GetAutoRenamableName() => "SpawnPoint_" + (_settings?.Type?.Name ?? "Default");

    public string GetAutoChildRenamableName(int childIndex) => $"AlternatePoint_{childIndex:00}";

    internal void SetUp(SpawnPointSettings settings) => _settings = settings;

    protected override void OnCreated() => _randomLocations.AddRange(Transform.Children.Prepend(Transform));
}
