/*
 * Puts an icon, a capped number or a pair of numbers, and the colours for available or not, into
 * the parts authored for them.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>An icon with a number. What is beyond its largest number shows as "99+".</summary>
public sealed class IconValueView : Component
{
    [Authored] private Label? _amountText;
    [Authored] private Image? _iconImage;
    [Authored] private int _maxShownValue = 99;
    [Authored] private List<ColorSettings> _colorSettings = [];
    [Authored] private string _amountOutOfTotalFormat = "{0}/{1}";

    [AuthoredRecord]
    public sealed class ColorSettings
    {
        public Image? Target;
        public Color AvailableColor = Color.White;
        public Color UnavailableColor = Color.White;
    }

    public void SetAmount(int amount) => _amountText!.Text = Shown(amount);

    public void SetIcon(Sprite? sprite)
    {
        if (_iconImage != null)
            _iconImage.Sprite = sprite;
    }

    /// <summary>
    /// Both numbers are capped on their own before they are formatted: with the defaults 120 of 150
    /// reads "99+/99+", and 5 of 120 reads "5/99+". A null or empty override takes the authored
    /// format.
    /// </summary>
    public void SetAmountOutOfTotal(int amount, int total, string? formatOverride = null) =>
        _amountText!.Text = string.Format(CultureInfo.InvariantCulture, string.IsNullOrEmpty(formatOverride) ? _amountOutOfTotalFormat : formatOverride, Shown(amount), Shown(total));

    public void SetAvailable(bool available)
    {
        foreach (var setting in _colorSettings)
            if (setting.Target is { } target)
                target.Color = available ? setting.AvailableColor : setting.UnavailableColor;
    }

    /// <summary>
    /// The limit itself is still shown in full: 99 gives "99", 100 gives "99+".
    /// </summary>
    private string Shown(int amount) => amount > _maxShownValue ? $"{_maxShownValue}+" : $"{amount}";
}
