/*
 * Copies the account's ids and flags as text into one section of the developer console, as they
 * stand when AddInfo runs.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>Says in the developer console who was signed in when the program started.</summary>
public static class AccountStateSystemInfo
{
    private const string kSection = "Account";

    public static void AddInfo(DeveloperConsole console, AccountController account)
    {
        Add("Guid", account.AccountGuid);
        Add("ID", account.AccountId.ToString(CultureInfo.InvariantCulture));
        Add("Is School Account", (account.IsLoggedIn && account.IsSchoolAccount).ToString());
        Add("DoesAccountHaveValidCredentialsForCurrentPlatform", account.DoesAccountHaveValidCredentialsForCurrentPlatform.ToString());

        // Without a login each title still appears, with "Not Logged In" in place of its value.
        void Add(string title, string? value) => console.AddInfo(kSection, title, account.IsLoggedIn ? value ?? "" : "Not Logged In", isPrivate: true);
    }
}
