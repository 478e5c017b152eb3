namespace Vorn.Core;

/// <summary>Only the first of its kind survives; one that a later scene brings destroys its own object.</summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    private static T? _instance;

    public static T? Instance => Alive(_instance) ? _instance : null;

    protected override void OnCreated()
    {
        if (Instance != null)
        {
            Destroy(Entity);
            return;
        }
        _instance = (T)this;
        KeepAcrossScenes(Entity);
    }
}
