/*
 * Shows a goon's particle and object effects at their triggers and ends them again. OnCreated
 * joins both lists in the base class, which passes each trigger on to them; an effect acts only on
 * its own trigger and only while its target is still alive. A target can be detached from the goon
 * to stay in the scene. Detached particles are then destroyed by a timer, while a detached object
 * has none.
 */
namespace Vorn.Project;

/// <summary>What is seen of a goon's moods: dust, stars, marks over its head.</summary>
public sealed class GoonVisualEffects : GoonEffectsHandler
{
    [Authored] private List<ParticleSystemEffect> _visualEffects = [];
    [Authored] private List<ObjectEffect> _objectEffects = [];

    /// <summary>
    /// This is a copy: an effect added to either list later gets no triggers.
    /// </summary>
    protected override void OnCreated() => _effects = [.. _visualEffects, .. _objectEffects];
}

/// <summary>A cloud of particles.</summary>
[AuthoredRecord]
public sealed class ParticleSystemEffect : IGoonEffectHandler
{
    /// <summary>Runs out by itself, or ends with the moment.</summary>
    public enum PlayLogic { PlayOneShot, PlayAndStop }

    public PlayLogic _logic;
    public GoonEffectsHandler.EffectTrigger _trigger;
    public ParticleSystem _particleSystem = null!;

    /// <summary>Stays behind when the goon goes.</summary>
    public bool _unParent;

    public bool Started { get; private set; }

    public void Start(GoonEffectsHandler.EffectTrigger trigger)
    {
        // The timer below may have destroyed the particle system already; a later trigger then
        // does nothing.
        if (trigger != _trigger || !Alive(_particleSystem))
            return;
        Started = true;
        // The wait lets particles sent out at the very end live out their time: a Duration of 2
        // and a Lifetime.Y of 1.5 make 3.5 seconds.
        if (_unParent)
        {
            _particleSystem.Transform.SetParent(null);
            Tweens.After(_particleSystem.Duration + _particleSystem.Lifetime.Y, () => Destroy(_particleSystem.Entity), _particleSystem);
        }
        // Switched on first, since particles on an inactive entity would not play.
        _particleSystem.Entity.SetActive(true);
        _particleSystem.Play();
    }

    public void Stop(GoonEffectsHandler.EffectTrigger trigger)
    {
        if (trigger != _trigger || !Alive(_particleSystem))
            return;
        Started = false;
        if (_logic == PlayLogic.PlayAndStop)
            _particleSystem.Stop();
    }
}

/// <summary>A thing that is there at some moments only.</summary>
[AuthoredRecord]
public sealed class ObjectEffect : IGoonEffectHandler
{
    /// <summary>
    /// The three kinds ending in OnStart change nothing about the object at Stop; UnattachOnStop
    /// does nothing to it at Start.
    /// </summary>
    public enum EffectLogic { EnableOnStart, DisableOnStart, EnableDisable, DisableEnable, UnattachOnStart, UnattachOnStop }

    public EffectLogic _logic;
    public GoonEffectsHandler.EffectTrigger _trigger;
    public Entity _object = null!;

    public bool Started { get; private set; }

    public void Start(GoonEffectsHandler.EffectTrigger trigger)
    {
        if (trigger != _trigger || !Alive(_object))
            return;
        Started = true;
        if (_logic is EffectLogic.EnableOnStart or EffectLogic.EnableDisable)
        {
            // What is there still begins anew.
            _object.SetActive(false);
            _object.SetActive(true);
        }
        else if (_logic is EffectLogic.DisableOnStart or EffectLogic.DisableEnable)
            _object.SetActive(false);
        else if (_logic == EffectLogic.UnattachOnStart)
            _object.Transform.SetParent(null);
    }

    public void Stop(GoonEffectsHandler.EffectTrigger trigger)
    {
        // Whether it was started is not asked: a Stop without a Start still puts the object into
        // its end state.
        if (trigger != _trigger || !Alive(_object))
            return;
        Started = false;
        // The comparison is the new state: true for DisableEnable, which brings the object back,
        // and false for EnableDisable, which hides it.
        if (_logic is EffectLogic.EnableDisable or EffectLogic.DisableEnable)
            _object.SetActive(_logic == EffectLogic.DisableEnable);
        else if (_logic == EffectLogic.UnattachOnStop)
            _object.Transform.SetParent(null);
    }
}
