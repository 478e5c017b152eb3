namespace Vorn.Core;

/// <summary>Marks what can go when a machine is too slow.</summary>
public sealed class LowPerformanceObjectDisabler : Component, IFrameUpdatable
{
    protected override void OnEnabled() => LowPerformanceObjectDisablerUpdateSystem.Register(this);
    protected override void OnDisabled() => LowPerformanceObjectDisablerUpdateSystem.Unregister(this);

    public void OnUpdate() { }
}

public sealed class LowPerformanceObjectDisablerUpdateSystem : UpdateSystemBase<LowPerformanceObjectDisablerUpdateSystem, LowPerformanceObjectDisabler>
{
    public static void DisableLowPerformanceObjects()
    {
        // Switching an object off takes it out of the list.
        foreach (var disabler in Instance._elements.ToArray())
            disabler.Entity.SetActive(false);
    }

    // Nothing to do in a frame; the list alone is wanted.
    protected override void OnFrame() { }
}
