using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

public sealed partial class ProfileController
{
    public async Task CreateAndLoadProfileAsync(string name, DateTime dateOfBirth, double readingAge, string locale, CancellationToken ct)
    {
        locale = locale.ToUpperInvariant();
        var user = await CreateUser(new() { Name = name, Dob = dateOfBirth, ReadingAge = readingAge, Locale = locale }, ct);
        await _profileDataController.LoadAsync(user, quickLoad: false, ct);
        InitializeNewProfile((int)readingAge, locale);
        PostLoadInitialization();
        ProfileStateDocumentStorage.SaveInBackground();
    }

    /// <param name="quickLoad">Keeps the sign-in of the database and gives up at the first failure.</param>
    public async Task<ProfileLoadResult> LoadAsync(string profileGuid, CancellationToken ct, bool quickLoad)
    {
        var user = await _appBackend.GetSpecificUserAsync(profileGuid, RequestBehaviourVorn.GetDefault(), ct);
        await _profileDataController.LoadAsync(user, quickLoad, ct);
        return PostLoadInitialization() ? ProfileLoadResult.UpdateRequired : ProfileLoadResult.Success;
    }

    public async Task UnloadAsync(CancellationToken ct)
    {
        // Some changes wait for the next save; this is the last one.
        if (ProfileStateDocumentStorage.IsLoaded)
            ProfileStateDocumentStorage.SaveInBackground();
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
        Log.Info($"Deleting profile: {guid}");
        return await _appBackend.RemoveUserAsync(guid, RequestBehaviourVorn.GetDefault(), ct);
    }

    public Task ClaimAnonymousProfileAndCreatePublicProfileAsync(string gamerTag, CancellationToken ct) =>
        _profileDataController.ClaimAnonymousProfileAndLoadPublicProfileAsync(gamerTag, ct);

    public async Task<VornUser> UpdateReadingAge(int readingAge, CancellationToken ct)
    {
        var user = await _appBackend.UpdateUserAsync(new() { ReadingAge = readingAge }, ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);
        Document.ReadingAge = readingAge;
        ProfileStateDocumentStorage.SaveInBackground();
        return user;
    }

    public async Task<VornUser> UpdateProfileLocaleAsync(string newLocale, CancellationToken ct)
    {
        var user = await _profileDataController.UpdateProfileLocaleAsync(newLocale, RequestBehaviourVorn.GetDefault(), ct);
        Document.Locale = user.Locale!;
        ProfileStateDocumentStorage.SaveInBackground();
        return user;
    }

    public Task<VornUser> UpdateProfileNameAsync(string name, CancellationToken ct) =>
        _appBackend.UpdateUserAsync(new() { Name = name }, ProfileGuid!, RequestBehaviourVorn.GetDefault(), ct);

    public void OnProfileUnauthorized()
    {
        WordEvents.OnUnauthorized();
        ProgressReportGameEvents.OnUnauthorized();
    }

    /// <summary>The child plays on another device now: this one lets go, once.</summary>
    public void HandleDeviceIDOnRemoteChanged()
    {
        OnProfileUnauthorized();
        ProfileStateDocumentStorage.OnDeviceIDChangedOnRemote -= HandleDeviceIDOnRemoteChanged;
        new StartNewSessionEvent(SessionActionType.MultipleDevicesDetected, null).Raise();
    }

    /// <summary>
    /// An answer can get lost after the backend has made the child. Then the next try finds it, and takes no other child that
    /// was there before, whatever its name.
    /// </summary>
    private async Task<VornUser> CreateUser(VornUser user, CancellationToken ct)
    {
        var before = (await GetUsers()).Select(known => known.Guid).ToHashSet();
        try
        {
            return await _appBackend.AddUserAsync(user, RequestBehaviourVorn.GetNoErrorHandling(), ct);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            return await RequestBehaviourVorn.GetDefault().ExecuteRequestAsync(async () =>
                Array.Find(await GetUsers(), known => !before.Contains(known.Guid) && known.Name == user.Name && known.ReadingAge is { } age && age == user.ReadingAge)
                ?? await _appBackend.AddUserAsync(user, RequestBehaviourVorn.GetNoErrorHandling(), ct));
        }

        Task<VornUser[]> GetUsers() => _appBackend.GetUserListAsync(RequestBehaviourVorn.GetDefault(), ct);
    }
}
