/*
 * Creates the entities, rectangles and labels that the panel, its rows and the pins are made of.
 * Add places a single component, and the other methods build on it. Positions and sizes follow the
 * anchor: under "stretch" a size is added to the parent's, so negative numbers leave margins.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>The few shapes that the console is built from.</summary>
internal static class ConsoleParts
{
    public static T Add<T>(Transform parent, string anchor, Vector2 position, Vector2 size) where T : Component, new()
    {
        var entity = new Entity(typeof(T).Name, parent);
        var rect = entity.Get<UiRect>() ?? entity.Add<UiRect>();
        (rect.Anchor, rect.Size, rect.Position) = (anchor, size, position);
        // Asked for a UiRect, this returns the one placed above instead of adding a second.
        return entity.Get<T>() ?? entity.Add<T>();
    }

    /// <summary>A column that scrolls, from <paramref name="left"/> on, so wide or up to the right edge.</summary>
    public static Transform List(Transform parent, float left, float width)
    {
        // Without a width the list runs to the right edge: for left = 252 it is 252 narrower than
        // its parent and shifted by 126, which puts all of the gap on the left.
        var view = width > 0
            ? Add<ScrollView>(parent, "stretch left", new(left, 0), new(width, 0))
            : Add<ScrollView>(parent, "stretch", new(left / 2, 0), new(-left, 0));
        view.CatchesPointer = true;
        var content = Add<UiRect>(view.Transform, "stretch top", default, default);
        var column = content.Entity.Add<LayoutGroup>();
        (column.Flow, column.Fill, column.Spacing, column.Padding) = (LayoutFlow.Column, true, 4, new(4, 8, 20, 16));
        // Only the height follows the content; the width stays with the anchor or the column.
        content.Entity.Add<FitContent>().Width = false;
        view.Content = content;
        return content.Transform;
    }

    /// <summary>A text that is as high as it needs to be.</summary>
    public static Label Text(Transform list, string text, string size, Color color, Font? font = null)
    {
        var label = Add<Label>(list, "top left", default, new(100, 30));
        (label.ReadsMarks, label.Size, label.Color, label.Font, label.Align, label.Text) = (false, size, color, font ?? Font.Medium, "top left", text);
        label.Entity.Add<FitContent>().Width = false;
        return label;
    }

    /// <summary>One line inside a piece.</summary>
    public static Label Word(Component on, string text, string size, Font font, float margin = 8, string align = "center", Color? color = null)
    {
        // The margin applies to each side, so 16 takes 32 off the width. Paint is looked at only
        // now; painting a button later does not move its word.
        var label = Add<Label>(on.Transform, "stretch", new(0, on is Button { Paint: not "" } ? 3 : 0), new(-2 * margin, -4));
        (label.ReadsMarks, label.Size, label.Font, label.Align, label.Overflow, label.Text) = (false, size, font, align, TextOverflow.Cut, text);
        label.Color = color ?? Palette.Ink;
        return label;
    }

    public static void Icon(Component on, string name, float size)
    {
        var image = Add<Image>(on.Transform, "center", new(0, 3), new(size));
        image.Sprite = Sprite.FindIcon(name);
    }
}
