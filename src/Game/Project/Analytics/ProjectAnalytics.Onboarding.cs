/*
 * Turns the steps of signing up, signing in and first play into analytics events. Most go through
 * Step, which names the event "onboarding" and tells the steps apart by stepName; video results
 * and device notifications have event names of their own. Account failures share AccountError. The
 * addChildId flag decides whether RecordEvent adds childID and profileID, while a known account id
 * is added whatever the flag.
 */
namespace Vorn.Project;

/// <summary>How somebody signed up or in, as analytics names it.</summary>
public static class SignupMethod
{
    /// <summary>
    /// Passed as a method below, these texts are sent as written, so a changed text reaches
    /// analytics as a different method.
    /// </summary>
    public const string OneTimeToken = "token";
    public const string Email = "email";
    public const string Clever = "clever";
    public const string EdLink = "edlink";
    public const string Apple = "apple";
    /// <summary>
    /// A readonly field and not a constant, so it can't stand in a case label, an attribute or a
    /// default argument.
    /// </summary>
    public static readonly string Wonde = "wonde";
}

public sealed partial class ProjectAnalytics
{
    /// <summary>
    /// An empty value counts as null and leaves stepValue out, whereas the Onboarding overload with
    /// a value sends an empty text as it is.
    /// </summary>
    public void IngameOnboarding(string stepName, string? stepValue) =>
        RecordEvent(Step(stepName).AddParamIfSet("stepValue", string.IsNullOrEmpty(stepValue) ? null : stepValue), addChildId: true);

    public void Onboarding(string stepName) => RecordEvent(Step(stepName), addChildId: false);

    public void Onboarding(string stepName, string stepValue) => RecordEvent(Step(stepName).AddParam("stepValue", stepValue), addChildId: false);

    public void Onboarding_WithStepError(string stepName, string stepError) => RecordEvent(Step(stepName).AddParam("stepError", stepError), addChildId: false);

    public void Onboarding_WithStepDuration(string stepName, float seconds) => RecordEvent(Step(stepName).AddParam("stepDuration", seconds), addChildId: false);

    public void Onboarding_WithOnboardingUser(string stepName, string user) => RecordEvent(Step(stepName).AddParam("onboardingUser", user), addChildId: false);

    public void Onboarding_AccountRegistered(string method, bool acceptedEmailOptIn) =>
        RecordEvent(Step("account_registered").AddParam("signupMethod", method).AddParam("acceptedEmailOptIn", acceptedEmailOptIn), addChildId: false);

    public void Onboarding_AccountRegisterError(string method, string error) => AccountError("account_register_error", method, error);

    public void Onboarding_AccountLinked(string method) => RecordEvent(Step("account_linked").AddParam("signupMethod", method), addChildId: false);

    public void Onboarding_AccountLinkError(string method, string error) => AccountError("account_link_error", method, error);

    public void Onboarding_AccountLoggedIn(string method) => RecordEvent(Step("account_logged_in").AddParam("signupMethod", method), addChildId: false);

    public void Onboarding_AccountLoginError(string method, string error) => AccountError("account_login_error", method, error);

    /// <summary>
    /// Unlike the account steps this sends the child's ids, so SetPseudoAnonymousChildId has to run
    /// first; straight after StartTracking the childID is still "default".
    /// </summary>
    public void Onboarding_ExpectedResults(int readingAge) => RecordEvent(Step("expected_results").AddParam("readingAge", readingAge), addChildId: true);

    public void Onboarding_ProfileLoaded(int readingAge) => RecordEvent(Step("profile_loaded").AddParam("readingAge", readingAge), addChildId: true);

    /// <summary>
    /// Not an onboarding step but an event of its own, though it reuses stepDuration for the
    /// seconds watched.
    /// </summary>
    public void VideoOnboardingResults(string result, string url, float secondsWatched) =>
        RecordEvent(new GameEvent("onboardingVideoResult").AddParam("UIAction", result).AddParam("videoURL", url).AddParam("stepDuration", secondsWatched), addChildId: false);

    /// <summary>
    /// Sends the name of the enum member, so renaming a member changes the reported text.
    /// </summary>
    public void MobileNotificationPermissionRequest(MobileNotificationPermissionRequestType type) =>
        RecordEvent(new GameEvent("mobileNotificationPermissionRequest").AddParam("mobileNotificationPermissionRequestType", type.ToString()), addChildId: false);

    public void MobileNotificationSent(string identifier) => RecordEvent(new GameEvent("mobileNotificationSent").AddParam("notificationIdentifier", identifier), addChildId: true);

    public void MobileNotificationOpened(string identifier) => RecordEvent(new GameEvent("mobileNotificationOpened").AddParam("notificationIdentifier", identifier), addChildId: true);

    private void AccountError(string step, string method, string error) =>
        RecordEvent(Step(step).AddParam("stepError", error).AddParam("signupMethod", method), addChildId: false);

    /// <summary>
    /// Makes a new event at each call, because AddParam changes the event itself and returns it; a
    /// shared one would carry parameters from step to step.
    /// </summary>
    private static GameEvent Step(string stepName) => new GameEvent("onboarding").AddParam("stepName", stepName);
}
