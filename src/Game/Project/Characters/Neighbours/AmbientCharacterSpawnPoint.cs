namespace Vorn.Project;

/// <summary>A place for somebody in the street: here, or where one of its children stands.</summary>
public sealed class AmbientCharacterSpawnPoint : SceneObject<AmbientCharacterSpawnPoint>
{
    [Authored] private AmbientCharacterSpawnPointConfig? _config;

    private readonly List<Transform> _randomLocations = [];

    public AmbientCharacterSpawnPointConfig? Config => _config;

    /// <summary>For places that a town's list names.</summary>
    public void SetUp(AmbientCharacterSpawnPointConfig config) => _config = config;

    public Transform GetSpawnTransform() => RandomUtilities.RandomElementWithFallback(_randomLocations, Transform);

    protected override void OnCreated() => _randomLocations.AddRange(Transform.Children.Prepend(Transform));
}
