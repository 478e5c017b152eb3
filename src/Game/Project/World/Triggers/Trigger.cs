/*
 * Gathers physics callbacks, interactions at a marker and calls from code, and passes them on as
 * signals. Physics events go through Process, which checks event type, delay, filters and the
 * only-once rule; the other two ask only MayFire. What passes leaves through Raise, on the hook
 * for its kind of event. _isTriggered ties the paths together: it holds the last state, is the
 * base for the next flip and marks an only-once trigger as spent.
 */
namespace Vorn.Project.TriggerSystem;

/// <summary>Turns what happens in the world into signals: somebody comes or goes, touches, or code says so.</summary>
public sealed class Trigger : TriggerBase, ITriggerHandler, IContactHandler
{
    /// <summary>The mask of the layer that enemies stand on.</summary>
    public const int EnemyNpcLayer = 1 << GameLayers.EnemyNPC;

    public enum TriggerType { Volume, Plate, Interaction, CodeEvent }
    public enum TriggerModifier { Everytime, OnlyOnce }
    public enum TriggerCollisionCheckMethod { Trigger, Collision, Both }

    [Flags]
    public enum TriggerEventType { None = 0, Enter = 2, Exit = 4, Everything = -1 }

    /// <summary>
    /// Everything is 2 + 4 + 8 + 16 = 30, not -1 as with the event types. ApplyTriggerFilter
    /// compares for equality with it, so a new category must be added to the sum.
    /// </summary>
    [Flags]
    public enum TriggerFilter { None = 0, Player = 2, Rigidbody = 4, CarryableObject = 8, EnemyNPC = 16, Everything = 30 }

    [Authored] private TriggerType _type;

    /// <summary>What an interaction is done at; the nearest one below, unless one is named.</summary>
    [Authored] private WorldArMarker? _worldArMarker;
    [Authored] private TriggerCollisionCheckMethod _collisionCheckMethod;
    [Authored] private TriggerModifier _triggerModifier;
    [Authored] private TriggerEventType _triggerEventType = TriggerEventType.Everything;
    [Authored] private TriggerFilter _triggerFilter = TriggerFilter.Everything;
    [Authored] private LayerMask _triggerLayerFilter = LayerMask.All;
    [Authored] private TagMask _triggerTagFilter = new();
    [Authored] private string _triggerNameFilter = "";
    [Authored] private Hook<TriggerEventSignal> _onTriggerEventInteraction = new();
    [Authored] private Hook<TriggerEventSignal> _onTriggerEventEnter = new();
    [Authored] private Hook<TriggerEventSignal> _onTriggerEventExit = new();
    [Authored] private Hook<TriggerEventSignal> _onTriggerCodeEvent = new();
    [Authored] private bool _overrideEventSignalValue;
    [Authored] private bool _eventValueSignalOverride;
    [Authored] private MemorizedTriggerActivationFunction _memorizedTriggerActivationFunction = new();

    /// <summary>Shortest time between two events, also of such that are turned away afterwards.</summary>
    [Authored] private float _delayInSeconds;

    /// <summary>Logs whatever reaches this trigger; what has no epilog was turned away.</summary>
    [Authored] private bool _debug;

    /// <summary>
    /// Holds the time from which the next event may pass, not that of the last one. Negative
    /// infinity lets the first through.
    /// </summary>
    private double _lastTriggerTime = double.NegativeInfinity;
    private bool _isTriggered;

    /// <summary>
    /// To be set before OnCreated, which wires the marker for an interaction only, and before
    /// anybody subscribes, since Lists picks the hooks by it.
    /// </summary>
    public TriggerType Type { get => _type; set => _type = value; }
    public TriggerModifier Modifier { get => _triggerModifier; set => _triggerModifier = value; }
    public TriggerEventType EventType { get => _triggerEventType; set => _triggerEventType = value; }

    /// <summary>The mask is exactly this one layer.</summary>
    public static bool IsCorrectLayer(Entity entity, int layerMask) => layerMask == 1 << entity.Layer;

    public override void EmitTrigger()
    {
        Trace("OnCodeEventTrigger", "prolog");
        if (!MayFire())
            return;
        // An only-once trigger can only go on here. Any other flips: the first call sends true,
        // the second false.
        _isTriggered = _triggerModifier == TriggerModifier.OnlyOnce || !_isTriggered;
        Raise(_onTriggerCodeEvent, TriggerEventSignal.ByCode(_isTriggered));
        Trace("OnCodeEventTrigger", "epilog");
    }

    public override void EmitTriggerWithSignal(TriggerEventSignal signal)
    {
        if (!MayFire())
            return;
        // Takes the caller's value instead of flipping, and stores the override where there is
        // one, so that the state agrees with what Raise sends.
        _isTriggered = _overrideEventSignalValue ? _eventValueSignalOverride : signal.Value;
        Raise(_onTriggerCodeEvent, signal);
    }

    public override void SubscribeToTrigger(Action<TriggerEventSignal> listener)
    {
        foreach (var list in Lists())
            list.Add(listener);
    }

    /// <summary>
    /// Asks Lists anew, so type and event type must be the same as at subscribing, or the listener
    /// stays on a hook that is no longer listed.
    /// </summary>
    public override void UnsubscribeFromTrigger(Action<TriggerEventSignal> listener)
    {
        foreach (var list in Lists())
            list.Remove(listener);
    }

    protected override void OnCreated()
    {
        if (_type != TriggerType.Interaction || (_worldArMarker ??= GetInChildren<WorldArMarker>(includeInactive: true)) is not { } marker)
            return;
        (marker.Interactable, marker.InteractHandler) = (true, static () => true);
        marker.OnInteractionSucceededWithPawn.Add(OnInteractionTrigger);
    }

    /// <summary>A plate that somebody vanished from would stay pressed for good.</summary>
    protected override void OnStep()
    {
        // ForgetVanished comes last because it changes the memory: it runs only while the plate is
        // on, and a step in which nobody vanished sends nothing.
        if (!_memorizedTriggerActivationFunction.Enabled || !_isTriggered || !_memorizedTriggerActivationFunction.ForgetVanished())
            return;
        var signal = new TriggerEventSignal(null, false, TriggerFilter.Rigidbody, null, TriggerEventSignal.TriggerType.TriggerExit);
        // The signal names nobody, so nothing more is removed and only the count decides. By
        // default the plate stays on while others remain, and an exit signal with true goes out.
        signal.Value = _isTriggered = _memorizedTriggerActivationFunction.ForwardSignal(signal);
        Raise(_onTriggerEventExit, signal);
    }

    void ITriggerHandler.OnTriggerEnter(Collider other)
    {
        if (_collisionCheckMethod != TriggerCollisionCheckMethod.Collision)
            Process(other, null, TriggerEventType.Enter, TriggerEventSignal.TriggerType.TriggerEnter);
    }

    void ITriggerHandler.OnTriggerExit(Collider other)
    {
        if (_collisionCheckMethod != TriggerCollisionCheckMethod.Collision)
            Process(other, null, TriggerEventType.Exit, TriggerEventSignal.TriggerType.TriggerExit);
    }

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (_collisionCheckMethod != TriggerCollisionCheckMethod.Trigger)
            Process(contact.Other, contact, TriggerEventType.Enter, TriggerEventSignal.TriggerType.None);
    }

    void IContactHandler.OnContactExit(Contact contact)
    {
        if (_collisionCheckMethod != TriggerCollisionCheckMethod.Trigger)
            Process(contact.Other, contact, TriggerEventType.Exit, TriggerEventSignal.TriggerType.None);
    }

    protected override void OnRemoved()
    {
        _onTriggerEventInteraction.RemoveAll();
        _onTriggerEventEnter.RemoveAll();
        _onTriggerEventExit.RemoveAll();
        _onTriggerCodeEvent.RemoveAll();
    }

    private void OnInteractionTrigger(PawnController? pawn)
    {
        Trace("OnInteractionTrigger", "prolog");
        if (!MayFire())
            return;
        _isTriggered = _triggerModifier == TriggerModifier.OnlyOnce || !_isTriggered;
        Raise(_onTriggerEventInteraction, new(pawn?.CapsuleCollider, _isTriggered, TriggerFilter.Everything, null, TriggerEventSignal.TriggerType.None));
        Trace("OnInteractionTrigger", "epilog");
    }

    private void Process(Collider other, Contact? contact, TriggerEventType change, TriggerEventSignal.TriggerType type)
    {
        var what = _debug ? $"Process{(contact == null ? "Trigger" : "Collision")}{change}" : "";
        Trace(what, "prolog", other);
        var counts = (_triggerEventType & change) != 0;
        // The end of a contact starts the delay also where only beginnings count.
        var startsDelay = counts || (contact != null && change == TriggerEventType.Exit);
        // The order matters, as IsWaiting starts the delay when it lets an event pass. With a
        // delay of 2 and only Enter counted, a contact that ends at 10 is not sent, yet a new one
        // at 11 is turned away and one at 12 passes.
        if (!startsDelay || IsWaiting() || !counts || other.Entity.Layer == GameLayers.TapInput
            || !ApplyTriggerFilter(other, out var result) || IsSpent())
            return;
        // The other types leave the state alone here, so their physics signals carry the value
        // that was there before.
        if (_type is TriggerType.Volume or TriggerType.Plate)
            _isTriggered = change == TriggerEventType.Enter;
        var signal = new TriggerEventSignal(other, _isTriggered, result, contact, type);
        // The memory may overrule the plain enter or exit. By default, when two bodies stand on a
        // plate and one leaves, the value remains true; it turns false with the second. Only
        // bodies that passed the filters are counted.
        if (_memorizedTriggerActivationFunction.Enabled)
            signal.Value = _isTriggered = _memorizedTriggerActivationFunction.ForwardSignal(signal);
        Raise(change == TriggerEventType.Enter ? _onTriggerEventEnter : _onTriggerEventExit, signal);
        Trace(what, "epilog", other);
    }

    private bool ApplyTriggerFilter(Collider other, out TriggerFilter result)
    {
        result = TriggerFilter.None;
        // A name filter shorter than two characters is not applied.
        if (_triggerNameFilter.Length > 1 && other.Entity.Name != _triggerNameFilter)
            return false;
        // With all categories chosen, a collider that fits none of them, such as an untagged one
        // without a body, passes too. With fewer, at least one must fit.
        if (_triggerFilter == TriggerFilter.Everything)
            result = TriggerFilter.Everything;
        Add(TriggerFilter.Player, other.Entity.Tag == "Player", ref result);
        Add(TriggerFilter.Rigidbody, other.Body != null, ref result);
        Add(TriggerFilter.CarryableObject, other.Entity.Tag == "Carryable", ref result);
        // The layer and the NpcBehaviourRunner are looked for on the body's entity, not on the
        // collider's, which may be another.
        Add(TriggerFilter.EnemyNPC, other.Body != null && IsCorrectLayer(other.Body.Entity, EnemyNpcLayer) && other.Body.Get<NpcBehaviourRunner>() != null, ref result);
        // Layer and tag must fit as well, whatever the categories say.
        return result != TriggerFilter.None && _triggerLayerFilter.Contains(other.Entity.Layer) && _triggerTagFilter.Contains(other.Entity.Tag);
    }

    private void Add(TriggerFilter category, bool matches, ref TriggerFilter result)
    {
        if (matches && (_triggerFilter & category) != 0)
            result |= category;
    }

    private bool MayFire() => !IsWaiting() && !IsSpent();

    /// <summary>
    /// Spent means that the state is on, so only an event that leaves it true uses up the trigger.
    /// </summary>
    private bool IsSpent() => _triggerModifier == TriggerModifier.OnlyOnce && _isTriggered;

    /// <summary>
    /// Not a mere question: a false answer starts the next delay, so ask once per event. With a
    /// delay of 2, an event at 10 blocks until 12; one at 11 is refused and does not prolong the
    /// wait.
    /// </summary>
    private bool IsWaiting()
    {
        if (_delayInSeconds <= 0)
            return false;
        if (Time.Now < _lastTriggerTime)
            return true;
        _lastTriggerTime = Time.Now + _delayInSeconds;
        return false;
    }

    private void Raise(Hook<TriggerEventSignal> list, TriggerEventSignal signal)
    {
        // Changes what listeners get, after the callers have set _isTriggered.
        if (_overrideEventSignalValue)
            signal.Value = _eventValueSignalOverride;
        list.Raise(signal);
    }

    private void Trace(string what, string step, Collider? other = null)
    {
        if (_debug)
            Log.Info($"{what} <{step}>: self({Entity.Name}:{Entity.InstanceId}){(other == null ? "" : $" - other({other.Entity.Name}:{other.Entity.InstanceId})")}", this);
    }

    /// <summary>
    /// Subscribers hear only the hooks given here, so EmitTrigger reaches them just on a CodeEvent
    /// trigger. A volume or plate gives two hooks, one or none, by its event type.
    /// </summary>
    private IEnumerable<Hook<TriggerEventSignal>> Lists()
    {
        if (_type == TriggerType.CodeEvent)
            yield return _onTriggerCodeEvent;
        else if (_type == TriggerType.Interaction)
            yield return _onTriggerEventInteraction;
        else
        {
            if ((_triggerEventType & TriggerEventType.Enter) != 0)
                yield return _onTriggerEventEnter;
            if ((_triggerEventType & TriggerEventType.Exit) != 0)
                yield return _onTriggerEventExit;
        }
    }
}
