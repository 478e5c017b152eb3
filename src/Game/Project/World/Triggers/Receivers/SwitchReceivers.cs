namespace Vorn.Project.TriggerSystem.Receivers;

/// <summary>Switches something with each signal, and may put it into a state of its own before the first one.</summary>
public abstract class SwitchReceiver<TStartup> : TriggerReceiverBase where TStartup : struct, Enum
{
    /// <summary>The first value counts as a signal that was on, the second as one that was off, the last leaves all as it is.</summary>
    [Authored] private TStartup _startupState = Enum.GetValues<TStartup>()[^1];

    protected abstract void Switch(bool on);

    protected override void OnStarted()
    {
        var state = Convert.ToInt32(_startupState);
        if (state > 1)
            return;
        (_hasReceivedAnySignal, _lastReceivedSignalValue) = (true, state == 0);
        Switch(state == 0);
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal) => Switch(signal.Value);
}

public enum StartupState { Enabled, Disabled, Ignore }

public sealed class ColliderActivationReceiver : SwitchReceiver<StartupState>
{
    [Authored] private Collider? _collider;

    protected override void Switch(bool on)
    {
        if (Alive(_collider))
            _collider.Enabled = on;
    }
}

public sealed class ComponentActivationReceiver : SwitchReceiver<StartupState>
{
    [Authored] private Component? _component;

    protected override void Switch(bool on)
    {
        if (Alive(_component))
            _component.Enabled = on;
    }
}

/// <summary>Its own object must be awake at first, or it hears nothing.</summary>
public sealed class ObjectActivationReceiver : SwitchReceiver<StartupState>
{
    protected override void Switch(bool on) => Entity.SetActive(on);
}

public sealed class TargetedObjectActivationReceiver : SwitchReceiver<TargetedObjectActivationReceiver.ActivationState>
{
    public enum ActivationState { Active, Inactive, Ignore }

    [Authored] private Entity? _targetObject;
    [Authored] private bool _negateSignal;

    protected override void Switch(bool on)
    {
        if (Alive(_targetObject))
            _targetObject.SetActive(on);
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal) => Switch(signal.Value ^ _negateSignal);
}

public sealed class RendererActivationReceiver : SwitchReceiver<StartupState>
{
    [Authored] private Renderer? _renderer;

    protected override void Switch(bool on)
    {
        if (Alive(_renderer))
            _renderer.Enabled = on;
    }
}

public sealed class MaterialSwapReceiver : SwitchReceiver<MaterialSwapReceiver.MaterialState>
{
    public enum MaterialState { Positive, Negative, Ignore }

    [Authored] private MeshRenderer? _renderer;
    [Authored] private Material? _positiveMaterial;
    [Authored] private Material? _negativeMaterial;

    protected override void Switch(bool on)
    {
        if (Alive(_renderer) && (on ? _positiveMaterial : _negativeMaterial) is { } material)
            _renderer.SharedMaterial = material;
    }
}
