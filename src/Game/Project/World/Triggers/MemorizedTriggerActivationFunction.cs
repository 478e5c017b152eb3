namespace Vorn.Project.TriggerSystem;

/// <summary>Remembers who is inside, so that a plate stays pressed until the last one has left.</summary>
[AuthoredRecord]
public sealed class MemorizedTriggerActivationFunction
{
    public enum ActivateWhen { Any, Empty }

    public bool Enabled;
    [Authored] private ActivateWhen _activateWhen = ActivateWhen.Any;
    [Authored] private ActivateWhen _deactivateWhen = ActivateWhen.Empty;

    private readonly HashSet<Body> _rigidbodies = [];

    /// <summary>Who was destroyed or switched off inside never left. Answers whether there was any.</summary>
    public bool ForgetVanished() => _rigidbodies.RemoveWhere(static body => !Alive(body) || !body.IsRunning) > 0;

    /// <summary>The value to send on.</summary>
    public bool ForwardSignal(TriggerEventSignal signal)
    {
        ForgetVanished();
        if (signal.Other?.Body is { } body)
            _ = signal.Value ? _rigidbodies.Add(body) : _rigidbodies.Remove(body);
        var isEmpty = _rigidbodies.Count == 0;
        return signal.Value ? _activateWhen == ActivateWhen.Any || isEmpty : _deactivateWhen != ActivateWhen.Any && !isEmpty;
    }
}
