namespace Vorn.Project;

/// <summary>What a wall is at the moment.</summary>
public enum GraffitiObjectTagPhase { Disabled, Taggable, HasWordGraffiti, HasCharacterGraffiti, HasFriendlyGraffiti }

/// <summary>What the next wall means for the mission; all walls show it.</summary>
public enum GraffitiObjectSystemPhase { Default, Padding, Final }

/// <summary>Told when a wall can be paid for, or not any more.</summary>
[AuthoredRecord]
public sealed class GraffitiObjectPhaseData
{
    public Hook PhaseTriggered = new();
    public Hook PhaseAffordable = new();
    public Hook PhaseUnaffordable = new();
}

/// <summary>The signs of a wall's price.</summary>
public sealed class GraffitiObjectPriceViewConfig : Asset
{
    [Authored] public Sprite PriceViewHighlightedSprite = null!;
    [Authored] public Sprite PriceViewDefaultSprite = null!;
    [Authored] public Sprite PriceViewSprite = null!;
}

[AuthoredRecord]
public sealed class GraffitiObjectPhaseToVisualsSettings
{
    public GraffitiObjectPriceViewConfig GraffitiObjectPriceViewConfig = null!;
    public GraffitiObjectSystemPhase Phase;
}
