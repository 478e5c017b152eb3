/*
 * Small components that resize or destroy entities. The scaler multiplies its local scale by a
 * random factor when it is created or enabled, whichever its timing names, or leaves the size to
 * callers in manual mode. The destroyers remove their own entity on creation or an assigned one on
 * demand.
 */
namespace Vorn.Core;

/// <summary>Varies the size of an object at random. The bounds are factors: 0.8 makes it a fifth smaller.</summary>
public sealed class TransformScaler : Component
{
    public enum ScaleTiming { Created, Enabled, Manual }

    [Authored] private ScaleTiming _scaleTiming = ScaleTiming.Created;
    [Authored] private float _minScalePercentage = 0.8f;
    [Authored] private float _maxScalePercentage = 1.05f;

    public float MinScale => _minScalePercentage;
    public float MaxScale => _maxScalePercentage;

    public void MultiplyScale(float mult)
    {
        // ScaleWhen is never called with Manual, so a manual object changes size here only through
        // its callers; with another timing the call logs a warning and leaves the scale alone.
        if (_scaleTiming == ScaleTiming.Manual)
            Transform.LocalScale *= mult;
        else
            Log.Warning("Attempted to manually set scale on non-manual transformscaler", this);
    }

    protected override void OnCreated()
    {
        if (_minScalePercentage > _maxScalePercentage)
        {
            Log.Warning("Minscale greater than maxScale!. Disabling.", this);
            Enabled = false;
        }
        ScaleWhen(ScaleTiming.Created);
    }

    protected override void OnEnabled() => ScaleWhen(ScaleTiming.Enabled);

    private void ScaleWhen(ScaleTiming timing)
    {
        // The factor applies to the current scale, not to a remembered first one: with the Enabled
        // timing, drawing 0.8 on two enablings leaves 0.64 of the starting size.
        if (_scaleTiming == timing)
            Transform.LocalScale *= RandomUtilities.Range(_minScalePercentage, _maxScalePercentage);
    }
}

public sealed class DestroyWhenCreated : Component
{
    protected override void OnCreated() => Destroy(Entity);
}

public sealed class ObjectDestroyer : Component
{
    [Authored] public Entity? Target;

    public void DestroyTarget() => Destroy(Target);
}

/// <summary>Keeps one interface event system across scenes.</summary>
public sealed class EventSystemSingleton : SingletonComponent<EventSystemSingleton>;
