/*
 * Gathers the tunable settings of the game under one asset, with lookups of areas, characters and
 * currencies by id, and keeps the view templates of the game scene in another. GameConfigService
 * loads the root asset and hands it out through Value, which has to be filled by its constructor
 * or by LoadAsync before anyone reads settings from it. The lookups scan their lists and return
 * the first match, so on a duplicate id the earlier entry wins.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>The root of everything that designers tune.</summary>
public sealed class GameConfig : Asset
{
    /// <summary>
    /// A reference that has to be loaded before use, unlike the areas below, which are held
    /// directly.
    /// </summary>
    [Authored] public AssetRef<Scene> DefaultMenuBackgoundScene;
    /// <summary>
    /// Sections like this one begin as default instances, so a configuration made in code can be
    /// read without null checks on them.
    /// </summary>
    [Authored] public MainMenuConfig MainMenuConfig = new();
    [Authored] public MainMenuMobileNotificationControllerConfig MainMenuMobileNotificationControllerConfig = new();
    [Authored] public DailyWelcomeMessageSystemConfig DailyWelcomeMessageSystemConfig = new();
    [Authored] public PlayerTagConfig PlayerTags = new();
    [Authored] public HubWorldConfig HubWorldConfig = new();
    /// <summary>
    /// Searched by area id. Ids should be unique, as a second area with the same id can't be
    /// reached by the lookup.
    /// </summary>
    [Authored] public List<AreaConfig> Areas = [];
    [Authored] public LowPerformanceSessionControllerConfig LowPerformanceSessionControllerConfig = new();
    [Authored] public GameSceneConfig GameSceneConfig = new();

    /// <summary>The hub, where play starts and where the child returns to.</summary>
    [Authored] public AreaConfig StartingArea = null!;
    [Authored] public List<ItemBundleConfig> ItemBundles = [];

    /// <summary>The first is the default.</summary>
    [Authored] public List<CurrencyConfig> Currencies = [];
    /// <summary>
    /// Holds items with their values, as streak rewards do, rather than bare item configurations.
    /// </summary>
    [Authored] public List<ItemConfigValue> NewAccountItems = [];
    [Authored] public FoodsConfig FoodsConfig = new();
    /// <summary>
    /// Separate from Characters, and not searched by the character lookup; a character listed here
    /// alone isn't found by its id.
    /// </summary>
    [Authored] public List<CharacterConfig> DefaultCharacters = [];
    [Authored] public List<CharacterConfig> Characters = [];
    [Authored] public AreaProgressRewardsConfig AreaProgressRewardsConfig = new();
    [Authored] public GearConfig GearConfig = new();
    /// <summary>
    /// May be missing, so readers have to handle null.
    /// </summary>
    [Authored] public GroundModifierId? DefaultGroundModifierId;
    [Authored] public OnboardingConfig OnboardingConfig = new();
    [Authored] public AccountSettingsConfig AccountSettingsConfig = new();
    [Authored] public AccountManagementMessagesConfig AccountManagementMessagesConfig = new();
    [Authored] public SettingsViewConfig SettingsViewConfig = new();
    [Authored] public ParentOverviewConfig ParentOverviewConfig = new();
    [Authored] public AutomaticPasswordResetConfig AutomaticPasswordResetConfig = new();
    [Authored] public ProfileCreationConfig ProfileCreationConfig = new();
    [Authored] public ProfileSettingsConfig ProfileSettingsConfig = new();
    [Authored] public FtueConfig Ftue = new();
    [Authored] public DailyActivitiesConfig DailyActivities = new();
    [Authored] public ProfileManagementMessagesConfig ProfileManagementMessagesConfig = new();
    [Authored] public DifficultyConfigs DifficultyConfigs = new();
    [Authored] public RateAppConfig RateAppConfig = new();
    [Authored] public DeathHandlerConfig DeathHandlerConfig = new();
    [Authored] public AreaOrderSystemConfig AreaOrderSystemConfig = new();
    [Authored] public CameraFocusSystemConfig CameraFocusSystemConfig = new();
    [Authored] public PlayerGuidanceSystemConfig PlayerGuidanceSystemConfig = new();
    [Authored] public AssignmentForSchoolsConfig AssignmentForSchoolsConfig = new();
    /// <summary>
    /// Optional, unlike the sections around it, which start out filled.
    /// </summary>
    [Authored] public TextAsset? DebugWordsList;
    [Authored] public WordActivitySystemConfig WordActivities = new();
    [Authored] public WordGamesConfig WordGames = new();
    [Authored] public WordStreakConfig WordStreakConfig = new();
    [Authored] public PopQuizConfig PopQuizConfig = new();
    [Authored] public DailyStreakConfig DailyStreakConfig = new();
    [Authored] public ActivitySystemConfig ActivitySystem = new();
    [Authored] public AutomaticQuickTravelPopupSystemConfig AutomaticQuickTravelPopupSystemConfig = new();
    [Authored] public GraffitiObjectSystemConfig GraffitiObjectSystemConfig = new();
    [Authored] public GraffitiGameConfig GraffitiGame = new();
    [Authored] public AmbientCharaterSpawnSystemConfig AmbientCharacterSpawnSystem = new();
    [Authored] public RaceConfig RaceConfig = new();
    [Authored] public LeagueConfig LeagueConfig = new();
    [Authored] public SeasonControllerConfig SeasonControllerConfig = new();
    [Authored] public SpawnSystemConfig SpawnSystemConfig = new();
    [Authored] public IdleTrackerConfig IdleTrackerConfig = new();
    /// <summary>
    /// What readers get as the play test settings; UseTestLabPlayTestConfig swaps in the private
    /// set below.
    /// </summary>
    [Authored] public PlayTestConfig PlayTestConfig = new();
    /// <summary>
    /// Reaches readers only through the swap, which is why it can stay private.
    /// </summary>
    [Authored] private PlayTestConfig _testLabPlayTestConfig = new();

    /// <summary>
    /// Ids are compared exactly, including case; an unknown id gives null without a log entry.
    /// </summary>
    public AreaConfig? GetAreaConfigOrNull(string areaId) => Areas.Find(area => area.Id == areaId);

    /// <summary>The id itself for an area that isn't there.</summary>
    public string GetAreaPrettyName(string areaId) => GetAreaConfigOrNull(areaId)?.PrettyName ?? areaId;

    /// <summary>
    /// Accepts null, so a caller may pass an id that was never chosen; the result is null unless a
    /// character itself has no id.
    /// </summary>
    public CharacterConfig? GetCharacterConfigOrNull(string? itemId) => Characters.Find(character => character.ItemId == itemId);

    /// <summary>
    /// Needs at least one currency in the list: an unknown id falls back to the first entry, and
    /// with an empty list that access throws.
    /// </summary>
    public CurrencyConfig GetCurrencyConfigOrDefault(string currencyId) => Currencies.Find(currency => currency.ItemId == currencyId) ?? Currencies[0];

    /// <summary>
    /// Replaces the reference for every later reader of this asset, and there is no way back here.
    /// Code that took the earlier settings object before the call keeps using that one, so the
    /// switch belongs before such readers start.
    /// </summary>
    public void UseTestLabPlayTestConfig() => PlayTestConfig = _testLabPlayTestConfig;
}

/// <summary>The templates of the views that the game scene makes.</summary>
public sealed class GameSceneConfig : Asset
{
    /// <summary>
    /// The null! on these templates merely quiets the compiler. The authored content has to fill
    /// them, or the first use of a missing one fails.
    /// </summary>
    [Authored] public AreaLoadingView AreaLoadingView = null!;
    [Authored] public AssignmentsView AssignmentsView = null!;
    /// <summary>
    /// The same view type as the template above, kept apart so that the main menu can have its own
    /// layout.
    /// </summary>
    [Authored] public AssignmentsView AssignmentsViewMainMenu = null!;
    [Authored] public PopupView AfkPopupView = null!;
    /// <summary>
    /// The one template here that is declared optional, so its user has to check for null.
    /// </summary>
    [Authored] public PopupView? ConversationPopupView;
    [Authored] public DebugFinishXDaysView DebugFinishXDaysView = null!;
    [Authored] public DebugListView DebugListViewTemplate = null!;
    [Authored] public ThinkingOverlay MainMenuBusyOverlay = null!;
    [Authored] public ParentOverviewView ParentOverviewView = null!;
    [Authored] public PasswordVerifyView PasswordVerifyView = null!;
    [Authored] public ProfileCreationView ProfileCreationView = null!;
    [Authored] public ProfileSettingsView ProfileSettingsView = null!;
    [Authored] public RaceCompletedOverlay RaceCompletedOverlay = null!;
    [Authored] public SettingsView SettingsView = null!;
    [Authored] public WordEngineAssetPrefetcherView WordAssetDownloaderView = null!;
}

/// <summary>Holds the root configuration once it is loaded.</summary>
public sealed class GameConfigService(GameConfig? value)
{
    /// <summary>
    /// Can be null despite its type until LoadAsync has finished, if the service was made without a
    /// configuration. If loading throws, the earlier value stays.
    /// </summary>
    public GameConfig Value { get; set; } = value!;

    /// <summary>The handle is never released: the configuration stays for the life of the process.</summary>
    public async Task LoadAsync(AssetRef<GameConfig> reference) => Value = await reference.Load().Task;
}
