namespace Vorn.Core;

/// <summary>What somebody listens to. It ends as a whole, so that no listener outlives its owner.</summary>
public sealed class Listening : IDisposable
{
    private readonly List<Action> _ends = [];

    public void To<T>(Action<T> listener) where T : IGameEvent
    {
        GameEventChannel<T>.Instance.AddListener(listener);
        _ends.Add(() => GameEventChannel<T>.Instance.RemoveListener(listener));
    }

    /// <summary>For events of another kind: what takes the listener off again.</summary>
    public void Until(Action end) => _ends.Add(end);

    public void Dispose()
    {
        foreach (var end in _ends)
            end();
        _ends.Clear();
    }
}
