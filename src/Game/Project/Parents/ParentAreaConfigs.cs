/*
 * Holds the texts of the parent area as assets, one for each task: choosing, creating and changing
 * profiles, and the automatic password reset. The initial values are English texts, and there is
 * no logic here.
 */
namespace Vorn.Project;

public sealed class ParentOverviewConfig : Asset
{
    [Authored] public string SelectProfileTitle = "Load other profile?";
    [Authored] public string SelectProfileMessage = "Reload to set this profile as active. Profile settings can only be changed for the active profile.";
}

/// <summary>
/// The message says that the email has already been sent, so it is only true once that has
/// happened.
/// </summary>
public sealed class AutomaticPasswordResetConfig : Asset
{
    [Authored] public string PopupTitle = "You need a password";
    [Authored] public string PopupMessage = "You have not yet set a password for your account. We have sent you an email with a link that will allow you to setup a password for your account.";
}

public sealed class ProfileCreationConfig : Asset
{
    [Authored] public string CreateProfilePopupTitle = "Create Profile?";
    /// <summary>
    /// Announces a restart, as does UpdateProfilePopupMessage; the wording has to match what
    /// follows on agreement.
    /// </summary>
    [Authored] public string CreateProfilePopupMessage = "Do you want to create this profile and restart the game to activate it now?";
    [Authored] public string LanguageDropdownHeader = "Language";
    /// <summary>
    /// The first entry names the choice and is not a level: Beginner is at index 1 and Advanced at
    /// 3. Reordering shifts these indexes.
    /// </summary>
    [Authored] public List<string> VocabularyLevelDropdownOptions = ["Vocabulary Level", "Beginner", "Intermediate", "Advanced"];
    [Authored] public string ProvideNameFeedback = "Please provide a name.";
    [Authored] public string SelectLanguageFeedback = "Please select language.";
    /// <summary>
    /// The {0} takes the missing thing's name: "grade" gives "Please select grade." Without the
    /// placeholder the name would be lost.
    /// </summary>
    [Authored] public string SelectGradeFormat = "Please select {0}.";
    [Authored] public string SelectVocabularyLevelFeedback = "Please select vocabulary level";
    [Authored] public string FailedMessage = "The profile could not be created. Please check your connection and try again.";
}

public sealed class ProfileSettingsConfig : Asset
{
    [Authored] public string LastProfilePopupTitle = "Only Profile";
    [Authored] public string LastProfilePopupMessage = "Removing all profiles from your account is not supported. If you wish to delete this profile, please make another profile first.";
    [Authored] public string DeleteProfilePopupTitle = "Delete Profile?";
    [Authored]
    public string DeleteProfilePopupMessage =
        "Deleting a profile is an irreversible operation. Once the profile has been deleted all progress and saved data will be lost. Are you sure you want to delete the profile?";
    /// <summary>
    /// A second, explicit consent, worded in the parent's own voice, unlike the question above.
    /// </summary>
    [Authored] public string DeleteProfilePopupConfirmationMessage = "I confirm that I still want to delete this profile and understand that this can't be undone.";
    [Authored] public string DeletionFailedMessage = "The profile could not be deleted. Please check your connection and try again.";
    [Authored] public string UpdateProfilePopupTitle = "Update Profile?";
    [Authored] public string UpdateProfilePopupMessage = "Do you want to update the profile and restart the game now?";
}
