using Vorn.Core.FlowController;

namespace Vorn.Project;

/// <summary>
/// The screens in which a parent signs up or in are still to come. Until then a family without an account gets an anonymous one,
/// and the log says so; about the child it is asked all the same.
/// </summary>
public abstract class AwaitingOnboardingScreen(AccountController accountController) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        Log.Warning($"The onboarding screen {GetType().Name} is not there yet; play goes on with an anonymous account.");
        if (!accountController.IsLoggedIn)
        {
            await accountController.CreateAnonymousAccount(ct);
            await accountController.LoadAccountAsync(ct);
        }
        return EndFlow();
    }
}

public sealed class TrustBuildingSplash(AccountController accountController) : AwaitingOnboardingScreen(accountController);
public sealed class ExistingAccount(AccountController accountController) : AwaitingOnboardingScreen(accountController);
public sealed class RegisterAccount(AccountController accountController) : AwaitingOnboardingScreen(accountController);
