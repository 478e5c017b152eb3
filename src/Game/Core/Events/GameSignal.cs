/*
 * Lets scenes be wired without code: a GameSignal calls its subscribers, GameSignalListener passes
 * the call to an authored Hook, and EventExposer raises hooks when it is enabled or disabled.
 */
namespace Vorn.Core;

/// <summary>A signal without a value that designers name by an asset and wire in scenes.</summary>
public sealed class GameSignal : Asset
{
    private readonly List<Action> _listeners = [];
    private readonly List<Action> _pendingRemoval = [];

    public event Action OnRaised
    {
        add => _listeners.Add(value);
        // Only noted here and carried out when the next Raise begins, so the list does not shrink
        // under a raise that is calling this listener.
        remove => _pendingRemoval.Add(value);
    }

    public void Raise()
    {
        // Takes off one entry for each removal: a listener that was disabled and enabled again
        // stands in the list twice and keeps one.
        foreach (var listener in _pendingRemoval)
            _listeners.Remove(listener);
        _pendingRemoval.Clear();
        if (_listeners.Count == 0)
            Log.Warning($"Signal {Name} raised with no listeners");
        else
            Log.Info($"Signal {Name} raised");

        // An enumerator would throw if a listener subscribed another meanwhile. By index, the
        // newcomer is called in this same raise.
        for (var i = 0; i < _listeners.Count; i++)
            _listeners[i]();
    }
}

public sealed class GameSignalListener : Component
{
    [Authored] private GameSignal? _signal;
    [Authored] private Hook? _onSignalRaised;

    protected override void OnEnabled()
    {
        if (_signal != null)
            _signal.OnRaised += OnRaised;
    }

    protected override void OnDisabled()
    {
        if (_signal != null)
            _signal.OnRaised -= OnRaised;
    }

    private void OnRaised() => _onSignalRaised?.Raise();
}

/// <summary>Lets designers react to an object's waking and sleeping.</summary>
public sealed class EventExposer : Component
{
    [Authored] public Hook? OnEnableEvent;
    [Authored] public Hook? OnDisableEvent;

    protected override void OnEnabled() => OnEnableEvent?.Raise();
    protected override void OnDisabled() => OnDisableEvent?.Raise();
}
