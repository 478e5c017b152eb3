/*
 * Decides which profile to load, in this order: the guid asked for, the one loaded last, then a
 * choice among the account's children. LoadProfileAsync is the entry; it tries a known guid
 * directly and fetches the list of children only if there is none or the backend doesn't know it.
 * FindProfileUserAsync picks from that list, with SelectProfileAsync asking on screen when needed.
 * Both ways end in Load, which turns an outdated program into ForceUpgrade.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

/// <summary>Finds out which child plays, and loads its profile.</summary>
public sealed class LoadProfileService(
    AccountController accountController, ProfileController profileController, ScreenViewController screenViewController,
    ProfileSelectionView profileSelectionViewTemplate, ProjectAnalytics analytics)
{
    public enum LoadProfileResult { Success, NoProfiles, ForceUpgrade }

    public async Task<LoadProfileResult> LoadProfileAsync(string? profileGuid, CancellationToken ct)
    {
        var guid = string.IsNullOrEmpty(profileGuid) ? ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull() : profileGuid;
        if (profileController.IsLoaded)
        {
            // The wanted child is already loaded, so nothing is fetched again. With any other
            // guid, or none, the loaded profile is put away first.
            if (profileController.ProfileGuid == guid)
                return LoadProfileResult.Success;
            Log.Info("Profile: Unloading existing profile before loading another");
            await profileController.UnloadAsync(ct);
        }
        if (!string.IsNullOrEmpty(guid))
            try
            {
                // The await matters: a bare return of the task would let NotFoundErrorException
                // pass by the catch below. After that catch the search goes on with the list.
                return await Load(guid, ct);
            }
            catch (NotFoundErrorException)
            {
                Log.Warning($"Profile with id '{guid}' does not exist.");
                ChildTraces.Forget(guid);
            }
        analytics.Onboarding("load_profile");
        var profiles = await accountController.GetUserList(ct);
        if (profiles.Length > 0)
            return await Load((await FindProfileUserAsync(guid, profiles, ct)).Guid!, ct);
        Log.Info("Attempted loading profile, but unable to find any profiles, migrating with profile creation flow");
        return LoadProfileResult.NoProfiles;
    }

    /// <summary>
    /// Expects at least one profile, since a school account without a match takes the first;
    /// LoadProfileAsync checks this beforehand. A lone profile is taken unasked only when no guid
    /// is given. With a guid that matches none, a family is asked even then.
    /// </summary>
    public async Task<VornUser> FindProfileUserAsync(string? guid, VornUser[] profiles, CancellationToken ct)
    {
        if (string.IsNullOrEmpty(guid) && profiles.Length == 1)
            return profiles[0];
        if (!string.IsNullOrEmpty(guid))
        {
            if (Array.Find(profiles, profile => profile.Guid == guid) is { } found)
                return found;
            Log.Warning($"Attempted to load profile guid {guid}, but it doesn't exist.");
        }
        return accountController.IsSchoolAccount ? profiles[0] : await SelectProfileAsync(profiles, ct);
    }

    private Task<VornUser> SelectProfileAsync(VornUser[] profiles, CancellationToken ct)
    {
        var chosen = new TaskCompletionSource<VornUser>();
        screenViewController.PopupTemplate(profileSelectionViewTemplate, view =>
        {
            foreach (var (i, widget) in view.profileButtonWidgets.Index())
            {
                // The view has a fixed set of widgets, and those beyond the list are hidden: with
                // two profiles and four widgets, 0 and 1 are shown, 2 and 3 are not.
                widget.Entity.SetActive(i < profiles.Length);
                if (i >= profiles.Length)
                    continue;
                var profile = profiles[i];
                if (string.IsNullOrEmpty(profile.Name))
                    Log.Warning("ProfileName is null or empty, ProfileNameLabel will not be populated");
                else
                    widget.ProfileNameLabel.Text = profile.Name;
                widget.SelectProfileButton.onClick.Add(() =>
                {
                    // Only the first press gets true, so HideLatest runs once and a second press
                    // can't close whatever screen lies beneath.
                    if (chosen.TrySetResult(profile))
                        screenViewController.HideLatest();
                });
            }
        });
        return chosen.Task.WaitAsync(ct);
    }

    private async Task<LoadProfileResult> Load(string guid, CancellationToken ct)
    {
        if (await profileController.LoadAsync(guid, ct, quickLoad: false) != ProfileLoadResult.UpdateRequired)
            return LoadProfileResult.Success;
        // The next session would find it loaded and let the child play, though nothing of that is stored.
        await profileController.UnloadAsync(ct);
        return LoadProfileResult.ForceUpgrade;
    }
}
