/*
 * Ties effects to a pawn entering or leaving a PawnTrigger. PawnVolume is for effects that must be
 * undone: it remembers the motor it changed and pairs each Begin with an End as long as that motor
 * lives, so subclasses only write the two halves. The other components act on the events directly
 * and keep no pawn.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Changes something about the pawn for as long as it is inside, and takes that back also when the volume goes first.</summary>
public abstract class PawnVolume : Component
{
    [Authored] private PawnTrigger? _trigger;

    private PawnMotor? _pawnMotor;

    protected abstract void Begin(PawnMotor motor);
    protected abstract void End(PawnMotor motor);

    /// <summary>
    /// The authored trigger comes first, then one on the same entity, and only then a new one, so
    /// OnEnabled can rely on having it.
    /// </summary>
    protected override void OnCreated() => _trigger ??= Get<PawnTrigger>() ?? Entity.Add<PawnTrigger>();

    protected override void OnEnabled()
    {
        _trigger!.OnPawnEnter += OnPawnEnter;
        _trigger.OnPawnExit += OnPawnExit;
    }

    protected override void OnDisabled()
    {
        _trigger!.OnPawnEnter -= OnPawnEnter;
        _trigger.OnPawnExit -= OnPawnExit;
        // No exit event can arrive after unsubscribing, so a pawn still inside is released here.
        Leave();
    }

    private void OnPawnEnter(PawnController pawn)
    {
        // A second enter without an exit ends the first effect before the next begins, which keeps
        // counters such as the one for respawn recording in balance.
        Leave();
        Begin(_pawnMotor = pawn.Motor);
    }

    private void OnPawnExit(PawnController pawn) => Leave();

    private void Leave()
    {
        // The motor may be gone before the pawn could leave; then there is nothing left to undo.
        if (Alive(_pawnMotor))
            End(_pawnMotor);
        // Makes a second Leave do nothing, for instance when the volume is disabled after the pawn
        // has left.
        _pawnMotor = null;
    }
}

/// <summary>The pawn falls lighter or heavier here.</summary>
public sealed class GravityVolume : PawnVolume
{
    [Authored] private float _scale = 1;

    protected override void Begin(PawnMotor motor) => motor.Modifiers.GravityMultiplier = _scale;
    /// <summary>
    /// Goes back to 1, not to whatever stood there before Begin.
    /// </summary>
    protected override void End(PawnMotor motor) => motor.Modifiers.GravityMultiplier = 1;
}

/// <summary>Nobody is brought back to a place like this.</summary>
public sealed class DisableRespawnRecordingTrigger : PawnVolume
{
    protected override void Begin(PawnMotor motor) => motor.IncrementRecordingDisabledCount();
    /// <summary>
    /// Has to match one increment exactly, which Leave sees to.
    /// </summary>
    protected override void End(PawnMotor motor) => motor.DecrementRecordingDisabledCount();
}

/// <summary>Under a roof no foot splashes.</summary>
public sealed class DryGroundTrigger : PawnVolume
{
    protected override void Begin(PawnMotor motor) => motor.Graphics?.SetAllowWetFootStepsVFX(false);
    protected override void End(PawnMotor motor) => motor.Graphics?.SetAllowWetFootStepsVFX(true);
}

/// <summary>Something is there only while the pawn is near.</summary>
public sealed class ObjectActivationPawnTrigger : Component
{
    [Authored] private Entity _target = null!;
    [Authored] private PawnTrigger? _trigger;
    [Authored] private bool _activatesOnEnter = true;
    [Authored] private bool _deactivatesOnExit = true;
    [Authored] private bool _startsInactive = true;

    protected override void OnCreated()
    {
        // Sets the state before any pawn comes. With _deactivatesOnExit off, the target stays on
        // after the first enter.
        _target.SetActive(!_startsInactive);
        var trigger = _trigger ?? Get<PawnTrigger>()!;
        if (_activatesOnEnter)
            trigger.OnPawnEnter += _ => _target.SetActive(true);
        if (_deactivatesOnExit)
            trigger.OnPawnExit += _ => _target.SetActive(false);
    }
}

/// <summary>A way that leads somewhere else at once.</summary>
public sealed class PawnTeleportTrigger : Component
{
    [Authored] private Transform _target = null!;
    [Authored] private PawnTrigger? _trigger;
    [Authored] private bool _useTeleportFadeToBlack = true;
    [Authored] private AudioEvent? _teleportAudioEvent;
    [Authored] private AudioEvent? _postTeleportAudioEvent;
    [Authored] private float _postTeleportAudioDelay;

    protected override void OnCreated() => (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += pawn =>
    {
        pawn.Teleport(_target.Position, _target.Rotation, _useTeleportFadeToBlack);
        _teleportAudioEvent?.PlayOneShot();
        // The delay counts from the call to Teleport and doesn't wait for the fade.
        Start(PlayLater());
        // Only for the jump without a fade: the pawn would otherwise keep the speed it came in
        // with.
        if (!_useTeleportFadeToBlack)
            pawn.Motor.KillVelocity();
    };

    private IEnumerator PlayLater()
    {
        yield return Wait.Seconds(_postTeleportAudioDelay);
        _postTeleportAudioEvent?.PlayOneShot();
    }
}

/// <summary>Puts the pawn back where it last stood well.</summary>
public sealed class ResetPawnToLastKnownPositionTrigger : Component
{
    [Authored] private PawnTrigger? _trigger;

    protected override void OnCreated() => (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += static pawn => pawn.Motor.RespawnToLastKnownGoodPositionWithFade();
}
