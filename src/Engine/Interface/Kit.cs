/*
 * Draws the parts of the interface by laying plain boxes on a Pen from back to front, so the order
 * of calls within a method decides what stays visible. Here y grows downwards. Piece takes its
 * sizes from EdgeOf and CornerOf and puts Ring behind itself; Mark sets an icon from Icon on a
 * disc. Panel, Card and Well start at the pen's origin, while the other drawing methods are told
 * where to stand.
 */
namespace Vorn.Engine;

/// <summary>The house style: how pieces, panels and grooves are lit. Raised means press, flat means read.</summary>
public static class Kit
{
    private static readonly Color Light = Color.White.WithAlpha(0.62f);
    private static readonly Color OffLine = Color.Parse("#c3c8d6");
    private static readonly Color WellLine = Color.Parse("#e2d4b2");
    private static readonly Color GrooveLine = Color.Parse("#cdbd94");
    private static readonly Color GrooveFace = Color.Parse("#eadcbb");

    /// <summary>Height of the darker edge below a piece.</summary>
    public static float EdgeOf(float height) => height >= 84 ? 8 : 6;

    public static float CornerOf(float height) => height >= 84 ? 24 : height >= 70 ? 20 : 18;

    /// <summary>A face on a darker edge, lit from above.</summary>
    public static void Piece(this Pen pen, float x, float y, float width, float height, float corner, PiecePaint paint, ControlState state, bool hasFocus = false)
    {
        var edge = EdgeOf(height);
        // A negative corner asks for the one that suits the height. Half the height is the limit:
        // at height 30, corner 18 becomes 15.
        corner = MathF.Min(corner < 0 ? CornerOf(height) : corner, height / 2);
        if (hasFocus)
            pen.Ring(x, y, width, height, corner);
        if (state == ControlState.Off)
        {
            // Switched off, a piece lies flat: its face starts lower by the edge and ends at the
            // full height, without edge or shadow.
            pen.Box(x, y + edge, width, height - edge, corner, OffLine);
            pen.Box(x + 2.5f, y + edge + 2.5f, width - 5, height - edge - 5, corner - 2.5f, Palette.Off);
            return;
        }
        var isPressed = state == ControlState.Pressed;
        // A pressed face sinks until 2 units of edge remain: at height 84 the edge is 8, so the
        // face moves down 6 and ends at 82.
        var drop = isPressed ? edge - 2 : 0;
        // The ring is already painted, and a shadow would darken it.
        if (!hasFocus)
            pen.Box(x + 3, y + 7, width - 6, height - 4, corner, Palette.Shadow.WithAlpha(isPressed ? 0.16f : 0.28f), soft: 14);
        // Starts a little below the top so that the edge does not peek out behind the face's
        // rounded upper corners.
        pen.Box(x, y + corner * 0.4f, width, height - corner * 0.4f, corner, paint.Edge);

        var (top, bottom) = state == ControlState.Hover
            ? (Color.Lerp(paint.Top, Color.White, 0.35f), Color.Lerp(paint.Bottom, Color.White, 0.25f))
            : (paint.Top, paint.Bottom);
        if (paint.Line is { } line)
        {
            var border = paint.LineWidth;
            pen.Box(x, y + drop, width, height - edge, corner, line);
            pen.Box(x + border, y + drop + border, width - 2 * border, height - edge - 2 * border, corner - border, top, bottom);
        }
        else
        {
            pen.Box(x, y + drop, width, height - edge, corner, top, bottom);
            // The strip of light marks a raised face without a line; it keeps three quarters of a
            // corner away from both sides.
            if (!isPressed)
                pen.Box(x + corner * 0.75f, y + 4, width - corner * 1.5f, 3.5f, 2, Light);
        }
    }

    /// <summary>The focus ring, seen on any ground.</summary>
    public static void Ring(this Pen pen, float x, float y, float width, float height, float corner)
    {
        // Three filled boxes whose middle is covered by what is drawn next: 2 units of ink, 5 of
        // the focus colour and 2 of ink remain. So the ring has to come before the face.
        pen.Box(x - 9, y - 9, width + 18, height + 18, corner + 9, Palette.Ink);
        pen.Box(x - 7, y - 7, width + 14, height + 14, corner + 7, Palette.Focus);
        pen.Box(x - 2, y - 2, width + 4, height + 4, corner + 2, Palette.Ink);
    }

    public static void Panel(this Pen pen, float width, float height, float corner, Color face)
    {
        pen.Box(4, 12, width - 8, height + 4, corner, Palette.Shadow.WithAlpha(0.3f), soft: 24);
        // The edge reaches 8 units below the given height and the shadow further still, so a panel
        // needs room under it.
        pen.Box(0, corner * 0.5f, width, height - corner * 0.5f + 8, corner, Palette.BoardEdge);
        pen.Box(0, 0, width, height, corner, Color.White);
        pen.Box(5, 5, width - 10, height - 10, corner - 5, face);
    }

    public static void Card(this Pen pen, float width, float height, float corner, Color face, bool isChosen)
    {
        pen.Box(3, 6, width - 6, height - 2, corner, Palette.Shadow.WithAlpha(0.18f), soft: 12);
        pen.Box(0, corner * 0.5f, width, height - corner * 0.5f, corner, isChosen ? Palette.Go.Edge : Palette.BoardEdge);
        pen.Box(0, 0, width, height - 6, corner, isChosen ? Palette.Go.Bottom : Palette.CardLine);
        // The border grows inwards, so choosing a card leaves its outer size as it was.
        var border = isChosen ? 6 : 3;
        pen.Box(border, border, width - 2 * border, height - 6 - 2 * border, corner - border, face);
    }

    public static void Well(this Pen pen, float width, float height, float corner)
    {
        pen.Box(0, 0, width, height, corner, WellLine);
        // The rim shows 4 units at the top and 2 on the other sides, which makes the ground look
        // sunken.
        pen.Box(2, 4, width - 4, height - 6, corner - 2, Palette.Sand);
    }

    /// <summary>An outline around a face: fields, empty places.</summary>
    public static void Frame(this Pen pen, float x, float y, float width, float height, float corner, float border, Color line, Color face)
    {
        pen.Box(x, y, width, height, corner, line);
        pen.Box(x + border, y + border, width - 2 * border, height - 2 * border, corner - border, face);
    }

    /// <summary>A groove that is filled from the left.</summary>
    public static void Groove(this Pen pen, float x, float y, float width, float height, float share, PiecePaint paint)
    {
        pen.Box(x, y, width, height, height / 2, GrooveLine);
        pen.Box(x + 2, y + 3, width - 4, height - 5, height / 2, GrooveFace);
        if (share <= 0)
            return;
        // The fill is at least as long as it is high, to keep its round ends: in a groove of 200
        // by 20, shares of 0.05 and 0.1 both fill 20. Shares above 1 count as 1.
        var filled = MathF.Max(height, width * MathF.Min(1, share));
        pen.Box(x, y, filled, height, height / 2, paint.Edge);
        pen.Box(x + 2, y + 2, filled - 4, height - 5, height / 2, paint.Top, paint.Bottom);
        // The strip is as long as the fill without its two round ends; at 8 units or fewer it is
        // left out.
        if (filled > height + 8)
            pen.Box(x + height / 2, y + 5, filled - height, 3, 2, Light);
    }

    /// <summary>The sign that says right or wrong without colour.</summary>
    public static void Mark(this Pen pen, float centerX, float centerY, bool isRight)
    {
        pen.Box(centerX - 23, centerY - 23, 46, 46, 23, Palette.Ink);
        pen.Box(centerX - 20, centerY - 20, 40, 40, 20, Color.White);
        var size = isRight ? 32 : 28;
        pen.Icon(isRight ? "accept" : "close", centerX - size / 2, centerY - size / 2, size);
    }

    public static void Icon(this Pen pen, string name, float x, float y, float size, float alpha = 1)
    {
        // When no sprite is found for the name, nothing is drawn.
        if (Sprite.FindIcon(name) is { } sprite)
            pen.Picture(sprite, x, y, size, size, Color.White.WithAlpha(alpha));
    }

    /// <summary>One line of text whose middle stands at <paramref name="centerY"/>; x is its left end, middle or right end.</summary>
    public static void Line(this Pen pen, string text, Font font, float size, float x, float centerY, Color color, float align = 0)
    {
        // With align 0.5 a text 120 wide starts 60 to the left of x; with 1 it ends at x.
        x -= align == 0 ? 0 : font.File.Width(text, size) * align;
        foreach (var letter in text.EnumerateRunes())
        {
            // Spaces and control characters are not drawn, but their advance still counts. The
            // 0.515 lifts a letter slightly above the exact middle, as Label does with its 0.015.
            if (letter.Value > ' ')
                pen.Letter(font, size, letter.Value, x, centerY - size * 0.515f, color);
            x += font.File.Advance(letter.Value, size);
        }
    }
}
