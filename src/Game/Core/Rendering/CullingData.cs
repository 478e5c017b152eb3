namespace Vorn.Core;

[Flags]
public enum CullMethod { Frustrum = 1, Distance = 2, All = 3 }

public enum CullState
{
    DoNotCull,
    /// <summary>Starts visible.</summary>
    Enabled,
    /// <summary>Starts culled.</summary>
    Disabled,
}

public enum CullType { Static, Dynamic }

/// <summary>One thing to cull: an object, a component, a body, or several of them together.</summary>
[AuthoredRecord]
public sealed class CullingData : IQuadTreeObject
{
    public Entity? ObjectToCull;
    [Authored("ScriptToCull")] public Component? BehaviourToCull;
    public Body? RigidbodyToCull;

    /// <summary>Half the side of the box that is looked for, and the distance at which it is out of reach.</summary>
    public float Radius;
    public Vector3 Offset;
    public CullMethod CullMethod = CullMethod.Frustrum;
    public CullState State;
    public CullType Type;

    internal bool IsVisible;
    internal bool WasVisible;

    public bool HasCullingTarget => Alive(ObjectToCull) || Alive(BehaviourToCull) || Alive(RigidbodyToCull);

    public string Name => ObjectToCull?.Name ?? BehaviourToCull?.Name ?? RigidbodyToCull?.Name ?? "unknown name";

    public Vector3 GetPosition() =>
        (Alive(RigidbodyToCull) ? RigidbodyToCull.Transform.Position
        : Alive(BehaviourToCull) ? BehaviourToCull.Transform.Position
        : Alive(ObjectToCull) ? ObjectToCull.Transform.Position : Vector3.Zero) + Offset;

    public Vector2 GetPositionVector2() => GetPosition() is var at ? new(at.X, at.Z) : default;

    public Bounds GetBounds() => new(GetPosition() - new Vector3(Radius), GetPosition() + new Vector3(Radius));
}
