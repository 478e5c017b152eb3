namespace Vorn.Engine;

/// <summary>Who is to be called when. Components report here as they wake and sleep.</summary>
internal sealed class Hooks
{
    private readonly Queue<Component> _toStart = new();

    public HookList Step { get; } = new(table => table.HasStep);
    public HookList Frame { get; } = new(table => table.HasFrame);
    public HookList LateFrame { get; } = new(table => table.HasLateFrame);
    /// <summary>Everything created, disabled or not.</summary>
    public HookList Notices { get; } = new(table => table.HasNotices);

    public void Created(Component component) => Notices.Add(component, HookTable.Of(component.GetType()));

    public void Removed(Component component) => Notices.Remove(component, HookTable.Of(component.GetType()));

    public void Enabled(Component component)
    {
        var table = HookTable.Of(component.GetType());
        if (table.HasStarted && !component.IsStarted)
            _toStart.Enqueue(component);
        Step.Add(component, table);
        Frame.Add(component, table);
        LateFrame.Add(component, table);
    }

    public void Disabled(Component component)
    {
        var table = HookTable.Of(component.GetType());
        Step.Remove(component, table);
        Frame.Remove(component, table);
        LateFrame.Remove(component, table);
    }

    /// <summary>First-frame hooks of what was newly enabled, also of what they enable in turn.</summary>
    public void RunStarted()
    {
        while (_toStart.TryDequeue(out var component))
        {
            if (component.IsStarted || !component.IsRunning)
                continue;
            component.IsStarted = true;
            Guard.Call(component, static started => started.OnStarted());
        }
    }
}
