/*
 * Creates a hidden widget for each wrong word in advance and later shows or hides it.
 * SetupDistractorDefinitions fills the dictionary that the other methods look widgets up in, and
 * infos missing there are skipped. The info object itself is the key and is compared by reference,
 * so callers must pass the same instances to Setup, Show and Hide.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>The meaning of one wrong word.</summary>
public sealed class DistractorDefinitionInfo
{
    /// <summary>Where the word stood, as <see cref="DistractorDefinitionWidgetController.ToView"/> tells.</summary>
    public Vector3 PositionInCanvasView { get; set; }
    public required string Definition { get; init; }
    public Action? OnButtonClicked { get; init; }
}

/// <summary>Keeps the meanings of the wrong words of a game ready, and shows them where those words stood.</summary>
public sealed class DistractorDefinitionWidgetController : Component
{
    public enum SourceType { PnsManager = 0, SentenceGame = 1 }

    [Authored] public UiRect SpawnedWidgetParent = null!;
    [Authored] public DistractorDefinitionWidget? PnsWidgetTemplate;
    [Authored] public DistractorDefinitionWidget? SentenceGameWidgetTemplate;
    [Authored] public string DefinitionTextTemplate = "<b>{0}:</b> {1}";

    private readonly Dictionary<DistractorDefinitionInfo, DistractorDefinitionWidget> _spawnedButtonWidgets = [];

    /// <summary>
    /// Only builds a text. Setup displays Definition as given, so a caller who wants the word in
    /// front formats it beforehand.
    /// </summary>
    public string GetFormattedText(string word, string definition) => string.Format(CultureInfo.InvariantCulture, DefinitionTextTemplate, word, definition);

    /// <summary>A place that stays right when the window changes its size.</summary>
    public Vector3 ToView(Vector3 place) => SpawnedWidgetParent.Transform.PointToLocal(place);

    public void SetupDistractorDefinitions(IEnumerable<DistractorDefinitionInfo> infos, SourceType source)
    {
        // Comes before the template check, so a missing template still removes the earlier
        // widgets.
        ResetDistractorDefinitions();
        if ((source == SourceType.SentenceGame ? SentenceGameWidgetTemplate : PnsWidgetTemplate) is not { } template)
            return;
        foreach (var info in infos)
        {
            var widget = _spawnedButtonWidgets[info] = Instantiate(template, SpawnedWidgetParent.Transform);
            widget.Text.Text = info.Definition;
            widget.Entity.SetActive(false);
            // Reads the dictionary at the time of the click, so widgets created later in this loop
            // are told as well.
            widget.Button.onClick.Add(() =>
            {
                info.OnButtonClicked?.Invoke();
                foreach (var other in _spawnedButtonWidgets.Values)
                    if (other != widget)
                        other.RaiseOtherButtonClickedEvent();
            });
        }
    }

    public void ShowDistractorDefinitionWidgets(IEnumerable<DistractorDefinitionInfo> infos)
    {
        foreach (var info in infos)
            if (_spawnedButtonWidgets.TryGetValue(info, out var widget))
            {
                widget.Entity.SetActive(true);
                // Read on showing and not on setup, so the place may be set at any time before; it
                // is local to the parent, as ToView returns it.
                widget.Transform.LocalPosition = info.PositionInCanvasView;
                widget.OnShown.Raise();
            }
    }

    public void HideDistractorDefinitionWidgets(IEnumerable<DistractorDefinitionInfo> infos)
    {
        // Hidden widgets are passed over, so OnHidden is not raised again by a repeated call.
        foreach (var info in infos)
            if (_spawnedButtonWidgets.TryGetValue(info, out var widget) && widget.Entity.Active)
            {
                widget.Entity.SetActive(false);
                widget.OnHidden.Raise();
            }
    }

    /// <summary>
    /// Copies the keys first, so the loop does not depend on the dictionary staying unchanged while
    /// OnHidden is raised.
    /// </summary>
    public void HideAllDefinitionWidgets() => HideDistractorDefinitionWidgets([.. _spawnedButtonWidgets.Keys]);

    public void ResetDistractorDefinitions()
    {
        foreach (var widget in _spawnedButtonWidgets.Values)
            Destroy(widget.Entity);
        _spawnedButtonWidgets.Clear();
    }
}
