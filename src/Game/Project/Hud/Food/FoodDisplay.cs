/*
 * Fills the menu entry for a food. Populate sets icon and amount and passes the first ability on
 * to AbilityDisplay, which shows its icon and its first parameter. The button changes nothing
 * itself: it raises OnEquipRequested with this display, and the listener can read FoodConfig from
 * it and answer with FlashNotEnoughToEquip.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>For menus: a food, how much of it there is, and what it does.</summary>
public sealed class FoodDisplay : Component
{
    [Authored] private VornButton _equipButton = null!;
    [Authored] private Image _icon = null!;
    [Authored] private Label _amountLabel = null!;
    [Authored] private AbilityDisplay _abilityDisplay = null!;
    [Authored] private ImageColorFlasher _amountBackgroundFlasher = null!;

    private FoodConfig? _config;

    public event Action<FoodDisplay>? OnEquipRequested;

    /// <summary>
    /// Null until Populate has run.
    /// </summary>
    public FoodConfig? FoodConfig => _config;

    public void Populate(FoodConfig config, int amount)
    {
        _config = config;
        _icon.Sprite = config.Icon;
        _amountLabel.Text = amount.ToString(CultureInfo.InvariantCulture);
        // One ability is shown, the first in the list; the check keeps an empty list from
        // throwing.
        if (config.Abilities.Count > 0)
            _abilityDisplay.Populate(config.Abilities[0]);
    }

    public void FlashNotEnoughToEquip() => _amountBackgroundFlasher.Flash();

    protected override void OnCreated() => _equipButton.onClick.Add(() => OnEquipRequested?.Invoke(this));
}

/// <summary>An ability and how strong it is.</summary>
public sealed class AbilityDisplay : Component
{
    [Authored] private SpriteLoaderAsync _spriteLoader = null!;
    [Authored] private Label _abilityLabel = null!;
    [Authored] private string _parameterValueFormat = "+{0}";

    public void Populate(AbilityConfig ability)
    {
        _spriteLoader.LoadSprite(ability.IconReference);
        if (ability.AbilityParameters.Count == 0)
            return;
        var value = ability.AbilityParameters[0].Value;
        // A strength of zero or less hides the label, leaving the icon alone. With the default
        // format, 2 reads +2.
        _abilityLabel.Entity.SetActive(value > 0);
        _abilityLabel.Text = string.Format(CultureInfo.InvariantCulture, _parameterValueFormat, value);
    }
}
