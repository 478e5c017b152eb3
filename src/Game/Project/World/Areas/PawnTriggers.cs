/*
 * Turns collider contacts into pawn events and lets level objects react to them. PawnTrigger picks
 * the pawn out of whatever enters or leaves its volume and raises OnPawnEnter or OnPawnExit; the
 * other components subscribe in OnCreated and play a sound, raise authored hooks, load an area,
 * aim a camera, report a zone or ask for a map zoom. Apart from MinimapZoomRequester they use the
 * authored trigger and otherwise the one that Get finds, so one of the two must exist.
 */
namespace Vorn.Project;

/// <summary>Tells when the player's pawn comes into a volume and leaves it. Stands beside a trigger collider.</summary>
public sealed class PawnTrigger : Component, ITriggerHandler
{
    public event Action<PawnController>? OnPawnEnter;
    public event Action<PawnController>? OnPawnExit;

    public void OnTriggerEnter(Collider other)
    {
        if (PawnOf(other) is { } pawn)
            OnPawnEnter?.Invoke(pawn);
    }

    public void OnTriggerExit(Collider other)
    {
        if (PawnOf(other) is { } pawn)
            OnPawnExit?.Invoke(pawn);
    }

    // The capsule itself stands on the pawn's own object; weapons and feet do not count.
    private static PawnController? PawnOf(Collider other) => other.Entity.Get<PawnController>();
}

public sealed class PawnTriggerAudio : Component
{
    [Authored] private AudioEvent? _event;
    [Authored] private PawnTrigger? _pawnTrigger;

    protected override void OnCreated() =>
        (_pawnTrigger ?? Get<PawnTrigger>()!).OnPawnEnter += pawn => pawn.Graphics?.PlayAudioEvent(_event);
}

public sealed class PawnTriggerEvents : Component
{
    [Authored] private PawnTrigger? _trigger;
    [Authored] private Hook<PawnController> _onPawnEnter = new();
    [Authored] private Hook<PawnController> _onPawnExit = new();

    protected override void OnCreated()
    {
        var trigger = _trigger ?? Get<PawnTrigger>()!;
        // The delegate keeps the Hook object of this moment; a Hook put into the field later would
        // not be raised.
        trigger.OnPawnEnter += _onPawnEnter.Raise;
        trigger.OnPawnExit += _onPawnExit.Raise;
    }
}

/// <summary>Fires once, until it is woken again.</summary>
public sealed class TeleportToAreaTrigger : Component, IAutoRenamable
{
    [Authored] private AreaConfig _targetArea = null!;
    [Authored] private string? _targetZoneId;
    [Authored] private PawnTrigger? _trigger;

    public string GetAutoRenamableName() => "TeleportToAreaTrigger_" + _targetArea.Name;

    protected override void OnCreated() => (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += _ =>
    {
        // Asleep before the event goes out, so its listeners already find this entity inactive.
        Entity.SetActive(false);
        new LoadAreaEvent { Area = _targetArea, StartingZoneIdOrNull = _targetZoneId, AreaEnteredAction = AreaEnteredAction.TeleportToAreaTrigger }.Raise();
    };
}

public sealed class AssignVcamToPawnTrigger : Component
{
    [Authored] private VirtualCamera _camera = null!;
    [Authored] private PawnTrigger? _trigger;
    [Authored] private bool _follow;
    [Authored] private bool _lookAt = true;

    protected override void OnCreated() => (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += pawn =>
    {
        // A target that is switched off here stays as the camera had it, and nothing is undone
        // when the pawn leaves.
        if (_lookAt)
            _camera.LookAt = pawn.Transform;
        if (_follow)
            _camera.Follow = pawn.Transform;
    };
}

/// <summary>Tells the area which zone the pawn has walked into.</summary>
public sealed class ZoneEnterTrigger : Component, IAutoRenamable
{
    [Authored] private PawnTrigger? _trigger;

    private Zone? _zone;

    public string GetAutoRenamableName() => "ZoneEnterTrigger";

    protected override void OnCreated()
    {
        _zone = GetInParents<Zone>();
        (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += _ =>
        {
            // The field is read when the pawn enters, so a zone found only in OnStarted counts
            // too. Area is null until Zone.Construct has run, and an entry before that is dropped.
            if (Alive(_zone) && Alive(_zone.Area))
                _zone.Area.NotifyZoneEntered(_zone);
        };
    }

    protected override void OnStarted() => _zone ??= Zone.GetObjects(Entity).FirstOrDefault();
}

/// <summary>Shows the map larger or smaller while the pawn is here.</summary>
public sealed class MinimapZoomRequester : Component
{
    [Authored] private PawnTrigger? _pawnTrigger;
    [Authored] private float _overrideZoomLevel;

    protected override void OnCreated()
    {
        // No search for a trigger here: left unauthored, it does nothing.
        if (_pawnTrigger == null)
            return;
        _pawnTrigger.OnPawnEnter += _ => new RequestZoomEvent(ResetZoom: false, _overrideZoomLevel).Raise();
        _pawnTrigger.OnPawnExit += static _ => new RequestZoomEvent(ResetZoom: true, ZoomTargetOverride: 0).Raise();
    }
}
