/*
 * Runs a platform through the cycle Solid, Tell, Collapsed, Reset and back to Solid. Trigger
 * signals start the warning and, if contact must last, can call it off; OnStep makes the changes
 * that depend on time. Both go through SetState, which raises the hook of the new state, switches
 * colliders and renderers, and restarts the clock.
 */
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>All times in seconds.</summary>
public sealed class CollapsiblePlatformConfig : Asset
{
    [Authored] public float TimeFromTellToCollapsed = 2;

    /// <summary>Whoever jumps off in time saves it.</summary>
    [Authored] public bool RequiresContinuousContactToTrigger;
    [Authored] public bool DisableRenderersOnTrigger = true;
    [Authored] public bool Resets = true;
    [Authored] public float TimeFromCollapsedToReset = 5;
    /// <summary>
    /// At 0 the platform turns solid on the next step after its reset. It can be touched, and can
    /// start to warn, during the reset already.
    /// </summary>
    [Authored] public float TimeFromResetToSolid;
}

/// <summary>Warns whoever steps on it, falls away, and comes back.</summary>
public sealed class CollapsiblePlatform : TriggerReceiverBase
{
    public enum State { Solid, Tell, Collapsed, Reset }

    [Authored] private CollapsiblePlatformConfig _config = new();
    [Authored] private Hook _solidEvents = new();
    [Authored] private Hook _tellEvents = new();
    [Authored] private Hook _collapsedEvents = new();
    [Authored] private Hook _resetEvents = new();

    private List<Collider> _colliders = [];
    private List<Renderer> _renderers = [];
    private State _state;
    private double _stateStartedTimestamp;
    /// <summary>
    /// Colliders now touching, kept only if contact must last. With two on it, the first to leave
    /// makes it 1 and the warning goes on; the second makes it 0 and saves the platform.
    /// </summary>
    private int _contactCount;

    public State CurrentState => _state;
    internal Hook TellEvents => _tellEvents;
    internal Hook CollapsedEvents => _collapsedEvents;
    internal Hook ResetEvents => _resetEvents;

    internal void SetUp(TriggerBase input, CollapsiblePlatformConfig config)
    {
        Listen(input);
        _config = config;
    }

    public void UpdateContactCount(bool touched) => _contactCount += touched ? 1 : -1;

    public void SetState(State state)
    {
        // Asking for the present state neither raises its hook again nor restarts its time. Since
        // Solid is the initial state, its hook is first raised on a return to it.
        if (state == _state)
            return;
        // Contacts from the last round must not hold up the next.
        if (_config.RequiresContinuousContactToTrigger && state is State.Reset or State.Solid)
            _contactCount = 0;
        (state switch { State.Solid => _solidEvents, State.Tell => _tellEvents, State.Collapsed => _collapsedEvents, _ => _resetEvents }).Raise();
        // The warning leaves colliders and renderers as they are, so the platform still carries
        // whoever stands on it. Listeners of the hooks above still read the old CurrentState.
        if (state != State.Tell)
            Show(state != State.Collapsed);
        (_state, _stateStartedTimestamp) = (state, Time.RealNow);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Collected once, inactive ones included; children added later aren't switched.
        _colliders = GetAllInChildren<Collider>(includeInactive: true);
        _renderers = GetAllInChildren<Renderer>(includeInactive: true);
    }

    /// <summary>Nobody bounces off what gives way.</summary>
    protected override void OnStarted()
    {
        if ((Get<IAttackable>() ?? GetInParents<IAttackable>() ?? GetInChildren<IAttackable>()) is { } target)
            target.CanBeJumpAttacked = false;
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        // A signal without a collider can start the warning but is never counted, and its end
        // can't call the warning off.
        var counts = _config.RequiresContinuousContactToTrigger && signal.HasHitCollider;
        if (counts)
            UpdateContactCount(signal.Value);
        // A touch while it warns or lies collapsed changes no state, so stepping on again doesn't
        // prolong the warning.
        if (signal.Value && _state is State.Solid or State.Reset)
            SetState(State.Tell);
        else if (!signal.Value && counts && _state == State.Tell && _contactCount == 0)
            SetState(State.Solid);
    }

    protected override void OnStep()
    {
        // At most one change a step, each measured from the last. With the default times it
        // collapses 2 seconds after the touch and is back 5 seconds later.
        var time = Time.RealNow - _stateStartedTimestamp;
        if (_state == State.Tell && time >= _config.TimeFromTellToCollapsed)
            SetState(State.Collapsed);
        else if (_state == State.Collapsed && _config.Resets && time >= _config.TimeFromCollapsedToReset)
            SetState(State.Reset);
        else if (_state == State.Reset && time >= _config.TimeFromResetToSolid)
            SetState(State.Solid);
    }

    private void Show(bool visible)
    {
        // Triggers are left as they are; only what can be stood on or bumped into goes.
        foreach (var collider in _colliders)
            if (!collider.IsTrigger)
                collider.Enabled = visible;
        if (_config.DisableRenderersOnTrigger)
            foreach (var renderer in _renderers)
                renderer.Enabled = visible;
    }
}
