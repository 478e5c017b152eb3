/*
 * Shows the catalogue in Tool.All as a plan of buttons and a page of cards for each room. Toolbox
 * hands out the room pages through Pages, and the buttons turn to a page by its title. Titles
 * therefore come from the same TitleOf methods on both sides, as a button and its page must agree
 * to the letter. Both kinds of sheet set the paper's height while or after they place their parts,
 * since it depends on how many there are.
 */
namespace Vorn.Gallery;

/// <summary>All that a designer can place, room by room: a plan of the rooms, and a page for each.</summary>
internal sealed class Toolbox : Sheet
{
    private const int Columns = 6;

    public override string Hint => "Press a room to see its tools, or a workshop to see them at work.";
    /// <summary>
    /// ToolRoom has no constructor without parameters, so the gallery's search for page types
    /// passes it by and its pages come in only through this list.
    /// </summary>
    public override IEnumerable<Page> Pages => [this, .. Tool.All.GroupBy(static tool => tool.Room).Select(static room => new ToolRoom(room.Key, [.. room]))];

    public override void Open()
    {
        (string Name, string Count, string Title, string Paint)[] ways =
        [
            .. Tool.All.GroupBy(static tool => tool.Room).OrderBy(static room => room.Key, StringComparer.Ordinal).Select(static room => (room.Key, $"{room.Count()}", ToolRoom.TitleOf(room.Key), "plain")),
            .. Tool.Workshops.Order(StringComparer.Ordinal).Select(static shop => (Workshop.TitleOf(shop), "", Workshop.TitleOf(shop), "sky")),
        ];
        var paper = Lay(40);
        const float Width = 200, Height = 33;
        // Rounds up, so 50 entries in 6 columns need 9 rows.
        var rows = (ways.Length + Columns - 1) / Columns;
        foreach (var (i, way) in ways.Index())
        {
            // Fills each column downwards before the next begins: with 9 rows, entry 10 stands in
            // column 1, row 1, at x 223 and y 50.
            var (column, row) = (i / rows, i % rows);
            var button = Add<Button>(Paper, 14 + column * (Width + 9), 14 + row * (Height + 3), Width, Height);
            button.Paint = way.Paint;
            var label = Add<Label>(button.Transform, 10, 0, Width - 20, Height - 6);
            (label.Text, label.Size, label.Wraps) = ($"{way.Name}  <color=#7a8aa0>{way.Count}</color>", "14", false);
            button.Clicked.Add(() => TurnTo(way.Title));
            // The paper grows to the lowest row and leaves 23 below its buttons. The maximum
            // matters because the row goes back to 0 with each new column.
            paper.Size = paper.Size with { Y = MathF.Max(paper.Size.Y, 70 + row * (Height + 3)) };
        }
    }
}

/// <summary>The tools of one room: what each is for, where it stands, and what can be set.</summary>
internal sealed class ToolRoom(string room, Tool[] tools) : Sheet
{
    private const int Columns = 3;
    /// <summary>
    /// Three columns end at 14 + 2 * 416 + 402 = 1248, within the 1280 by which the button at the
    /// top right is placed.
    /// </summary>
    private const float Width = 402, Gap = 14, Head = 64;

    public override string Title => TitleOf(room);
    public override float Ripens => 0.2f;

    public static string TitleOf(string room) => "Toolbox " + room;

    public override void Open()
    {
        var paper = Lay(0);
        var heading = Add<Label>(Paper, Gap + 6, 12, 900, 44);
        (heading.Text, heading.Size, heading.Align, heading.Font) = (room, "title", "left", Font.Bold);
        var plan = Add<Button>(Paper, 1280 - Gap - 160, 10, 160, 46);
        plan.Paint = "sky";
        plan.Clicked.Add(() => TurnTo(nameof(Toolbox)));
        var label = Add<Label>(plan.Transform, 0, 0, 160, 40);
        (label.Text, label.Size) = ("All rooms", "small");

        // Holds for each column where its next card begins, at first just under the heading.
        var ends = new float[Columns];
        Array.Fill(ends, Head);
        foreach (var tool in tools)
        {
            // The next card goes into the shortest column, the leftmost if several are equal.
            // Cards of 100, 60 and 80 leave the ends at 178, 138 and 158, so the fourth goes into
            // the middle column.
            var column = Array.IndexOf(ends, ends.Min());
            ends[column] += AddCard(tool, Gap + column * (Width + Gap), ends[column]) + Gap;
        }
        paper.Size = paper.Size with { Y = ends.Max() + 40 };
    }

    /// <summary>
    /// Returns the card's height without the gap, which the caller adds.
    /// </summary>
    private float AddCard(Tool tool, float x, float y)
    {
        // The height is not known yet: the label needs its text and size before it can be
        // measured. Card and label are then both put again with the measured height, and the
        // card's extra 24 is 10 above the text and 14 below.
        var card = Add<Surface>(Paper, x, y, Width, 10);
        card.Corner = 14;
        var label = Add<Label>(card.Transform, 14, 10, Width - 28, 10);
        (label.Size, label.Align, label.Text) = ("14", "top left", Describe(tool));
        // Describe writes the link under the same condition, so a card has either both the link
        // and its listener or neither.
        if (tool.Workshop is { } shop)
            label.Entity.Add<WorkshopLink>().Open = () => TurnTo(Workshop.TitleOf(shop));
        var height = label.Measure(Width - 28).Y;
        Put(label.Rect, 14, 10, Width - 28, height);
        Put(card.Rect, x, y, Width, height + 24);
        return height + 24;
    }

    private static string Describe(Tool tool)
    {
        // The guarded case must come before the plain 0. With five places the text names three and
        // ends in "and 2 more".
        var places = tool.Places.Count switch
        {
            0 when tool.IsAddedByCode => "placed by code",
            0 => tool.Workshop != null ? "in no town yet" : "<color=#c05a3a>stands nowhere yet</color>",
            <= 3 => "in " + string.Join(", ", tool.Places),
            _ => $"in {string.Join(", ", tool.Places.Take(3))} and {tool.Places.Count - 3} more",
        };
        var text = $"<size=19><b>{tool.Name}</b></size>  <color=#7a8aa0>{places}</color>";
        if (tool.Workshop != null)
            text += "  <link=\"workshop\">see it at work</link>";
        // Remarks, types and values are escaped because they may hold angle brackets, which would
        // otherwise be read as markup.
        if (tool.Summary.Length > 0)
            text += "<br>" + RichText.Escape(tool.Summary);
        foreach (var (name, takes, unsaid, remark) in tool.Fields)
            text += $"<br><b>{name}</b> <color=#2f78b5>{RichText.Escape(takes)}</color>{(unsaid.Length > 0 ? " = " + RichText.Escape(unsaid) : "")}{(remark.Length > 0 ? "  " + RichText.Escape(remark) : "")}";
        return text;
    }

    /// <summary>
    /// Stands on the label's own entity, where it finds the Label to ask. A click on the card's
    /// other text hits no link and does nothing.
    /// </summary>
    private sealed class WorkshopLink : Component, IPointerClick
    {
        public Action Open = static () => { };

        public void OnPointerClick(PointerEvent pointer)
        {
            if (Get<Label>()!.LinkAt(pointer.Position) != null)
                Open();
        }
    }
}
