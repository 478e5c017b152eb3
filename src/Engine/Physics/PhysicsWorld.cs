using Jitter2;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>Wants to know that its entity was moved by code.</summary>
internal interface IMovedPart
{
    void ApplyMove();
}

/// <summary>Which layers touch which.</summary>
internal sealed class LayerTable
{
    private readonly int[] _touching = [.. Enumerable.Repeat(-1, 32)];

    public bool AreTouching(int layer, int other) => (_touching[layer] >> other & 1) != 0;

    public void Set(int layer, int other, bool touching)
    {
        _touching[layer] = touching ? _touching[layer] | 1 << other : _touching[layer] & ~(1 << other);
        _touching[other] = touching ? _touching[other] | 1 << layer : _touching[other] & ~(1 << layer);
    }
}

/// <summary>The simulation of one game loop, and what ties it to the entities.</summary>
internal sealed class PhysicsWorld : IBroadPhaseFilter, IDisposable
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly LayerTable _layers = GameLoop.Current.GetLasting<LayerTable>();
    private readonly HashSet<ulong> _ignored = [];
    private readonly ContactBook _contacts;
    private readonly TriggerBook _triggers;
    private readonly List<Body> _bodies = [];
    private bool _isSorted = true;

    public PhysicsWorld()
    {
        // Same input, same result, also in another process.
        Simulation.SolveMode = SolveMode.Deterministic;
        Simulation.BroadPhaseFilter = this;
        Simulation.NarrowPhaseFilter = new SeamFilter(Simulation.DynamicTree);
        Simulation.PreSubStep += _ => PrepareContacts();
        _contacts = new(this);
        _triggers = new(this);
        _loop.Add(Phase.Input, ShowSteppedPoses, int.MinValue);
        _loop.Add(Phase.Simulate, Step);
        _loop.Add(Phase.Pointer, ShowPosesBetweenSteps, int.MinValue);
    }

    public static PhysicsWorld Current => GameLoop.Current.Get<PhysicsWorld>();

    public World Simulation { get; } = new();

    /// <summary>Triggers lie in a tree of their own, where the simulation does not see them.</summary>
    public DynamicTree Triggers { get; } = new(static (_, _) => false);

    public Cast Cast { get; } = new();

    /// <summary>All that are switched on, by instance id.</summary>
    public Dictionary<int, Collider> Colliders { get; } = [];
    public Dictionary<ulong, Collider> ByShape { get; } = [];
    public List<IMovedPart> Moved { get; } = [];
    public List<Joint> JointsToBuild { get; } = [];
    public List<Body> Bodies => _bodies;
    public int StepCount { get; private set; }

    /// <summary>Bodies are only shown elsewhere for a frame, and those below them with them.</summary>
    public bool IsShowing { get; private set; }

    public void Dispose() => Simulation.Dispose();

    public void Add(Body body)
    {
        _bodies.Add(body);
        _isSorted = false;
    }

    public void Remove(Body body) => _bodies.Remove(body);

    public void SortAgain() => _isSorted = false;

    public void Ignore(EngineObject a, EngineObject b, bool ignored)
    {
        if (ignored)
            _ignored.Add(Pair(a.InstanceId, b.InstanceId));
        else
            _ignored.Remove(Pair(a.InstanceId, b.InstanceId));
    }

    public static ulong Pair(int a, int b) => a < b ? (ulong)a << 32 | (uint)b : (ulong)b << 32 | (uint)a;

    /// <summary>Takes over what code has moved, so that the simulation and the queries see it.</summary>
    public void ApplyMoves()
    {
        // Applying one move can report another.
        for (var i = 0; i < Moved.Count; i++)
            Moved[i].ApplyMove();
        Moved.Clear();
    }

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var (a, b) = (((IPart)proxyA).Owner, ((IPart)proxyB).Owner);
        // Two that nothing can push have nothing to say to each other; a fresh level touches itself in thousands of places.
        return (a.Body is { IsKinematic: false } || b.Body is { IsKinematic: false }) && MayTouch(a, b);
    }

    public bool MayTouch(Collider a, Collider b)
    {
        int layerA = a.Entity.Layer, layerB = b.Entity.Layer;
        if (!_layers.AreTouching(layerA, layerB) || a.ExcludedLayers.Contains(layerB) || b.ExcludedLayers.Contains(layerA))
            return false;
        return _ignored.Count == 0
            || (!_ignored.Contains(Pair(a.InstanceId, b.InstanceId))
                && (a.Body == null || b.Body == null || !_ignored.Contains(Pair(a.Body.InstanceId, b.Body.InstanceId))));
    }

    private void Step()
    {
        StepCount++;
        ApplyMoves();
        for (var i = 0; i < JointsToBuild.Count; i++)
            Guard.Call(JointsToBuild[i], static joint => joint.Build());
        JointsToBuild.Clear();
        if (!_isSorted)
        {
            // Whoever stands below another body writes its pose after it.
            _bodies.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.InstanceId.CompareTo(b.InstanceId));
            _isSorted = true;
        }
        foreach (var body in _bodies)
            body.BeforeStep(Time.StepLength);
        Simulation.Step(Time.StepLength, multiThread: false);
        foreach (var body in _bodies)
            body.AfterStep();
        ApplyMoves();

        _contacts.Collect();
        _contacts.Tell();
        ApplyMoves();
        _triggers.Collect();
        _triggers.Tell();
    }

    private void ShowPosesBetweenSteps() => Show(_loop.StepFraction);

    private void ShowSteppedPoses() => Show(1);

    private void Show(float fraction)
    {
        IsShowing = true;
        foreach (var body in _bodies)
            body.Show(fraction);
        IsShowing = false;
    }

    /// <summary>Contacts are found, nothing is solved yet: the last look at the speeds before the impact.</summary>
    private void PrepareContacts()
    {
        foreach (var body in _bodies)
            body.KeepVelocity();
        foreach (ref var contact in Simulation.RawData.ActiveContacts)
        {
            if (!ByShape.TryGetValue(contact.Key.Key1, out var a) || !ByShape.TryGetValue(contact.Key.Key2, out var b))
                continue;
            contact.Friction = MathF.Sqrt(a.Friction * b.Friction);
            var bounce = MathF.Max(a.Bounce, b.Bounce);
            if (bounce <= 0)
                continue;
            ThrowBack(ref contact, ref contact.Contact0, bounce);
            ThrowBack(ref contact, ref contact.Contact1, bounce);
            ThrowBack(ref contact, ref contact.Contact2, bounce);
            ThrowBack(ref contact, ref contact.Contact3, bounce);
        }
    }

    private static void ThrowBack(ref ContactData contact, ref ContactData.Contact point, float bounce)
    {
        const float SlowestBounce = 1;
        if ((point.Flag & ContactData.Contact.Flags.NewContact) == 0)
            return;
        var speed = JVector.Dot(contact.Body2.Data.Velocity - contact.Body1.Data.Velocity, point.Normal);
        if (speed < -SlowestBounce)
            point.Bias = -bounce * speed;
    }
}
