/*
 * Pushes a pawn that enters the trigger straight away from this component's position, with
 * PushForce as the strength of a single impulse.
 */
namespace Vorn.Project;

/// <summary>Nobody comes nearer than this.</summary>
[Needs(typeof(PawnTrigger))]
public sealed class PushAwayPawnTrigger : Component
{
    [Authored] public float PushForce = 10;

    protected override void OnCreated() => Get<PawnTrigger>()!.OnPawnEnter += pawn =>
    {
        var body = pawn.Motor.Rigidbody;
        body.Push((body.Position - Transform.Position).Unit() * PushForce, ForceKind.Impulse);
    };
}
