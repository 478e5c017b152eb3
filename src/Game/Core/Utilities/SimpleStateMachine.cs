namespace Vorn.Core;

public interface ISimpleState<T>
{
    string StateName { get; }
    void Enter(T owner, ISimpleState<T>? previous);
    void Execute(T owner);
    void Exit(T owner, ISimpleState<T>? next);
}

public abstract class SimpleState<T> : ISimpleState<T>
{
    private string? _cachedName;

    public virtual string StateName => _cachedName ??= GetType().Name;
    public virtual void Enter(T owner, ISimpleState<T>? previous) { }
    public abstract void Execute(T owner);
    public virtual void Exit(T owner, ISimpleState<T>? next) { }
}

/// <summary>One object of each state type.</summary>
public sealed class SimpleStateContainer<T>
{
    private readonly Dictionary<Type, ISimpleState<T>> _states = [];

    public void AddState(ISimpleState<T> state) => _states.Add(state.GetType(), state);

    public TState GetState<TState>() where TState : ISimpleState<T> => (TState)_states[typeof(TState)];
}

/// <summary>Runs the states of one character.</summary>
public sealed class SimpleStateMachine<T>(T statesOwner)
{
    private readonly Queue<ISimpleState<T>> _queued = new();
    private ISimpleState<T>? _current;
    private bool _isChanging;

    public event Action<ISimpleState<T>>? OnStateChanged;

    public T StatesOwner { get; } = statesOwner;

    /// <summary>The type of the current state; ask only while there is one.</summary>
    public Type GetCurrentState() => _current!.GetType();

    /// <summary>A change asked for by a state's own enter or exit follows when the running change is complete.</summary>
    public void ChangeState(ISimpleState<T> state)
    {
        _queued.Enqueue(state);
        if (_isChanging)
            return;
        _isChanging = true;
        try
        {
            while (_queued.TryDequeue(out var next))
                Change(next);
        }
        finally
        {
            _isChanging = false;
            _queued.Clear();
        }
    }

    public void ChangeStateToNone()
    {
        _current?.Exit(StatesOwner, null);
        _current = null;
    }

    public void ExecuteCurrentState() => _current?.Execute(StatesOwner);

    private void Change(ISimpleState<T> next)
    {
        _current?.Exit(StatesOwner, next);
        next.Enter(StatesOwner, _current);
        _current = next;
        OnStateChanged?.Invoke(next);
    }
}
