using Vorn.Core.Bootstrapping;

namespace Vorn.Project;

/// <summary>Runs what the reason of the session asks for first, if anything.</summary>
public sealed class OnboardingRunnerBI(IBootstrapItem? item) : IBootstrapItem
{
    public string Name => item == null ? "Null" : item.Name ?? item.GetType().Name;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        if (item == null)
            return BootstrapItemResult.FromSuccess();
        var result = await item.ExecuteAsync(view, ct);
        ct.ThrowIfCancellationRequested();
        return result;
    }
}

/// <summary>For fairs and shops: every visitor starts afresh and says no more than its grade.</summary>
public sealed class DemoModeOnboardingFlowBI(
    AccountController accountController, ProfileController profileController, PlayTestConfig playTestConfig, SelectGradeViewController selectGradeViewController) : IBootstrapItem
{
    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        var data = new OnboardingInputData { Locale = playTestConfig.DemoModeLocale };
        // A game that begins anew has let go of its child: only the account still knows who played last.
        var children = accountController is { IsLoggedIn: true, IsLoaded: true } ? await accountController.GetUserList(ct) : [];
        if (Array.Find(children, child => child.Name == playTestConfig.DemoModeProfileName) is { } lastVisitor)
            await profileController.DeleteProfileAsync(lastVisitor.Guid!, ct);
        else
        {
            await accountController.CreateAnonymousAccount(ct);
            await accountController.LoadAccountAsync(ct);
        }
        await selectGradeViewController.OpenDemoModeSelectGradeViewAsync(data, canGoBack: false, ct);
        await profileController.CreateAndLoadProfileAsync(playTestConfig.DemoModeProfileName, WallClock.Instance.Now, data.ReadingAge, data.Locale, ct);
        return BootstrapItemResult.FromSuccess();
    }
}

/// <summary>For testers: straight into the game with an account that nobody registers, also the next time.</summary>
public sealed class PlayTestSkipOnboardingFlowBI(AccountController accountController, PlayTestConfig playTestConfig, ProfileController profileController) : IBootstrapItem
{
    private const string ProfileName = "Anonymous";

    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        if (accountController.IsLoggedIn)
        {
            await accountController.LoadAccountAsync(ct);
            return BootstrapItemResult.FromSuccess();
        }
        Log.Info($"playTestConfig.SkipOnboarding: Creating anonymous account with default profile of age {playTestConfig.PlaytestCloudAnonAccountReadingAge}");
        await accountController.CreateAnonymousAccount(ct);
        await accountController.LoadAccountAsync(ct);
        await profileController.CreateAndLoadProfileAsync(ProfileName, WallClock.Instance.Now, playTestConfig.PlaytestCloudAnonAccountReadingAge, WordData.kDefaultLocale, ct);
        return BootstrapItemResult.FromSuccess();
    }
}

public sealed class RefreshSessionCacheBI(GameContext gameContext) : IBootstrapItem
{
    public string? Name => null;

    public Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        gameContext.SessionCache.IsSchoolAccount = gameContext.AccountController.IsSchoolAccount;
        gameContext.Analytics.Onboarding("account_roles", gameContext.AccountController.GetUserRolesString());
        // Not every way in ends where the parents' section is left, and from here on a child plays.
        gameContext.ParentSection.Exit();
        return Task.FromResult(BootstrapItemResult.FromSuccess());
    }
}
