/*
 * Shows 24 easings side by side, each on a card with its curve and a dot that moves by it. Open
 * lays the cards out in a grid and Card fills one. Graph samples Eases.Evaluate to draw the curve,
 * while a tween with the same easing moves the dot beneath it.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Every way in which a movement can gather and lose speed, as a curve and as a race.</summary>
internal sealed class Easing : Page
{
    private const float Width = 172, Height = 84;

    private static readonly Ease[] Shown =
    [
        Ease.Linear, Ease.InSine, Ease.OutSine, Ease.InOutSine, Ease.InQuad, Ease.OutQuad, Ease.InOutQuad, Ease.InCubic, Ease.OutCubic, Ease.InOutCubic, Ease.InExpo, Ease.OutExpo,
        Ease.InOutExpo, Ease.InCirc, Ease.OutCirc, Ease.InOutCirc, Ease.InElastic, Ease.OutElastic, Ease.InBack, Ease.OutBack, Ease.InOutBack, Ease.InBounce, Ease.OutBounce, Ease.InOutBounce,
    ];

    public override void Open()
    {
        Look(default);
        var canvas = Canvas.Create("Easing").Transform;
        var ground = Add<Image>(canvas, default, default);
        (ground.Rect.Anchor, ground.Color) = ("stretch", Color.Parse("#b9dbe8"));
        // Six columns and, by whole division, four rows: index 7 is column 1, row 1, and lands at
        // (-306, 90).
        for (var i = 0; i < Shown.Length; i++)
            Card(canvas, Shown[i], new((i % 6 - 2.5f) * 204, 250 - i / 6 * 160));
    }

    private static void Card(Transform canvas, Ease ease, Vector2 at)
    {
        var card = Add<Surface>(canvas, at, new(190, 146));
        card.Look = SurfaceLook.Card;
        var name = Add<Label>(card.Transform, new(0, 56), new(180, 24));
        (name.Text, name.Size) = (ease.ToString(), "tiny");
        Add<Graph>(card.Transform, new(0, -8), new(Width - 30, Height)).Ease = ease;
        // Runs from -71 to 71, the same 142 that the graph is wide, so dot and curve span the same
        // stretch.
        var dot = Add<Image>(card.Transform, new(-Width / 2 + 15, -60), new(14));
        (dot.Corner, dot.Color) = (7, Palette.Badge);
        Tweens.Value(dot, "x", () => dot.Rect.Position.X, x => dot.Rect.Position = new(x, -60), Width / 2 - 15, 1.6f).Eased(ease).Repeat(-1);
    }

    private static T Add<T>(Transform parent, Vector2 position, Vector2 size) where T : Graphic, new()
    {
        var graphic = new Entity(typeof(T).Name, parent).Add<T>();
        (graphic.Rect.Size, graphic.Rect.Position) = (size, position);
        return graphic;
    }

    private sealed class Graph : Graphic
    {
        public Ease Ease;

        protected override void Draw(Pen pen, float width, float height)
        {
            const float Thick = 4;

            pen.Box(0, 0, width, height, 8, Palette.Sand);
            for (var i = 0; i <= 70; i++)
            {
                var share = i / 70f;
                // Value 0 lies at 0.76 of the height and 1 at 0.24, which leaves room for easings
                // that overshoot, by up to about 0.46 at either end. The marks are 4 wide and
                // about 2 apart across the graph, so on gentle slopes they merge into a line.
                pen.Box(share * width - Thick / 2, height * (0.76f - 0.52f * Eases.Evaluate(Ease, share)) - Thick / 2, Thick, Thick, Thick / 2, Palette.Sky.Edge);
            }
        }
    }
}
