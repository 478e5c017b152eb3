/*
 * Turns the physics callbacks for contacts and triggers into hooks that can be wired or subscribed
 * to. The callbacks are explicit interface methods, so they are reached through the interfaces and
 * not on the component itself.
 */
namespace Vorn.Project;

/// <summary>Hands on what the physics tells one object. Designers wire the lists, code may listen too.</summary>
public sealed class CollisionHandler : Component, IContactHandler, ITriggerHandler
{
    [Authored] public Hook<Collider> CollisionEnter = new();
    [Authored] public Hook<Collider> CollisionStay = new();
    [Authored] public Hook<Collider> CollisionExit = new();
    [Authored] public Hook<Collider> TriggerEnter = new();
    [Authored] public Hook<Collider> TriggerStay = new();
    [Authored] public Hook<Collider> TriggerExit = new();

    /// <summary>
    /// Just the other collider is passed on and the rest of the contact is dropped, which lets
    /// contact and trigger hooks take the same listeners.
    /// </summary>
    void IContactHandler.OnContactEnter(Contact contact) => CollisionEnter.Raise(contact.Other);
    void IContactHandler.OnContactStay(Contact contact) => CollisionStay.Raise(contact.Other);
    void IContactHandler.OnContactExit(Contact contact) => CollisionExit.Raise(contact.Other);
    void ITriggerHandler.OnTriggerEnter(Collider other) => TriggerEnter.Raise(other);
    void ITriggerHandler.OnTriggerStay(Collider other) => TriggerStay.Raise(other);
    void ITriggerHandler.OnTriggerExit(Collider other) => TriggerExit.Raise(other);
}
