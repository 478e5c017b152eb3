using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>
/// A solid shape, or a trigger that only notices. It belongs to the nearest <see cref="Engine.Body"/> on its entity or above;
/// without one it is part of the level.
/// </summary>
public abstract class Collider : Component, IMovedPart
{
    private PhysicsWorld? _world;
    private RigidBody? _ground;
    private RigidBodyShape[] _parts = [];
    private Vector3 _scale;
    private Matrix4x4 _place;
    private Vector3 _center;
    private bool _isTrigger;
    private bool _isInTriggers;
    private LayerMask _excludedLayers;
    private Action? _watch;

    [Authored]
    public bool IsTrigger
    {
        get => _isTrigger;
        set => Change(ref _isTrigger, value);
    }

    [Authored]
    public Vector3 Center
    {
        get => _center;
        set => Change(ref _center, value);
    }

    /// <summary>0 slides whatever the other side's value, 1 is rubber on stone.</summary>
    [Authored] public float Friction { get; set; } = 0.5f;

    /// <summary>Share of the impact speed that comes back; of two colliders the livelier one counts.</summary>
    [Authored] public float Bounce { get; set; }

    /// <summary>Layers that this one collider passes through, whatever the rules of its own layer.</summary>
    [Authored]
    public LayerMask ExcludedLayers
    {
        get => _excludedLayers;
        set => Change(ref _excludedLayers, value);
    }

    public Body? Body { get; private set; }

    /// <summary>An empty box at the entity's place while the collider is off.</summary>
    public Bounds Bounds
    {
        get
        {
            _world?.ApplyMoves();
            if (_parts.Length == 0)
                return new(Transform.Position, Transform.Position);
            var box = _parts[0].WorldBoundingBox;
            foreach (var part in _parts.AsSpan(1))
                box = JBoundingBox.CreateMerged(box, part.WorldBoundingBox);
            return new(box.Min, box.Max);
        }
    }

    internal bool HearsContacts { get; private set; }
    internal int HearingChecked { get; set; }

    /// <summary>The surface point nearest to <paramref name="point"/>; the point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        _world?.ApplyMoves();
        var (closest, nearest) = (point, float.MaxValue);
        foreach (var part in _parts)
        {
            if (!part.Distance(SupportPrimitives.CreatePoint(), JQuaternion.Identity, point, out _, out var on, out _, out var distance))
                return point;
            if (distance < nearest)
                (closest, nearest) = (on, distance);
        }
        return closest;
    }

    /// <summary>The shapes for this scale, placed relative to the entity.</summary>
    internal abstract RigidBodyShape[] Build(Vector3 scale);

    protected internal override void OnEnabled()
    {
        _world = PhysicsWorld.Current;
        _world.Colliders[InstanceId] = this;
        Attach();
    }

    protected internal override void OnDisabled()
    {
        Detach();
        _world!.Colliders.Remove(InstanceId);
        _world = null;
    }

    /// <summary>Makes the shapes again: another size, another body.</summary>
    internal void Rebuild()
    {
        if (_world == null)
            return;
        Detach();
        Attach();
    }

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Rebuild();
    }

    private void Attach()
    {
        _scale = Transform.WorldScale;
        if (_scale.X * _scale.Y * _scale.Z < 1e-9f)
            _scale = Vector3.Max(_scale, new(1e-3f));
        Body = FindBody();
        _parts = Build(_scale);
        foreach (var part in _parts)
            _world!.ByShape[part.ShapeId] = this;
        var isWatched = true;
        if (IsTrigger)
        {
            _isInTriggers = true;
            PlaceTrigger();
            foreach (var part in _parts)
                _world!.Triggers.AddProxy(part, false);
        }
        else if (Body != null)
        {
            PlaceInBody();
            Body.Add(_parts);
            isWatched = Body.Entity != Entity;
        }
        else
        {
            _ground = _world!.Simulation.CreateRigidBody();
            _ground.MotionType = MotionType.Static;
            PlaceGround();
            _ground.AddShapes(_parts, MassInertiaUpdateMode.Preserve);
            isWatched = !Entity.IsStatic;
        }
        if (isWatched)
            Transform.Moved += _watch ??= () => _world?.Moved.Add(this);
        // Read once, so that the next change is told.
        _ = Transform.Version;
    }

    private void Detach()
    {
        if (_watch != null)
            Transform.Moved -= _watch;
        foreach (var part in _parts)
            _world!.ByShape.Remove(part.ShapeId);
        if (_ground != null)
            _world!.Simulation.Remove(_ground);
        else if (_isInTriggers)
            foreach (var part in _parts)
                _world!.Triggers.RemoveProxy(part);
        else
            Body?.Remove(_parts);
        (_ground, Body, _parts, _isInTriggers) = (null, null, [], false);
    }

    void IMovedPart.ApplyMove()
    {
        if (_world == null)
            return;
        if ((Transform.WorldScale - _scale).LengthSquared() > 1e-6f)
            Rebuild();
        else if (_isInTriggers)
        {
            PlaceTrigger();
            foreach (var part in _parts)
                _world.Triggers.Update(part);
        }
        else if (_ground != null)
            PlaceGround();
        else if (PlaceBelow(Body!) != _place)
            Rebuild();
    }

    private Body? FindBody()
    {
        for (var at = Transform; at != null; at = at.Parent)
            if (at.Entity.Get<Body>() is { Enabled: true } body)
                return body;
        return null;
    }

    private void PlaceTrigger()
    {
        foreach (var part in _parts)
        {
            if (part is ConvexPart convex)
                convex.Place(Transform.Position + Vector3.Transform(convex.Home, Transform.Rotation), Transform.Rotation * convex.HomeRotation);
            part.UpdateWorldBoundingBox();
        }
    }

    private void PlaceGround()
    {
        var offset = _parts is [LevelBox] ? Vector3.Transform(Center * _scale, Transform.Rotation) : Vector3.Zero;
        _ground!.Position = Transform.Position + offset;
        _ground.Orientation = Transform.Rotation;
        foreach (var part in _parts)
            if (part is ConvexPart convex)
                convex.Place(convex.Home, convex.HomeRotation);
    }

    private void PlaceInBody()
    {
        _place = PlaceBelow(Body!);
        if (Body!.Entity == Entity)
            return;
        var back = Quaternion.Inverse(Body.Transform.Rotation);
        var at = Vector3.Transform(Transform.Position - Body.Transform.Position, back);
        var turn = Quaternion.Normalize(back * Transform.Rotation);
        foreach (var part in _parts)
            if (part is ConvexPart convex)
                (convex.Home, convex.HomeRotation) = (at + Vector3.Transform(convex.Home, turn), turn * convex.HomeRotation);
            else
                Log.Warning($"The mesh of {Entity.Name} must stand on the entity of its body.", this);
    }

    // From the local placements alone, so that it stays the same to the last bit while only the body moves.
    private Matrix4x4 PlaceBelow(Body body)
    {
        var place = Matrix4x4.Identity;
        for (var at = Transform; at != null && at != body.Transform; at = at.Parent)
            place *= Matrix4x4.CreateFromQuaternion(at.LocalRotation) * Matrix4x4.CreateTranslation(at.LocalPosition);
        return place;
    }

    /// <summary>Looked up once a step, because handlers come and go with their components.</summary>
    internal bool CheckHearing(int step)
    {
        if (HearingChecked != step)
        {
            HearingChecked = step;
            HearsContacts = Has(Entity) || (Body != null && Body.Entity != Entity && Has(Body.Entity));
        }
        return HearsContacts;

        static bool Has(Entity entity)
        {
            var components = entity.ComponentList;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IContactHandler)
                    return true;
            return false;
        }
    }
}
