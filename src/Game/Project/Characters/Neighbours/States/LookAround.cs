/*
 * Halts the walk and plays a random look-round; when LookAroundTime is up, a draw decides between
 * another look and ChooseState, which sends the figure back on its round. Enter resets the chance
 * and Look the timer, so one instance serves many pauses.
 */
namespace Vorn.Project.Neighbours;

/// <summary>Stops on its round and looks about, once or a few times.</summary>
public sealed class LookAround(NpcGraphics graphics, AmbientCharacterAnimationConfig animation, AmbientCharacterLookAroundConfig config) : SimpleState<AmbientNpcController>
{
    private float _repeatChance;
    private float _timeElapsed;

    public override void Enter(AmbientNpcController owner, ISimpleState<AmbientNpcController>? previous)
    {
        graphics.AnimateSetSpeed(0);
        _repeatChance = config.RepeatChance;
        Look();
    }

    public override void Execute(AmbientNpcController owner)
    {
        _timeElapsed += Time.Delta;
        if (_timeElapsed < config.LookAroundTime)
            return;
        if (RandomUtilities.Range(0f, 1f) >= _repeatChance)
        {
            owner.ChooseState();
            return;
        }
        // From 0.3 the draws run at 0.3, 0.2, 0.1 and then about 0, so repeats die out.
        _repeatChance = MathF.Max(0, _repeatChance - 0.1f);
        Look();
    }

    private void Look()
    {
        _timeElapsed = 0;
        if (animation.LookAroundTriggers.Length > 0)
            graphics.SetTrigger(RandomUtilities.RandomElement(animation.LookAroundTriggers));
        else
            graphics.AnimateSetIdle(RandomUtilities.RandomElement(animation.PathIdles));
    }
}
