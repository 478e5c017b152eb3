namespace Vorn.Project;

/// <summary>What walls cost, and in which letters words stand on them.</summary>
public sealed class GraffitiObjectSystemConfig : Asset
{
    [Authored] public CurrencyConfig GraffitiCostCurrency = null!;
    [Authored] public int DefaultGraffitiTagCost = 1;

    /// <summary>{0} is what is missing.</summary>
    [Authored] public AnnouncementConfig? NotEnoughCurrencyToPaintMessage;
    [Authored] public AnnouncementConfig? EnemiesNearbyMessage;
    [Authored] public GraffitiViewCollectionConfig GraffitiViewCollectionConfig = null!;

    /// <summary>For characters without a sign of their own.</summary>
    [Authored] public Entity FallBackCharacterGraffitiTemplate = null!;
}
