/*
 * Answers questions about the settings kept with the account, and changes them, in the document
 * that accountStorage has loaded. Most setters hand a small edit to Change, which applies it and
 * saves; while no document is loaded the edit is dropped. The terms are the exception: they fall
 * back on a copy on the device, which LoadAccountAsync later moves into the document. The reminder
 * setters also raise an event after the edit.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What is kept with the account: terms, rating, notifications.</summary>
public sealed partial class AccountController
{
    private AccountDocument? Document => accountStorage.Account;

    /// <summary>Raised when somebody wants other reminders than before, or is signed out and wants none.</summary>
    public event Action? OnReminderWishesChanged;

    /// <summary>
    /// With a document, a newer accepted version covers older ones: a stored "0.0.2" accepts
    /// "0.0.1" but not "0.0.3". On the device only the very same text counts.
    /// </summary>
    public bool DidAcceptTermsAndConditions(string version) =>
        Document == null ? TermsAndConditionsLocal.Accepted && TermsAndConditionsLocal.AcceptedVersion == version
        : IsAtMost(version, Document.TermsAndConditionsVersionAccepted);

    public void SetTermsAndConditionsVersionAccepted(string version)
    {
        // Between two sessions nobody is signed in to the database, which would refuse it. The next sign-in takes it there.
        if (Document == null || !cloudAuth.IsSignedIn)
        {
            TermsAndConditionsLocal.SetAccepted(version);
            return;
        }
        (Document.TermsAndConditionsVersionAccepted, Document.TermsAndConditionsVersionAcceptedTime) = (version, GameLoop.Current.UtcNow);
        accountStorage.Save();
    }

    public void SetTermsAndConditionsNotAccepted()
    {
        // The device's copy must go as well, or the next LoadAccountAsync would write that
        // acceptance back into the document.
        TermsAndConditionsLocal.RemoveAccepted();
        Change(document => document.TermsAndConditionsVersionAccepted = null);
    }

    public void SetRateAppLastPromptTime(DateTime time) => Change(document => document.LastPromptShownTime = time.ToUniversalTime());

    /// <summary>
    /// Zero without a document, so to a caller that waits for a minimum span no time has passed.
    /// </summary>
    public TimeSpan GetTimeSpanSinceLastRateAppPrompt() => Document == null ? TimeSpan.Zero : GameLoop.Current.UtcNow - Document.LastPromptShownTime;

    public bool DidRateAppVersion(string version)
    {
        if (Document != null)
            return IsAtMost(version, Document.LastAppVersionRated);
        Log.Error(LogPrefix + "AccountStorage.Account was null when testing for app rating version. - returning false");
        return false;
    }

    public void SetAppRated(string version) => Change(document => document.LastAppVersionRated = version);

    public void SetNotificationsInsightsForParentsEnabled(bool value) => ChangeReminderWishes(document => document.MobileNotificationInsightsForParentEnabled = value);
    public bool GetNotificationsInsightsForParentsEnabled() => Document?.MobileNotificationInsightsForParentEnabled == true;
    public void SetNotificationsRemindersForChildrenEnabled(bool value) => ChangeReminderWishes(document => document.MobileNotificationRemindersForChildrenEnabled = value);
    public bool GetNotificationsRemindersForChildrenEnabled() => Document?.MobileNotificationRemindersForChildrenEnabled == true;

    /// <summary>
    /// A new array, so replacing its entries does not alter the stored list.
    /// </summary>
    public MobileNotificationDynamicData.MobileNotificationStub[]? GetMobileNotificationProfileData() => Document?.MobileNotificationData.NotificationStubs.ToArray();

    public void SetMobileNotificationProfileData(IEnumerable<MobileNotificationDynamicData.MobileNotificationStub> stubs) =>
        Change(document => document.MobileNotificationData.NotificationStubs = [.. stubs]);

    private void ChangeReminderWishes(Action<AccountDocument> change)
    {
        Change(change);
        // Comes after the edit, so listeners that call the getters read the new value. It is
        // raised even when Change had no document to edit.
        OnReminderWishesChanged?.Invoke();
    }

    private void Change(Action<AccountDocument> change)
    {
        if (Document == null)
            return;
        change(Document);
        accountStorage.Save();
    }

    /// <summary>Versions count part by part; a stored text that is no version counts as none.</summary>
    private static bool IsAtMost(string version, string? stored) =>
        Version.TryParse(stored, out var known) && Version.TryParse(version, out var asked) && asked <= known;
}
