namespace Vorn.Core;

/// <summary>Raises an event as a designer has filled it in, when its button is pressed or when something else in the scene calls it.</summary>
public abstract class GameEventRaiser<T> : Component where T : IGameEvent
{
    [Authored] private VornButton? _button;
    [Authored] private T _event = default!;

    public void Raise() => _event.Raise();

    protected override void OnCreated() => _button?.onClick.Add(Raise);
}
