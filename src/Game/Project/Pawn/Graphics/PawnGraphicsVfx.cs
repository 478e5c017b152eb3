/*
 * Two components that drive a pawn's effects. PawnGraphicsVfx starts authored effects on request:
 * short ones by turning their object off and on, death effects and ejection trails through
 * routines that put them away after a set time. A stopped routine never reaches its last step, so
 * ForceStopAllDeathVFX and DisableVFX put the objects away themselves; DisableVFX runs at creation
 * and whenever the component is disabled. EmissionByPawnSpeed works on its own and feeds the speed
 * of the PawnMotor above it into curves at each step.
 */
using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>The effects of a character: jumps, landings, launches, swings and deaths. An effect restarts by waking its object anew.</summary>
public sealed class PawnGraphicsVfx : Component
{
    [Authored] private Animator? _squashAndStretchAnimator;
    [Authored] private Entity? _jumpVfx;
    [Authored] private Entity? _doubleJumpVfx;
    [Authored] private Entity? _landingVfx;
    [Authored] private TrailRenderer? _ejectionJumpTrailVfx;
    [Authored] private ParticleSystem? _ejectionJumpParticlesVfx;
    [Authored] private float _ejectionJumpVfxDuration = 1;
    [Authored] private TrailRenderer? _superEjectionJumpTrailVfx;
    [Authored] private ParticleSystem? _superEjectionJumpParticlesVfx;
    [Authored] private float _superEjectionJumpVfxDuration = 1;
    [Authored] private Entity? _celebrationVfx;
    [Authored] private List<Entity> _attacks = [];
    [Authored] private Dictionary<DeathHandlerConfig.PawnDeathType, VFXDeathConfig> _vfxDeathConfig = [];

    public IReadOnlyDictionary<DeathHandlerConfig.PawnDeathType, VFXDeathConfig> VFXDeathConfigMap => _vfxDeathConfig;

    public void PlayJumpVFX() => Restart(_jumpVfx);
    public void PlayDoubleJumpVFX() => Restart(_doubleJumpVfx);
    public void PlayCelebrationVFX() => Restart(_celebrationVfx);

    /// <summary>The harder the fall, the more the model is squashed.</summary>
    public void PlayLandingVFX(Vector3 velocity, Vector3 previousVelocity)
    {
        Restart(_landingVfx);
        if (_squashAndStretchAnimator == null)
            return;
        // Any z speed below 0.1, negative values included, counts as landing on the spot.
        _squashAndStretchAnimator.SetTrigger(velocity.Z < 0.1f ? "Land" : "LandMoving");
        // Maps a fall speed of 6.5 to weight 0 and 11.5 to weight 1, with everything outside
        // clamped: 9 gives (9 - 1.5) / 5 - 1 = 0.5.
        _squashAndStretchAnimator.SetLayerWeight(_squashAndStretchAnimator.GetLayerIndex("Additive"),
            (Math.Clamp(MathF.Abs(previousVelocity.Y), 6.5f, 11.5f) - 1.5f) / 5 - 1);
    }

    public void PlayEjectionJumpVfx(bool timed)
    {
        // Only a timed jump draws the trail; the particles play either way.
        if (timed && _ejectionJumpTrailVfx is { } trail)
            Start(ShowTrail(trail, _ejectionJumpVfxDuration, endWidth: 0.25f, endLength: 0.1f));
        Replay(_ejectionJumpParticlesVfx);
    }

    public void PlaySuperEjectionJumpVfx(bool timed)
    {
        if (timed && _superEjectionJumpTrailVfx is { } trail)
            Start(ShowTrail(trail, _superEjectionJumpVfxDuration, endWidth: 0.15f, endLength: 0.03f));
        Replay(_superEjectionJumpParticlesVfx);
    }

    public void PlayAttack(int index)
    {
        // An index without an entry is ignored.
        if (index >= 0 && index < _attacks.Count)
            Restart(_attacks[index]);
    }

    public void StopAttacks()
    {
        foreach (var attack in _attacks)
            attack.SetActive(false);
    }

    public void PlayDeathPreVFX(DeathHandlerConfig.PawnDeathType type)
    {
        // Covers every death type, not only this one, so that what is left of an earlier death is
        // gone before this one starts.
        ForceStopAllDeathVFX();
        // The routine is kept in the config because ForceStopAllDeathVFX needs it to end the
        // effect early.
        if (_vfxDeathConfig.TryGetValue(type, out var config) && config.PreVfx is { } effect)
            config.PreVfxSequence = Start(ShowFor(effect, config.PreVfxDuration));
    }

    public void PlayDeathPostVFX(DeathHandlerConfig.PawnDeathType type)
    {
        if (!_vfxDeathConfig.TryGetValue(type, out var config) || config.PostVfx is not { } effect)
            return;
        // An earlier run still waiting would switch the effect off in the middle of the new one.
        config.PostVfxSequence?.Stop();
        config.PostVfxSequence = Start(ShowFor(effect, config.PostVfxDuration));
    }

    public void ForceStopAllDeathVFX()
    {
        foreach (var config in _vfxDeathConfig.Values)
        {
            config.PostVfxSequence?.Stop();
            config.PostVfx?.SetActive(false);
            config.PreVfxSequence?.Stop();
            config.PreVfx?.SetActive(false);
        }
    }

    public void DisableVFX()
    {
        // What would have put these away is a routine, too.
        ForceStopAllDeathVFX();
        StopAllRoutines();
        // A trail routine cut off midway leaves its trail enabled and half shrunk, so both trails
        // are reset here.
        TurnOff(_ejectionJumpTrailVfx);
        TurnOff(_superEjectionJumpTrailVfx);
    }

    protected override void OnCreated() => DisableVFX();

    protected override void OnDisabled() => DisableVFX();

    private static void Restart(Entity? effect)
    {
        effect?.SetActive(false);
        effect?.SetActive(true);
    }

    private static void Replay(ParticleSystem? particles)
    {
        particles?.Stop();
        particles?.Play();
    }

    private static IEnumerator ShowFor(Entity effect, float seconds)
    {
        effect.SetActive(true);
        yield return Wait.Seconds(seconds);
        effect.SetActive(false);
    }

    /// <summary>A trail that grows thinner and shorter until it is gone.</summary>
    private static IEnumerator ShowTrail(TrailRenderer trail, float seconds, float endWidth, float endLength)
    {
        trail.Enabled = true;
        for (var time = 0f; time < seconds; time += Time.Delta)
        {
            // Runs from 0 to 1 and gets there 0.1 seconds early, so the last moment holds the end
            // values. With a duration of 1 second, time 0.45 gives 0.5.
            var share = Math.Clamp(time / (seconds - 0.1f), 0, 1);
            // Width shrinks slowly at first, length quickly: at share 0.5 with the end values of
            // the regular ejection, width is about 0.78 and length about 0.26.
            trail.WidthFactor = float.Lerp(1, endWidth, 1 - MathF.Cos(share * MathF.PI / 2));
            trail.Length = float.Lerp(0.75f, endLength, 1 - (1 - share) * (1 - share));
            yield return null;
        }
        TurnOff(trail);
    }

    private static void TurnOff(TrailRenderer? trail)
    {
        if (trail == null)
            return;
        trail.Enabled = false;
        // Drops what is already drawn, so that the next run doesn't begin with an old streak.
        trail.Clear();
        (trail.WidthFactor, trail.Length) = (1, 1);
    }

    [AuthoredRecord]
    public sealed class VFXDeathConfig
    {
        public Entity? PreVfx;
        public AudioEvent? DeathAudio;
        public float PreVfxDuration;
        public Entity? PostVfx;
        public float PostVfxDuration;
        public float FadeDelay;

        /// <summary>
        /// The routine last started for the effect; it may already have ended.
        /// </summary>
        internal Routine? PreVfxSequence;
        internal Routine? PostVfxSequence;
    }
}

/// <summary>More particles and longer trails the faster the pawn is.</summary>
public sealed class EmissionByPawnSpeed : Component
{
    [Authored("_particleSystemEntryList")] private ParticleSystemEntry[] _particleSystemEntries = [];
    [Authored("_trailRendererEntryList")] private TrailRendererEntry[] _trailRendererEntries = [];

    private PawnMotor? _pawnMotor;
    private float _speed;

    /// <summary>
    /// Looked up once; without a living motor above it the component skips its steps.
    /// </summary>
    protected override void OnCreated() => _pawnMotor = GetInParents<PawnMotor>();

    protected override void OnStep()
    {
        if (!Alive(_pawnMotor))
            return;
        _speed = _pawnMotor.Velocity.Length();
        // Below this speed the curves aren't evaluated, and emitters and trails keep the values of
        // the last faster step.
        if (_speed < 0.01f)
            return;
        foreach (var entry in _particleSystemEntries)
        {
            entry.ParticleSystem.Emitting = true;
            entry.ParticleSystem.Rate = entry.AnimCurve.Evaluate(_speed);
        }
        foreach (var entry in _trailRendererEntries)
            entry.TrailRenderer.Length = entry.AnimCurve.Evaluate(_speed);
    }

    [AuthoredRecord]
    public sealed class ParticleSystemEntry
    {
        public Curve AnimCurve = new();
        public ParticleSystem ParticleSystem = null!;
    }

    [AuthoredRecord]
    public sealed class TrailRendererEntry
    {
        public Curve AnimCurve = new();
        public TrailRenderer TrailRenderer = null!;
    }
}
