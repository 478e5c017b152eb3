/*
 * Stacks numbered canvases, each with a veil, a panel and two buttons, to try which layer gets the
 * input. AddLayer is both the start of the page and the action of "Another"; RemoveLayer is the
 * action of "Close". The list of open canvases gives the next number and guards the last layer.
 */
namespace Vorn.Gallery;

/// <summary>Canvases over canvases, each with a veil: only the topmost can be pressed or reached with the keys.</summary>
public sealed class Layers : Page
{
    private readonly List<Canvas> _open = [];

    public override void Open()
    {
        Look(new(0, 1, 0));
        Show(builder => builder.Box(new(0, 0.5f, 0), new(1), 0.1f));
        AddLayer();
    }

    /// <summary>
    /// Starts the numbers from 1 again should the same page be opened once more.
    /// </summary>
    public override void Close() => _open.Clear();

    private void AddLayer()
    {
        var number = _open.Count + 1;
        var canvas = Canvas.Create($"Layer {number}", number);
        _open.Add(canvas);
        // Stretched over the whole canvas and catching the pointer, it keeps clicks from the
        // buttons of the layers below.
        var veil = Add<Image>(canvas.Transform, default, default);
        veil.Rect.Anchor = "stretch";
        (veil.Color, veil.CatchesPointer) = (Palette.Ink.WithAlpha(0.25f), true);
        // Panels shift so that those below stay visible: layer 1 is at (-90, 50), layer 2 at (-30,
        // 10), and layer 6 is back where layer 1 is.
        var at = new Vector2(number % 5 * 60 - 150, 90 - number % 5 * 40);
        var panel = Add<Surface>(canvas.Transform, at, new(420, 220)).Transform;
        Add<Label>(panel, new(0, 55), new(360, 40)).Text = $"Layer {number}";
        Button(panel, -95, "Close", "plain", () => RemoveLayer(canvas));
        Button(panel, 95, "Another", "go", AddLayer);
    }

    private void RemoveLayer(Canvas canvas)
    {
        // The last layer stays, since its buttons are the only way to open another.
        if (_open.Count == 1)
            return;
        _open.Remove(canvas);
        Destroy(canvas.Entity);
    }

    private static void Button(Transform panel, float x, string word, string paint, Action press)
    {
        var button = Add<Button>(panel, new(x, -35), new(170, 72));
        button.Paint = paint;
        button.Clicked.Add(press);
        var label = Add<Label>(button.Transform, new(0, 3), new(150, 40));
        (label.Text, label.Font) = (word, Font.Bold);
    }

    private static T Add<T>(Transform parent, Vector2 position, Vector2 size) where T : Graphic, new()
    {
        var graphic = new Entity(typeof(T).Name, parent).Add<T>();
        (graphic.Rect.Size, graphic.Rect.Position) = (size, position);
        return graphic;
    }
}
