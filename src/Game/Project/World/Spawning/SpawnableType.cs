namespace Vorn.Project;

/// <summary>Names one kind of thing that appears in areas: a coin, a coin bag, an enemy.</summary>
public sealed class SpawnableType : IdAsset<SpawnableType>
{
    /// <summary>What is asked about that one counts for this one too: a Bump is a goon that charges.</summary>
    [Authored] public SpawnableType? KindOf;

    public bool IsA(SpawnableType type) => this == type || KindOf == type;
}

/// <summary>A season's replacement of one kind by another.</summary>
[AuthoredRecord]
public sealed class SpawnableTypeOverride
{
    public SpawnableType? From;
    public SpawnableType? To;
}
