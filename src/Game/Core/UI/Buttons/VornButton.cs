namespace Vorn.Core;

/// <summary>The game's button: its logic runs at most once a frame, however many fingers press it, its feedback for every press.</summary>
public sealed class VornButton : Button
{
    private int _lastClickedFrame = -1;

    /// <summary>What the button does.</summary>
    [Authored] public Hook onClick = new();
    [Authored] public Hook UnSafeOnClick = new();
    /// <summary>Sounds and movement for every press.</summary>
    [Authored] public Hook EffectsUnSafeOnClick = new();
    /// <summary>Sounds and movement that belong to what the button does.</summary>
    [Authored] public Hook EffectsOnClick = new();

    protected override void Click()
    {
        if (_lastClickedFrame != Time.Frame)
        {
            _lastClickedFrame = Time.Frame;
            onClick.Raise();
            EffectsOnClick.Raise();
        }
        UnSafeOnClick.Raise();
        EffectsUnSafeOnClick.Raise();
        base.Click();
    }
}

/// <summary>Lets a view reach the button of a text.</summary>
public sealed class TextButton : Component
{
    [Authored] public VornButton? Button;
}
