/*
 * Runs a floor piece through one cycle: shake, fold, wait, rebuild. CollapsibleCollider holds the
 * timing in a routine that a living pawn starts by entering the trigger, and
 * CollapsibleColliderGraphics does the visible part by tweening its own transform. The graphics
 * take lengths and strengths from a config asset, while the routine has its own delays, so the two
 * must be tuned together.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>A piece of floor that trembles under the pawn, folds away and builds itself up again once nobody is in its way.</summary>
public sealed class CollapsibleCollider : Component
{
    private const float Room = 0.5f;

    [Authored] private PawnTrigger _trigger = null!;
    [Authored] private CollapsibleColliderGraphics _graphics = null!;
    [Authored] private float _collapseDelay = 1;
    [Authored] private float _cooldownDuration = 1;
    [Authored] private LayerMask _pawnLayerMask = new(1 << GameLayers.Pawn);

    /// <summary>
    /// One place is enough, since only whether somebody is there counts, not who or how many.
    /// </summary>
    private readonly Collider[] _found = new Collider[1];
    private Routine? _collapseRoutine;

    protected override void OnCreated()
    {
        _trigger.OnPawnEnter += pawn =>
        {
            // Starts only when no cycle has run yet or the last one is done, so stepping on again
            // while it shakes doesn't begin a second routine.
            if (pawn.DeathHandler is not { IsDead: true } && _collapseRoutine is not { IsDone: false })
                _collapseRoutine = Start(Collapse());
        };
        _graphics.Setup();
    }

    protected override void OnStarted()
    {
        if ((GetInParents<IAttackable>() ?? GetInChildren<IAttackable>()) is { } attackable)
            attackable.CanBeJumpAttacked = false;
    }

    /// <summary>Put to sleep halfway, it stands again when it wakes.</summary>
    protected override void OnDisabled() => _graphics.Setup();

    private IEnumerator Collapse()
    {
        _graphics.Land(_collapseDelay);
        yield return Wait.Seconds(_collapseDelay);
        _graphics.Collapse();
        yield return Wait.Seconds(_cooldownDuration);
        // With the default times the shake starts at 0 s, the fold at 1 s, and from 2 s on this
        // looks once per frame. Rebuilding earlier would push the floor into a pawn standing
        // within Room of the centre.
        while (Physics.InSphere(Transform.Position, Room, _found, _pawnLayerMask) > 0)
            yield return null;
        _graphics.Rebuild();
    }
}

/// <summary>Times in seconds.</summary>
public sealed class CollapsibleColliderGraphicsConfig : Asset
{
    [Authored] public float CollapsedScaleY = 0.05f;
    [Authored] public float CollapseDuration = 0.2f;
    [Authored] public EaseConfig? CollapseEase;
    [Authored] public AudioClipEntry? CollapseAudio;
    [Authored] public float RebuildShakeStrength = 1;
    [Authored] public int RebuildShakeVibrato = 10;
    [Authored] public float RebuildShakeDuration = 0.2f;
    [Authored] public Curve RebuildShakeEase = Curve.Linear((0, 0), (1, 1));
    [Authored] public Curve RebuildScaleEase = Curve.Linear((0, 0), (1, 1));
    [Authored] public float RebuildDuration = 0.2f;
    [Authored] public AudioClipEntry? RebuildAudio;
    [Authored] public float ShakeStrength = 1;
    [Authored] public int ShakeVibrato = 10;
    [Authored] public float ShakeDuration = 1;
    [Authored] public Curve LandingEase = Curve.Linear((0, 0), (1, 1));
    [Authored] public AudioClipEntry? ShakeAudio;
}

public sealed class CollapsibleColliderGraphics : Component
{
    [Authored] private AudioClipPlayer? _audioPlayer;
    [Authored] private CollapsibleColliderGraphicsConfig? _config;

    public void Setup()
    {
        // Running tweens must end first, or they would go on writing over the scale and position
        // set next.
        Tweens.CompleteAll(Transform);
        (Transform.LocalScale, Transform.LocalPosition) = (Vector3.One, default);
    }

    public void Land(float duration)
    {
        // Without a config there is neither sound nor movement, though the routine still waits out
        // its times.
        if (_config == null)
            return;
        Play(_config.ShakeAudio);
        // Shakes from the resting pose, also when the last rebuild is still moving.
        Setup();
        Transform.TweenShake(_config.ShakeDuration, _config.ShakeStrength, _config.ShakeVibrato).Eased(_config.LandingEase);
    }

    public void Collapse()
    {
        if (_config == null)
            return;
        Play(_config.CollapseAudio);
        Tweens.CompleteAll(Transform);
        var fold = Transform.TweenScaleY(_config.CollapsedScaleY, _config.CollapseDuration);
        _config.CollapseEase?.ApplyTo(fold);
    }

    public void Rebuild()
    {
        if (_config == null)
            return;
        Play(_config.RebuildAudio);
        Tweens.CompleteAll(Transform);
        // Only the position is put back. The scale stays folded, because the tween below has to
        // grow from it up to 1.
        Transform.LocalPosition = default;
        Transform.TweenShake(_config.RebuildShakeDuration, _config.RebuildShakeStrength, _config.RebuildShakeVibrato).Eased(_config.RebuildShakeEase);
        Transform.TweenScaleY(1, _config.RebuildDuration).Eased(_config.RebuildScaleEase);
    }

    private void Play(AudioClipEntry? sound)
    {
        if (sound is { HasClip: true })
            _audioPlayer?.PlayOneShot(sound);
    }
}
