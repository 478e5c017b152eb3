/*
 * Gives a page a canvas with a scrolling paper, and places parts on it by their distance from the
 * top left corner. A page calls Lay first, because Paper is null until then. Lay returns the
 * paper's own rectangle, so a page can set the height again once it knows how much it has laid
 * out.
 */
namespace Vorn.Gallery;

/// <summary>A page of interface parts on a light ground. It scrolls when it is longer than the window.</summary>
public abstract class Sheet : Page
{
    protected Transform Paper { get; private set; } = null!;

    protected UiRect Lay(float height)
    {
        var canvas = Canvas.Create(Title).Transform;
        var view = Stretched<ScrollView>(canvas);
        // The ground is made after the scroll view but moved to the first place among the canvas's
        // children, or it would cover the view.
        Stretched<Image>(canvas, first: true).Color = Color.Parse("#b9dbe8");
        Paper = new Entity("Sheet", view.Transform).Transform;
        var size = Paper.Entity.Add<UiRect>();
        (size.Anchor, size.Size) = ("stretch top", new(0, height));
        return view.Content = size;
    }

    /// <param name="x">From the left, like <paramref name="y"/> from the top.</param>
    protected static T Add<T>(Transform parent, float x, float y, float width, float height) where T : Component, new()
    {
        var entity = new Entity(typeof(T).Name, parent);
        Put(entity.Add<UiRect>(), x, y, width, height);
        return entity.Add<T>();
    }

    /// <summary>
    /// The interface counts y upwards and the pivot is the centre, so the distances are converted:
    /// x 14, y 10, width 200 and height 33 give the position (114, -26.5). Calling it again on the
    /// same rectangle moves and resizes it.
    /// </summary>
    protected static void Put(UiRect rect, float x, float y, float width, float height)
    {
        (rect.Anchor, rect.Size) = ("top left", new(width, height));
        (rect.Pivot, rect.Position) = (new(0.5f), new(x + width / 2, -y - height / 2));
    }

    private static T Stretched<T>(Transform parent, bool first = false) where T : Component, new()
    {
        var entity = new Entity(typeof(T).Name, parent);
        var rect = entity.Add<UiRect>();
        (rect.Anchor, rect.Size) = ("stretch", Vector2.Zero);
        if (first)
            entity.Transform.SiblingIndex = 0;
        return entity.Add<T>();
    }
}
