using System.Numerics;

namespace Vorn.Engine;

/// <summary>Nobody plans a way through the collider of this entity while it is on.</summary>
public sealed class NavigationObstacle : Component
{
    public const int ForAll = -1;

    /// <summary>0 to 31: only those whose seeker leaves out this tag go round it.</summary>
    [Authored] public int Tag { get; set; } = ForAll;

    internal Bounds Box { get; private set; }

    protected internal override void OnStarted() => Block();

    protected internal override void OnEnabled()
    {
        if (IsStarted)
            Block();
    }

    protected internal override void OnDisabled()
    {
        if (Navigation.Loaded.Obstacles.Remove(this))
            Changed();
    }

    // Colliders of the same entity may wake after this one, so it waits for the start.
    private void Block()
    {
        Box = Get<Collider>()?.Bounds ?? Bounds.Around(Transform.Position, Vector3.One);
        Navigation.Loaded.Obstacles.Add(this);
        Changed();
    }

    private static void Changed()
    {
        foreach (var grid in Navigation.Loaded.Grids)
            grid.Forget();
    }
}
