using System.Globalization;

namespace Vorn.Project;

/// <summary>Knows the season of this session, and brings the child into it and out again.</summary>
public sealed partial class SeasonController : IProfileSwitchHandler
{
    private const string kSystemPrefix = "SeasonController";
    internal const string DebugSeasonKey = "DebugSeasonKey";
    internal const string ForceNoSeason = "NoSeason";
    private const string kDebugHudKey = "SeasonOverride";

    private readonly ProfileController _profile;
    private readonly SeasonProfileController _seasonProfile;
    private readonly SeasonControllerConfig _config;
    private readonly WallClock _clock;
    private readonly DebugHudView? _debugHud;

    public SeasonController(ProfileController profile, SeasonControllerConfig config, WallClock clock, DebugHudView? debugHud) =>
        (_profile, _seasonProfile, _config, _clock, _debugHud) = (profile, profile.Season, config, clock, debugHud);

    public SeasonConfig? CurrentSeasonOrNull { get; private set; }
    public SeasonId? CurrentSeasonIdOrNull => CurrentSeasonOrNull?.SeasonId;
    public bool HasActiveSeason => CurrentSeasonOrNull != null;
    public bool HasVisitedSeasonHubThisSession { get; private set; }

    /// <summary>Without which nobody may travel to the season.</summary>
    public int MissingStars => Math.Max(0, _config.SeasonAvailabilityStarRequirement - _profile.CollectedStarCount);

    public bool CanPlayerAccessSeasonHub
    {
        get
        {
            if (!HasActiveSeason || MissingStars > 0)
                return false;
            // On the last day nobody can be asked to come back tomorrow.
            if (_profile.DaysPlayed >= _config.SeasonAvailabilityDaysPlayedRequirement || EndOf(CurrentSeasonOrNull!) <= WordActivityController.GetEndOfLocalDayInUtc(_clock.NowUtc))
                return true;
            Log.Info($"{kSystemPrefix} - User has too few days played for seasonal content, no season activated.");
            return false;
        }
    }

    public bool HasReclaimedAllOfCurrentSeasonAreas => CurrentSeasonOrNull!.Areas.TrueForAll(_profile.Area.IsAreaProgressCompleted);

    /// <summary>There is still something to buy or to win back.</summary>
    public bool CurrentSeasonHasUnownedContent =>
        _profile.Vendor.VendorConfigHasPurchasableItems(CurrentSeasonOrNull!.GearVendorConfig) || !HasReclaimedAllOfCurrentSeasonAreas;

    public bool HasExposedSeasonThatHasExpired =>
        GetConfigOfExposedSeasonOrNull() is { } exposed && exposed.SeasonId != CurrentSeasonIdOrNull;

    public SeasonConfig? GetConfigOfExposedSeasonOrNull() => _config.GetSeasonConfigOrNull(_seasonProfile.CurrentlyExposedSeasonIdOrNull);

    public bool IsVendorActiveSeasonVendorWithUnlockableContent(GearVendorConfig vendor) =>
        HasActiveSeason && vendor.Id == CurrentSeasonOrNull!.GearVendorConfig.Id && _profile.Vendor.VendorConfigHasPurchasableItems(CurrentSeasonOrNull.GearVendorConfig);

    public bool IsAreaContainedInActiveSeason(string areaId) =>
        CurrentSeasonOrNull is { } season && season.Areas.Prepend(season.HubArea).Any(area => area.Id == areaId);

    /// <summary>The way back from a season's district leads to its own hub, from everywhere else to where play starts.</summary>
    public AreaConfig GetHubToReturnTo(AreaConfig? currentArea, AreaConfig startingArea) =>
        currentArea != null && CurrentSeasonOrNull is { } season && season.Areas.Contains(currentArea) ? season.HubArea : startingArea;

    public void RefreshActiveSeason()
    {
        CurrentSeasonOrNull = null;
        if (!FeatureFlagSystem.IsEnabled(FeatureFlag.SeasonsEnabled))
        {
            Log.Info($"{kSystemPrefix} - Seasons feature flag not active, no season activated.");
            return;
        }
        var season = ApplyDebugChoice(_config.ActiveSeasonOrNull is { } named && _clock.NowUtc < EndOf(named) ? named : null);
        if (season == null)
        {
            Log.Info($"{kSystemPrefix} - No season scheduled to be active now.");
            return;
        }
        Log.Info($"{kSystemPrefix} - Found active season: {season.Name}");
        CurrentSeasonOrNull = season;
        foreach (var area in season.Areas)
            _profile.Area.UnlockDoor(area.Id);
        _currentSeasonAreasCompletedInPriorSession = HasReclaimedAllOfCurrentSeasonAreas;
        ForgetSeasonThatIsGone();
        RememberFirstMeeting(season);
    }

    /// <summary>A day that began on the way, after a question that had waited all night, began no session.</summary>
    public void EndSeasonThatIsOver()
    {
        if (CurrentSeasonOrNull is { } season && _clock.NowUtc >= EndOf(season))
            RefreshActiveSeason();
    }

    public bool TryGetSpawnableTypeOverride(SpawnableType type, out SpawnableType? replacement)
    {
        if (!HasActiveSeason)
            Log.Warning($"{kSystemPrefix}: Tried to get Season Spawnable Override for {type.Name}, but there is no active season!");
        replacement = CurrentSeasonOrNull?.SpawnableOverrides.Find(candidate => candidate.From == type)?.To;
        return replacement is not null;
    }

    public SeasonSpawnOverrideConfig? GetCurrentSeasonSpawnOverrideOrNull(SpawnableType type)
    {
        var found = CurrentSeasonOrNull?.SeasonCurrencyOverrides.Find(candidate => candidate.SpawnableTypeOverride.From == type);
        if (CurrentSeasonOrNull == null)
            Log.Error($"{kSystemPrefix}: Tried to get Season spawn override, but there is no active season.");
        else if (found == null)
            Log.Error($"{kSystemPrefix}: Tried to get Season Spawn override but found no matches for season: {CurrentSeasonOrNull.PrettyName}");
        return found;
    }

    /// <summary>The farewell from the season that the child has known.</summary>
    public (string Message, string Title, string AcceptButtonText, PopupView? Popup, AudioEvent? Audio) GetEndOfSeasonAcceptPopupConfig()
    {
        var season = GetConfigOfExposedSeasonOrNull()!;
        var hasCurrency = _profile.Currency.GetBalance(season.SeasonCurrencyConfig.ItemId).Amount > 0;
        var message = string.Format(
            CultureInfo.InvariantCulture, hasCurrency ? season.SeasonExpirationPopupMessageFormat : season.SeasonExpirationPopupMessageWithoutCurrencyFormat, season.PrettyName, Describe(season.SeasonCurrencyConfig),
            Describe(_config.EndOfSeasonConversionCurrency));
        return (message, season.SeasonExpirationPopupTitle, season.SeasonExpirationPopupAcceptButtonText, season.PopupViewOverrideOrNull, season.SeasonExpirationAudioEvent);

        static string Describe(CurrencyConfig currency) => currency.IconMarkUpTag + currency.PrettyName;
    }

    /// <summary>What is left of the season's currency becomes the regular one.</summary>
    public void EndExposedSeason()
    {
        if (GetConfigOfExposedSeasonOrNull() is not { } season)
        {
            Log.Info($"{kSystemPrefix}: No exposed season to end. Bailing.");
            return;
        }
        var left = _profile.Currency.GetBalance(season.SeasonCurrencyConfig.ItemId).Amount;
        _profile.Currency.AddCurrency(_config.EndOfSeasonConversionCurrency.ItemId, left);
        _profile.Currency.DepleteCurrencies([season.SeasonCurrencyConfig]);
        Log.Info($"{kSystemPrefix}: End of season: {season.Name}");
        _seasonProfile.ResetSeasonExposure();
    }

    public string DaysLeftBeforeSeasonEndsText(SeasonConfig season)
    {
        var days = (EndOf(season) - _clock.NowUtc).Days;
        return days switch
        {
            >= 2 => $"{days} days left",
            1 => "1 day left",
            _ => "Ends soon",
        };
    }

    public void ResetNonPersistedRuntimeState()
    {
        HasVisitedSeasonHubThisSession = false;
        RefreshActiveSeason();
    }

    private static DateTime EndOf(SeasonConfig season) => WordActivityController.GetEndOfLocalDayInUtc(season.EndTime.DateTime);

    private void RememberFirstMeeting(SeasonConfig season)
    {
        if (_seasonProfile.CurrentlyExposedSeasonIdOrNull == null)
            _seasonProfile.RecordSeasonExposure(season);
    }

    /// <summary>Nothing can be said or converted any more, but the next season must be able to begin.</summary>
    private void ForgetSeasonThatIsGone()
    {
        if (_seasonProfile.CurrentlyExposedSeasonIdOrNull is not null && GetConfigOfExposedSeasonOrNull() == null)
            _seasonProfile.ResetSeasonExposure();
    }

    private SeasonConfig? ApplyDebugChoice(SeasonConfig? season)
    {
#if DEBUG
        switch (Preferences.GetText(DebugSeasonKey))
        {
            case "":
                _debugHud?.RemoveDebugMessage(kDebugHudKey);
                return season;
            case ForceNoSeason:
                Log.Info($"{kSystemPrefix} - setting debug no active season");
                _debugHud?.SetDebugMessage(kDebugHudKey, "Season override: Force no season");
                return null;
            case var id:
                season = _config.GetSeasonConfigOrNull(id);
                _debugHud?.SetDebugMessage(kDebugHudKey, $"Season override: {id}");
                Log.Info($"{kSystemPrefix} - setting debug active season with id: {id}, season: {season?.PrettyName}");
                return season;
        }
#else
        return season;
#endif
    }
}
