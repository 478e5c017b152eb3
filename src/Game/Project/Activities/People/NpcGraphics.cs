/*
 * Passes animation and sound requests for one character on to its animators as a group and to an
 * optional audio handler. Both are fetched in OnCreated, so animation calls and state queries
 * before that fail on null. The state and parameter names are plain strings that must match the
 * animator controllers.
 */
namespace Vorn.Project;

/// <summary>What a character shows and sounds like, for those who needn't know its animators.</summary>
public sealed class NpcGraphics : Component
{
    [Authored] private Animator[] _animators = [];

    private SynchronizedAnimators _together = null!;
    private AnimatorAudioEventsHandler? _audioEventsHandler;

    public bool IsIdle => _together.GetStateIsName("Idle_Break");
    public bool IsReacting => _together.GetStateIsName("Reaction") || _together.GetStateIsName("ReactionToStand") || _together.GetStateIsTag("Reaction");

    public void AnimateSetSpeed(float speed) => _together.SetFloat("Speed", speed);
    public void SetTrigger(string name) => _together.SetTrigger(name);
    public void SetBool(string name, bool value) => _together.SetBool(name, value);
    public void AnimateCelebration() => _together.SetTrigger("Celebrating");
    public void AnimateSetCelebrating(bool celebrating) => _together.SetBool("Celebrating", celebrating);
    public void AnimateSetIdle(int index) => _together.SetFloat("Idle_Index", index);
    public float AnimateGetIdleIndex() => _together.GetFloat("Idle_Index");
    /// <summary>
    /// Draws a fraction between 0 and 1, where AnimateSetIdle writes a whole index to the same
    /// parameter.
    /// </summary>
    public void AnimateRandomizeIdle() => _together.SetFloat("Idle_Index", RandomUtilities.Range(0f, 1f));
    public void PlayAudioEvent(AudioEvent? audioEvent) => _audioEventsHandler?.PlayOneShotEvent(audioEvent);
    public void StopAudioEvent(AudioEvent? audioEvent) => _audioEventsHandler?.StopOneShotEvent(audioEvent);

    protected override void OnCreated() => (_together, _audioEventsHandler) = (new(_animators), Get<AnimatorAudioEventsHandler>());
}
