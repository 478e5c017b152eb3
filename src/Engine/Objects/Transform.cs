/*
 * Keeps an entity's local position, rotation and scale, and works out its world matrix and
 * rotation from them on demand. A changed local value marks the transform and its subtree stale
 * through Touch; the next world read runs Refresh, which pulls the parent's matrix and so climbs
 * through stale ancestors. World setters convert into the parent's space and store local values,
 * so the matrix is just a cache. SetParent also keeps sibling lists, scene roots and the entity's
 * scene in step, then lets the entity wake or sleep.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Place, turn and size of an entity, and its place in the tree.</summary>
public sealed class Transform : Component
{
    /// <summary>
    /// Holds the other end of each child's Parent; SetParent and Detach change both together.
    /// </summary>
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private Quaternion _rotation = Quaternion.Identity;
    /// <summary>
    /// Starts true, so changes made before the first world read raise no Moved.
    /// </summary>
    private bool _stale = true;
    private int _version;

    /// <summary>Told when the world placement changes for the first time since it was last read.</summary>
    internal event Action? Moved;

    /// <summary>Counts the world placements that were read, so that a cache can tell whether its own is the latest.</summary>
    public int Version
    {
        // Refreshing first counts a pending change: three moves between two reads raise the number
        // by one.
        get { Refresh(); return _version; }
    }

    public Transform? Parent { get; private set; }

    /// <summary>Raised when the object has a new parent, before its world placement is restored.</summary>
    internal event Action? ParentChanged;

    public IReadOnlyList<Transform> Children => _children;
    public Transform Root => Parent?.Root ?? this;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set { if (value != _localPosition) { _localPosition = value; Touch(); } }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set { if (value != _localRotation) { _localRotation = value; Touch(); } }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set { if (value != _localScale) { _localScale = value; Touch(); } }
    }

    /// <summary>Pitch, yaw and roll in degrees, 0 to 360.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.FromRotation(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 Position
    {
        get => ToWorldMatrix.Translation;
        // Under an unrotated parent at x = 10 with scale 2, a world x of 14 is stored as 2.
        set => LocalPosition = Parent == null ? value : Parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return _rotation; }
        // Undoes Refresh's parent * local: under a parent turned 90 degrees about Y, a world turn
        // of 120 about Y is stored as 30.
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 WorldAngles
    {
        get => Angles.FromRotation(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    public Vector3 WorldScale
    {
        get
        {
            var m = ToWorldMatrix;
            // Takes the lengths of the matrix rows, so a scale of -2 reads as 2.
            return new(new Vector3(m.M11, m.M12, m.M13).Length(), new Vector3(m.M21, m.M22, m.M23).Length(), new Vector3(m.M31, m.M32, m.M33).Length());
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Matrix4x4 ToWorldMatrix
    {
        get { Refresh(); return _toWorld; }
    }

    /// <summary>
    /// A matrix that can't be inverted, as under a zero scale, gives identity, so points then pass
    /// through unchanged.
    /// </summary>
    public Matrix4x4 ToLocalMatrix => Matrix4x4.Invert(ToWorldMatrix, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorldMatrix);
    public Vector3 PointToLocal(Vector3 world) => Vector3.Transform(world, ToLocalMatrix);
    /// <summary>
    /// Uses the rotation alone, so scale and position leave a direction's length as it was.
    /// </summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public void Place(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public void LookAt(Vector3 target) => LookAt(target, Vector3.UnitY);

    public void LookAt(Vector3 target, Vector3 up)
    {
        var forward = target - Position;
        // A target within about 0.00001 units gives no usable direction, so the rotation stays.
        if (forward.LengthSquared() > 1e-10f)
            Rotation = Angles.Facing(forward, up);
    }

    /// <summary>Moves the object in the tree; without a parent it becomes a root of the scene it is in.</summary>
    public void SetParent(Transform? parent, bool keepWorldPlacement = true)
    {
        if (parent == Parent)
            return;
        // Starts at the new parent itself and runs before anything changes, so a refused move
        // leaves the tree intact.
        for (var above = parent; above != null; above = above.Parent)
            if (above == this)
                throw new InvalidOperationException($"{Entity.Name} can't stand below itself.");

        // Must be read while the old parent still applies. Reading also clears the stale flag, so
        // the Touch below reaches the children and raises Moved.
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        var scene = parent?.Entity.Scene ?? Entity.Scene;
        // Has to come before MoveToScene, because a root is taken out of the list of the scene it
        // still belongs to.
        Detach();
        Parent = parent;
        if (parent != null)
            parent._children.Add(this);
        else
            scene?.RootList.Add(Entity);
        Entity.MoveToScene(scene);
        Touch();
        ParentChanged?.Invoke();
        if (keepWorldPlacement)
        {
            (Position, Rotation) = (position, rotation);
            var above = parent?.WorldScale ?? Vector3.One;
            // World scale 6 below a parent of 2 becomes 3; a parent scale near zero keeps the
            // value undivided.
            LocalScale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
        }
        // Comes last so that hooks it sets off see the final parent, scene and placement.
        Entity.RefreshActive();

        static float Ratio(float a, float b) => MathF.Abs(b) < 1e-9f ? a : a / b;
    }

    /// <summary>The place among the siblings; lower ones come first, and are drawn first in the interface.</summary>
    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? Entity.Scene?.RootList.IndexOf(Entity) ?? 0;
        set
        {
            if (Parent is { } parent)
            {
                parent._children.Remove(this);
                // The count is taken after the removal: among four siblings, 9 clamps to 3, the
                // last place.
                parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
            }
            else if (Entity.Scene is { } scene)
            {
                scene.RootList.Remove(Entity);
                scene.RootList.Insert(Math.Clamp(value, 0, scene.RootList.Count), Entity);
            }
            // Order doesn't enter the matrix, but this tells Moved listeners here and below,
            // unless already stale.
            Touch();
        }
    }

    /// <summary>A descendant by name or by path ("Body/Head"), inactive ones included.</summary>
    public Transform? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        // Compares direct children at each level, and the first match decides: "Body/Head" looks
        // in the first Body and gives null if Head isn't there.
        foreach (var child in _children)
            if (child.Entity.Name == name)
                return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        return null;
    }

    /// <summary>
    /// Leaves the entity's scene and the cached placement untouched; SetParent updates both
    /// afterwards.
    /// </summary>
    internal void Detach()
    {
        if (Parent != null)
            Parent._children.Remove(this);
        else
            Entity.Scene?.RootList.Remove(Entity);
        Parent = null;
    }

    // Below a stale transform everything is stale already, so the walk ends there.
    private void Touch()
    {
        if (_stale)
            return;
        // Set before Moved, so a listener that reads the placement gets the new one.
        _stale = true;
        Moved?.Invoke();
        foreach (var child in _children)
            child.Touch();
    }

    private void Refresh()
    {
        if (!_stale)
            return;
        _stale = false;
        _version++;
        // Vectors multiply from the left, so scale applies first, then rotation, then translation,
        // and the parent's matrix last.
        _toWorld = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation) * Matrix4x4.CreateTranslation(_localPosition);
        _rotation = _localRotation;
        if (Parent == null)
            return;
        // Reading the parent refreshes it too, so a fresh transform has fresh ancestors, which is
        // what lets Touch stop early.
        _toWorld *= Parent.ToWorldMatrix;
        _rotation = Quaternion.Normalize(Parent.Rotation * _localRotation);
    }
}
