/*
 * Stops the walk and draws a random idle on entry, from the set for figures with or without a
 * path; Execute does nothing, so the way out comes from the controller.
 */
namespace Vorn.Project.Neighbours;

/// <summary>Stands about.</summary>
public sealed class Idling(NpcGraphics graphics, AmbientCharacterAnimationConfig animation, bool hasPath) : SimpleState<AmbientNpcController>
{
    public override void Enter(AmbientNpcController owner, ISimpleState<AmbientNpcController>? previous)
    {
        graphics.AnimateSetSpeed(0);
        graphics.AnimateSetIdle(RandomUtilities.RandomElement(hasPath ? animation.PathIdles : animation.NoPathIdles));
    }

    public override void Execute(AmbientNpcController owner) { }
}
