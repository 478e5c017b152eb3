namespace Vorn.Core;

/// <summary>Flashes a background in another colour for half a second, or again and again for a while.</summary>
public sealed class ImageColorFlasher : Component
{
    [Authored] private Image? _backgroundImage;
    [Authored] private Color _flashColor = Color.Red;
    [Authored] private Color _backgroundColor = Color.Black;

    public void Flash() => Flash(1);

    public void FlashForSeconds(float seconds) => Flash((int)MathF.Ceiling(2 * seconds));

    private void Flash(int times)
    {
        if (times > 0)
            new Sequence(_backgroundImage).Append(_backgroundImage!.TweenColor(_flashColor, 0.1f)).Wait(0.2f)
                .Append(_backgroundImage!.TweenColor(_backgroundColor, 0.2f)).Repeat(times);
    }
}
