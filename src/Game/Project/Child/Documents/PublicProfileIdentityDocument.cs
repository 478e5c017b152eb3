/*
 * Holds the public side of a child's profile as plain data: ids, gamer tag, designed name tag and
 * a few statistics. Nothing here derives one value from another, so whoever sets GamerTag must set
 * GamerTagLowerCase too.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>What other children see of a child.</summary>
public sealed class PublicProfileIdentityDocument : IDiffValidatorDocument
{
    public const int kCurrentVersion = 1;

    public string DeviceId { get; set; } = "";
    public string LatestUpdateId { get; set; } = "";
    public string? GamerTag { get; set; }
    /// <summary>What others search by.</summary>
    public string? GamerTagLowerCase { get; set; }
    /// <summary>
    /// PlayerTagState is a struct, so reading this gives a copy. To change one part, copy the tag,
    /// change the copy and assign it back; PlayerStats is a class and can be changed in place.
    /// </summary>
    public PlayerTagState PlayerTag { get; set; }
    public PlayerStats PlayerStats { get; set; } = new();

    public override string ToString() => $"PlayerTag: {PlayerTag}, PlayerStats: {PlayerStats}";
}

/// <summary>The name tag that the child has designed.</summary>
public struct PlayerTagState
{
    public string? Text { get; set; }
    public int BackgroundId { get; set; }
    public int FontId { get; set; }

    public override readonly string ToString() => $"Text: {Text}, BackgroundId: {BackgroundId}, FontId: {FontId}";
}

public sealed class PlayerStats
{
    public int Stars { get; set; }
    public int Words { get; set; }
    public string? CurrentCharacter { get; set; }
    public GearSet? EquippedGear { get; set; }
    public int MasteredWords { get; set; }
}
