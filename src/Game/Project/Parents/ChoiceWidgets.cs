namespace Vorn.Project;

public enum ProfileButtonMode { EmptyProfile = 0, PlayerTag = 1 }

/// <summary>The place of a child: its name, or what makes a new one.</summary>
public sealed class ProfileButtonWidget : Component
{
    [Authored] private VornButton _button = null!;
    [Authored] private Entity _emptyProfileElements = null!;
    [Authored] private Entity _playerTagElements = null!;
    [Authored] private PlayerTagWidget? _playerTagWidget;

    public VornButton Button => _button;
    public PlayerTagWidget? PlayerTagWidget => _playerTagWidget;

    public void SetButtonMode(ProfileButtonMode mode)
    {
        _emptyProfileElements.SetActive(mode == ProfileButtonMode.EmptyProfile);
        _playerTagElements.SetActive(mode == ProfileButtonMode.PlayerTag);
    }
}

/// <summary>One of several choices; the chosen one looks different as a whole, its text included.</summary>
public sealed class SelectionButtonWidget : Component
{
    [Authored] private Label _label = null!;
    [Authored] private Label _selectedLabel = null!;
    [Authored] private Entity _selectionFeedback = null!;
    [Authored] public VornButton Button = null!;

    public bool IsSelected => _selectionFeedback.Active;

    public void SetText(string text) => _label.Text = _selectedLabel.Text = text;
    public void SetSelected(bool selected) => _selectionFeedback.SetActive(selected);
}

/// <summary>Whether the account can be found again from outside.</summary>
public sealed class LinkAccountWidget : Component
{
    [Authored] private Entity _isLinkedElements = null!;
    [Authored] private Entity _notLinkedElements = null!;
    [Authored] public VornButton? Button;

    public void SetLinked(bool linked)
    {
        _isLinkedElements.SetActive(linked);
        _notLinkedElements.SetActive(!linked);
    }
}

/// <summary>A level to choose. Content lights it up when it is pressed.</summary>
public sealed class DifficultyButton : Component
{
    [Authored] public Label Label = null!;
    [Authored] public VornButton Button = null!;
    [Authored] public Entity SelectionFeedback = null!;
}
