/*
 * Offers sign-in through the school services that are both configured in SchoolSignInSetting and
 * present in SignInProviders. While the view is set up, GetServices yields the pairs of setting
 * and provider in display order, and CreateButton makes a button for each. A press on such a
 * button starts the provider's sign-in and gives no answer to this screen; answers come from the
 * back button and the link alone. The name of the pressed service is stored, which puts it in
 * front at the next opening.
 */
namespace Vorn.Project;

public enum ExistingSchoolAccountViewResult { GoBack, GoToSignup }

/// <summary>A button for each sign-in service that schools use here, the one chosen last in front.</summary>
public sealed class ExistingAccountSchoolViewController(
    ScreenViewController screenViewController, ExistingAccountSchoolView template, SchoolSignInSetting settings, SignInProviders signInProviders, AccountController accountController)
{
    public Task<ExistingSchoolAccountViewResult> OpenExistingSchoolAccountViewAsync(CancellationToken ct) =>
        screenViewController.AskAsync<ExistingAccountSchoolView, ExistingSchoolAccountViewResult>(template, (view, answer) =>
        {
            view.GoToGetStartedLabel.Text = settings.GoToGetStartedLinkData.GetAsRichTextLink();
            view.GoToGetStartedLinkHelper.OnNonUrlLinkClicked!.Add(link =>
            {
                if (link == settings.GoToGetStartedLinkData.Link)
                    answer(accountController.IsLoaded || accountController.IsLoggedIn ? ExistingSchoolAccountViewResult.GoToSignup : ExistingSchoolAccountViewResult.GoBack);
                else
                    Log.Error("Unhandled link: " + link);
            });
            view.BackButton.onClick.Add(() => answer(ExistingSchoolAccountViewResult.GoBack));
            foreach (var (service, provider) in GetServices())
                CreateButton(view, service, provider);
            // The buttons were added just now, so the layout is computed again after the last of
            // them.
            ObjectUtilities.RebuildUiLayout(view.Entity);
        }, ct);

    private IEnumerable<(SchoolSignInButtonSetting, SchoolsServiceSignInController)> GetServices()
    {
        var last = InstallUtilities.GetLastSchoolProviderSelectedLoginKey();
        IEnumerable<SchoolSignInButtonSetting> services = settings.SchoolSignInButtonSettings;
        if (settings.ShouldSort)
            services = services.OrderBy(service => service.SignInType).ThenBy(service => service.ProviderName, StringComparer.CurrentCulture);
        var first = string.IsNullOrEmpty(last) ? null : Array.Find(settings.SchoolSignInButtonSettings, service => service.ProviderName == last);
        // True sorts before false when descending, and the sort is stable, so the rest keep their
        // order: A, B, C with C chosen last gives C, A, B. If nothing was stored or the name is no
        // longer configured, first is null, no service equals it, and the order stays as it was.
        foreach (var service in services.OrderByDescending(service => service == first))
            if (FindProvider(service.SignInType) is { } provider)
                yield return (service, provider);
    }

    /// <summary>
    /// Null means that the service can't be offered here, and GetServices then leaves out its
    /// button. A new sign-in type needs a case here, or it is logged as an error and gets no
    /// button.
    /// </summary>
    private SchoolsServiceSignInController? FindProvider(DeeplinkSignInHandler type)
    {
        switch (type)
        {
            case DeeplinkSignInHandler.EdLink:
                return signInProviders.SignInWithEdlinkControllerOrNull;
            case DeeplinkSignInHandler.Wonde:
                return signInProviders.SignInWithWondeControllerOrNull;
            case DeeplinkSignInHandler.Clever:
                return signInProviders.SignInWithCleverProviderOrNull;
            default:
                Log.Error($"No provider found for type {type} please double check configuration!");
                return null;
        }
    }

    private void CreateButton(ExistingAccountSchoolView view, SchoolSignInButtonSetting service, SchoolsServiceSignInController provider)
    {
        var button = Instantiate(settings.ButtonTemplate, view.SchoolLoginButtonParent);
        button.Label!.Text = service.ProviderName;
        button.Icon?.Entity.SetActive(service.Sprite != null);
        if (service.Sprite != null)
            button.Icon!.Sprite = service.Sprite;
        button.VornButton!.onClick.Add(() =>
        {
            InstallUtilities.SetLastSchoolProviderLoginSelectedKey(service.ProviderName);
            // The redirect is the enum name in lower case behind a slash, so renaming a member of
            // SchoolSignInRedirect changes the path that is sent. None becomes null.
            provider.PerformSignIn(service.SpecialBehaviourRedirect == SchoolSignInRedirect.None ? null : "/" + service.SpecialBehaviourRedirect.ToString().ToLowerInvariant());
        });
    }
}
