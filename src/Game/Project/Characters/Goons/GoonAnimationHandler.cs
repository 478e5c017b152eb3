/*
 * Drives one goon's Animator for callers that name a parameter or a modifier rather than the
 * animator's own strings. Parameters go straight through, while modifiers choose the value of
 * MovementState and remember the last patrol or guard stance as the one to return to. Getting up
 * takes SampleGetUp for the pose of the bones and PlayGetUp for the state itself. Ragdoll mode and
 * distance each keep their own flag, so that ending one does not wake an animator the other still
 * holds still.
 */
namespace Vorn.Project;

/// <summary>Turns the tree's wishes into parameters of the animator, which rests while the goon is a doll or far away.</summary>
public sealed class GoonAnimationHandler : Component
{
    public enum AnimationParameter { None, Move, Push, Taunt, Alert, Aggro, Idle, Blocked, Confused, GetUpFromBack, GetUpFromFront, Patrol, Guard, Death }
    public enum AnimationModifier { None, Patrol, Guard, Alert, Search, Aggressive, Default }

    private const string _onBackClipName = "NPC_Goon_Get_Up_Back";
    private const string _onFrontClipName = "NPC_Goon_Get_Up_Front";

    [Authored] private Animator _animator = null!;

    private AnimationModifier _defaultModifier;
    private bool _inRagdollMode;
    private bool _isDisabledByLod;

    public Animator Animator => _animator;
    public bool InRagdollMode => _inRagdollMode;

    public void SetAnimationParameter(AnimationParameter parameter, bool enable)
    {
        // None, Patrol, Guard and Death have no case here and change nothing.
        switch (parameter)
        {
            case AnimationParameter.Move: _animator.SetBool("Moving", enable); break;
            case AnimationParameter.Push: _animator.SetBool("Pushing", enable); break;
            case AnimationParameter.Taunt: _animator.SetBool("Taunting", enable); break;
            case AnimationParameter.Alert: _animator.SetBool("Alert", enable); break;
            case AnimationParameter.Aggro: _animator.SetBool("Aggro", enable); break;
            case AnimationParameter.Idle: _animator.SetBool("Idle", enable); break;
            case AnimationParameter.Blocked: _animator.SetBool("Blocked", enable); break;
            case AnimationParameter.Confused: _animator.SetBool("Confused", enable); break;
            // Both get-up cases ignore enable, since the number itself picks the side: 0 for the
            // back, 1 for the front.
            case AnimationParameter.GetUpFromBack: _animator.SetFloat("GettingUpState", 0); break;
            case AnimationParameter.GetUpFromFront: _animator.SetFloat("GettingUpState", 1); break;
        }
    }

    public void SetAnimationModifier(AnimationModifier modifier)
    {
        // Guard, then Alert, then Default takes MovementState through 0, 2 and 0. Before the first
        // Patrol or Guard the remembered stance is None, so Default changes nothing.
        if (modifier == AnimationModifier.Default)
            modifier = _defaultModifier;
        else if (modifier is AnimationModifier.Patrol or AnimationModifier.Guard)
            _defaultModifier = modifier;
        if (modifier != AnimationModifier.None)
            _animator.SetFloat("MovementState", modifier switch { AnimationModifier.Patrol => 1, AnimationModifier.Guard => 0, _ => 2 });
    }

    public void SetRagdollMode(bool inRagdollMode)
    {
        _inRagdollMode = inRagdollMode;
        EvaluateActiveState();
    }

    public void SetDisabledByLod(bool disabled)
    {
        _isDisabledByLod = disabled;
        EvaluateActiveState();
    }

    /// <summary>
    /// Leaves both flags alone, so the next SetRagdollMode or SetDisabledByLod may switch the
    /// animator on again.
    /// </summary>
    public void DisableAnimator() => _animator.Enabled = false;

    /// <summary>Puts the bones into the first moment of standing up.</summary>
    public void SampleGetUp(bool fromBack)
    {
        var name = fromBack ? _onBackClipName : _onFrontClipName;
        // First throws when no clip has exactly this name.
        _animator.Sample(_animator.Controller!.Clips.First(clip => clip.Name == name), 0);
    }

    public void PlayGetUp(bool fromBack)
    {
        SetAnimationParameter(fromBack ? AnimationParameter.GetUpFromBack : AnimationParameter.GetUpFromFront, true);
        _animator.Play("Getting Up");
    }

    private void EvaluateActiveState() => _animator.Enabled = !_inRagdollMode && !_isDisabledByLod;
}
