/*
 * Carries a true or false signal from a source to the receivers that subscribed to it. A receiver
 * subscribes to its one input as it is created, so code that makes one must call Listen before
 * that. A signal then passes through OnReceivedEvent, which may replace its value, and ends in the
 * subclass's OnTriggerEvent.
 */
namespace Vorn.Project.TriggerSystem;

/// <summary>A source of signals.</summary>
public abstract class TriggerBase : Component
{
    public virtual void EmitTrigger() { }
    public virtual void EmitTriggerWithSignal(TriggerEventSignal signal) { }
    public virtual void SubscribeToTrigger(Action<TriggerEventSignal> listener) { }
    public virtual void UnsubscribeFromTrigger(Action<TriggerEventSignal> listener) { }
}

/// <summary>Does something in the world whenever its source sends a signal.</summary>
public abstract class TriggerReceiverBase : Component
{
    public enum SignalValueHandlingType { Passthrough, AlwaysTrue, AlwaysFalse, Toggle }

    [Authored] protected TriggerBase? _input;
    [Authored] protected SignalValueHandlingType signalValueHandlingType;

    protected bool _hasReceivedAnySignal;
    protected bool _lastReceivedSignalValue;

    /// <summary>For receivers that are made by code.</summary>
    internal void Listen(TriggerBase input) => _input = input;

    /// <summary>
    /// Without an input nothing is subscribed, and one that is set later isn't heard. An override
    /// must call the base.
    /// </summary>
    protected override void OnCreated() => _input?.SubscribeToTrigger(OnReceivedEvent);

    protected abstract void OnTriggerEvent(TriggerEventSignal signal);

    private void OnReceivedEvent(TriggerEventSignal signal)
    {
        signal.Value = signalValueHandlingType switch
        {
            SignalValueHandlingType.AlwaysTrue => true,
            SignalValueHandlingType.AlwaysFalse => false,
            SignalValueHandlingType.Toggle when _hasReceivedAnySignal => _lastReceivedSignalValue = !_lastReceivedSignalValue,
            _ => signal.Value,
        };
        OnTriggerEvent(signal);
        _hasReceivedAnySignal = true;
    }
}
