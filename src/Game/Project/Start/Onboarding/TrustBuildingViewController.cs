/*
 * Opens the splash without waiting for an answer; the TrustBuildingSplash step times it by
 * WaitTime and moves on.
 */
namespace Vorn.Project;

public sealed class TrustBuildingViewController(ScreenViewController screenViewController, TrustBuildingView template)
{
    /// <summary>In seconds.</summary>
    public float WaitTime => template.WaitTimeInSeconds;

    public void OpenTrustBuildingView() => screenViewController.NavigateToTemplate(template);
}
