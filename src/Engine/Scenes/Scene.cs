namespace Vorn.Engine;

/// <summary>A set of entity trees that come and go together.</summary>
public sealed class Scene
{
    internal List<Entity> RootList { get; } = [];

    internal Scene(string name, bool isAwake)
    {
        Name = name;
        IsAwake = isAwake;
    }

    public string Name { get; }
    public IReadOnlyList<Entity> Roots => RootList;

    /// <summary>False while the scene is being built: nothing in it runs yet.</summary>
    public bool IsAwake { get; private set; }

    public bool IsLoaded { get; internal set; }

    /// <summary>Takes over a root entity from wherever it stood.</summary>
    public void Adopt(Entity root)
    {
        root.Transform.Detach();
        RootList.Add(root);
        root.MoveToScene(this);
        root.RefreshActive();
    }

    /// <summary>All created hooks of the scene, then all enabled hooks.</summary>
    internal void Wake()
    {
        IsAwake = true;
        var awake = new List<Entity>();
        foreach (var root in RootList.ToArray())
            root.Spread(true, awake);
        Entity.Wake(awake);
    }

    internal void Remove()
    {
        foreach (var root in RootList.ToArray())
            root.Remove();
        IsLoaded = false;
    }
}
