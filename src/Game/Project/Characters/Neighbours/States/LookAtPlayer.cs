/*
 * Turns the figure to the child, with an idle and perhaps a sound, until LosesInterest sends it
 * back through ChooseState. Only time in which the child stands still counts against its
 * attention, and Enter resets all of it.
 */
namespace Vorn.Project.Neighbours;

/// <summary>Watches the child. Who stands still becomes dull after a while.</summary>
public sealed class LookAtPlayer(NpcGraphics graphics, AmbientNpcControllerConfig config) : SimpleState<AmbientNpcController>
{
    private const float DullAfter = 0.2f;
    private const float LeastAttention = 0.7f;

    private AudioEvent? _currentAudioEvent;
    private float _attentionModifier;
    private float _timeElapsed;
    private float _timeSincePlayerStoodStil;

    public override void Enter(AmbientNpcController owner, ISimpleState<AmbientNpcController>? previous)
    {
        graphics.AnimateSetSpeed(0);
        var animation = config.AnimationConfig;
        var idle = animation.LookAtIdles.Length == 0 ? 0 : RandomUtilities.Range(0, animation.LookAtIdles.Length);
        // The same index picks the sound; a shorter list of sounds gives none.
        _currentAudioEvent = animation.LookAtAudioEvents.ElementAtOrDefault(idle);
        // Asked before AnimateSetIdle changes the index: a figure already idling or reacting with
        // this index stays silent.
        if (_currentAudioEvent != null && (graphics.AnimateGetIdleIndex() != idle || !(graphics.IsIdle || graphics.IsReacting)))
            graphics.PlayAudioEvent(_currentAudioEvent);
        graphics.AnimateSetIdle(idle);
        (_timeSincePlayerStoodStil, _timeElapsed, _attentionModifier) = (0, 0, 1);
    }

    public override void Execute(AmbientNpcController owner)
    {
        if (owner.PawnRigidbody is not { } pawn)
            return;
        // Moving restarts only the short count; the still time gathered so far and the lowered
        // attention remain.
        if (pawn.Velocity.LengthSquared() >= 1)
            _timeSincePlayerStoodStil = 0;
        else if (LosesInterest())
        {
            owner.ChooseState();
            return;
        }
        owner.Face(pawn.Position, config.SpeedConfig.RotationSpeed * Time.Delta);
    }

    public override void Exit(AmbientNpcController owner, ISimpleState<AmbientNpcController>? next)
    {
        if (_currentAudioEvent != null)
            graphics.StopAudioEvent(_currentAudioEvent);
        _currentAudioEvent = null;
    }

    private bool LosesInterest()
    {
        _timeSincePlayerStoodStil += Time.Delta;
        _timeElapsed += Time.Delta;
        // With a span of 6, a child that never moves lowers the modifier at 0.2, 0.4 and 0.6
        // seconds to about 0.7, and is dropped after some 4.2 seconds.
        if (_timeElapsed >= config.AttentionSpan * _attentionModifier)
            return true;
        if (_timeSincePlayerStoodStil < DullAfter)
            return false;
        _timeSincePlayerStoodStil = 0;
        if (_attentionModifier > LeastAttention)
            _attentionModifier -= 0.1f;
        return false;
    }
}
