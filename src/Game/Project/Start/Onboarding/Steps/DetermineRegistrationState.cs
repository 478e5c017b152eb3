using Vorn.Core.FlowController;

namespace Vorn.Project;

/// <summary>After an account was made or signed in to: does the parent still have to register it?</summary>
public sealed class DetermineRegistrationState(AccountController accountController, ParentSection parentSection) : FlowStepBase
{
    public override Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        if (!accountController.IsSchoolAccount && !accountController.DoesAccountHaveValidCredentialsForCurrentPlatform)
            return Task.FromResult(NextStep<RegisterAccount>());
        if (PlatformDetectionUtilities.GetDeviceOS() != DeviceOS.StandaloneWindows && !accountController.IsSchoolAccount)
            parentSection.Exit();
        return Task.FromResult(EndFlow());
    }
}
