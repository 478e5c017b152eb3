/*
 * Holds the things to cull in lists for the view test and in quad trees for the distance test, and
 * switches their object, component and body on or off together. Cull components add and remove
 * entries as they are enabled and disabled. OnLateFrame tests the lists against the camera's
 * frustum, runs the distance pass when its timer is up, then applies the queued changes. Additions
 * and removals go through Change, because switching a thing can itself cause more of them.
 */
namespace Vorn.Core;

/// <summary>
/// Switches off what the player can't see or is far from. The view decides every frame, the distance every half second.
/// </summary>
[RunOrder(900)]
public sealed class CullSystem : Component
{
    public const float PlayerRectQueryArea = 100;
    private const float SecondsBetweenDistancePasses = 0.5f;

    [Authored] private List<CullingData> _thingsToCull = [];

    private readonly List<CullingData> _static = [];
    private readonly List<CullingData> _dynamic = [];
    /// <summary>
    /// Both trees cover -1000 to 1000 on the world's X and Z; height plays no part in them.
    /// </summary>
    private readonly QuadTree<CullingData> _staticsQuadTree = new(10, new(-1000, -1000, 2000, 2000));
    private readonly QuadTree<CullingData> _dynamicsQuadTree = new(10, new(-1000, -1000, 2000, 2000));
    private readonly List<CullingData> _distanceDynamics = [];
    private readonly List<CullingData> _near = new(1024);
    private readonly Queue<Action> _changes = [];
    private Camera? _targetCamera;
    private float _fixedDurationTimer;
    /// <summary>
    /// True while lists are walked or changes applied. Change then only queues.
    /// </summary>
    private bool _isSwitching;

    public static CullSystem? Instance => GameLoop.Current.Find<CullSystem>();

    /// <summary>Off, objects stay awake and only their components are culled.</summary>
    public bool AllowObjectCulling { get; set; } = true;

    protected override void OnCreated() => GameLoop.Current.Keep(this);

    protected override void OnEnabled()
    {
        _targetCamera = Camera.Main;
        AddToCullingGroup(_thingsToCull);
    }

    public void AddToCullingGroup(IReadOnlyList<CullingData> entries) => Change(() =>
    {
        foreach (var entry in entries.Where(entry => entry.State != CullState.DoNotCull))
        {
            SetupObjectStartupValuesBasedOnCullState(entry);
            // The two flags are tested separately, so an entry with All is filed for both passes.
            if (entry.CullMethod.HasFlag(CullMethod.Frustrum))
                ListOf(entry).Add(entry);
            if (!entry.CullMethod.HasFlag(CullMethod.Distance))
                continue;
            // Static entries are filed once, under the place they have now; dynamic ones are filed
            // again in each distance pass.
            if (entry.Type == CullType.Dynamic)
                _distanceDynamics.Add(entry);
            else
                _staticsQuadTree.Insert(entry);
        }
        ReBuildCullingData();
    });

    public void RemoveFromCullingGroup(IReadOnlyList<CullingData> entries) => Change(() =>
    {
        foreach (var entry in entries)
        {
            // Type picks the list here as it did on adding, so it must not change in between.
            // Removing an entry that a list does not hold does nothing.
            ListOf(entry).Remove(entry);
            _distanceDynamics.Remove(entry);
            _staticsQuadTree.Remove(entry);
        }
        ReBuildCullingData();
    });

    protected override void OnLateFrame()
    {
        // What starts culled would never appear without one.
        if (!Alive(_targetCamera))
            _targetCamera = Camera.Main;
        if (_targetCamera == null)
            return;
        // Set before the walks: switching an object can enable or disable a Cull on it, and
        // changing a list inside its own foreach throws.
        _isSwitching = true;
        var frustum = _targetCamera.Frustum;
        foreach (var entry in _static)
            Look(entry, frustum);
        foreach (var entry in _dynamic)
            Look(entry, frustum);
        // Unscaled time keeps the distance pass running while game time is slowed or stopped.
        _fixedDurationTimer += Time.UnscaledDelta;
        if (_fixedDurationTimer > SecondsBetweenDistancePasses)
        {
            PerformDistanceCulling(_targetCamera.Transform.Position);
            _fixedDurationTimer = 0;
        }
        ApplyChanges();
    }

    /// <summary>
    /// Leaves IsVisible as it is, so the view pass overrules this only when the entry next comes
    /// into or goes out of view.
    /// </summary>
    public void Cull(CullingData entry) => Switch(entry, false);
    public void UnCull(CullingData entry) => Switch(entry, true);

    private List<CullingData> ListOf(CullingData entry) => entry.Type == CullType.Dynamic ? _dynamic : _static;

    // What is switched here may ask to be put in or taken out: it waits until the lists have been walked.
    private void Change(Action change)
    {
        // Queued even when it can run at once, so that changes are applied in the order they were
        // asked for.
        _changes.Enqueue(change);
        if (!_isSwitching)
            ApplyChanges();
    }

    private void ApplyChanges()
    {
        _isSwitching = true;
        // A change may queue another while it runs; the loop picks that up too before the flag is
        // cleared.
        while (_changes.TryDequeue(out var change))
            change();
        _isSwitching = false;
    }

    private void Look(CullingData entry, in Frustum frustum)
    {
        (entry.WasVisible, entry.IsVisible) = (entry.IsVisible, frustum.Sees(entry.GetBounds()));
        // Only a change since the last frame switches, which spares the engine repeated calls for
        // things that stay in or out of view.
        if (entry.IsVisible != entry.WasVisible)
            Switch(entry, entry.IsVisible);
    }

    private void PerformDistanceCulling(Vector3 eye)
    {
        // Moving things are filed anew, under the place where they are now.
        _dynamicsQuadTree.Clear();
        foreach (var entry in _distanceDynamics)
            _dynamicsQuadTree.Insert(entry);
        // A square around the eye: at X = 30 it reaches from -20 to 80. It narrows the candidates;
        // the exact test below uses the distance in three dimensions.
        var area = new Area2D(eye.X - PlayerRectQueryArea / 2, eye.Z - PlayerRectQueryArea / 2, PlayerRectQueryArea, PlayerRectQueryArea);
        _near.Clear();
        _dynamicsQuadTree.RetrieveObjectsInAreaNoAlloc(area, _near);
        _staticsQuadTree.RetrieveObjectsInAreaNoAlloc(area, _near);
        foreach (var entry in _near)
            Switch(entry, Vector3.Distance(eye, entry.GetPosition()) < entry.Radius);
    }

    private void ReBuildCullingData()
    {
        // Runs inside ApplyChanges, so whatever these switches ask for is queued and the lists
        // hold still.
        foreach (var entry in _static.Concat(_dynamic))
            SetupObjectStartupValuesBasedOnCullState(entry);
    }

    private void SetupObjectStartupValuesBasedOnCullState(CullingData entry)
    {
        Switch(entry, entry.State == CullState.Enabled);
        // One that starts culled shows itself again in the next frame in which it is in view.
        if (entry.State == CullState.Disabled)
            entry.IsVisible = false;
    }

    private void Switch(CullingData entry, bool on)
    {
        // With AllowObjectCulling off the object is skipped, but its component and body are still
        // switched.
        if (AllowObjectCulling && Alive(entry.ObjectToCull))
            entry.ObjectToCull.SetActive(on);
        if (Alive(entry.BehaviourToCull))
            entry.BehaviourToCull.Enabled = on;
        if (!Alive(entry.RigidbodyToCull))
            return;
        if (on)
            entry.RigidbodyToCull.Wake();
        else
            entry.RigidbodyToCull.Sleep();
    }
}

/// <summary>Lists what is to be culled, on any object of a scene.</summary>
public sealed class Cull : Component
{
    [Authored] private List<CullingData> _thingsToCull = [];

    protected override void OnEnabled() => CullSystem.Instance?.AddToCullingGroup(_thingsToCull);
    protected override void OnDisabled() => CullSystem.Instance?.RemoveFromCullingGroup(_thingsToCull);
}
