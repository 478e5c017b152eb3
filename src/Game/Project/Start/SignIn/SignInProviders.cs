/*
 * Holds one controller per way into an account and tells by null checks which of them this device
 * offers. The school controllers are fixed at construction, while Apple's arrives later through
 * SetAppleSignInController, so its availability can change during the object's life.
 * LoginDeeplinkHandler goes through the school controllers to recognise their links.
 */
namespace Vorn.Project;

/// <summary>The ways into an account that this device offers.</summary>
public sealed class SignInProviders(
    VornSignInController vornSignInController, SchoolsServiceSignInController? clever, SchoolsServiceSignInController? wonde, SchoolsServiceSignInController? edlink, OnboardingConfig config)
{
    public VornSignInController VornSignInController { get; } = vornSignInController;
    public SchoolsServiceSignInController? SignInWithCleverProviderOrNull { get; } = clever;
    public SchoolsServiceSignInController? SignInWithWondeControllerOrNull { get; } = wonde;
    public SchoolsServiceSignInController? SignInWithEdlinkControllerOrNull { get; } = edlink;
    public AppleSignInController? AppleSignInControllerOrNull { get; private set; }

    public bool IsSignInWithCleverAvailable => SignInWithCleverProviderOrNull != null;
    public bool IsSignInWithWondeAvailable => SignInWithWondeControllerOrNull != null;
    public bool IsSignInWithEdlinkAvailable => SignInWithEdlinkControllerOrNull != null;
    /// <summary>
    /// Needs both: with EnableSignInWithApple off, this stays false even after a controller was
    /// set.
    /// </summary>
    public bool IsAppleSignInAvailable => AppleSignInControllerOrNull != null && config.EnableSignInWithApple;

    public void SetAppleSignInController(AppleSignInController controller) => AppleSignInControllerOrNull = controller;
}
