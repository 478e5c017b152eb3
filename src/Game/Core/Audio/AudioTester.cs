/*
 * Builds a scrolling panel in code each time the component is enabled and destroys it when
 * disabled. OnEnabled walks the clips of the authored groups and gives each a row through
 * AddEntry, which shows either what is missing or a name with Play and Stop buttons tied to the
 * shared player. Part is the common builder beneath windows, rows, buttons and labels.
 */
namespace Vorn.Core;

/// <summary>A list of all sounds with a button each, to hear them without playing the game to where they belong.</summary>
public sealed class AudioTester : Component
{
    [Authored] private AudioGroupConfig[] _groups = [];
    [Authored] private AudioClipPlayer _player = null!;
    private Vector2 _scrollPosition;
    private Entity? _panel;

    protected override void OnEnabled()
    {
        _panel = new Entity("AudioTester", Transform);
        _panel.Add<Canvas>().SortOrder = 1000;
        var window = Part(_panel, "Window", new(560, 0), "stretch left");
        window.Add<Surface>();
        var list = Part(window, "List", new(520, 0), "top left");
        var column = list.Add<LayoutGroup>();
        (column.Flow, column.Spacing) = (LayoutFlow.Column, 6);
        // Fitting is turned off for the width only, so the list keeps its 520 while its height,
        // given as 0, follows the rows.
        list.Add<FitContent>().Width = false;
        foreach (var entry in _groups.SelectMany(group => group.Clips))
            AddEntry(list, entry);
        var view = window.Add<ScrollView>();
        view.Content = list.Get<UiRect>();
        (view.HorizontalPosition, view.VerticalPosition) = (_scrollPosition.X, _scrollPosition.Y);
    }

    protected override void OnDisabled()
    {
        // Has to be read before the panel is destroyed, since the position lives in the
        // ScrollView. Inactive children count too, because the panel hangs below this object and
        // may be switched off along with it.
        if (_panel?.GetInChildren<ScrollView>(includeInactive: true) is { } view)
            _scrollPosition = new(view.HorizontalPosition, view.VerticalPosition);
        Destroy(_panel);
    }

    private void AddEntry(Entity list, AudioClipEntry entry)
    {
        var row = Part(list, "Entry", new(520, 48), "top left");
        // A row with a gap ends early and gets no buttons: without an event Stop has nothing to go
        // by, and without clips Play has nothing to play.
        if (entry.Event is not { } audioEvent)
        {
            AddText(row, "Missing event", 14, 500);
            return;
        }
        AddText(row, audioEvent.Name, 14, 190);
        if (!entry.HasClip)
        {
            AddText(row, "Missing clips", 214, 300);
            return;
        }
        AddText(row, entry.Clip?.Name ?? $"{entry.Clips.Count} clips", 214, 130);
        // Play hands over this row's entry itself, while Stop goes by the event.
        AddButton(row, "Play", 350, () => _player.PlayOneShot(entry));
        AddButton(row, "Stop", 435, () => _player.StopOneShotEvent(audioEvent));
    }

    private static void AddButton(Entity row, string text, float x, Action pressed)
    {
        var button = Part(row, text, new(78, 44), "left", x);
        button.Add<VornButton>().onClick.Add(pressed);
        AddText(button, text, 17, 50);
    }

    private static void AddText(Entity parent, string text, float x, float width)
    {
        var label = Part(parent, "Text", new(width, 30), "left", x).Add<Label>();
        (label.Text, label.Align, label.Wraps, label.Overflow) = (text, "left", false, TextOverflow.Shrink);
    }

    /// <summary>
    /// Only x is offset from the anchor. The height of a row in the list comes from the column
    /// layout, not from here.
    /// </summary>
    private static Entity Part(Entity parent, string name, Vector2 size, string anchor, float x = 0)
    {
        var part = new Entity(name, parent.Transform);
        var rect = part.Add<UiRect>();
        (rect.Anchor, rect.Size, rect.Position) = (anchor, size, new(x, 0));
        return part;
    }
}
