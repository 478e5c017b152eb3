namespace Vorn.Core;

/// <summary>Only the first of its kind survives; one that a later scene brings destroys its own object.</summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    public static T? Instance => GameLoop.Current.Find<T>();

    protected override void OnCreated()
    {
        if (Instance != null)
        {
            Destroy(Entity);
            return;
        }
        GameLoop.Current.Keep((T)this);
        KeepAcrossScenes(Entity);
    }
}
