/*
 * Switches an animation parameter, a modifier and an effect of the goon on or off while passing
 * the child's answer through unchanged. The authored timing picks the moment: OnStart and OnStop
 * serve the timings tied to the run, OnUpdate those tied to the child's answer. Each of them ends
 * in Play or Stop, except that MaintainWhileRunning also sets the animation again during the run.
 * With None the node merely runs its child.
 */
using static Vorn.Project.AI.BehaviourTree.TriggerEvent.AnimationTimingType;

namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Plays an animation and an effect around the run of its child.</summary>
public sealed class TriggerEvent : DecoratorNode
{
    public enum AnimationTimingType
    {
        None, PlayOnStart, PlayOnStop, StopOnStart, StopOnStop, PlayOnStartStopOnStop, PlayOnSuccess, StopOnSuccess, PlayOnFailure, StopOnFailure,
        MaintainWhileRunning,
    }

    [Authored] private GoonAnimationHandler.AnimationParameter _animationParameter;
    [Authored] private GoonAnimationHandler.AnimationModifier _animationModifier;
    [Authored] private GoonEffectsHandler.EffectTrigger _effectTrigger;
    [Authored] private AnimationTimingType _triggerTiming;

    protected override void OnStart()
    {
        // The last two timings are pairs: what is played here is stopped again in OnStop, so a
        // timing added to one list may need its place in the other.
        if (_triggerTiming is PlayOnStart or PlayOnStartStopOnStop or MaintainWhileRunning)
            Play();
        else if (_triggerTiming == StopOnStart)
            Stop();
    }

    protected override void OnStop()
    {
        if (_triggerTiming == PlayOnStop)
            Play();
        else if (_triggerTiming is StopOnStop or PlayOnStartStopOnStop or MaintainWhileRunning)
            Stop();
    }

    protected override TaskResult OnUpdate()
    {
        var answer = Child.Update();
        // The child must be asked first, as its answer decides here. PlayOnSuccess does nothing at
        // Running or Failure, and timings without a case fall through to the return.
        switch (_triggerTiming)
        {
            case PlayOnSuccess when answer == TaskResult.Success:
            case PlayOnFailure when answer == TaskResult.Failure:
                Play();
                break;
            case StopOnSuccess when answer == TaskResult.Success:
            case StopOnFailure when answer == TaskResult.Failure:
                Stop();
                break;
            // OnStart has already started the effect, so Animate is called instead of Play: the
            // animation is set anew at each running tick without triggering the effect again.
            case MaintainWhileRunning when answer == TaskResult.Running:
                Animate();
                break;
        }
        return answer;
    }

    private void Play()
    {
        Animate();
        TriggerEffect(true);
    }

    /// <summary>
    /// Turns off the parameter and the effect; a modifier set by Animate is not touched.
    /// </summary>
    private void Stop()
    {
        if (_animationParameter != GoonAnimationHandler.AnimationParameter.None)
            Goon.AnimationHandler?.SetAnimationParameter(_animationParameter, false);
        TriggerEffect(false);
    }

    private void Animate()
    {
        if (_animationParameter != GoonAnimationHandler.AnimationParameter.None)
            Goon.AnimationHandler?.SetAnimationParameter(_animationParameter, true);
        if (_animationModifier != GoonAnimationHandler.AnimationModifier.None)
            Goon.AnimationHandler?.SetAnimationModifier(_animationModifier);
    }

    /// <summary>
    /// Sound and visuals get the same trigger and the same flag, and a goon that lacks one of the
    /// handlers still gets the other.
    /// </summary>
    private void TriggerEffect(bool start)
    {
        if (_effectTrigger == GoonEffectsHandler.EffectTrigger.None)
            return;
        Goon.SoundEffects?.TriggerEffect(_effectTrigger, start);
        Goon.VisualEffects?.TriggerEffect(_effectTrigger, start);
    }
}
