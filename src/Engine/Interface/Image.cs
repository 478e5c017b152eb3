using System.Numerics;

namespace Vorn.Engine;

/// <summary>A picture, or a plain area of colour when it has none.</summary>
public sealed class Image : Graphic, IMeasured
{
    private Sprite? _sprite;

    [Authored]
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            _sprite = value;
            ContentChanged();
        }
    }

    /// <summary>Fills the rectangle whatever the shape of the picture; otherwise the picture stands whole in its middle.</summary>
    [Authored] public bool Stretches { get; set; }

    /// <summary>Shows the borders of the picture unstretched.</summary>
    [Authored] public bool Sliced { get; set; }

    /// <summary>How many units of the picture go into one unit of its borders.</summary>
    [Authored] public float PixelsPerUnitMultiplier { get; set; } = 1;

    [Authored] public float Corner { get; set; }

    /// <summary>Colour towards the lower edge of a plain area, if it differs.</summary>
    [Authored] public Color? LowerColor { get; set; }

    /// <summary>The part that is shown, from the left.</summary>
    [Authored] public float FillAmount { get; set; } = 1;

    /// <summary>Width of a blurred edge, for shadows and lights without a picture.</summary>
    [Authored] public float Soft { get; set; }

    /// <summary>The picture's own size.</summary>
    public Vector2 Measure(float width) => _sprite?.Size ?? Rect.ActualSize;

    protected internal override void Draw(Pen pen, float width, float height)
    {
        if (FillAmount <= 0)
            return;
        var tint = pen.IsMuted ? Color * new Color(1, 1, 1, 0.45f) : Color;
        if (Soft > 0)
        {
            pen.Box(0, 0, width, height, Corner, tint, soft: Soft);
            return;
        }
        if (_sprite is not { } sprite)
        {
            pen.Box(0, 0, width * MathF.Min(1, FillAmount), height, Corner, tint, LowerColor);
            return;
        }
        var clip = pen.Clip;
        if (FillAmount < 1)
            pen.Clip = clip.Overlap(pen.ToPlane(new(0, 0, width * FillAmount, height)));
        if (Sliced)
        {
            // A strip such as a brush stroke is as high as its element, so its ends grow with it.
            var isStrip = sprite.Border.Y + sprite.Border.W == 0;
            pen.Sliced(sprite, 0, 0, width, height, sprite.Border, isStrip ? height / sprite.Size.Y : 1 / PixelsPerUnitMultiplier, tint);
        }
        else if (Stretches)
            pen.Picture(sprite, 0, 0, width, height, tint, Corner);
        else
        {
            var size = sprite.Size * MathF.Min(width / sprite.Size.X, height / sprite.Size.Y);
            pen.Picture(sprite, (width - size.X) / 2, (height - size.Y) / 2, size.X, size.Y, tint, Corner);
        }
        pen.Clip = clip;
    }
}
