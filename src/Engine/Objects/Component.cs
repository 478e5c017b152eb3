using System.Collections;

namespace Vorn.Engine;

/// <summary>
/// A part of an entity. Override the hooks you need; only overridden ones cost anything.
/// Authored fields are filled before any hook, also on entities that are never active.
/// </summary>
public abstract class Component : EngineObject
{
    private Entity? _entity;
    private List<Routine>? _routines;
    private bool _enabled = true;
    private bool _created;

    public Entity Entity => _entity ?? throw new InvalidOperationException($"{GetType().Name} stands on no entity.");
    public Transform Transform => Entity.Transform;
    public override string Name { get => _entity?.Name ?? ""; set => Entity.Name = value; }

    /// <summary>The component's own switch. Off, it gets no frame, late or step calls, but its routines go on.</summary>
    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (_created)
                RefreshRunning();
        }
    }

    /// <summary>Enabled on an active entity.</summary>
    public bool IsRunning { get; private set; }

    internal bool IsStarted { get; set; }

    /// <summary>Once, when the component first stands on an active entity; also when it is switched off itself.</summary>
    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    /// <summary>Once, before the first step or frame.</summary>
    protected internal virtual void OnStarted() { }
    /// <summary>Before each simulation step of the physics.</summary>
    protected internal virtual void OnStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnRemoved() { }

    /// <summary>Notices reach every created component, disabled ones included.</summary>
    protected internal virtual void OnFocus(bool focused) { }
    protected internal virtual void OnPause(bool paused) { }
    protected internal virtual void OnQuit() { }

    public T? Get<T>() where T : class => Entity.Get<T>();
    public T? GetInParents<T>() where T : class => Entity.GetInParents<T>();
    public T? GetInChildren<T>(bool includeInactive = false) where T : class => Entity.GetInChildren<T>(includeInactive);
    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class => Entity.GetAllInChildren<T>(includeInactive);

    /// <summary>Runs the first part of the routine at once, the rest frame by frame, until it ends or this entity sleeps.</summary>
    public Routine Start(IEnumerator steps)
    {
        if (!Entity.ActiveInScene)
        {
            Log.Error($"Routine not started: {Entity.Name} is not active.", this);
            return Routine.Ended;
        }
        var routine = new Routine(this, steps);
        (_routines ??= []).Add(routine);
        routine.Begin();
        return routine;
    }

    public void Stop(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (_routines == null)
            return;
        foreach (var routine in _routines.ToArray())
            routine.Stop();
    }

    internal void Forget(Routine routine) => _routines?.Remove(routine);

    internal void Attach(Entity entity) => _entity = entity;

    internal void WakeCreated()
    {
        if (_created || IsGone)
            return;
        _created = true;
        GameLoop.Current.Hooks.Created(this);
        Guard.Call(this, static component => component.OnCreated());
    }

    internal void RefreshRunning()
    {
        var running = _enabled && _created && !IsGone && Entity.ActiveInScene;
        if (running == IsRunning)
            return;
        IsRunning = running;
        if (running)
        {
            GameLoop.Current.Hooks.Enabled(this);
            Guard.Call(this, static component => component.OnEnabled());
        }
        else
        {
            GameLoop.Current.Hooks.Disabled(this);
            Guard.Call(this, static component => component.OnDisabled());
        }
    }

    internal void Remove()
    {
        if (IsGone)
            return;
        _enabled = false;
        RefreshRunning();
        StopAllRoutines();
        if (_created)
        {
            GameLoop.Current.Hooks.Removed(this);
            Guard.Call(this, static component => component.OnRemoved());
        }
        IsGone = true;
        Entity.Drop(this);
    }
}
