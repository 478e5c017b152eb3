namespace Vorn.Engine;

/// <summary>Brings the continuations of tasks back to the main thread, once a frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly Lock _gate = new();
    private Queue<(SendOrPostCallback Call, object? State)> _waiting = new();
    private Queue<(SendOrPostCallback Call, object? State)> _running = new();
    private int _threadId = Environment.CurrentManagedThreadId;
    private SynchronizationContext? _before;
    private bool _isOver;

    public static bool IsCurrent => GameLoop.Current.IsOnMainThread;

    internal bool IsHere => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>Makes the calling thread the main one.</summary>
    internal void Take()
    {
        _threadId = Environment.CurrentManagedThreadId;
        _before = Current;
        SetSynchronizationContext(this);
    }

    /// <summary>Gives the thread back as it was. Whoever still waits for this loop goes on elsewhere instead of hanging for ever.</summary>
    internal void GiveBack()
    {
        if (Current == this)
            SetSynchronizationContext(_before);
        lock (_gate)
        {
            _isOver = true;
            while (_waiting.TryDequeue(out var item))
                ThreadPool.QueueUserWorkItem(_ => item.Call(item.State));
        }
    }

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (_gate)
            if (!_isOver)
            {
                _waiting.Enqueue((call, state));
                return;
            }
        ThreadPool.QueueUserWorkItem(_ => call(state));
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (IsHere || Volatile.Read(ref _isOver))
            call(state);
        else
            throw new NotSupportedException("Nobody may wait for the main thread; post instead.");
    }

    /// <summary>A test runner puts a context of its own in between, and waits for ever for what is posted there and never run.</summary>
    internal void Enter()
    {
        if (Current != this)
            SetSynchronizationContext(this);
    }

    /// <summary>Runs what has arrived; what these calls post in turn waits for the next frame, unless it is already due.</summary>
    internal void Pump()
    {
        lock (_gate)
            (_waiting, _running) = (_running, _waiting);
        while (_running.TryDequeue(out var item))
            try
            {
                item.Call(item.State);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
    }
}
