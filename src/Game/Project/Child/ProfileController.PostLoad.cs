/*
 * Prepares a profile document after loading. InitializeNewProfile fills a fresh one and runs
 * before PostLoadInitialization, which follows every load: it checks the version, starts the
 * services that follow the child, repairs stored data, and only then notifies listeners. The
 * repairs build on each other, from renamed gear ids over missing gear sets to the default
 * character. The result tells the loader whether the game needs an update.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

public sealed partial class ProfileController
{
    /// <summary>
    /// LoadAsync takes a reading age of 0 for a child that was never initialized and calls this
    /// again, so the value set here also marks the work as done.
    /// </summary>
    private void InitializeNewProfile(int readingAge, string locale)
    {
        _analytics.SetPseudoAnonymousChildId(ProfileGuid!);
        _analytics.Onboarding_ExpectedResults(readingAge);
        (Document.ReadingAge, Document.Locale) = (readingAge, locale);
        // The first items are reported too.
        ProgressReportGameEvents.OnLoadingProfile(ProfileGuid!);
        // Without badges, as the child starts with these gifts and hasn't won them.
        foreach (var gift in Config.NewAccountItems)
            _itemHelper.AddItem(gift.AsItemValue, addBadge: false);
    }

    /// <summary>Brings a loaded document up to this version of the game, then tells everybody. True when the document is newer than the game.</summary>
    private bool PostLoadInitialization()
    {
        _analytics.SetPseudoAnonymousChildId(ProfileGuid!);
        // UnloadAsync takes this handler off again. Loading twice without unloading would leave it
        // registered twice.
        ProfileStateDocumentStorage.OnDeviceIDChangedOnRemote += HandleDeviceIDOnRemoteChanged;
        // Comes before the first change to the document, so that a newer one is protected by
        // KeepStoredDocument before the repairs below touch it. These run in either case.
        var isNewer = CheckVersion();
        WordEvents.OnLoadingProfile(ProfileGuid!);
        ProgressReportGameEvents.OnLoadingProfile(ProfileGuid!);
        DailyActivities.HandleProfileLoad();

        // Ids are renamed first, so that the later steps meet only current ones.
        UpdateSavedGearIDs();
        FixNullGearsets();
        _itemHelper.AddItem(new(Config.StartingArea, 1), addBadge: false);
        SetupDefaultCharacterAndGear();
        Food.ValidateFoodStorage();
        Ftue.CompleteCatchupFtues();
        Area.HandleAreaProgressionChanges(Config.Areas);

        // Listeners are told after all repairs, so they don't show gear or a character that is
        // about to change.
        Currency.NotifyCurrentState();
        Character.NotifyCurrentState();
        Food.NotifyCurrentState();
        Ftue.NotifyAllFtueChanged();
        OnWordStarCountChanged?.Invoke(Document.Stars);

        // Made anew for each load; until the first one PlayerTag isn't set here.
        PlayerTag = new(this, PublicProfileDocumentStorage);
        ProfileLoadHelper.SetLatestLoadedProfileGuid(ProfileGuid);
        _analytics.Onboarding_ProfileLoaded(Document.ReadingAge);
        return isNewer;
    }

    private bool CheckVersion()
    {
        const int Current = ProfileStateDocument.kCurrentVersion;
        // Three cases: a newer document is kept and reported with true, an older one is migrated,
        // and an equal one passes without any change.
        if (Document.Version > Current)
        {
            Log.Info($"Profile: UpdateRequired. Remote profile version is {Document.Version} > {Current}");
            // This version of the game doesn't know what it would change.
            ProfileStateDocumentStorage.KeepStoredDocument();
            return true;
        }
        if (Document.Version < Current)
        {
            Log.Info($"Migrating Profile to v{Current}");
            // Reads the old version, so it must stay above the line that overwrites it. Only
            // documents from before the minimum version get the step completed.
            if (Document.Version < Config.Ftue.MinimumProfileVersion && Config.Ftue.ProfileMigrationFtueIdCatchupTarget is { } step)
                Ftue.SetFtueState(step, FtueStateType.Completed, null);
            Document.Version = Current;
            ProfileStateDocumentStorage.SaveFullDocumentOnNextWrite();
        }
        return false;
    }

    /// <summary>Gear whose id has changed stays the child's.</summary>
    private void UpdateSavedGearIDs()
    {
        var changes = Config.GearConfig.FetchChangedGearIDs();
        if (changes.Count == 0)
        {
            Log.Info("Gear ID Remap: No IDs were changed! Continue!");
            return;
        }
        // Pairs are applied one after another: if A becomes B and a later pair turns B into C, a
        // worn A ends as C.
        foreach (var (legacyId, id) in changes)
        {
            foreach (var gearSet in Document.OwnedCharacters.Values)
                if (gearSet != null)
                    ReplaceInGearSet(gearSet, legacyId, id);
            foreach (var reward in (Document.CurrentDailyPrizeTrack?.Rewards ?? []).Values)
                if (reward.ItemId == legacyId)
                {
                    Log.Info($"Gear ID Remap: ID difference detected for Reward: {legacyId}!");
                    reward.ItemId = id;
                }
            // Stops at the first list that held the id, since a piece of gear is owned under one
            // kind only. The badges below are looked through in all five lists.
            _ = TryUpdateGearGroupKeys(Document.OwnedHats, legacyId, id) || TryUpdateGearGroupKeys(Document.OwnedOutfits, legacyId, id)
                || TryUpdateGearGroupKeys(Document.OwnedBackpacks, legacyId, id) || TryUpdateGearGroupKeys(Document.OwnedShoes, legacyId, id)
                || TryUpdateGearGroupKeys(Document.OwnedVehicles, legacyId, id);
            // Under its old name nobody could look at it, and the menu would promise something new for good.
            foreach (var type in (ItemType[])[ItemType.Hat, ItemType.Outfit, ItemType.Backpack, ItemType.Shoe, ItemType.Vehicle])
                TryUpdateGearGroupKeys(Document.Badges(type)!, legacyId, id);
        }
        Log.Info($"Gear ID Remap: Finished checking and remapping New IDs to Legacy IDs: {changes.Count}");
    }

    /// <summary>
    /// At most one slot changes per call, as an id belongs to one kind of gear.
    /// </summary>
    private static void ReplaceInGearSet(GearSet gearSet, string legacyId, string id)
    {
        if (gearSet.Hat == legacyId)
            gearSet.Hat = id;
        else if (gearSet.Outfit == legacyId)
            gearSet.Outfit = id;
        else if (gearSet.Backpack == legacyId)
            gearSet.Backpack = id;
        else if (gearSet.Shoes == legacyId)
            gearSet.Shoes = id;
        else if (gearSet.Vehicle == legacyId)
            gearSet.Vehicle = id;
    }

    private static bool TryUpdateGearGroupKeys(List<string> ids, string legacyId, string id)
    {
        var index = ids.IndexOf(legacyId);
        if (index < 0)
            return false;
        // Replaced in place, so the order of the list stays. Only the first occurrence is renamed.
        ids[index] = id;
        Log.Info($"Gear ID Remap: ID difference detected for Owned: {id}!");
        return true;
    }

    private void FixNullGearsets()
    {
        // Goes through the configured characters rather than the owned ones, which also allows
        // writing to OwnedCharacters inside the loop. A character that isn't owned gets no entry.
        foreach (var character in Config.Characters)
            if (Document.OwnedCharacters.TryGetValue(character.ItemId, out var gearSet) && gearSet == null)
                Document.OwnedCharacters[character.ItemId] = character.DefaultGearSet;
    }

    /// <summary>Also when the character that the child played is no longer in the game.</summary>
    private void SetupDefaultCharacterAndGear()
    {
        foreach (var character in Config.DefaultCharacters)
        {
            // Added before it is selected, so the child owns what it plays. With defaults A and B
            // and no current character, A is added and selected, and B is only added. A valid
            // choice of the child's stays as it is.
            _itemHelper.AddItem(new(character, 1), addBadge: false);
            if (Character.CurrentCharacterConfig == null)
                Character.SelectCharacter(character);
        }
    }
}
