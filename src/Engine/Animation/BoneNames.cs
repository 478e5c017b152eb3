namespace Vorn.Engine;

/// <summary>For the content check: an animation passes over a bone that its figure lacks, so nobody hears of a misspelt one.</summary>
internal static class BoneNames
{
    /// <param name="templates">Where the figures are.</param>
    public static IEnumerable<ContentException> FindFaults(IEnumerable<AssetEntry> assets, IEnumerable<Entity> templates)
    {
        var bones = templates.SelectMany(static root => root.SelfAndDescendants()).Where(static entity => entity.Get<Animator>() != null || entity.Get<ClipPlayer>() != null)
            .SelectMany(static figure => figure.SelfAndDescendants().Skip(1)).Select(static bone => bone.Name).ToHashSet();
        foreach (var entry in assets)
            foreach (var (bone, place) in NamesIn(entry))
                if (!bones.Contains(bone))
                    yield return new(place.File, place.Line, $"no figure has a bone {bone}{Spelling.Suggest(bone, bones)}.", entry.Name);
    }

    private static IEnumerable<(string Bone, ContentNode Place)> NamesIn(AssetEntry entry) => entry.Instance switch
    {
        AnimationClip => (entry.Fields["Keys"]?.Items ?? []).SelectMany(static key => key["Bones"]?.Entries ?? []),
        AnimatorController => (entry.Fields["Layers"]?.Items ?? []).Select(static layer => layer["From"]).OfType<ContentNode>().Select(static root => (root.Text ?? "", root)),
        _ => [],
    };
}
