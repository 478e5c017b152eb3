namespace Vorn.Engine;

/// <summary>All running routines, stepped in the order they began.</summary>
internal sealed class RoutineList
{
    private readonly List<Routine> _running = [];

    public void Add(Routine routine) => _running.Add(routine);

    public void Frame()
    {
        // One that begins during the walk had its first step already.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            _running[i].Frame();
        _running.RemoveAll(static routine => routine.IsDone);
    }

    /// <summary>Goes on with those that wait for this moment of the frame.</summary>
    public void Reach(Wait moment)
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            if (_running[i].WaitsFor(moment))
                _running[i].Advance();
    }

    public void Clear()
    {
        foreach (var routine in _running.ToArray())
            routine.Stop();
        _running.Clear();
    }
}
