namespace Vorn.Project;

/// <summary>What a painted wall is worth in the mission of the walls.</summary>
public enum WordGamePhase
{
    None,

    /// <summary>Painted with the child's own sign, without a word.</summary>
    Padding,

    /// <summary>One word each.</summary>
    EarlyRepetitions,

    /// <summary>One wall for all words that the child has used in sentences before.</summary>
    LateRepetitions,
}

/// <summary>The mission of the walls.</summary>
public sealed class GraffitiGameConfig : Asset
{
    /// <summary>The length to which a child's tag is cut where the child sees it.</summary>
    public const int PlayerTagMaxLength = 15;

    [Authored] public ActivityConfig Config = new();
    [Authored] public CurrencyConfig SpraycanCurrency = null!;
    [Authored] public int MaxLateRepsPerActivity = 6;
    [Authored] public AudioEvent? CompletedActivityAudioEvent;

    /// <summary>Bursts out of the last wall.</summary>
    [Authored] public List<ConeSpawnPatternAndSpawnablePair> SpawnPatternRewardPairs = [];

    /// <summary>Bursts out of each wall without a word.</summary>
    [Authored] public List<ConeSpawnPatternAndSpawnablePair> PaddingWallSpawnPatternRewardPairs = [];
    [Authored] public bool RandomizePhaseOrder;
    [Authored] public bool PaddingWallsEnabledInOpenWildStyling;
    [Authored] public bool PaddingWallsEnabled;
    [Authored] public List<WordGamePhase> WordGamePhaseOrder = [WordGamePhase.Padding, WordGamePhase.EarlyRepetitions, WordGamePhase.LateRepetitions];
    [Authored] public AudioEvent? PaddingWallPaintedAudioEvent;
    [Authored] public AudioEvent? LateRepetitionWallPaintedAudioEvent;
}
