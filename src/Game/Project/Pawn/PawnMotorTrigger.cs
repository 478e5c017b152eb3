/*
 * Funnels solid contacts and trigger entries into one report, which raises the hook if this
 * component is enabled and the other collider's entity yields a PawnMotor.
 */
namespace Vorn.Project.Pawn;

/// <summary>Tells when a pawn touches or enters its place.</summary>
public sealed class PawnMotorTrigger : Component, IContactHandler, ITriggerHandler
{
    [Authored] public Hook<PawnMotor> OnEnter = new();

    void IContactHandler.OnContactEnter(Contact contact) => Report(contact.Other);
    void ITriggerHandler.OnTriggerEnter(Collider other) => Report(other);

    private void Report(Collider other)
    {
        if (Enabled && other.Entity.Get<PawnMotor>() is { } motor)
            OnEnter.Raise(motor);
    }
}
