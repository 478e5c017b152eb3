namespace Vorn.Core;

/// <summary>Switches a text between two colours, whatever colours stand in the text itself.</summary>
public sealed class TextColorChanger : Component
{
    [Authored] private Label? _textLabel;
    [Authored] private Color _activeColorSetting = Color.White;
    [Authored] private Color _inactiveColorSetting = Color.White;

    public void SetActiveColorSetting(bool isActive)
    {
        _textLabel!.OwnColorWins = true;
        _textLabel.Color = isActive ? _activeColorSetting : _inactiveColorSetting;
    }
}
