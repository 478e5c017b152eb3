/*
 * Shows how labels treat marks, long lines, outlines and special letters. Open sets up a panel
 * whose field copies its text into a label as the visitor writes, next to fixed samples, and Sign
 * puts a label on a board in the world. Both go through the Text helper, which uses Add to make
 * and place the graphic.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Texts with marks, written by the visitor and shown below; a sign that stands in the world.</summary>
internal sealed class Texts : Page
{
    private const string First = "<b>Hello</b> <color=#d6323a>red</color> <size=44>world</size> <icon=star> <link=\"x\">a link</link>";

    public override string Hint => "Write into the field.";

    public override void Open()
    {
        Floor(12, 8, 0xb8d8a0);
        Look(new(0, 1.4f, 0), distance: 6, height: 1.6f, heading: 14);
        Sign();

        var canvas = Canvas.Create("Texts").Transform;
        var panel = Add<Surface>(canvas, "left", new(28, 20), new(620, 620)).Transform;
        var shown = Text(panel, 236, "", "body", 560, 90);
        shown.Align = "top left";
        var field = Add<TextField>(panel, "center", new(0, 152), new(560, 64));
        // The handler must be there before the first text goes in, so that a change raised by it
        // reaches the label as well.
        field.Changed.Add(text => shown.Text = text);
        field.Text = First;
        Text(panel, 84, "Skrædderen syr en kjole. Över ån är ö. Straße, œuvre, ¿qué?", "small", 560, 60);
        Text(panel, 34, "<color=purple>Purple</color>, <u>lined</u>, <alpha=#66>faint</alpha>, 20 <icon=coin> coins", "body", 560, 40);
        Text(panel, -18, "Shrinks until it fits into its one line, however long it gets", "title", 560, 40).Overflow = TextOverflow.Shrink;
        Text(panel, -70, "Cut where its rectangle ends, however long it may be in the end", "body", 560, 40).Overflow = TextOverflow.Cut;
        var outlined = Text(panel, -150, "Outlined", "quiz", 560, 90);
        (outlined.Font, outlined.Color, outlined.LowerColor, outlined.Outline) = (Font.Bold, Color.White, Palette.Gold, 4);
        Text(panel, -240, "Several lines are about equally long, so that no word stands alone in the last one.", "small", 560, 60);
    }

    private static void Sign()
    {
        // The post reaches up to 1.4 and the board down to 1.2, so they overlap and leave no gap.
        Things.Box(new(1.9f, 0.7f, 0.06f), new(0.12f, 1.4f, 0.12f), 0xc98d5a);
        Things.Box(new(1.9f, 1.7f, 0.06f), new(2.1f, 1, 0.1f), 0xfff6e6);
        var canvas = Canvas.Create("Sign", kind: CanvasKind.World);
        // The board's front is at 0.06 - 0.05 = 0.01, so the canvas hangs 0.03 before it and is
        // not hidden.
        canvas.Transform.Position = new(1.9f, 1.7f, -0.02f);
        canvas.Transform.LocalScale = new(0.01f);
        // At a scale of 0.01 this is 2 by 0.92 in the world, just inside the board of 2.1 by 1.
        canvas.Rect.Size = new(200, 92);
        var label = Text(canvas.Transform, 0, "Harbour <icon=arrow-right>", "title", 190, 80);
        label.Font = Font.Bold;
    }

    private static Label Text(Transform parent, float y, string text, string size, float width, float height)
    {
        var label = Add<Label>(parent, "center", new(0, y), new(width, height));
        (label.Text, label.Size) = (text, size);
        return label;
    }

    private static T Add<T>(Transform parent, string anchor, Vector2 position, Vector2 size) where T : Graphic, new()
    {
        var graphic = new Entity(typeof(T).Name, parent).Add<T>();
        (graphic.Rect.Anchor, graphic.Rect.Size, graphic.Rect.Position) = (anchor, size, position);
        return graphic;
    }
}
