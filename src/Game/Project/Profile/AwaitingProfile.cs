/*
 * Reads and changes the loaded child's state document through small controllers, one for each
 * concern, that share a single storage. ProfileController loads the document, then starts the
 * event models and makes sure a character is chosen; on unloading, those models finish before the
 * data goes. Nearly all access assumes that storage.Value is there, so a profile has to be loaded
 * first. Changes happen in memory on the document, and SaveInBackground asks for them to be
 * written.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Project.Storage;

namespace Vorn.Project;

// The child's profile is still to come. This is the least of it that the game needs to start, play and come back:
// real children, real documents. Whoever builds a part of it takes it out of this file.

public enum ProfileLoadResult { Success, UpdateRequired }

public sealed class ProfileController(GameConfigService gameConfig, WallClock clock, ProfileDataController data, AppBackend appBackend, ProjectAnalytics analytics)
{
    /// <summary>
    /// Looked up on each use, so it follows the storage through loading and unloading instead of
    /// holding on to an earlier child's document.
    /// </summary>
    private ProfileStateDocument Document => data.ProfileStateDocumentStorage.Value!;

    public AreaProfileController Area { get; } = new(gameConfig, data.ProfileStateDocumentStorage);
    public CharacterProfileController Character { get; } = new(gameConfig, data.ProfileStateDocumentStorage);
    public FtueProfileController Ftue { get; } = new(gameConfig, data.ProfileStateDocumentStorage);
    public DailyActivitiesProfileController DailyActivities { get; } = new(clock, data.ProfileStateDocumentStorage);
    public ProgressReportGameEventsProfileModel ProgressReportGameEvents { get; } = new(appBackend, clock);
    public WordEventsProfileModel WordEvents { get; } = new(clock, appBackend, analytics, new());
    public WordActivityProfileController WordActivities { get; } = new(data.ProfileStateDocumentStorage, gameConfig.Value.WordActivities);
    public Action<int>? OnWordStarsGained;
    public string CurrentLocale => data.Locale;
    public bool IsLoaded => data.IsLoaded;
    public string? ProfileGuid => data.ProfileGuid;
    public int CollectedStarCount => Document.Stars;
    public int DaysPlayed => Document.DaysPlayed;

    /// <summary>
    /// The document is written only after Load, because it is reached through the loaded storage.
    /// The cast drops the fraction: a reading age of 7.8 goes to the backend as 7.8 and into the
    /// document as 7.
    /// </summary>
    public async Task CreateAndLoadProfileAsync(string name, DateTime dateOfBirth, double readingAge, string locale, CancellationToken ct)
    {
        var child = new VornUser { Name = name, Dob = dateOfBirth, ReadingAge = readingAge, Locale = locale.ToUpperInvariant() };
        await Load(await appBackend.AddUserAsync(child, RequestBehaviourVorn.GetDefault(), ct), false, ct);
        (Document.ReadingAge, Document.Locale) = ((int)readingAge, locale.ToUpperInvariant());
    }

    public async Task<ProfileLoadResult> LoadAsync(string profileGuid, CancellationToken ct, bool quickLoad)
    {
        await Load(await appBackend.GetSpecificUserAsync(profileGuid, RequestBehaviourVorn.GetDefault(), ct), quickLoad, ct);
        // Compared after loading, so on UpdateRequired the profile is loaded all the same and the
        // caller decides what follows. An equal or older version counts as success.
        return Document.Version > ProfileStateDocument.kCurrentVersion ? ProfileLoadResult.UpdateRequired : ProfileLoadResult.Success;
    }

    public async Task UnloadAsync(CancellationToken ct)
    {
        if (!IsLoaded)
            return;
        // Both models are awaited while the profile's data is still loaded; data.UnloadAsync comes
        // last for that reason.
        await WordEvents.OnUnloadingProfileAsync(ct);
        await ProgressReportGameEvents.OnUnloadingProfileAsync(ct);
        await data.UnloadAsync(ct);
    }

    public void OnProfileUnauthorized()
    {
        WordEvents.OnUnauthorized();
        ProgressReportGameEvents.OnUnauthorized();
    }

    public void AddCurrentDayTimePlayed(int minutesPlayed)
    {
        Document.MinutesPlayedToday += minutesPlayed;
        data.ProfileStateDocumentStorage.SaveInBackground();
    }

    private async Task Load(VornUser child, bool quickLoad, CancellationToken ct)
    {
        // Has to come first, since ChooseFirstCharacter reads the document. The guid is remembered
        // at the very end, so a load that throws leaves the previously remembered one in place.
        await data.LoadAsync(child, quickLoad, ct);
        analytics.SetPseudoAnonymousChildId(child.Guid!);
        WordEvents.OnLoadingProfile(child.Guid!);
        ProgressReportGameEvents.OnLoadingProfile(child.Guid!);
        Character.ChooseFirstCharacter();
        ProfileLoadHelper.SetLatestLoadedProfileGuid(child.Guid);
    }
}

public sealed class AreaProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    public void SelectArea(AreaConfig area)
    {
        storage.Value!.CurrentArea = area.Id;
        GetArea(area.Id).Visited = true;
        storage.SaveInBackground();
    }

    public AreaState GetArea(string areaId)
    {
        var areas = storage.Value!.Areas;
        // The first request for an area stores an empty state and returns that same object, so
        // callers can change the result in place and need no null check.
        return areas.TryGetValue(areaId, out var state) ? state : areas[areaId] = new();
    }

    public AreaContext GetCurrentArea()
    {
        // A missing or unknown id falls back to the starting area, while the stored CurrentArea
        // stays as it is.
        var area = gameConfig.Value.GetAreaConfigOrNull(storage.Value!.CurrentArea ?? "") ?? gameConfig.Value.StartingArea;
        var state = GetArea(area.Id);
        state.Unlocked = true;
        // Repeated on each call, so zones added to the configuration later also open for a child
        // who already has a state here.
        foreach (var zone in area.AdditionalUnlockedZones.Prepend(area.StartingZoneId))
            state.UnlockedZones[zone] = true;
        return new(area, state);
    }

    public void SelectZone(Zone zone)
    {
        GetArea(zone.Area.AreaId).CurrentZone = zone.Id;
        storage.SaveInBackground();
    }

    public void UnlockZone(string areaId, string zoneId)
    {
        GetArea(areaId).UnlockedZones[zoneId] = true;
        storage.SaveInBackground();
    }

    public bool UnlockDoor(string areaId)
    {
        // True goes only to the call that really unlocks the area; repeating it changes and saves
        // nothing.
        if (GetArea(areaId).Unlocked)
            return false;
        GetArea(areaId).Unlocked = true;
        storage.SaveInBackground();
        return true;
    }
}

public sealed class CharacterProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    public event Action? OnSelectionChanged;

    public string? CurrentCharacter => storage.Value!.CurrentCharacter;
    public List<string> OwnedVehicles => storage.Value!.OwnedVehicles;

    public GearSet GetGearSetForCharacter(CharacterConfig character) =>
        storage.Value!.OwnedCharacters.GetValueOrDefault(character.ItemId) ?? character.DefaultGearSet;

    public void ChooseFirstCharacter()
    {
        // Needs at least one default character when none is chosen yet. The event below is raised
        // either way, so listeners also catch up when a profile with a chosen character loads.
        if (CurrentCharacter == null)
        {
            var character = gameConfig.Value.DefaultCharacters[0];
            storage.Value!.CurrentCharacter = character.ItemId;
            storage.Value.OwnedCharacters[character.ItemId] = character.DefaultGearSet;
            storage.SaveInBackground();
        }
        OnSelectionChanged?.Invoke();
    }
}

public sealed class FtueProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    public event Action<string, FtueStateType>? OnFtueStateChanged;

    public FtueStateType GetState(FtueId id) => GetFtueState(id);

    /// <summary>
    /// Can be asked before a profile is loaded, and then answers None.
    /// </summary>
    public FtueStateType GetFtueState(FtueId id) => storage.Value?.FtueStates.GetValueOrDefault(id.Id) ?? FtueStateType.None;

    public void SetFtueState(FtueId id, FtueStateType state, string? context)
    {
        // Listeners are told after the state is stored, even if it was the same before.
        storage.Value!.FtueStates[id.Id] = state;
        OnFtueStateChanged?.Invoke(id.Id, state);
    }

    public void NotifyAllFtueChanged()
    {
        // Walks over a copy, because a listener may set a state in response and so change the
        // dictionary during the loop.
        foreach (var (id, state) in storage.Value!.FtueStates.ToArray())
            OnFtueStateChanged?.Invoke(id, state);
    }

    public void CompleteCatchupFtues()
    {
        var order = gameConfig.Value.Ftue.CatchupOrder;
        // Completes all steps up to the last completed one. If only the third of five is
        // completed, the index is 2 and the first three are set; if none is, -1 + 1 takes nothing.
        foreach (var step in order.Take(order.FindLastIndex(step => GetFtueState(step) == FtueStateType.Completed) + 1))
            SetFtueState(step, FtueStateType.Completed, null);
    }

    public void DebugFinishFtue()
    {
        foreach (var step in gameConfig.Value.Ftue.CatchupOrder)
            SetFtueState(step, FtueStateType.Completed, null);
    }
}

public sealed class DailyActivitiesProfileController(WallClock clock, IProfileStorage<ProfileStateDocument> storage)
{
    /// <summary>
    /// Taken off both times before their dates are compared: 03:00 on the 5th becomes 23:00 on the
    /// 4th and still belongs to the 4th, while 04:00 becomes midnight and starts the 5th.
    /// </summary>
    private static readonly TimeSpan EndOfDay = TimeSpan.FromHours(4);

    /// <summary>A play day ends in the night, at the next four o'clock.</summary>
    public bool IsExpired => Started.IsNever() || (clock.Now - EndOfDay).Date > (Started.ToLocalTime() - EndOfDay).Date;

    private DateTime Started => storage.Value!.DailyActivities.StartedTimeUtc;

    /// <summary>
    /// Meant for when IsExpired is true, as each call counts another day played and replaces the
    /// day's activities whole. The new start time is what makes IsExpired false again.
    /// </summary>
    public void SetupNewDay()
    {
        storage.Value!.DailyActivities = new() { StartedTimeUtc = clock.NowUtc };
        storage.Value.DaysPlayed++;
        storage.Value.MinutesPlayedToday = 0;
        storage.SaveInBackground();
    }
}
