namespace Vorn.Project;

/// <summary>Whom a street cleaner takes no notice of for a while.</summary>
public sealed class IgnoreTargets
{
    private readonly Dictionary<int, DeltaTimeTimeout> _ignoreTargets = [];

    public void AddToIgnoreTargets(IStreetCleanerTarget target, float seconds) => _ignoreTargets[target.InstanceId] = new(seconds);

    public bool IsIgnored(IStreetCleanerTarget target) => _ignoreTargets.ContainsKey(target.InstanceId);

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        foreach (var (id, timeout) in _ignoreTargets)
            if (timeout.Evaluate(Time.Delta))
                _ignoreTargets.Remove(id);
    }

    public void Clear() => _ignoreTargets.Clear();
}
