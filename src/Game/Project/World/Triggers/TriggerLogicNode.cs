/*
 * Sits between sources and receivers: it listens to its inputs, works out a value of its own and
 * tells whoever subscribed here. TriggerLogicNode remembers the last value of each input and
 * combines them, unless it only passes signals through. TriggerFlipFlop keeps a single bit and
 * ignores the values that come in. As both are triggers themselves, they can feed further nodes.
 */
namespace Vorn.Project.TriggerSystem;

/// <summary>Combines the last values of its inputs: both plates pressed, any of three levers, the other way round.</summary>
public sealed class TriggerLogicNode : TriggerBase
{
    public enum TriggerLogicNodeType { Passthrough, And, Or, Not, Nand, Xor }

    [Authored] private TriggerLogicNodeType _nodeType;
    [Authored] private List<TriggerBase> _inputs = [];

    private event Action<TriggerEventSignal>? _listener;
    private bool[] _bitArray = [];
    private bool _result;

    internal void SetUp(TriggerLogicNodeType type, List<TriggerBase> inputs) => (_nodeType, _inputs) = (type, inputs);

    public override void SubscribeToTrigger(Action<TriggerEventSignal> listener) => _listener += listener;
    public override void UnsubscribeFromTrigger(Action<TriggerEventSignal> listener) => _listener -= listener;

    protected override void OnCreated()
    {
        // One slot per input, false until that input first speaks: an And of two plates stays
        // false until both have sent true.
        _bitArray = new bool[_inputs.Count];
        // Not takes one operand, so with none or several it subscribes to nothing and stays
        // silent.
        if (_nodeType == TriggerLogicNodeType.Not && _inputs.Count != 1)
            return;
        for (var i = 0; i < _inputs.Count; i++)
        {
            // Each closure needs its own copy, because the loop shares one i, which stands at
            // _inputs.Count by the time a signal comes.
            var index = i;
            if (Alive(_inputs[i]))
                _inputs[i].SubscribeToTrigger(_nodeType == TriggerLogicNodeType.Passthrough ? signal => _listener?.Invoke(signal) : signal => RegisterOp(signal, index));
        }
    }

    private void RegisterOp(TriggerEventSignal signal, int index)
    {
        _bitArray[index] = signal.Value;
        if (_nodeType == TriggerLogicNodeType.Not)
            _result = !signal.Value;
        else if (_bitArray.Length > 1)
        {
            _result = _bitArray[0];
            // Folds from left to right. Xor over three trues gives false, then true, so it answers
            // whether the number of trues is odd.
            for (var i = 1; i < _bitArray.Length; i++)
                _result = ProccessLogic(_result, _bitArray[i]);
        }
        _listener?.Invoke(new(signal.Other, _result, signal.FilterResult, signal.Collision, TriggerEventSignal.TriggerType.None));
    }

    private bool ProccessLogic(bool left, bool right) => _nodeType switch
    {
        TriggerLogicNodeType.And => left && right,
        TriggerLogicNodeType.Or => left || right,
        TriggerLogicNodeType.Nand => !(left && right),
        _ => left != right,
    };
}

/// <summary>Flips with every signal of any input.</summary>
public abstract class TriggerFlipFlop : TriggerBase
{
    [Authored] private List<TriggerBase> _inputs = [];
    [Authored] private bool _toggled;
    [Authored] private bool _emitOnStart = true;

    private event Action<TriggerEventSignal>? _listener;

    public override void SubscribeToTrigger(Action<TriggerEventSignal> listener) => _listener += listener;
    public override void UnsubscribeFromTrigger(Action<TriggerEventSignal> listener) => _listener -= listener;

    protected override void OnEnabled()
    {
        foreach (var input in _inputs.Where(input => Alive(input)))
            input.SubscribeToTrigger(OnInputTrigger);
    }

    protected override void OnDisabled()
    {
        // Undoes what OnEnabled did, so that waking again doesn't subscribe twice and flip twice
        // per signal.
        foreach (var input in _inputs.Where(input => Alive(input)))
            input.UnsubscribeFromTrigger(OnInputTrigger);
    }

    protected override void OnStarted()
    {
        // Tells the authored state without flipping it.
        if (_emitOnStart)
            _listener?.Invoke(TriggerEventSignal.ByCode(_toggled));
    }

    private void OnInputTrigger(TriggerEventSignal signal)
    {
        _toggled = !_toggled;
        _listener?.Invoke(new(signal.Other, _toggled, signal.FilterResult, signal.Collision, TriggerEventSignal.TriggerType.None));
    }
}

public sealed class TriggerFunnel : TriggerFlipFlop;

public sealed class TriggerToggleMemory : TriggerFlipFlop;
