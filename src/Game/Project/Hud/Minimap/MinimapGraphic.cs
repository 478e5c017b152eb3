/*
 * Paints the markers that SpriteMinimapRenderer has worked out, in its order.
 */
namespace Vorn.Project;

/// <summary>Draws the markers of the map around its middle.</summary>
public sealed class MinimapGraphic : Graphic
{
    [Authored] private SpriteMinimapRenderer? _renderer;

    protected override void Draw(Pen pen, float width, float height)
    {
        if (_renderer == null)
            return;
        var middle = new Vector2(width, height) / 2;
        // Place counts upwards as positive, the pen downwards: (10, 5) is drawn at the middle plus
        // (10, -5).
        for (var i = 0; i < _renderer.Markers.Count; i++)
            if (_renderer.Markers[i] is { Sprite: { } sprite } marker)
                pen.Picture(sprite, middle + marker.Place * new Vector2(1, -1), marker.Size, marker.Heading, Color);
    }
}
