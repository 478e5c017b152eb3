namespace Vorn.Project;

/// <summary>One thing that is seen or heard at a moment of a goon's life. It only minds its own trigger.</summary>
public interface IGoonEffectHandler
{
    bool Started { get; }
    void Start(GoonEffectsHandler.EffectTrigger trigger);
    void Stop(GoonEffectsHandler.EffectTrigger trigger);
}

/// <summary>Starts and stops effects by the name of the moment.</summary>
public abstract class GoonEffectsHandler : Component
{
    public enum EffectTrigger
    {
        None, AttackHitPawn, AttackHitGoon, WasAttacked, AlertState, AggroState, Death, ProximityAttack, Charge, Stumble, AttackHitEnvironment,
        WalkingTowardsPlayer, Fart, RagdollCollidedWithPawn, RagdollCollidedWithGoon, RagdollCollidedWithEnvironment,
    }

    protected List<IGoonEffectHandler> _effects = [];
    protected bool _blockIncomingEvents;

    public void TriggerEffect(EffectTrigger trigger, bool start = true)
    {
        if (_blockIncomingEvents)
            return;
        if (!start)
        {
            EndEffect(trigger);
            return;
        }
        foreach (var effect in _effects)
            effect.Start(trigger);
    }

    public void EndEffect(EffectTrigger trigger)
    {
        foreach (var effect in _effects)
            effect.Stop(trigger);
    }
}
