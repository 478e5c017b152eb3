using System.Text;

namespace Vorn.Project;

/// <summary>Leads developers into any area, by theme.</summary>
public sealed class AreaScreenViewController(ScreenViewController screenViewController, DebugListView template, GameConfig gameConfig)
{
    public void Open() => screenViewController.PopupTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(screenViewController.HideLatest);
        var (text, total) = (new StringBuilder("Areas per theme\n"), 0);
        foreach (var (theme, areas) in AreaThemes.Group(gameConfig.Areas.FindAll(AreaThemes.IsOffered)))
        {
            text.Append($"{theme}: {areas.Count} areas\n");
            total += areas.Count;
            if (areas.Count > 0)
                view.InstantiateButton(theme, () =>
                {
                    screenViewController.HideLatest();
                    OpenAreas(areas);
                });
        }
        view.SetContextText($"{text}\nTotal: {total}");
    });

    private void OpenAreas(List<AreaConfig> areas) => screenViewController.PopupTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(() =>
        {
            screenViewController.HideLatest();
            Open();
        });
        foreach (var area in areas)
            view.InstantiateButton(AreaThemes.Label(area), () => new LoadAreaEvent { Area = area, AreaEnteredAction = AreaEnteredAction.Debug }.Raise());
    });
}

/// <summary>Sorts areas by the names of their assets.</summary>
internal static class AreaThemes
{
    private const string Prefix = "AreaConfig_";

    private static readonly string[] Names = ["Starwick", "Quay", "Lanes", "Yard", "Hill", "Other"];

    /// <summary>Every theme, also those without an area. An area belongs to the first that its name has in it.</summary>
    public static IEnumerable<(string Theme, List<AreaConfig> Areas)> Group(List<AreaConfig> areas)
    {
        var byTheme = areas.ToLookup(area => Array.Find(Names, area.Name.Contains) ?? Names[^1]);
        return Names.Select(theme => (theme, byTheme[theme].ToList()));
    }

    /// <summary>Families don't get to see areas that aren't ready.</summary>
    public static bool IsOffered(AreaConfig area) =>
#if DEBUG
        true;
#else
        area.IsReleasedInProduction;
#endif

    public static string Label(AreaConfig area) => $"{(area.Id.StartsWith(Prefix, StringComparison.Ordinal) ? area.Id[Prefix.Length..] : area.Id)} - {area.PrettyName}";
}
