using System.Collections;

namespace Vorn.Project;

/// <summary>One way of being in the game: playing, loading, a menu, a word game.</summary>
public interface IGameControllerState
{
    /// <summary>A tour of the camera through the world, say: nothing in it is hidden.</summary>
    bool ShowsWorld => false;

    void Enter(IGameControllerState? previous);

    /// <summary>The work of the state, stepped once a frame.</summary>
    IEnumerator Execute(GameStateMachine stateMachine);

    void ExecuteFixed(GameStateMachine stateMachine);
    void Exit(IGameControllerState? next);

    /// <summary>The program ends: the last moment to store something.</summary>
    void Quit() { }
}

/// <summary>A state that needs what its entering event carries. It is told before the old state is left.</summary>
public interface IGameControllerStateEnterEvent<in T> where T : IGameEvent
{
    void EnterWithEvent(T value);
}

/// <summary>Raised after every switch; the machine still answers the old state while its listeners run.</summary>
public readonly record struct ChangeStateEvent(IGameControllerState? FromState, IGameControllerState ToState) : IGameEvent;

public readonly record struct ChangeStateToNoneEvent : IGameEvent;

/// <summary>Holds the one state the game is in. A state is entered by raising the event it is registered under, and in no other way.</summary>
public sealed class GameStateMachine
{
    private readonly Queue<Action> _waiting = new();
    private readonly Listening _listening = new();
    private IGameControllerState? _current;
    private IEnumerator? _currentExecution;
    private bool _isSwitching;

    public GameStateMachine() => _listening.To<ChangeStateToNoneEvent>(_ => ChangeStateToNone());

    public IGameControllerState? Current => _current;

    public GameStateMachine RegisterState<TState, TEvent>(TState state) where TState : IGameControllerState where TEvent : IGameEvent
    {
        _listening.To<TEvent>(_ => Switch(() => ChangeState(state)));
        return this;
    }

    public GameStateMachine RegisterStateWithEnterEvent<TState, TEvent>(TState state)
        where TState : IGameControllerState, IGameControllerStateEnterEvent<TEvent> where TEvent : IGameEvent
    {
        _listening.To<TEvent>(value => Switch(() =>
        {
            state.EnterWithEvent(value);
            ChangeState(state);
        }));
        return this;
    }

    /// <summary>For a machine that never came to work: no event reaches its states any more.</summary>
    public void Discard() => _listening.Dispose();

    public void ExecuteCurrentState()
    {
        if (_current == null)
            return;
        if (_currentExecution == null)
            _currentExecution = Flatten(_current.Execute(this));
        else
            _currentExecution.MoveNext();
    }

    public void ExecuteCurrentFixedState() => _current?.ExecuteFixed(this);

    public void ChangeStateToNone() => Switch(() =>
    {
        if (_current != null)
        {
            Log.Info($"GameStateMachine: Exiting {_current.GetType().FullName}");
            _current.Exit(null);
        }
        Log.Info("GameStateMachine: Entering none-state");
        _current = null;
        _currentExecution = null;
    });

    /// <summary>A step of a routine may be a routine itself, or a task; one that ends at once costs no frame. A failed task is logged.</summary>
    public static IEnumerator Flatten(IEnumerator steps)
    {
        var open = new Stack<IEnumerator>([steps]);
        while (open.TryPeek(out var current))
            if (!current.MoveNext())
                open.Pop();
            else if (current.Current is IEnumerator nested)
                open.Push(nested);
            else if (current.Current is Task task)
                open.Push(Await(task));
            else
                yield return null;
    }

    /// <summary>Flattened, too. A step that throws is logged and was the last one.</summary>
    public static IEnumerator Guard(IEnumerator steps, Action onFailed)
    {
        steps = Flatten(steps);
        while (true)
        {
            try
            {
                if (!steps.MoveNext())
                    yield break;
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                onFailed();
                yield break;
            }
            yield return null;
        }
    }

    private static IEnumerator Await(Task task)
    {
        while (!task.IsCompleted)
            yield return null;
        if (task.Exception is { } failure)
            Log.Exception(failure.InnerException ?? failure);
    }

    private void ChangeState(IGameControllerState next)
    {
        if (_current != null)
        {
            Log.Info($"GameStateMachine: Exiting {_current.GetType().FullName}");
            _current.Exit(next);
        }
        Log.Info($"GameStateMachine: Entering {next.GetType().FullName}");
        next.Enter(_current);
        new ChangeStateEvent(_current, next).Raise();
        (_current, _currentExecution) = (next, null);
    }

    /// <summary>A switch that is asked for during another one follows it, so that no state is entered and never left.</summary>
    private void Switch(Action change)
    {
        _waiting.Enqueue(change);
        if (_isSwitching)
            return;
        _isSwitching = true;
        try
        {
            while (_waiting.TryDequeue(out var next))
                next();
        }
        finally
        {
            _isSwitching = false;
            _waiting.Clear();
        }
    }
}
