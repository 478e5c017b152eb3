/*
 * Plays animations or particles once, when a tutorial step reaches TriggerState. On creation the
 * base class lets Find collect the players and, if that succeeds, registers with FtueSystem; the
 * first matching state given to SetFtueState calls Play and unregisters. The subclasses differ in
 * the kind of component they collect and play.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Plays once, when its step reaches a state.</summary>
public abstract class FtueStateShow : Component, IFtueEventHandler
{
    [Authored] private FtueId _ftueId = null!;
    [Authored] public FtueStateType TriggerState;

    public FtueId FtueId => _ftueId;

    public void SetFtueState(FtueStateType state)
    {
        if (state != TriggerState)
            return;
        Play();
        // This is what makes it play once: without it, a later report of the same state would play
        // again.
        FtueSystem.Instance.UnregisterCompletedHandler(this);
    }

    /// <returns>False when there is nothing to play.</returns>
    protected abstract bool Find();

    /// <summary>
    /// Reached by way of the registration, which needs Find to have returned true, so the list is
    /// already filled.
    /// </summary>
    protected abstract void Play();

    protected override void OnCreated()
    {
        // Find runs first, so a missing parent is logged even if the system has not been
        // initiated. Both are checked only at creation and not tried again.
        if (Find() && FtueSystem.Instance.HasBeenInitiated)
            FtueSystem.Instance.RegisterCompletedHandler(this);
    }

    protected override void OnRemoved() => FtueSystem.Instance.UnregisterCompletedHandler(this);
}

public sealed class FtueAnimationClipTrigger : FtueStateShow
{
    [Authored] private Entity? _animationsParent;

    private List<ClipPlayer> _animationComponents = [];

    protected override bool Find()
    {
        if (_animationsParent == null)
        {
            Log.Error("Animations parent not assigned, bailing.", this);
            return false;
        }
        _animationComponents = _animationsParent.GetAllInChildren<ClipPlayer>();
        // An empty list is only worth a warning: the handler still registers, and Play then does
        // nothing.
        if (_animationComponents.Count == 0)
            Log.Warning("Couldnt find any animation components in children!", this);
        return true;
    }

    protected override void Play() => _animationComponents.ForEach(static animation => animation.Play());
}

public sealed class FtueParticleTrigger : FtueStateShow
{
    [Authored] private Entity? _particleParent;

    private List<ParticleSystem> _particleSystems = [];

    protected override bool Find()
    {
        if (_particleParent == null)
        {
            Log.Error("Particle parent not assigned, bailing.", this);
            return false;
        }
        // Collected once, so particle systems added under the parent later are not played.
        _particleSystems = _particleParent.GetAllInChildren<ParticleSystem>();
        if (_particleSystems.Count == 0)
            Log.Warning("Couldnt find any particle systems in children!", this);
        return true;
    }

    protected override void Play() => _particleSystems.ForEach(static particles => particles.Play());
}
