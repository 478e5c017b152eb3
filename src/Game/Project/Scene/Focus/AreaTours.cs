using System.Collections;

namespace Vorn.Project;

/// <summary>What the camera shows the child on arrival: its activity, and in a hub whatever has asked for a look.</summary>
public sealed class AreaTours(
    StartActivitySequence startActivitySequence, CameraFocusSystem cameraFocusSystem, ScreenViewController screenViewController, SeasonController seasons,
    DailyWelcomeMessageSystem welcome, GameConfig gameConfig)
{
    /// <summary>It ended with an open view, so nobody needs to uncover the screen.</summary>
    public bool HasPlayed { get; private set; }

    public IEnumerator Play(Area area, IActivity? activity, AreaEnteredAction action)
    {
        HasPlayed = false;
        if (action == AreaEnteredAction.BenchmarkTool)
            yield break;
        if (activity != null && StartActivitySequence.HasSteps(activity) && gameConfig.PlayTestConfig is not { Enabled: true, SkipActivityIntro: true })
        {
            yield return startActivitySequence.Execute(activity);
            HasPlayed = true;
        }
        var isWelcomed = area.Config == gameConfig.StartingArea && gameConfig.PlayTestConfig is not { Enabled: true, SkipDailyWelcomeMessages: true };
        if (area.Config == seasons.CurrentSeasonOrNull?.HubArea)
            seasons.OnSeasonHubEntered(area);
        else if (isWelcomed && !welcome.HasSeenDailyWelcomeMessagesToday && seasons is { CanPlayerAccessSeasonHub: true, CurrentSeasonHasUnownedContent: true })
            seasons.RegisterSeasonAvailableWelcomeMessageCameraTour(area);
        if (isWelcomed)
            welcome.RegisterDailyWelcomeMessages(area);
        var isHub = area.Config == gameConfig.StartingArea || area.Config == seasons.CurrentSeasonOrNull?.HubArea;
        if (!isHub || !cameraFocusSystem.AllowedToRun || !cameraFocusSystem.ConsumeRegisteredCameraFocusRequests())
            yield break;
        screenViewController.NavigateToNone();
        // What else waits follows at once: the child would see itself for a blink, and be greeted in the middle of it.
        do
            yield return cameraFocusSystem.RunSequence();
        while (cameraFocusSystem.ConsumeRegisteredCameraFocusRequests());
        HasPlayed = true;
    }
}
