namespace Vorn.Project;

/// <summary>Clips call it by the names of moments and at every step of a foot.</summary>
public sealed class AnimationEventTransmitter : Component
{
    [Authored] private List<GoonEffectsHandler> _effectsHandler = [];
    [Authored] private AudioEventPlayer? _audioEventPlayer;
    [Authored] private AudioEvent? _step;

    public void ReceiveEvent(string moment)
    {
        if (Enum.TryParse<GoonEffectsHandler.EffectTrigger>(moment, out var trigger))
            foreach (var handler in _effectsHandler)
                handler.TriggerEffect(trigger);
    }

    public void ReceiveStep() => _audioEventPlayer?.PlayOneShot(_step);
}
