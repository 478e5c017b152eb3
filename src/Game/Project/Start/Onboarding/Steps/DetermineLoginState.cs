/*
 * Sorts the device by its account when onboarding starts. Without a login it goes to the splash. A
 * loaded account with neither valid credentials nor a child is signed out and goes there too, as
 * is one that can't be found. Of the rest, school accounts and those with valid credentials end
 * the flow, and the others go on to RegisterAccount.
 */
using Vorn.Core.FlowController;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Where onboarding begins: is there an account on this device that can be played with?</summary>
public sealed class DetermineLoginState(AccountController accountController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("determine_login_state");
        if (!accountController.IsLoggedIn)
            return NextStep<TrustBuildingSplash>();
        try
        {
            await accountController.LoadAccountAsync(ct);
            if (!accountController.DoesAccountHaveValidCredentialsForCurrentPlatform && await accountController.GetUserList(ct) is not { Length: > 0 })
                return await SignOut(ct);
        }
        catch (NotFoundErrorException)
        {
            Log.Error("Unable to find account. Signing out");
            // Deleted on another device, or here just before the game was closed.
            analytics.ForgetMe();
            // Read before signing out, so that the child is known even if signing out clears it.
            var child = ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull();
            var next = await SignOut(ct);
            if (child != null)
                ChildTraces.Forget(child);
            return next;
        }
        return accountController.IsSchoolAccount || accountController.DoesAccountHaveValidCredentialsForCurrentPlatform ? EndFlow() : NextStep<RegisterAccount>();
    }

    private async Task<FlowCommand> SignOut(CancellationToken ct)
    {
        await accountController.SignOutAsync(ct);
        return NextStep<TrustBuildingSplash>();
    }
}
