/*
 * A control that shows one chosen text and builds its list anew each time it opens. Open hangs a
 * veil over the whole canvas, with a panel, a scroll view and a row for each option inside it, so
 * destroying the veil removes everything. A click on a row closes the list, then sets Value, which
 * raises Changed; a click on the veil only closes it. The list hangs under the canvas and not
 * under the dropdown, so the dropdown has to remove it itself.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>One of several texts. Pressed, it opens a list of them below itself, or above when there is no room.</summary>
public class Dropdown : Control, IPointerClick
{
    private const float RowHeight = 64;
    private const int MostRows = 5;

    private int _value = -1;
    private Entity? _list;

    [Authored] public List<string> Options { get; private set; } = [];

    /// <summary>The option that shows, -1 for none. Another one raises <see cref="Changed"/>.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            // Clamped first, so Changed carries the value that was really kept: going from 0 to 7
            // with three options raises 2.
            SetSilently(value);
            Changed.Raise(_value);
        }
    }

    /// <summary>
    /// Takes the number as it is, without clamping and without raising Changed; Text gives null
    /// while it fits no option.
    /// </summary>
    [Authored] public int StartValue { get => _value; set => _value = value; }

    /// <summary>What the choice is about, in small letters above it.</summary>
    [Authored] public string Caption { get; set; } = "";

    [Authored] public Hook<int> Changed { get; private set; } = new();

    public bool IsOpen => Life.Alive(_list);

    public string? Text => _value >= 0 && _value < Options.Count ? Options[_value] : null;

    /// <summary>
    /// Without options both bounds are -1, so the value becomes -1.
    /// </summary>
    public void SetSilently(int value) => _value = Math.Clamp(value, -1, Options.Count - 1);

    public void SetOptions(IEnumerable<string> options)
    {
        // Open rows carry texts and indices of the old options, so they go first. A value beyond
        // the new end is then pulled back without raising Changed.
        Close();
        Options = [.. options];
        SetSilently(_value);
    }

    public override void Press()
    {
        if (IsInteractable)
            Open();
    }

    public void OnPointerClick(PointerEvent pointer) => Open();

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        _list!.SetActive(false);
        Life.Destroy(_list);
        _list = null;
    }

    /// <summary>The list lies over everything on this canvas; a press beside it closes it.</summary>
    public void Open()
    {
        if (IsOpen || Options.Count == 0)
            return;
        // Needs a canvas somewhere above the dropdown.
        var canvas = GetInParents<Canvas>()!.Transform;
        _list = new Entity("DropdownList", canvas);
        var veil = _list.Add<UiRect>();
        veil.Anchor = "stretch";
        veil.Size = Vector2.Zero;
        _list.Add<Veil>().Owner = this;

        // Three options give 192, eight give 320 and scroll.
        var height = Math.Min(MostRows, Options.Count) * RowHeight;
        var own = Rect.Area;
        var panel = Child(_list.Transform, "Panel", new(own.Width, height + 20));
        panel.HangFrom(Rect);
        panel.Entity.Add<Surface>().Corner = 22;

        var window = Child(panel.Transform, "Window", new(own.Width - 20, height));
        var view = window.Entity.Add<ScrollView>();
        var rows = Child(window.Transform, "Rows", new(own.Width - 20, Options.Count * RowHeight));
        if (Options.Count > MostRows)
            rows.Width -= 18;
        // Moves narrower rows to the left edge: with a window of 300 and rows of 282 it is -9,
        // which leaves the 18 free at the right.
        rows.Position = new(rows.Width / 2 - window.Width / 2, rows.Position.Y);
        var column = rows.Entity.Add<LayoutGroup>();
        column.Flow = LayoutFlow.Column;
        view.Content = rows;
        for (var i = 0; i < Options.Count; i++)
            AddRow(rows, i);
        // Places the rows now, before the scroll position and the focus below make use of them.
        column.Rebuild();
        // The share of the way down: of eight options the first gives 0 and the last 1. No choice
        // counts as the first, and a single option would divide by zero.
        view.VerticalPosition = Options.Count > 1 ? Math.Max(0, _value) / (float)(Options.Count - 1) : 0;
        if (Focus.ShowsRing)
            Focus.Set(rows.Transform.Children[Math.Max(0, _value)].Entity.Get<Button>());
    }

    /// <summary>
    /// Index is a parameter, so each row's handler keeps its own; capturing the loop's variable
    /// would give all of them its final value.
    /// </summary>
    private void AddRow(UiRect rows, int index)
    {
        var row = Child(rows.Transform, Options[index], new(rows.Width, RowHeight));
        var button = row.Entity.Add<ListRow>();
        button.IsChosen = index == _value;
        button.Clicked.Add(() =>
        {
            Close();
            // Open moved the focus into the list, which is gone now, so it is handed back here.
            if (Focus.ShowsRing)
                Focus.Set(this);
            // Comes last, so whoever listens to Changed finds the list closed and may open or
            // refill it.
            Value = index;
        });
        var label = Child(row.Transform, "Label", new(rows.Width - 40, RowHeight));
        var text = label.Entity.Add<Label>();
        (text.Text, text.Align, text.Font, text.Overflow, text.ReadsMarks) = (Options[index], "left", Font.Bold, TextOverflow.Cut, false);
    }

    /// <summary>A press beside the list closes it.</summary>
    private sealed class Veil : Component, IPointerClick
    {
        public Dropdown? Owner { get; set; }

        public void OnPointerClick(PointerEvent pointer) => Owner?.Close();
    }

    private static UiRect Child(Transform parent, string name, Vector2 size)
    {
        var rect = new Entity(name, parent).Add<UiRect>();
        rect.Size = size;
        return rect;
    }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        if (HasFocus && Focus.ShowsRing)
            pen.Ring(0, 0, width, height, 16);
        var isOff = !IsInteractable;
        pen.Frame(0, 0, width, height, 16, 3, Palette.Field, isOff ? Palette.Off : Color.White);
        var ink = isOff ? Palette.OffText : Palette.Ink;
        if (Caption != "")
            pen.Line(Caption, Font.Medium, 19, 22, height / 2 - 13, Palette.Soft);
        // With a caption the two lines share the height: at 80 the caption lies at 27 and the text
        // at 51, without one the text at 40.
        pen.Line(Text ?? "", Font.Bold, 26, 22, Caption == "" ? height / 2 : height / 2 + 11, ink);
        pen.Icon("chevron-down", width - 54, height / 2 - 18, 36, isOff ? 0.45f : 1);
    }
}
