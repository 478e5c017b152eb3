/*
 * Builds a chain of popups from one list template: first the activity, then a theme, then an area.
 * Each choice hides its list and opens the next, and closing a later list leads back to the one
 * before. The chain ends in HandleActivityAction, which raises the event that loads the area with
 * the activity; a running activity can instead be finished or reloaded from the first list.
 * Progress chosen for an area is remembered in _chosenProgress and offered again when its row is
 * next built.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Ends what the child is doing, or begins any activity in any area, with as much done there as a developer likes.</summary>
public sealed class ActivityDebugViewController(
    ScreenViewController screenViewController, GameConfig gameConfig, ActivitySystem activitySystem, SpawnSystem spawnSystem, DebugListView template)
{
    /// <summary>
    /// Written only when a row's button is pressed, so a slider that was merely moved is forgotten
    /// with its list.
    /// </summary>
    private readonly Dictionary<AreaConfig, SliderAndButtonData> _chosenProgress = [];

    public void OpenActivitySelection(AreaConfig currentArea) => Open(null, view =>
    {
        if (activitySystem.IsAnyActivityActive)
        {
            view.InstantiateButton("Finish Current Activity", () =>
            {
                activitySystem.DebugFinishCurrentActivity(completeWords: true);
                // The list was filled for a running activity, so it is closed and built anew to
                // lose the rows for finishing and reloading.
                screenViewController.HideLatest();
                OpenActivitySelection(currentArea);
            });
            AddArea(view, "Reload Current Activity", currentArea, chosen => Reload(currentArea, chosen, completeWords: true));
            AddArea(view, "Reload Current Activity Not Completing Words", currentArea, chosen => Reload(currentArea, chosen, completeWords: false));
        }
        foreach (var activity in activitySystem.DebugActivities.Where(static activity => activity.ActivityType != ActivityType.SentenceGame))
            view.InstantiateButton(activity.Config.PrettyName, () =>
            {
                // The buttons are listed even while an activity runs. Pressing one then only warns
                // and leaves the list open.
                if (activitySystem.IsAnyActivityActive)
                {
                    Log.Warning("Unable to start activity because another one is currently active");
                    return;
                }
                screenViewController.HideLatest();
                OpenThemeSelection(currentArea, activity.ActivityType);
            });
    });

    private void OpenThemeSelection(AreaConfig currentArea, ActivityType activity) => Open(() => OpenActivitySelection(currentArea), view =>
    {
        // A short cut past theme and area, offered only where the current area can have this
        // activity.
        if (ActivitiesOptions.IsPossibleIn(currentArea, activity))
            AddArea(view, "Apply To Level", currentArea, chosen => HandleActivityAction(currentArea, chosen, activity));
        foreach (var (theme, areas) in AreaThemes.Group(gameConfig.Areas.FindAll(area => AreaThemes.IsOffered(area) && area.Activities.Contains(activity))))
            if (areas.Count > 0)
                view.InstantiateButton(theme, () =>
                {
                    screenViewController.HideLatest();
                    OpenAreaSelection(currentArea, activity, areas);
                });
    });

    private void OpenAreaSelection(AreaConfig currentArea, ActivityType activity, List<AreaConfig> areas) => Open(() => OpenThemeSelection(currentArea, activity), view =>
    {
        foreach (var area in areas.OrderBy(static area => area.Id, StringComparer.Ordinal))
            AddArea(view, AreaThemes.Label(area), area, chosen => HandleActivityAction(area, chosen, activity));
    });

    private void Open(Action? onClosed, Action<DebugListView> fill) => screenViewController.PopupTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(() =>
        {
            // Hidden before onClosed runs, because onClosed opens the former list and HideLatest
            // would then hit that one.
            screenViewController.HideLatest();
            onClosed?.Invoke();
        });
        fill(view);
    });

    /// <summary>
    /// An area without progression gets a slider from 0 to 0, and its ProgressionConfig isn't read.
    /// An area not chosen before starts with the profile's own progress.
    /// </summary>
    private void AddArea(DebugListView view, string label, AreaConfig area, Action<SliderAndButtonData> onClick) => view.InstantiateDebugSelectAreaProgression(
        label, area.AreaProgressionType == LevelProgressType.NoProgression ? 0 : area.ProgressionConfig!.AmountOfProgressRequiredToCompleteArea,
        _chosenProgress.GetValueOrDefault(area, new(0, false, UseProfileProgression: true)), onClick);

    private void Reload(AreaConfig area, SliderAndButtonData chosen, bool completeWords)
    {
        // Progress is set before the reload, so that the activity starts again with it.
        Use(area, chosen);
        activitySystem.DebugReloadCurrentActivity(completeWords);
    }

    private void HandleActivityAction(AreaConfig area, SliderAndButtonData chosen, ActivityType activity)
    {
        Use(area, chosen);
        new LoadAreaWithActivityEvent { Area = area, ActivityOrNone = activity, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }

    private void Use(AreaConfig area, SliderAndButtonData chosen)
    {
        _chosenProgress[area] = chosen;
        screenViewController.HideLatest();
        // Custom progress alone reaches the spawn system: a slider at 3 of 5 gives (3, false), at
        // 5 of 5 (5, true).
        if (!chosen.UseProfileProgression)
            spawnSystem.SetDebugProgression(chosen.SliderValue, chosen.Reclaimed);
    }
}
