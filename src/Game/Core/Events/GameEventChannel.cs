namespace Vorn.Core;

/// <summary>Marks the records that travel on the game-event bus.</summary>
public interface IGameEvent;

/// <summary>The one channel of an event type: whoever raises and whoever listens need not know each other.</summary>
public sealed class GameEventChannel<T> where T : IGameEvent
{
    private readonly List<Action<T>> _listeners = [];
    private readonly List<Action<T>> _pendingRemoval = [];

    private GameEventChannel() => GameEventManager.OnHandlersReset += Reset;

    public static GameEventChannel<T> Instance { get; } = new();

    public void AddListener(Action<T> listener) => _listeners.Add(listener);

    /// <summary>Takes effect at the next raise; the value on its way still arrives.</summary>
    public void RemoveListener(Action<T> listener) => _pendingRemoval.Add(listener);

    public void Raise(T value)
    {
        foreach (var listener in _pendingRemoval)
            _listeners.Remove(listener);
        _pendingRemoval.Clear();
        if (_listeners.Count == 0)
            Log.Warning($"GameEvents: {typeof(T).FullName} raised with no listeners");

        // Listeners add others and raise again meanwhile, so the length is read anew each time.
        for (var i = 0; i < _listeners.Count; i++)
            _listeners[i](value);
    }

    public void Reset()
    {
        _listeners.Clear();
        _pendingRemoval.Clear();
    }
}

public static class GameEventManager
{
    public static event Action? OnHandlersReset;

    /// <summary>Empties every channel, before any component of a new run exists.</summary>
    public static void RunOnStart() => OnHandlersReset?.Invoke();
}

public static class IGameEventExtensions
{
    public static void Raise<T>(this T value) where T : IGameEvent => GameEventChannel<T>.Instance.Raise(value);
}
