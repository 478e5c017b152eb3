using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>
/// Everything that a child has achieved. The names of the properties are those of the stored fields, misspellings included;
/// the profile's controllers change the values in place.
/// </summary>
public sealed class ProfileStateDocument : IDiffValidatorDocument
{
    public const int kCurrentVersion = 8;

    /// <summary>The device that loaded the child last. Another one that has it loaded ends its session.</summary>
    public string DeviceId { get; set; } = "";
    public string LatestUpdateId { get; set; } = "";
    public int Version { get; set; } = kCurrentVersion;
    public int ReadingAge { get; set; }
    public string Locale { get; set; } = "us";

    public string? CurrentCharacter { get; set; }
    public Dictionary<string, GearSet> OwnedCharacters { get; set; } = [];
    public Dictionary<string, int> Currencies { get; set; } = [];
    public Dictionary<string, int> Foods { get; set; } = [];
    public string? EquippedFood { get; set; }
    public List<string> OwnedHats { get; set; } = [];
    public List<string> OwnedOutfits { get; set; } = [];
    public List<string> OwnedBackpacks { get; set; } = [];
    public List<string> OwnedShoes { get; set; } = [];
    public List<string> OwnedVehicles { get; set; } = [];

    public string? CurrentArea { get; set; }
    public Dictionary<string, AreaState> Areas { get; set; } = [];
    public Dictionary<string, WordState> Words { get; set; } = [];
    public Dictionary<string, VendorState> Vendors { get; set; } = [];
    public int Stars { get; set; }

    public DailyActivities DailyActivities { get; set; } = new();
    public int DaysPlayed { get; set; }
    public int DayCyclesCompleted { get; set; }
    public int CompletedDailyPrizeTracks { get; set; }
    public RewardTrack? CurrentDailyPrizeTrack { get; set; } = new();
    public DateTime LastPopQuizTime { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public List<string> ClaimedAssignmentRewardIds { get; set; } = [];
    public SeasonExposure? LastSeasonExposureOrNull { get; set; }
    public DailyStreak DailyStreak { get; set; } = new();
    public MobileNotificationDynamicData MobileNotificationData { get; set; } = new();
    public int CurrentWordStreak { get; set; }
    public bool DidLoseWordStreakToday { get; set; }
    public int MinutesPlayedToday { get; set; }
    public LeagueData? CurrentLeagueOrNull { get; set; }
    public EndedLeagueData? EndedLeagueOrNull { get; set; }

    // Kept for older versions of the game; nothing reads them.
    public bool HasPlaysessionTimestamp { get; set; }
    public DateTime LastProfileLoadTimestamp { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public DateTime ProfileLoadTimestamp { get; set => field = value.AsUtc(); } = StoredDates.Never;

    /// <summary>How far each step of the tutorial is.</summary>
    [FilledFrom(null)]
    public Dictionary<string, FtueStateType> FtueStates { get; set; } = [];

    /// <summary>The stored form of <see cref="FtueStates"/>.</summary>
    [FilledFrom(nameof(FtueStates))]
    public Dictionary<string, int> FtueStatesSerialized
    {
        get => FtueStates.ToDictionary(state => state.Key, state => (int)state.Value);
        set
        {
            FtueStates.Clear();
            foreach (var (id, state) in value)
                FtueStates.Add(id, (FtueStateType)state);
        }
    }

    public NotificationState Notification { get; set; } = new();

    /// <summary>The season that the child has seen last.</summary>
    public sealed class SeasonExposure
    {
        public string? SeasonId { get; set; }
        public DateTime TimeOfExposure { get; set => field = value.AsUtc(); } = StoredDates.Never;
        public bool HasShownShopIntro { get; set; }
    }
}
