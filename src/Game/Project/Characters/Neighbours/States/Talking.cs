/*
 * Stops the walk and holds the talking flag of the animation for as long as the state lasts,
 * turning to the child each frame once its body is known. Exit clears the flag, so a talk has to
 * end by a change of state.
 */
namespace Vorn.Project.Neighbours;

/// <summary>Speaks, face to face.</summary>
public sealed class Talking(NpcGraphics graphics, AmbientNpcControllerConfig config) : SimpleState<AmbientNpcController>
{
    public override void Enter(AmbientNpcController owner, ISimpleState<AmbientNpcController>? previous)
    {
        graphics.AnimateSetSpeed(0);
        graphics.SetBool(config.AnimationConfig.TalkingParam, true);
    }

    public override void Execute(AmbientNpcController owner)
    {
        if (owner.PawnRigidbody is { } pawn)
            owner.Face(pawn.Position, config.SpeedConfig.RotationSpeed * Time.Delta);
    }

    public override void Exit(AmbientNpcController owner, ISimpleState<AmbientNpcController>? next) =>
        graphics.SetBool(config.AnimationConfig.TalkingParam, false);
}
