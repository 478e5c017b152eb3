using System.Numerics;

namespace Vorn.Engine;

/// <param name="Normal">Points from the other object towards the receiver.</param>
/// <param name="Impulse">How hard the two pressed at this point in the last step.</param>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal, float Impulse);

/// <summary>Two solid colliders touching, seen from one of them. Valid during the callback; copy what you want to keep.</summary>
public sealed class Contact
{
    internal ContactPoint[] Buffer = new ContactPoint[16];
    internal int Count;

    public Collider Own { get; internal set; } = null!;
    public Collider Other { get; internal set; } = null!;

    /// <summary>Empty on exit.</summary>
    public ReadOnlySpan<ContactPoint> Points => Buffer.AsSpan(0, Count);

    /// <summary>Speed of the other at the first point before the impact, as seen by the receiver.</summary>
    public Vector3 RelativeVelocity { get; internal set; }
}

/// <summary>
/// On a component of the collider's entity or of its body's entity. Disabled components hear it too.
/// There is no exit when one of the two colliders vanishes.
/// </summary>
public interface IContactHandler
{
    void OnContactEnter(Contact contact) { }
    /// <summary>In every further step of touching, also at rest while awake.</summary>
    void OnContactStay(Contact contact) { }
    void OnContactExit(Contact contact) { }
}

/// <summary>
/// A trigger and a solid collider overlap; both sides are told about the other. Places as for <see cref="IContactHandler"/>.
/// All exits of a step come before its enters.
/// </summary>
public interface ITriggerHandler
{
    void OnTriggerEnter(Collider other) { }
    void OnTriggerStay(Collider other) { }
    void OnTriggerExit(Collider other) { }
}
