namespace Vorn.Core;

/// <summary>A kind of text, and the picture its button shows meanwhile.</summary>
[AuthoredRecord]
public sealed class ContentTypeSprite
{
    public TextKind ContentType;
    public Sprite? Sprite;
}

/// <summary>Lets a button go through the kinds of a text field; shows and hides passwords.</summary>
public sealed class InputFieldContentTypeSwitcher : Component
{
    [Authored] private VornButton? _button;
    [Authored] private TextField? _inputField;
    [Authored] private List<ContentTypeSprite> _contentTypes = [];

    private int _currentIndex = -1;

    protected override void OnCreated()
    {
        _button!.onClick.RemoveAll();
        _button.onClick.Add(SwitchToNext);
    }

    private void SwitchToNext()
    {
        if (_contentTypes.Count == 0 || _inputField == null)
            return;
        if (_currentIndex < 0)
            _currentIndex = _contentTypes.FindIndex(entry => entry.ContentType == _inputField.Kind);
        _currentIndex = (_currentIndex + 1) % _contentTypes.Count;
        var next = _contentTypes[_currentIndex];
        _inputField.Kind = next.ContentType;
        if (_button!.GetInChildren<Image>(includeInactive: true) is { } image)
            image.Sprite = next.Sprite;
    }
}
