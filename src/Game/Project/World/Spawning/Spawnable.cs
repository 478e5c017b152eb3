namespace Vorn.Project;

/// <summary>Something that appears in an area and is put away instead of destroyed.</summary>
public sealed class Spawnable : Component
{
    public event Action<Spawnable>? OnSpawned;
    public event Action<Spawnable>? OnDespawned;

    public void Spawn()
    {
        Entity.SetActive(true);
        OnSpawned?.Invoke(this);
    }

    public void Despawn()
    {
        Entity.SetActive(false);
        OnDespawned?.Invoke(this);
    }
}
