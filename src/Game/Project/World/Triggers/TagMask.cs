/*
 * Keeps a choice of tags as bits of one int, where a tag's place in the ProjectTags enum is its
 * bit.
 */
namespace Vorn.Project.TriggerSystem;

public static class VornProjectTags
{
    public enum ProjectTags
    {
        Untagged, Respawn, Finish, EditorOnly, MainCamera, Player, GameController, zero,
        flyer, sparkle, WSsprite, wallUp, wallDown, wallLeft, wallRight, rampEntry,
        rampExit, mcltag, RewardSequence, FxTemporaire, Ground, Missile, Carryable, EnemyNPC,
    }

    private static readonly List<string> Names = [.. Enum.GetNames<ProjectTags>()];

    public static List<string> GetAllTags() => Names;
}

/// <summary>A set of the project's tags. Every other tag shares the last bit.</summary>
[AuthoredRecord]
public sealed class TagMask
{
    public int Mask = -1;

    /// <summary>
    /// Player stands at 5, so a mask of 32 holds it alone. An unknown tag gives -1, and -1 &amp; 31
    /// is bit 31.
    /// </summary>
    public bool Contains(string tag) => (Mask >> (VornProjectTags.GetAllTags().IndexOf(tag.Length == 0 ? "Untagged" : tag) & 31) & 1) != 0;
}
