namespace Vorn.Engine;

/// <summary>Whatever the engine can destroy: entities, components, assets. Its plain fields stay readable afterwards.</summary>
public abstract class EngineObject
{
    private static int _lastId;

    /// <summary>Unique for the life of the process, in the order of creation.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    /// <summary>True from the end of the frame in which the object was destroyed. Ask with <see cref="Life.Alive"/>.</summary>
    internal bool IsGone { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}
