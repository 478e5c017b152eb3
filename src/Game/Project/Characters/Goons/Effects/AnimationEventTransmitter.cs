namespace Vorn.Project;

/// <summary>Clips call it by the names of moments, at every step of a foot, and when there is nothing to do but to mumble.</summary>
public sealed class AnimationEventTransmitter : Component
{
    [Authored] private List<GoonEffectsHandler> _effectsHandler = [];
    [Authored] private AudioEventPlayer? _audioEventPlayer;
    [Authored] private AudioEvent? _step;
    [Authored] private AudioEvent? _mumble;

    public void ReceiveEvent(string moment)
    {
        if (Enum.TryParse<GoonEffectsHandler.EffectTrigger>(moment, out var trigger))
            foreach (var handler in _effectsHandler)
                handler.TriggerEffect(trigger);
    }

    public void ReceiveStep() => _audioEventPlayer?.PlayOneShot(_step);
    public void ReceiveMumble() => _audioEventPlayer?.PlayOneShot(_mumble);
}
