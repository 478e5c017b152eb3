namespace Vorn.Engine;

/// <summary>A thing in a scene: a name, a tag, a layer, a place in the tree and the components that make it what it is.</summary>
public sealed class Entity : EngineObject
{
    private readonly List<Component> _components = [];
    private bool _active = true;

    /// <summary>Stands in the active scene at once. Templates are made with <see cref="CreateAsleep"/>.</summary>
    public Entity(string name, Transform? parent = null) : this(name, parent, parent?.Entity.Scene ?? Scenes.Active) { }

    internal Entity(string name, Transform? parent, Scene? scene)
    {
        Name = name;
        Transform = new Transform();
        Transform.Attach(this);
        _components.Add(Transform);
        Scene = scene;
        if (parent != null)
            Transform.SetParent(parent, keepWorldPlacement: false);
        else
            scene?.RootList.Add(this);
        RefreshActive();
    }

    /// <summary>An entity outside every scene: it never wakes and serves as a template.</summary>
    public static Entity CreateAsleep(string name, Transform? parent = null) => new(name, parent, null);

    public Transform Transform { get; }
    public string Tag { get; set; } = "";
    public int Layer { get; set; }

    /// <summary>Never moves: its meshes may be merged and its colliders are level geometry.</summary>
    public bool IsStatic { get; set; }

    /// <summary>None for templates.</summary>
    public Scene? Scene { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The same for callers that must not pay for an interface.</summary>
    internal List<Component> ComponentList => _components;

    /// <summary>The entity's own switch.</summary>
    public bool Active => _active;

    /// <summary>On, and everything above it too.</summary>
    public bool ActiveInScene { get; private set; }

    /// <summary>Wakes or puts to sleep the whole subtree within the call; going to sleep ends the routines hosted there.</summary>
    public void SetActive(bool active)
    {
        if (_active == active)
            return;
        _active = active;
        RefreshActive();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    private Component Add(Component component)
    {
        AddAsleep(component);
        if (ActiveInScene)
        {
            component.WakeCreated();
            component.RefreshRunning();
        }
        return component;
    }

    internal void AddAsleep(Component component)
    {
        foreach (var needs in HookTable.Of(component.GetType()).Companions)
            if (!_components.Exists(needs.IsInstanceOfType))
                Add(needs);
        component.Attach(this);
        _components.Add(component);
    }

    internal void Drop(Component component) => _components.Remove(component);

    /// <summary>The first component of a class or with an interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && Life.Alive(component))
                return found;
        return null;
    }

    public IEnumerable<T> GetAll<T>() where T : class => _components.OfType<T>().Where(found => Life.Alive(found));

    /// <summary>On this entity or the nearest one above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = Transform; at != null; at = at.Parent)
            if (at.Entity.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>On this entity or the first one below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        foreach (var found in GetAllInChildren<T>(includeInactive))
            return found;
        return null;
    }

    /// <summary>All on this entity and below it, depth first; the result is a snapshot.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    private void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !(Scene == null ? _active : ActiveInScene))
            return;
        foreach (var component in _components)
            if (component is T wanted && Life.Alive(component))
                found.Add(wanted);
        foreach (var child in Transform.Children)
            child.Entity.Collect(found, includeInactive);
    }

    public IEnumerable<Entity> SelfAndDescendants(bool includeInactive = true)
    {
        if (!includeInactive && !ActiveInScene)
            yield break;
        yield return this;
        foreach (var child in Transform.Children.ToArray())
            foreach (var below in child.Entity.SelfAndDescendants(includeInactive))
                yield return below;
    }

    internal void MoveToScene(Scene? scene)
    {
        Scene = scene;
        foreach (var child in Transform.Children)
            child.Entity.MoveToScene(scene);
    }

    /// <summary>Works out who is active now, then runs all created hooks of the newly awake, then all enabled hooks.</summary>
    internal void RefreshActive()
    {
        var active = _active && Scene is { IsAwake: true } && (Transform.Parent == null || Transform.Parent.Entity.ActiveInScene);
        if (active == ActiveInScene)
            return;
        var changed = new List<Entity>();
        Spread(active, changed);
        if (active)
            Wake(changed);
        else
            foreach (var entity in changed)
                foreach (var component in entity._components.ToArray())
                {
                    component.RefreshRunning();
                    component.StopAllRoutines();
                }
    }

    internal static void Wake(List<Entity> entities)
    {
        foreach (var entity in entities)
            for (var i = 0; i < entity._components.Count && entity.ActiveInScene; i++)
                entity._components[i].WakeCreated();
        foreach (var entity in entities)
            foreach (var component in entity._components.ToArray())
                component.RefreshRunning();
    }

    internal void Spread(bool active, List<Entity> changed)
    {
        active &= _active;
        if (active == ActiveInScene)
            return;
        ActiveInScene = active;
        changed.Add(this);
        foreach (var child in Transform.Children)
            child.Entity.Spread(active, changed);
    }

    /// <summary>The end of the frame has come for this entity: disabled and destroyed hooks of the whole subtree.</summary>
    internal void Remove()
    {
        if (IsGone)
            return;
        var subtree = SelfAndDescendants().ToList();
        var changed = new List<Entity>();
        Spread(false, changed);
        foreach (var entity in changed)
            foreach (var component in entity._components.ToArray())
                component.RefreshRunning();
        foreach (var entity in subtree)
            foreach (var component in entity._components.ToArray())
                component.Remove();
        Transform.Detach();
        foreach (var entity in subtree)
            entity.IsGone = true;
    }
}
