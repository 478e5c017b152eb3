/*
 * Gets a family past onboarding without asking it anything. Execute of whichever step the flow
 * reaches logs a warning, has AnonymousFamily create and load an account and a profile if nobody
 * is logged in, and then ends the flow. The concrete steps add no behaviour; their type name tells
 * the log which screen was reached.
 */
using Vorn.Core.FlowController;

namespace Vorn.Project;

/// <summary>
/// The onboarding screens are still to come. Until then a family without an account plays with an anonymous one,
/// and the log says so.
/// </summary>
public sealed class AnonymousFamily(AccountController accountController, ProfileController profileController, double readingAge)
{
    private const string ProfileName = "Anonymous";
    private const string DefaultLocale = "us";

    public async Task Create(CancellationToken ct)
    {
        // The steps run strictly one after the other, and one that throws or is cancelled stops
        // those after it, so a failed account load leaves no profile behind.
        await accountController.CreateAnonymousAccount(ct);
        await accountController.LoadAccountAsync(ct);
        await CreateProfile(ct);
    }

    public Task CreateProfile(CancellationToken ct) => profileController.CreateAndLoadProfileAsync(ProfileName, DateTime.Now, readingAge, DefaultLocale, ct);
}

public abstract class AwaitingOnboardingScreen(AnonymousFamily family, AccountController accountController) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        Log.Warning($"The onboarding screen {GetType().Name} is not there yet; play goes on with an anonymous account.");
        // Somebody who is logged in keeps the account they have; the step then just warns and ends
        // the flow.
        if (!accountController.IsLoggedIn)
            await family.Create(ct);
        return EndFlow();
    }
}

public sealed class TrustBuildingSplash(AnonymousFamily family, AccountController accountController) : AwaitingOnboardingScreen(family, accountController);
public sealed class ExistingAccount(AnonymousFamily family, AccountController accountController) : AwaitingOnboardingScreen(family, accountController);
public sealed class RegisterAccount(AnonymousFamily family, AccountController accountController) : AwaitingOnboardingScreen(family, accountController);
