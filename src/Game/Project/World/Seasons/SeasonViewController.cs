/*
 * Builds a debug list with one button per configured season, plus one to clear the choice and one
 * to force no season. A button only writes or deletes a preference and asks for a new session;
 * SeasonController reads the preference when it refreshes the season, in debug builds only.
 */
namespace Vorn.Project;

/// <summary>Lets developers choose the season of this device, whatever the calendar says.</summary>
public sealed class SeasonViewController(ScreenViewController screenViewController, DebugListView template, GameConfig gameConfig)
{
    public void OpenSeasonView() => screenViewController.PopupTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(screenViewController.HideLatest);
        var chosen = Preferences.GetText(SeasonController.DebugSeasonKey);
        view.SetContextText(chosen == ""
            ? "No season debug state - configuration will be respected\n\nClicking buttons in this view will trigger a session restart."
            : $"Debug Season: {chosen}\n\nIt is kept on this device, whoever plays.\n\nClicking buttons in this view will trigger a session restart.");
        Add("Clear Season debug (use config)", () => Preferences.Delete(SeasonController.DebugSeasonKey));
        Add("Force No Season", () => Preferences.Set(SeasonController.DebugSeasonKey, SeasonController.ForceNoSeason));
        // A season chosen here skips the check of its end time, but not the seasons feature flag.
        // The label shows the asset's name, while the id is what gets stored and looked up.
        foreach (var season in gameConfig.SeasonControllerConfig.SeasonConfigs)
            Add($"Activate {season.SeasonId.Name}", () => Preferences.Set(SeasonController.DebugSeasonKey, season.SeasonId.Id));

        void Add(string label, Action choose) => view.InstantiateButton(label, () =>
        {
            // Stored before the event is raised, so that the new session finds the new choice.
            choose();
            new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        });
    });
}
