using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

public sealed partial class ProfileController
{
    public async Task CreateAndLoadProfileAsync(string name, DateTime dateOfBirth, double readingAge, string locale, CancellationToken ct)
    {
        locale = locale.ToUpperInvariant();
        // Each attempt names the same request, so a child whose answer got lost is not made again.
        var user = await _appBackend.AddUserAsync(new() { Name = name, Dob = dateOfBirth, ReadingAge = readingAge, Locale = locale }, RequestBehaviourVorn.GetDefault(), ct);
        await UnloadFormer(ct);
        await _profileDataController.LoadAsync(user, quickLoad: false, ct);
        InitializeNewProfile((int)readingAge, locale);
        PostLoadInitialization();
    }

    /// <param name="quickLoad">Keeps the sign-in of the database and gives up at the first failure.</param>
    public async Task<ProfileLoadResult> LoadAsync(string profileGuid, CancellationToken ct, bool quickLoad)
    {
        var user = await _appBackend.GetSpecificUserAsync(profileGuid, RequestBehaviourVorn.GetDefault(), ct);
        await UnloadFormer(ct);
        await _profileDataController.LoadAsync(user, quickLoad, ct);
        // The program may have ended between the making of the child and the first save of its progress.
        if (Document.ReadingAge == 0)
            InitializeNewProfile((int)(user.ReadingAge ?? 0), _profileDataController.Locale);
        // Or between a parent's choice of another level, by which the services choose the words, and the save of it here.
        else if (user.ReadingAge is { } level)
            Document.ReadingAge = (int)level;
        if (PostLoadInitialization())
            return ProfileLoadResult.UpdateRequired;
        await GiveLostStars(ct);
        return ProfileLoadResult.Success;
    }

    /// <summary>
    /// The last run may have ended between an answer and its star. The word counts as practised and doesn't come back for it,
    /// so the star is given now.
    /// </summary>
    private async Task GiveLostStars(CancellationToken ct)
    {
        try
        {
            await WordEvents.WaitForDeliveryAsync(ct);
            var lost = (await _appBackend.GetWordStatsAsync(ProfileGuid!, RequestBehaviourVorn.GetNoErrorHandlingNoUI(), ct)).StarsTotal - Document.Stars;
            if (lost <= 0)
                return;
            Log.Info($"{kLogPrefix}{lost} stars were earned but not stored. The child gets them now.");
            Document.Stars += lost;
            OnWordStarCountChanged?.Invoke(Document.Stars);
            SaveNow();
        }
        catch (AppBackEndBaseException failure)
        {
            Log.Warning($"{kLogPrefix}The stars can't be compared now: {failure.Message}");
        }
    }

    /// <summary>A document that is loaded over another one would take its unsaved changes with it, and the answers of one child would be another's.</summary>
    private Task UnloadFormer(CancellationToken ct) => IsLoaded ? UnloadAsync(ct) : Task.CompletedTask;

    public async Task UnloadAsync(CancellationToken ct)
    {
        OnUnloading?.Invoke();
        ProfileStateDocumentStorage.OnDeviceIDChangedOnRemote -= HandleDeviceIDOnRemoteChanged;
        await WordEvents.OnUnloadingProfileAsync(ct);
        await ProgressReportGameEvents.OnUnloadingProfileAsync(ct);
        await _profileDataController.UnloadAsync(ct);
        DailyActivities.HandleProfileUnload();
    }

    public async Task<NoData> DeleteCurrentProfileAsync(CancellationToken ct)
    {
        var guid = ProfileGuid!;
        await UnloadAsync(ct);
        return await DeleteProfileAsync(guid, ct);
    }

    /// <summary>One of the account's that isn't loaded.</summary>
    public async Task<NoData> DeleteProfileAsync(string guid, CancellationToken ct)
    {
        Log.Info($"Deleting profile: {guid}");
        var answer = new NoData();
        try
        {
            answer = await _appBackend.RemoveUserAsync(guid, RequestBehaviourVorn.GetDefault(), ct);
        }
        catch (NotFoundErrorException)
        {
            Log.Info("It is gone already: another device was faster, or the answer to the first attempt got lost.");
        }
        ChildTraces.Forget(guid);
        return answer;
    }

    public async Task ClaimAnonymousProfileAndCreatePublicProfileAsync(string gamerTag, CancellationToken ct)
    {
        var tag = PlayerTag!.StyledState;
        await _profileDataController.ClaimAnonymousProfileAndLoadPublicProfileAsync(gamerTag, ct);
        // Whoever is told the name now finds this child, not somebody in its first clothes; and it keeps the tag that it has made.
        UpdateCharacterInPublicProfile();
        PlayerTag.SetTagState(tag.BackgroundId, tag.FontId);
    }

    public async Task<VornUser> UpdateReadingAge(int readingAge, CancellationToken ct)
    {
        var user = await _appBackend.UpdateUserAsync(new() { ReadingAge = readingAge }, ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);
        Document.ReadingAge = readingAge;
        return user;
    }

    public async Task<VornUser> UpdateProfileLocaleAsync(string newLocale, CancellationToken ct)
    {
        var user = await _profileDataController.UpdateProfileLocaleAsync(newLocale, RequestBehaviourVorn.GetDefault(), ct);
        Document.Locale = user.Locale!;
        return user;
    }

    public async Task<VornUser> UpdateProfileNameAsync(string name, CancellationToken ct)
    {
        var former = ProfileName;
        var user = await _appBackend.UpdateUserAsync(new() { Name = name }, ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);
        if (!string.IsNullOrEmpty(former))
            ChildTraces.ForgetName(former);
        return user;
    }

    public void OnProfileUnauthorized()
    {
        WordEvents.OnUnauthorized();
        ProgressReportGameEvents.OnUnauthorized();
    }

    /// <summary>The child plays on another device now: this one lets go, once.</summary>
    public void HandleDeviceIDOnRemoteChanged()
    {
        ProfileStateDocumentStorage.OnDeviceIDChangedOnRemote -= HandleDeviceIDOnRemoteChanged;
        new StartNewSessionEvent(SessionActionType.MultipleDevicesDetected, null).Raise();
        // Only now: the end of the session tells how long the child has played here.
        OnProfileUnauthorized();
    }
}
