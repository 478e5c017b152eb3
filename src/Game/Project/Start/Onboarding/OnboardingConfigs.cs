/*
 * Gathers the settings of the onboarding: which sign-ins are enabled, the view templates, and the
 * texts and links of the single screens. OnboardingConfig is the root and holds the flow config,
 * which in turn holds the templates and the smaller configs. The controllers take these pieces one
 * by one through their constructors, as LoadProfileBI does with LoadProfileConfig. The classes
 * hold values and have almost no logic; GetStoreLink is the one choice made here.
 */
namespace Vorn.Project;

/// <summary>How a new family is received.</summary>
public sealed class OnboardingConfig : Asset
{
    /// <summary>
    /// Unless authored otherwise, sign-in on Android is off and sign-in with Apple is on. Both are
    /// private with a getter, so other code can read but not switch them.
    /// </summary>
    [Authored] private bool _enableSignInOnAndroid;
    [Authored] private bool _enableSignInWithApple = true;
    [Authored] public OnboardingFlowConfig OnboardingFlowConfig = new();

    public bool EnableSignInOnAndroid => _enableSignInOnAndroid;
    public bool EnableSignInWithApple => _enableSignInWithApple;
}

/// <summary>
/// The templates start as null behind null!, so the compiler doesn't warn about one that was left
/// unassigned. The nested configs start as instances with their own defaults.
/// </summary>
public sealed class OnboardingFlowConfig : Asset
{
    [Authored] public TrustBuildingView TrustBuildingViewTemplate = null!;
    [Authored] public GetStartedView GetStartedViewTemplate = null!;
    [Authored] public OnboardingVideoView OnboardingVideoViewTemplate = null!;
    [Authored] public SelectLanguageView SelectLanguageViewTemplate = null!;
    [Authored] public SelectGradeView SelectGradeViewTemplate = null!;
    /// <summary>
    /// Has the same type as the template above, so the compiler won't notice if the two are mixed
    /// up.
    /// </summary>
    [Authored] public SelectGradeView SelectGradeViewDemoModeTemplate = null!;
    [Authored] public FineTuneView FineTuneViewTemplate = null!;
    [Authored] public NameInputView NameInputViewTemplate = null!;
    [Authored] public BuildingAnimationView BuildingAnimationViewTemplate = null!;
    [Authored] public SignUpView SignUpViewTemplate = null!;
    [Authored] public ExistingAccountView ExistingAccountViewTemplate = null!;
    [Authored] public ExistingAccountSchoolView ExistingAccountSchoolViewTemplate = null!;
    [Authored] public EmailPasswordLoginView EmailPasswordLoginViewTemplate = null!;
    [Authored] public ProfileSelectionView ProfileSelectionViewTemplate = null!;
    [Authored] public ConfirmationView ConfirmationViewTemplate = null!;
    [Authored] public TrackingPrePromptView TrackingPrePromptViewTemplate = null!;
    [Authored] public TermsAndConditionsView TermsAndConditionsViewTemplate = null!;
    [Authored] public SignUpViewConfig SignUpViewConfig = new();
    [Authored] public ExistingAccountViewConfig ExistingAccountViewConfig = new();
    [Authored] public SchoolSignInSetting SchoolSignInSettings = new();
    [Authored] public EmailPasswordLoginViewConfig EmailPasswordLoginViewConfig = new();
    [Authored] public TermsAndPrivacyConfig TermsAndPrivacyConfig = new();
    [Authored] public ConfirmationViewConfig ConfirmationViewConfig = new();
    [Authored] public LoadProfileConfig LoadProfileConfig = new();
    [Authored] public TrackingPrePromptViewConfig TrackingPrePromptViewConfig = new();
}

/// <summary>What the parent reads when the child's progress is newer than this program.</summary>
public sealed class LoadProfileConfig : Asset
{
    [Authored] public AppStoreLinkConfig AppStoreLinkConfig = new();
    /// <summary>
    /// May stay null, unlike the other templates here; LoadProfileBI hands it to the popup as it
    /// is.
    /// </summary>
    [Authored] public PopupView? UpdateRequiredTemplate;
    [Authored] public string UpdateRequiredTitle = "";
    [Authored] public string UpdateRequiredMessage = "";
    [Authored] public string UpdateRequiredAcceptLabel = "";
}

public sealed class AppStoreLinkConfig : Asset
{
    [Authored] public string AppStoreLink = "";
    [Authored] public string PlayStoreLink = "";

    /// <summary>
    /// Every platform that isn't iOS gets the Play Store link, the editor or a desktop included.
    /// </summary>
    public string GetStoreLink() => PlatformDetectionUtilities.IsIOSPlatform() ? AppStoreLink : PlayStoreLink;
}

/// <summary>What the parent reads when the child plays on another device.</summary>
public sealed class ProfileManagementMessagesConfig : Asset
{
    [Authored] public string DifferentDeviceIDDetectedOnRemoteDocTitle = "";
    [Authored] public string DifferentDeviceIDDetectedOnRemoteDocMessage = "";
    [Authored] public string DifferentDeviceIDDetectedOnRemoteDocButtonText = "";
}
