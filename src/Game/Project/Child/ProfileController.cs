/*
 * Ties together the controllers that work on one child's progress and offers its identity and main
 * numbers to the rest of the game. The constructor hands the same document storage to nearly all
 * of them, so they share one document without knowing each other. Identity is read through
 * ProfileDataController, progress through Document, and both are looked up at each call. SaveNow
 * pushes changes out at once, and UpdateCharacterInPublicProfile copies what friends may see from
 * the progress document to the public one.
 */
using Vorn.Core.VornBackend;
using Vorn.Project.Storage;

namespace Vorn.Project;

public enum ProfileLoadResult { Success, UpdateRequired }

/// <summary>
/// The one child that plays. Each of its controllers changes one part of the loaded progress document, in place;
/// that is noticed, and written within seconds. Built once, and every child of the family is loaded into it.
/// </summary>
public sealed partial class ProfileController
{
    private const string kLogPrefix = "ProfileController: ";
    private const string kAnonymousProfileName = "Anonymous";

    private readonly AppBackend _appBackend;
    private readonly GameConfigService _gameConfig;
    private readonly ProfileDataController _profileDataController;
    private readonly WallClock _clock;
    private readonly ProjectAnalytics _analytics;
    private readonly ItemProfileHelper _itemHelper;

    public ProfileController(GameConfigService gameConfig, WallClock clock, ProfileDataController profileDataController, AppBackend appBackend, ProjectAnalytics analytics)
    {
        (_gameConfig, _clock, _profileDataController, _appBackend, _analytics) = (gameConfig, clock, profileDataController, appBackend, analytics);
        // Reads _profileDataController, so it must come after the fields are set. The controllers
        // get the storage and not the document in it, which lets them serve the next child too.
        var storage = ProfileStateDocumentStorage;

        Currency = new(gameConfig, storage);
        Character = new(gameConfig, storage);
        Food = new(gameConfig, storage);
        // The order of these lines matters: the helper takes Currency and Food, later controllers
        // take the helper, Area takes Notification and Race takes Area. A property that is read
        // above its own line would be passed on as null.
        _itemHelper = new(gameConfig, storage, Currency, Food);
        // Gets its part of the config as it is at this moment, like WordActivities and DailyStreak
        // below, whereas the Config property reads the service anew each time. The config must
        // therefore be there before this constructor runs.
        RewardTrack = new(storage, _itemHelper, Config.PopQuizConfig.DayCycleRewardConfig);
        Ftue = new(gameConfig, storage, analytics, _itemHelper);
        WordActivities = new(storage, Config.WordActivities);
        DailyActivities = new(clock, storage, analytics);
        MobileNotifications = new(storage);
        WordEvents = new(clock, appBackend, analytics, new());
        ProgressReportGameEvents = new(appBackend, clock);
        Notification = new(storage);
        Area = new(gameConfig, storage, Notification);
        Vendor = new(storage, _itemHelper);
        Race = new(Area, gameConfig, _itemHelper);
        AssignmentsProfileController = new(profileDataController, storage, _itemHelper, appBackend, clock);
        Season = new(storage, clock);
        WordStreak = new(storage, _itemHelper);
        LeagueModel = new(storage, clock);
        DailyStreak = new(clock, storage, analytics, Config.DailyStreakConfig);
        // A change of looks reaches friends without waiting for the next star. Character belongs
        // to this object, so the handler may stay for good.
        Character.OnSelectionChanged += (_, _) => UpdateCharacterInPublicProfile();
    }

    /// <summary>All word stars that the child has.</summary>
    public Action<int>? OnWordStarCountChanged;

    /// <summary>Those that have just come.</summary>
    public Action<int>? OnWordStarsGained;

    public event Action<string, WordActivityType>? OnWordExposureAdded;

    /// <summary>The last moment to book something for this child.</summary>
    public event Action? OnUnloading;

    /// <summary>
    /// Passes subscribers on to the item helper, which the other controllers share, so items that
    /// they add through it are heard here as well.
    /// </summary>
    public event Action<ItemValue>? OnItemAdded
    {
        add => _itemHelper.OnItemAdded += value;
        remove => _itemHelper.OnItemAdded -= value;
    }

    public CurrencyProfileController Currency { get; }
    public CharacterProfileController Character { get; }
    public FoodProfileController Food { get; }
    public RewardTrackProfileController RewardTrack { get; }
    public FtueProfileController Ftue { get; }
    public WordActivityProfileController WordActivities { get; }
    public DailyActivitiesProfileController DailyActivities { get; }
    public MobileNotificationsProfileController MobileNotifications { get; }
    public WordEventsProfileModel WordEvents { get; }
    public ProgressReportGameEventsProfileModel ProgressReportGameEvents { get; }
    public NotificationProfileController Notification { get; }
    public AreaProfileController Area { get; }
    public VendorProfileController Vendor { get; }
    public RaceProfileController Race { get; }
    public AssignmentsProfileController AssignmentsProfileController { get; }
    public SeasonProfileController Season { get; }
    public WordStreakProfileModel WordStreak { get; }
    public LeagueProfileModel LeagueModel { get; }
    public DailyStreakProfileModel DailyStreak { get; }

    /// <summary>Comes with the first child that is loaded.</summary>
    public PlayerTagProfileController? PlayerTag { get; private set; }

    public string? ProfileName => _profileDataController.ProfileName;
    /// <summary>
    /// False when there is no name at all, unlike IsGamerTagAnonymous, which takes null and empty
    /// as anonymous.
    /// </summary>
    public bool IsProfileNameAnonymous => ProfileName == kAnonymousProfileName;
    public bool IsGamerTagAnonymous => _profileDataController.IsGamerTagAnonymous;
    public string? GamerTag => _profileDataController.GamerTag;
    public string? ProfileGuid => _profileDataController.ProfileGuid;
    /// <summary>
    /// ProfileGuid is set from the first step of loading until the last of unloading. This one
    /// gives it only in between, while the child is fully loaded.
    /// </summary>
    public string? ProfileGuidOrNull => IsLoaded ? ProfileGuid : null;
    public string CurrentLocale => _profileDataController.Locale;
    public bool IsLoaded => _profileDataController.IsLoaded;
    /// <summary>
    /// Asks both, because they change at different moments: the progress document is there before
    /// loading ends, and IsLoaded falls before the document is unloaded.
    /// </summary>
    public bool IsValid => ProfileStateDocumentStorage.IsLoaded && IsLoaded;
    public int DaysPlayed => Document.DaysPlayed;
    public int DayCyclesCompleted => Document.DayCyclesCompleted;
    public int CollectedStarCount => Document.Stars;
    public int CollectedStarCountToday => Document.DailyActivities.Stars;
    public int ReadingAge => Document.ReadingAge;
    /// <summary>
    /// The stored minutes to which AddCurrentDayTimePlayed adds.
    /// </summary>
    public int GetCurrentDayTimedPlayedInOtherSessions => Document.MinutesPlayedToday;

    private GameConfig Config => _gameConfig.Value;
    /// <summary>
    /// Throws on use when no document is loaded, so ask IsValid first where that can happen. Don't
    /// keep the result across a change of child.
    /// </summary>
    private ProfileStateDocument Document => ProfileStateDocumentStorage.Value!;
    private ProfileStateDocumentStorage ProfileStateDocumentStorage => _profileDataController.ProfileStateDocumentStorage;
    private PublicProfileDocumentStorage PublicProfileDocumentStorage => _profileDataController.PublicIdentityDocumentStorage;

    /// <summary>After what a child would miss: a star, a purchase, a finished activity, a new place. All else is written within seconds.</summary>
    public void SaveNow()
    {
        // Without a loaded child this quietly does nothing. Unloading clears IsLoaded as its first
        // step, so a late call doesn't write in the middle of it.
        if (IsLoaded)
            _profileDataController.UpdateAllDirtyDocuments();
    }

    public void DayCompleted() => Document.DayCyclesCompleted++;

    public void AddCurrentDayTimePlayed(int minutesPlayed) => Document.MinutesPlayedToday += minutesPlayed;

    /// <summary>The name on walls; a child without one goes by its character's.</summary>
    public string GetUserFacingPlayerTag(int playerTagMaxLength)
    {
        // An anonymous child must have a current character here; there is no further fallback.
        if (IsProfileNameAnonymous)
            return Character.CurrentCharacterConfig!.PrettyName;
        var tag = PlayerTag?.State.Text ?? "";
        // A tag of exactly the maximum length stays whole. With a maximum of 8, "Dinosaurus"
        // becomes "Dinosaur". A missing tag gives an empty text.
        if (tag.Length <= playerTagMaxLength)
            return tag;
        Log.Warning("Cutting playertag to fit it nicely on walls!");
        return tag[..playerTagMaxLength];
    }

    /// <summary>Friends see the child as it looks now, and how far it is.</summary>
    public void UpdateCharacterInPublicProfile()
    {
        // Without a gamer tag or a loaded public document there is nothing to show, and the call
        // ends quietly. The gear is cloned so that the two documents don't share one object and a
        // later change of clothes can't alter the public copy by itself. Words count only once
        // they have an exposure time; an entry alone isn't enough.
        if (IsGamerTagAnonymous || PublicProfileDocumentStorage.Value is not { PlayerStats: var shown })
            return;
        (shown.CurrentCharacter, shown.EquippedGear) = (Document.CurrentCharacter, Character.CurrentGearSet?.Clone());
        (shown.Stars, shown.Words) = (CollectedStarCount, Document.Words.Values.Count(static word => !word.LastWordExposure.IsNever()));
    }
}
