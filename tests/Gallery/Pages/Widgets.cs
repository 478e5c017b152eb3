/*
 * Lays out samples of the interface parts at fixed places on one long Paper. Open calls Lay and
 * then the sections one by one; no section knows the height of another, so if one grows, the
 * numbers of those below must be changed by hand. Press makes a button from its top left corner,
 * Line writes around a middle height, and Text and the first Icon put children on a part that is
 * already there.
 */
namespace Vorn.Gallery;

/// <summary>Every part of the interface kit, alive. It scrolls.</summary>
public sealed class Widgets : Sheet
{
    public override void Open()
    {
        Lay(1500);
        Buttons();
        Choices();
        Tiles();
        Fields();
        Popups();
        Rows();
        Texts();
    }

    private void Buttons()
    {
        Heading("Buttons: the way on, another way, spend, take away, social, neutral, off", 32, 24);
        // Paint and word belong together by index, and the loop takes six of each. The step of 172
        // is a width of 156 and a gap of 16, so the sixth ends at 1048, one gap before the button
        // that is off.
        string[] paints = ["go", "sky", "sun", "berry", "grape", "plain"], words = ["Yes!", "Later", "Buy", "Delete", "Invite", "Cancel"];
        for (var i = 0; i < 6; i++)
            Text(Press(32 + i * 172, 46, 156, 72, paints[i]), words[i], "label");
        var off = Press(1064, 46, 156, 72, "go");
        off.Interactable = false;
        Text(off, "Yes!", "label");
        var play = Press(912, 140, 308, 88, "go");
        Icon(play, "play", -50, 46);
        Text(play, "Play", "title", 24);
    }

    private void Choices()
    {
        Heading("Icon buttons and badges, switch, tick, slider, chips", 32, 140);
        string[] icons = ["wardrobe", "friends", "map", "settings", "close"];
        for (var i = 0; i < icons.Length; i++)
        {
            var button = Press(32 + i * 92, 168, 76, 76, "plain");
            Icon(button, icons[i], 0, 47);
            // Index 1 gets a badge with a number, index 2 one with an empty text. At 56 and 30
            // wide, it hangs 10 over the button's right edge.
            if (i is 1 or 2)
                Add<Badge>(button.Transform, 56, -12, 30, 30).Text = i == 1 ? "3" : "";
        }
        Add<Toggle>(Paper, 520, 172, 96, 52).IsOn = true;
        Add<Toggle>(Paper, 632, 172, 96, 52);
        var tick = Add<Toggle>(Paper, 752, 176, 44, 44);
        (tick.IsBox, tick.IsOn) = (true, true);

        // The parts in this line share a middle of 286, though their numbers differ: the icon is
        // given its middle, the others their top, so 254 + 32, 272 + 14, 258 + 28 and 266 + 20
        // come to the same.
        Icon(Paper, "music", 56, 286, 48);
        Add<Slider>(Paper, 96, 254, 240, 64).Value = 0.6f;
        var progress = Add<Slider>(Paper, 360, 272, 210, 28);
        (progress.ShowsOnly, progress.Paint, progress.Value) = (true, "go", 0.62f);
        Counter(600, 258, "star", "47");
        Counter(760, 258, "coin", "346");
        Add<KeyCap>(Paper, 930, 266, 40, 40).Text = "E";
        Add<KeyCap>(Paper, 990, 266, 90, 40).Text = "Space";
    }

    private void Tiles()
    {
        Heading("Word tiles: normal, off, right, wrong", 32, 340);
        for (var i = 0; i < 4; i++)
        {
            var tile = Press(32 + i * 176, 366, 148, 104, i switch { 2 => "go", 3 => "berry", _ => "plain" });
            Text(tile, "pil", "word");
            tile.Interactable = i != 1;
            // The answered tiles, 2 and 3, get a sign, which reaches 17 beyond the tile's right
            // edge.
            if (i > 1)
                Add<Sign>(tile.Transform, 119, -21, 46, 46).IsRight = i == 2;
            if (i == 3)
                tile.Transform.LocalAngles = new(0, 0, 4);
        }
        Heading("Cards: normal, chosen, empty; well", 752, 340);
        for (var i = 0; i < 4; i++)
        {
            var card = Add<Surface>(Paper, 752 + i * 124, 362, 112, 118);
            card.Look = i switch { 2 => SurfaceLook.Empty, 3 => SurfaceLook.Well, _ => SurfaceLook.Card };
            (card.Corner, card.IsChosen) = (22, i == 1);
            Icon(card, i switch { 2 => "plus", 3 => "lock", _ => "hat" }, 0, 66);
        }
    }

    private void Fields()
    {
        Heading("Text fields and dropdown", 32, 510);
        Add<TextField>(Paper, 32, 530, 218, 64).Placeholder = "Name";
        Add<TextField>(Paper, 272, 530, 218, 64).StartText = "Mika";
        var wrong = Add<TextField>(Paper, 512, 530, 218, 64);
        (wrong.StartText, wrong.Error) = ("mika@", "Please check this.");
        var secret = Add<TextField>(Paper, 752, 530, 218, 64);
        (secret.StartText, secret.Kind, secret.Icon) = ("secret", TextKind.Password, "key");
        var years = Add<Dropdown>(Paper, 992, 530, 240, 64);
        years.Caption = "Language";
        years.SetOptions(["English (UK)", "Dansk", "Norsk", "Svenska", "Deutsch", "Français", "Español"]);
        // The index counts in the list given just above, so the options come first.
        years.SetSilently(0);
    }

    private void Popups()
    {
        Heading("Popups", 32, 640);
        Popup(32, 700, 380, "Well done", "Every wall is painted.", "brush-sun", ("Ok", "go"));
        Popup(436, 700, 420, "Go home?", "Your stars come with you.", "brush-sky", ("No", "plain"), ("Yes", "go"));
        Popup(880, 700, 360, "Leave the race?", "You can try again later.", "brush-berry", ("Stay", "go"));
    }

    private void Rows()
    {
        Heading("List rows, message, speech", 32, 990);
        // The frame leaves 12 around the rows: the first begins at 1022, the third ends at 1022 +
        // 148 + 72 = 1242, and the frame ends at 1254.
        Add<Surface>(Paper, 32, 1010, 380, 244).Corner = 26;
        string[] names = ["Zoë", "Mika", "Sam"];
        for (var i = 0; i < 3; i++)
        {
            var row = Add<ListRow>(Paper, 44, 1022 + i * 74, 356, 72);
            row.IsChosen = i == 1;
            Icon(row, $"medal-{i + 1}", -134, 48);
            Text(row, names[i], "body", 74, "left");
            Text(row, $"{14 - i * 2}", "body", -24, "right", Font.Medium).Color = Palette.Soft;
        }
        Add<Surface>(Paper, 440, 1010, 260, 92).Corner = 26;
        Icon(Paper, "streak", 490, 1056, 68);
        Line("Word streak", 532, 1042, "body", Font.Bold, Palette.Ink);
        Line("Three in a row!", 532, 1072, "small", Font.Medium, Palette.Soft);
    }

    private void Texts()
    {
        Heading("Rich text: press the link", 440, 1130);
        var label = Add<Label>(Paper, 440, 1150, 780, 140);
        label.Align = "top left";
        // Escape makes the marks in the name show as letters instead of turning it bold.
        label.Text = "<b>Bold</b>, <color=red>red</color>, <size=40>large</size> and <alpha=#66>faint</alpha> words, "
            + "20 <icon=coin> coins, <u>underlined</u>.<br>Somebody may be called " + RichText.Escape("<b>Mika</b>")
            + ", and <link=\"terms\">the terms and the privacy policy, which go on in the next line,</link> are a link.";
        label.Entity.Add<LinkTeller>();
    }

    private void Popup(float x, float y, float width, string title, string text, string brush, params (string Word, string Paint)[] answers)
    {
        var panel = Add<Surface>(Paper, x, y, width, 226);
        // The stroke reaches 44 beyond the title on each side. The title is measured at 34 but
        // drawn at the size named "title", so if that size changes, this number and the one in
        // Counter must follow.
        var letters = Font.Bold.File.Width(title, 34) + 88;
        var stroke = Add<Image>(panel.Transform, (width - letters) / 2, -30, letters, 60);
        (stroke.Sprite, stroke.Sliced) = (Content.Current.Get<Sprite>("parts/brush"), true);
        // A brush the palette doesn't know gives white instead of failing.
        stroke.Color = Palette.TryFind(brush, out var tint) ? tint : Color.White;
        Text(stroke, title, "title");
        Text(panel, text, "body", 0, "center", Font.Medium).Rect.Position = new(0, 42);
        // A single answer is 260 wide; two share the panel less 80. At 420, two are 170 each, 356
        // with the gap of 16, and start at 32. Three would come to 542, wider than the panel, so
        // pass one or two.
        var each = answers.Length == 1 ? 260 : (width - 80) / 2;
        for (var i = 0; i < answers.Length; i++)
        {
            var left = (width - each * answers.Length - 16 * (answers.Length - 1)) / 2 + i * (each + 16);
            var answer = Add<Button>(panel.Transform, left, 122, each, 72);
            answer.Paint = answers[i].Paint;
            Text(answer, answers[i].Word, "label");
        }
    }

    private void Counter(float x, float y, string icon, string number)
    {
        // Counted from x: 70 up to the number, its own width, and 18 after it. The chip starts 10
        // further in, so the icon, from x - 2 to x + 66, hangs over its left end.
        var width = 66 + Font.Bold.File.Width(number, 34) + 22;
        Add<Surface>(Paper, x + 10, y, width - 10, 56).Look = SurfaceLook.Chip;
        Icon(Paper, icon, x + 32, y + 28, 68);
        Line(number, x + 70, y + 28, "title", Font.Bold, Color.White);
    }

    private void Heading(string text, float x, float y) => Line(text, x, y, "small", Font.Bold, Color.Parse("#2c4160"));

    private void Line(string text, float x, float middle, string size, Font font, Color color)
    {
        var label = Add<Label>(Paper, x, middle - 24, 900, 48);
        (label.Text, label.Size, label.Font, label.Color, label.Align) = (text, size, font, color, "left");
    }

    private Button Press(float x, float y, float width, float height, string paint)
    {
        var button = Add<Button>(Paper, x, y, width, height);
        button.Paint = paint;
        return button;
    }

    /// <summary>
    /// For a centred text, aside shifts the label from the middle. For left or right it is a
    /// margin, and its sign doesn't count: the label gets narrower by twice that much, so 74 starts
    /// a left text 74 from the edge and -24 ends a right one 24 before it.
    /// </summary>
    private static Label Text(Graphic on, string text, string size, float aside = 0, string align = "center", Font? font = null)
    {
        var label = new Entity("Label", on.Transform).Add<Label>();
        label.Rect.Anchor = "stretch";
        label.Rect.Size = align == "center" ? new(0, -8) : new(-2 * MathF.Abs(aside), -8);
        label.Rect.Position = new(align == "center" ? aside : 0, 3);
        (label.Text, label.Size, label.Align, label.Font) = (text, size, align, font ?? Font.Bold);
        return label;
    }

    private static void Icon(Graphic on, string name, float aside, float size)
    {
        var image = new Entity(name, on.Transform).Add<Image>();
        (image.Sprite, image.Rect.Size, image.Rect.Position) = (Sprite.FindIcon(name), new(size), new(aside, 3));
    }

    private static void Icon(Transform parent, string name, float middleX, float middleY, float size) =>
        Add<Image>(parent, middleX - size / 2, middleY - size / 2, size, size).Sprite = Sprite.FindIcon(name);

    private sealed class LinkTeller : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent pointer)
        {
            // LinkAt gives null where there is no link, and then nothing is logged.
            if (Get<Label>()!.LinkAt(pointer.Position) is { } link)
                Log.Info($"Link: {link}");
        }
    }
}
