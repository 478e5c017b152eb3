namespace Vorn.Services;

/// <summary>Lets a test break the services on purpose.</summary>
public sealed class Switches
{
    private readonly Lock _lock = new();
    private readonly Queue<int> _failures = [];
    private int _refusedCommits;
    private bool _losesAnswer, _refusesLogin;
    private TaskCompletionSource? _stall;
    private CancellationTokenSource _connections = new();

    /// <summary>The next call is answered with this status and nothing else, and isn't carried out.</summary>
    public void FailNext(int status = 500, int count = 1)
    {
        lock (_lock)
        {
            for (var i = 0; i < count; i++)
                _failures.Enqueue(status);
        }
    }

    /// <summary>The next call is carried out, but its answer never arrives.</summary>
    public void LoseNextAnswer() => _losesAnswer = true;

    /// <summary>The next commit to the document database is refused, other calls go on.</summary>
    public void RefuseNextCommit()
    {
        lock (_lock)
            _refusedCommits++;
    }

    public int CommitsToRefuse => Volatile.Read(ref _refusedCommits);

    /// <summary>The next call that needs a login is told that there is none; the login stays good.</summary>
    public void RefuseNextLogin() => _refusesLogin = true;

    /// <summary>While this is set, calls arrive and get no answer.</summary>
    public bool Stalled
    {
        get => _stall != null;
        set
        {
            lock (_lock)
            {
                _stall?.TrySetResult();
                _stall = value ? new(TaskCreationOptions.RunContinuationsAsynchronously) : null;
            }
        }
    }

    /// <summary>While this is set, calls whose path ends so are answered with 500, and all others go on.</summary>
    public string? BrokenPath { get; set; }

    /// <summary>While this is set, every connection breaks, as if the cable was out.</summary>
    public bool Offline
    {
        get;
        set
        {
            field = value;
            if (value)
                EndConnections();
        }
    }

    internal CancellationToken ConnectionsEnd => _connections.Token;

    internal void EndConnections() => Interlocked.Exchange(ref _connections, new()).Cancel();

    internal bool TakeRefusedLogin() => Interlocked.Exchange(ref _refusesLogin, false);

    internal bool TakeRefusedCommit()
    {
        lock (_lock)
        {
            if (_refusedCommits == 0)
                return false;
            _refusedCommits--;
            return true;
        }
    }

    internal async Task Apply(HttpContext http, RequestDelegate next)
    {
        if (_stall is { } stall)
            await stall.Task.WaitAsync(http.RequestAborted);
        if (Offline)
            http.Abort();
        else if (TakeFailure() is { } status)
            http.Response.StatusCode = status;
        else if (BrokenPath is { } broken && http.Request.Path.Value!.EndsWith(broken, StringComparison.Ordinal))
            http.Response.StatusCode = 500;
        else if (Interlocked.Exchange(ref _losesAnswer, false))
        {
            http.Response.Body = new MemoryStream();
            await next(http);
            http.Abort();
        }
        else
            await next(http);
    }

    private int? TakeFailure()
    {
        lock (_lock)
            return _failures.TryDequeue(out var status) ? status : null;
    }
}
