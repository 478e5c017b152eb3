/*
 * Plays an ability's sounds, animation speed and hooks on the pawn found among the entity's
 * parents. Activate adds the ability to Owners and Deactivate must be called with the same
 * instance to take it out again; the number left in Owners decides only whether the entity may be
 * switched off.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>What is seen and heard around the pawn while an ability runs. Abilities with the same effect share it.</summary>
public sealed class AbilityFX : Component
{
    [Authored] private bool _deactivateObjectWhenDeactivated;
    [Authored] private AudioEvent? _activateAudioEvent;
    [Authored] private AudioEvent? _deactivateAudioEvent;

    /// <summary>Sounds on and on, and fades in and out in so many seconds.</summary>
    [Authored] private AudioEvent? _effectActiveAudioEvent;
    [Authored] private float _effectActiveFadeIn = 1;

    /// <summary>Of the pawn's own movements.</summary>
    [Authored] private float _animationPlaybackSpeed = 1;
    [Authored] public Hook OnActivated = new();
    [Authored] public Hook OnDeactivated = new();

    public List<AbilityInstance> Owners { get; } = [];

    /// <summary>
    /// Looked up at each use. With no pawn above, sounds and speed are skipped, while Owners and
    /// the hooks still work.
    /// </summary>
    private PawnGraphics? Pawn => GetInParents<PawnGraphics>();

    public void Activate(AbilityInstance ability)
    {
        Owners.Add(ability);
        Entity.SetActive(true);
        if (Pawn is { } pawn)
        {
            if (_activateAudioEvent != null)
                pawn.AudioEventHandler.PlayOneShotEvent(_activateAudioEvent);
            if (_effectActiveAudioEvent != null)
                pawn.AudioEventHandler.FadeInEvent(_effectActiveAudioEvent, _effectActiveFadeIn);
            pawn.SetAnimationPlaybackSpeed(_animationPlaybackSpeed);
        }
        OnActivated.Raise();
    }

    public void Deactivate(AbilityInstance ability)
    {
        Owners.Remove(ability);
        OnDeactivated.Raise();
        if (Pawn is { } pawn)
        {
            if (_deactivateAudioEvent != null)
                pawn.AudioEventHandler.PlayOneShotEvent(_deactivateAudioEvent);
            if (_effectActiveAudioEvent != null)
                pawn.AudioEventHandler.FadeOutEvent(_effectActiveAudioEvent, _effectActiveFadeIn, stopAfterFade: true);
            pawn.SetAnimationPlaybackSpeed(1);
        }
        // With two abilities sharing the effect, the first to end brings the count from 2 to 1 and
        // the object stays on; the second brings it to 0.
        if (Owners.Count == 0 && _deactivateObjectWhenDeactivated)
            Entity.SetActive(false);
    }
}
