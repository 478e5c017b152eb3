namespace Vorn.Engine;

/// <summary>
/// Components that share a hook, by run order, then by the order of enabling. It is walked by index:
/// what is taken out during a walk leaves a gap, what comes in is met in the next walk.
/// </summary>
internal sealed class HookList(Func<HookTable, bool> wants)
{
    private readonly List<Component?> _items = [];
    private readonly List<int> _orders = [];
    private readonly List<Component> _arrived = [];
    private bool _hasGaps;

    public void Add(Component component, HookTable table)
    {
        if (wants(table))
            _arrived.Add(component);
    }

    public void Remove(Component component, HookTable table)
    {
        if (!wants(table) || _arrived.Remove(component))
            return;
        var at = _items.IndexOf(component);
        if (at < 0)
            return;
        _items[at] = null;
        _hasGaps = true;
    }

    public void Walk(Action<Component> call)
    {
        Settle();
        for (var i = 0; i < _items.Count; i++)
            if (_items[i] is { } component)
                Guard.Call(component, call);
    }

    private void Settle()
    {
        if (_hasGaps)
        {
            var kept = 0;
            for (var i = 0; i < _items.Count; i++)
                if (_items[i] != null)
                    (_items[kept], _orders[kept++]) = (_items[i], _orders[i]);
            _items.RemoveRange(kept, _items.Count - kept);
            _orders.RemoveRange(kept, _orders.Count - kept);
            _hasGaps = false;
        }
        foreach (var component in _arrived)
        {
            var order = HookTable.Of(component.GetType()).Order;
            var at = _orders.Count;
            while (at > 0 && _orders[at - 1] > order)
                at--;
            _items.Insert(at, component);
            _orders.Insert(at, order);
        }
        _arrived.Clear();
    }
}
