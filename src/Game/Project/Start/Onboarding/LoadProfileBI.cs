/*
 * Makes sure at startup that a child's profile is loaded before the bootstrap goes on.
 * LoadProfileService does the search; an account without children is sent through the creation
 * flow, which loads the new profile itself. Success needs no case of its own and falls through to
 * the result at the end.
 */
using Vorn.Core.Bootstrapping;

namespace Vorn.Project;

/// <summary>Loads the one child that this session is played with.</summary>
public sealed class LoadProfileBI(
    LoadProfileService loadProfileService, CreateProfileWithoutGoBackFlow createProfileFlow, PopupViewController popupViewController, LoadProfileConfig config, string? profileGuidOrNull) : IBootstrapItem
{
    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        switch (await loadProfileService.LoadProfileAsync(profileGuidOrNull, ct))
        {
            case LoadProfileService.LoadProfileResult.NoProfiles:
                await createProfileFlow.ExecuteAsync(ct);
                break;
            case LoadProfileService.LoadProfileResult.ForceUpgrade:
                // The child's progress is newer than this program: playing on would damage it.
                while (true)
                {
                    // Coming back from the store brings the same popup again, so this step never
                    // reports success; cancellation is the planned way out, checked after each
                    // round.
                    await GoToStore();
                    ct.ThrowIfCancellationRequested();
                }
        }
        return BootstrapItemResult.FromSuccess();
    }

    private async Task GoToStore()
    {
        await popupViewController.OpenAcceptPopupAsync(config.UpdateRequiredMessage, config.UpdateRequiredTitle, config.UpdateRequiredAcceptLabel, config.UpdateRequiredTemplate);
        Browser.Open(config.AppStoreLinkConfig.GetStoreLink());
    }
}
