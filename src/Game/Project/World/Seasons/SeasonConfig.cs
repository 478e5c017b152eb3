namespace Vorn.Project;

public sealed class SeasonId : IdAsset<SeasonId>;

/// <summary>Which season there is now, and who may travel there.</summary>
public sealed class SeasonControllerConfig : Asset
{
    /// <summary>The season that is on, until its end. None for a time without a season.</summary>
    [Authored] public SeasonConfig? ActiveSeasonOrNull;
    [Authored] public int SeasonAvailabilityStarRequirement;

    /// <summary>The first day is 1.</summary>
    [Authored] public int SeasonAvailabilityDaysPlayedRequirement;
    [Authored] public CurrencyConfig EndOfSeasonConversionCurrency = null!;
    [Authored] public List<SeasonConfig> SeasonConfigs = [];
    [Authored] public CameraFocusStepCategory? SeasonIntroCameraFocusStepCategory;
    [Authored] public CameraFocusStepPriorityId? SeasonIntroCameraFocusStepPriorityId;

    public SeasonConfig? GetSeasonConfigOrNull(string? seasonId) => SeasonConfigs.Find(season => season.SeasonId.Id == seasonId);
}

/// <summary>A district for some weeks, with a shop and a currency of its own.</summary>
public sealed class SeasonConfig : Asset
{
    [Authored] public string PrettyName = "SEASON NAME";
    [Authored] public SeasonId SeasonId = null!;
    [Authored] public AreaConfig HubArea = null!;
    [Authored] public List<AreaConfig> Areas = [];
    [Authored] public CurrencyConfig SeasonCurrencyConfig = null!;

    /// <summary>The play day of this moment is the last one; after it the season is over, even if it is still named as the active one.</summary>
    [Authored] public DateTimeSerializable EndTime;
    [Authored] public GearVendorConfig GearVendorConfig = null!;

    // Farewell; {0} is the season, {1} its currency, {2} what that becomes
    [Authored] public PopupView? PopupViewOverrideOrNull;
    [Authored] public string SeasonExpirationPopupMessageFormat = "What fun the {0} season was. See you again next year. Also I converted your {1} to {2}";

    /// <summary>For who has none of the currency left.</summary>
    [Authored] public string SeasonExpirationPopupMessageWithoutCurrencyFormat = "What fun the {0} season was. See you again next year.";
    [Authored] public string SeasonExpirationPopupTitle = "SEASON EXPIRED!";
    [Authored] public string SeasonExpirationPopupAcceptButtonText = "Thank you";
    [Authored] public AudioEvent? SeasonExpirationAudioEvent;

    // What the boat says
    [Authored] public SeasonalTravelPopupData TravelToSeasonalHubPopupData = new();
    [Authored] public SeasonalTravelPopupData TravelBackToPlazaOnePopupData = new();
    [Authored] public SeasonComeBackLaterPopupData ComeBackLaterPopupData = new();

    /// <summary>Spoken with the question whether to go back from one of the season's areas.</summary>
    [Authored] public AudioEvent? ExitLevelToSeasonHubAudioEvent;
    [Authored] public AudioEvent? ExitRaceToSeasonHubAudioEvent;

    // What the camera shows, and what is said there
    [Authored] public string HubIntroCameraStepMessage = "Welcome to {0}. I have amazing things to show!";
    [Authored] public string ShopIntroductionCameraStepMessage = "Spend all {0} {1} you find in this season exclusive shop!";
    [Authored] public string ReclaimedAllSeasonAreasCameraStepMessage = "Amazing! You have reclaimed all levels in {0}!";
    [Authored] public string SeasonAvailableCameraStepMessage = "Season {0} is here! {1} days left to see everything.";

    /// <summary>Who says it.</summary>
    [Authored] public Entity? CameraStepPortraitTemplate;
    [Authored] public AudioEvent? HubIntroCameraStepAudioEvent;
    [Authored] public AudioEvent? ShopIntroductionCameraStepAudioEvent;
    [Authored] public AudioEvent? ReclaimedAllSeasonAreasCameraStepAudioEvent;
    [Authored] public AudioEvent? SeasonAvailableCameraStepAudioEvent;

    // What lies about while the season lasts
    [Authored] public List<SeasonSpawnOverrideConfig> SeasonCurrencyOverrides = [];
    [Authored] public List<SpawnableTypeOverride> SpawnableOverrides = [];
}

[AuthoredRecord]
public sealed class SeasonSpawnOverrideConfig
{
    public SpawnableTypeOverride SpawnableTypeOverride = new();
    public bool ShouldOverrideAmount;
    public int Amount;
}
