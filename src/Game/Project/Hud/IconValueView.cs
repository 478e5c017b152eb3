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

    /// <summary>How long the number runs to a new amount, while its icon grows and shrinks again; 0 for no show.</summary>
    [Authored] private float _countingSeconds;

    private const float IconGrowth = 0.2f;

    private CurrencyConfig? _cachedCurrency;
    private int? _amount;
    private int _countsFrom;
    private float _counted = 1, _beat = 1;

    [AuthoredRecord]
    public sealed class ColorSettings
    {
        public Image? Target;
        public Color AvailableColor = Color.White;
        public Color UnavailableColor = Color.White;
    }

    public void SetAmount(int amount)
    {
        if (amount == _amount)
            return;
        if (_amount is { } former && _countingSeconds > 0 && Entity.ActiveInScene)
        {
            _countsFrom = _counted < 1 ? CountedTo(former) : former;
            _counted = 0;
            // A nod that is on its way back turns round where it is.
            _beat = MathF.Min(_beat, 1 - _beat);
        }
        else
        {
            _counted = 1;
            _amountText!.Text = Shown(amount);
        }
        _amount = amount;
    }

    /// <summary>An amount of something that one pays with; without a currency the number stands alone.</summary>
    public void SetCurrencyValue(CurrencyValueConfig value)
    {
        if (value.Config == _cachedCurrency && value.Amount == _amount)
            return;
        _cachedCurrency = value.Config;
        if (_iconImage != null)
            _iconImage.Enabled = value.Config != null;
        SetIcon(value.Config?.IconSmall);
        SetAmount(value.Amount);
    }

    public void SetIcon(Sprite? sprite)
    {
        if (_iconImage != null)
            _iconImage.Sprite = sprite;
    }

    public void SetAmountOutOfTotal(int amount, int total, string? formatOverride = null)
    {
        // The next plain amount has to be written, also when it is the one of before.
        (_amount, _counted) = (null, 1);
        _amountText!.Text = string.Format(CultureInfo.InvariantCulture, string.IsNullOrEmpty(formatOverride) ? _amountOutOfTotalFormat : formatOverride, Shown(amount), Shown(total));
    }

    public void SetAvailable(bool available)
    {
        foreach (var setting in _colorSettings)
            if (setting.Target is { } target)
                target.Color = available ? setting.AvailableColor : setting.UnavailableColor;
    }

    protected override void OnFrame()
    {
        if (_counted >= 1 && _beat >= 1)
            return;
        var step = Time.Delta / _countingSeconds;
        (_counted, _beat) = (MathF.Min(1, _counted + step), MathF.Min(1, _beat + step));
        _amountText!.Text = Shown(CountedTo(_amount!.Value));
        if (_iconImage != null)
            _iconImage.Transform.LocalScale = new(1 + IconGrowth * MathF.Sin(_beat * MathF.PI));
    }

    private int CountedTo(int amount) => _countsFrom + (int)MathF.Round((amount - _countsFrom) * _counted);

    private string Shown(int amount) => amount > _maxShownValue ? $"{_maxShownValue}+" : $"{amount}";
}
