namespace Vorn.Project;

/// <summary>A button of the world that goes in and comes out again. Who presses it is wired by a designer.</summary>
public sealed class InteractableButton : Component
{
    [Authored] private Transform _positionA = null!;
    [Authored] private Transform _positionB = null!;
    [Authored] private Transform _visual = null!;
    [Authored] private Hook _onPress = new();
    [Authored] private Hook _onDepress = new();

    public void Press()
    {
        _visual.Position = _positionB.Position;
        _onPress.Raise();
    }

    public void Depress()
    {
        _visual.Position = _positionA.Position;
        _onDepress.Raise();
    }
}
