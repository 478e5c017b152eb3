/*
 * Finds the ground below with a ray and plays the footstep event listed for it through the audio
 * handler. FootPush takes the same path, so a push sounds like a step.
 */
namespace Vorn.Project.Pawn;

/// <summary>Lets each step sound like the ground under it. Called by the clips of walking and pushing.</summary>
public sealed class FootstepAudioEventHandler : Component
{
    [Authored] private AnimatorAudioEventsHandler _animatorAudioEventsHandler = null!;
    [Authored] private GroundAudioCollectionConfig _groundAudio = null!;

    public void Footstep()
    {
        // Starts one unit above the entity, so that an origin level with the surface or slightly
        // in it still hits. In the air, with nothing below, there is no sound.
        if (!Physics.Ray(Transform.Position + Vector3.UnitY, -Vector3.UnitY, out var hit))
            return;
        // Unmarked ground takes the default entry. Marked ground whose entry has no footstep gets
        // a warning instead of that default.
        if (hit.Collider.Get<GroundModifier>() is not { } modifier)
        {
            _animatorAudioEventsHandler.PlayOneShotEvent(_groundAudio.GetDefaultAudio().FootStep);
            return;
        }
        var ground = modifier.ConfigOrDefault;
        if (_groundAudio.GetGroundAudio(ground).FootStep is { } step)
            _animatorAudioEventsHandler.PlayOneShotEvent(step);
        else
            Log.Warning("Failed to find footstep for surface: " + ground, this);
    }

    public void FootPush() => Footstep();
}
