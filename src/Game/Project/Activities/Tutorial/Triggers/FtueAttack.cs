/*
 * A pawn that enters the volume before the step is completed is stopped, its input is restricted,
 * and a message and an optional highlight appear. Its next attack completes the step and LetGo
 * takes all that back. Disabling the component also goes through LetGo, but leaves the step
 * uncompleted. While a lesson runs _pawn is set, and LetGo clears it, so one lesson is released
 * only once.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Nothing moves until the child has swung its brush.</summary>
public sealed class FtueAttack : Component
{
    [Authored] private FtueElementId? _highlightElementId;
    [Authored] private PawnTrigger _trigger = null!;
    [Authored] private FtueId _ftueId = null!;

    /// <summary>A jump onto it teaches nothing.</summary>
    [Authored] private LooseObjectAttackable? _attackableOrNull;
    [Authored] private string _hudMessageText = "";
    [Authored] private AudioEvent? _hudMessageVoiceAudio;
    [Authored] private Entity? _hudMessageIconTemplate;
    [Authored] private Entity? _hudMessageIconTemplateDesktop;

    private PawnController? _pawn;

    protected override void OnCreated() => _trigger.OnPawnEnter += PawnEntered;

    protected override void OnEnabled()
    {
        if (_attackableOrNull != null)
            _attackableOrNull.CanBeJumpAttacked = false;
    }

    /// <summary>The place is left without a swing: it will ask again.</summary>
    protected override void OnDisabled() => LetGo("Attack ftue left");

    private void PawnEntered(PawnController pawn)
    {
        if (_ftueId.IsCompleted)
            return;
        // The input is held below, but that alone wouldn't take away speed already gained.
        pawn.Motor.KillVelocity();
        _ftueId.Initiate();
        GameInput.Instance?.HoldForLesson(GameInput.DisabledInput.AllButInteractAndCameraPan, "Attack ftue");
        FtueSystem.Instance.ShowHudMessage(new()
        {
            Message = _hudMessageText,
            VoiceAudioEvent = _hudMessageVoiceAudio,
            IconOverride = GameInput.DesktopModeEnabled ? _hudMessageIconTemplateDesktop : _hudMessageIconTemplate,
        });
        if (_highlightElementId is not null)
            FtueElementView.SetHighlighted(_highlightElementId, true);
        // Entering again during the lesson must not subscribe twice, or one swing would run
        // PawnAttacked twice.
        if (_pawn == null)
            pawn.PawnAttack.OnAttack += PawnAttacked;
        _pawn = pawn;
    }

    private void PawnAttacked()
    {
        _ftueId.Complete();
        LetGo("Attack ftue completed");
    }

    private void LetGo(string source)
    {
        // No lesson is running: going on would hide a message or release an input hold that
        // belongs to somebody else.
        if (_pawn == null)
            return;
        // If the pawn is gone, only the unsubscription is skipped; highlight, message and input
        // must still be released.
        if (Alive(_pawn))
            _pawn.PawnAttack.OnAttack -= PawnAttacked;
        _pawn = null;
        if (_highlightElementId is not null)
            FtueElementView.SetHighlighted(_highlightElementId, false);
        FtueSystem.Instance.HideHudMessage();
        GameInput.Instance?.HoldForLesson(GameInput.DisabledInput.None, source);
    }
}
