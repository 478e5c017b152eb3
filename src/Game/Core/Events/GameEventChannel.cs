namespace Vorn.Core;

/// <summary>Marks the records that travel on the game-event bus.</summary>
public interface IGameEvent;

/// <summary>The one channel of an event type: whoever raises and whoever listens need not know each other.</summary>
public sealed class GameEventChannel<T> where T : IGameEvent
{
    private readonly List<Action<T>> _listeners = [];
    private readonly List<Action<T>> _pendingRemoval = [];
    private int _raises;

    public GameEventChannel() => GameEventManager.OnHandlersReset += Reset;

    public static GameEventChannel<T> Instance => GameLoop.Current.Get<GameEventChannel<T>>();

    public bool HasListeners => _listeners.Count > 0;

    public void AddListener(Action<T> listener) => _listeners.Add(listener);

    /// <summary>The value on its way still arrives.</summary>
    public void RemoveListener(Action<T> listener)
    {
        // Kept until the next raise, which may never come, it would hold on to a whole area.
        if (_raises == 0)
            _listeners.Remove(listener);
        else
            _pendingRemoval.Add(listener);
    }

    public void Raise(T value)
    {
        ForgetRemoved();
        if (_listeners.Count == 0)
            Log.Warning($"GameEvents: {typeof(T).FullName} raised with no listeners");
        _raises++;
        try
        {
            // Listeners add others and raise again meanwhile, so the length is read anew each time.
            for (var i = 0; i < _listeners.Count; i++)
                _listeners[i](value);
        }
        finally
        {
            if (--_raises == 0)
                ForgetRemoved();
        }
    }

    private void ForgetRemoved()
    {
        foreach (var listener in _pendingRemoval)
            _listeners.Remove(listener);
        _pendingRemoval.Clear();
    }

    public void Reset()
    {
        _listeners.Clear();
        _pendingRemoval.Clear();
    }
}

public static class GameEventManager
{
    public static event Action? OnHandlersReset { add => Channels.Reset += value; remove => Channels.Reset -= value; }

    private static AllChannels Channels => GameLoop.Current.Get<AllChannels>();

    /// <summary>Empties every channel, before any component of a new run exists.</summary>
    public static void RunOnStart() => Channels.Reset?.Invoke();

    private sealed class AllChannels
    {
        public Action? Reset;
    }
}

public static class IGameEventExtensions
{
    public static void Raise<T>(this T value) where T : IGameEvent => GameEventChannel<T>.Instance.Raise(value);

    /// <summary>For what may happen before those are there whom it concerns.</summary>
    public static void RaiseIfHeard<T>(this T value) where T : IGameEvent
    {
        if (GameEventChannel<T>.Instance.HasListeners)
            value.Raise();
    }
}
