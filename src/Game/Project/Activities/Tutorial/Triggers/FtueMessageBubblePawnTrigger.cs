/*
 * Crossing the volume leads to Run, which drops the request if it is no longer needed, hides the
 * message, or shows it at once or after more important speech. On entry the request can first wait
 * for the pawn to grind a rail. Separately, Watch follows the pawn in the volume, so that a jump
 * or a ride can complete the step. Routines that still wait are stopped by a hide, and _hasSpoken
 * tells whether there is a message of its own to take away.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>A bubble that a volume shows or hides.</summary>
public sealed class FtueMessageBubblePawnTrigger : Component
{
    public enum TriggerType { PawnEnter, PawnExit }
    public enum HudMessageAction { Show, Hide }

    [Authored] private PawnTrigger? _trigger;
    [Authored] private TriggerType _triggerType;
    /// <summary>
    /// Only matters for PawnEnter; with PawnExit the exit runs the authored action instead.
    /// </summary>
    [Authored] private bool _hideOnPawnExit;
    [Authored] private FtueId? _ftueId;
    [Authored] private bool _ignoreWhenCompleted = true;
    [Authored] private HudMessageAction _messageAction;
    [Authored] private string _hudMessageText = "";
    [Authored] private bool _hudMessageFullscreen;
    [Authored] private Entity? _hudMessageIconTemplate;
    [Authored] private AudioEvent? _voiceAudioEvent;
    [Authored] private string _hudMessageTextDesktop = "";
    [Authored] private Entity? _hudMessageIconTemplateDesktop;
    [Authored] private AudioEvent? _voiceAudioEventDesktop;
    [Authored] private bool _requireTapToContinue;
    [Authored] private bool _completesFtueOnContinue;
    [Authored] private FtueId? _initiatesFtueOnContinue;

    /// <summary>What the words speak of: a star leads to the nearest one while they are said.</summary>
    [Authored] private FtueElementId? _pointsTo;

    /// <summary>What the message asks the child to fetch: who has some isn't asked.</summary>
    [Authored] private CurrencyConfig? _asksFor;

    /// <summary>What the message asks for is a jump in this place.</summary>
    [Authored] private bool _completesFtueOnJump;

    /// <summary>What the message asks for is to get on a vehicle.</summary>
    [Authored] private bool _completesFtueOnRide;

    /// <summary>Said on rails only: who falls past hears nothing.</summary>
    [Authored] private bool _waitForRail;

    /// <summary>Until something more important has been said.</summary>
    [Authored] private bool _waitForVOPriority;
    [Authored] private VoiceOverPriority _priorityOfThisMessage = VoiceOverPriority.DefaultPrio;

    private PawnController? _pupil;
    private bool _inside, _hasSpoken;

    protected override void OnCreated()
    {
        // Without an assigned volume one is looked up with Get; the subscriptions below need one
        // of the two.
        var trigger = _trigger ?? Get<PawnTrigger>()!;
        trigger.OnPawnEnter += pawn =>
        {
            // Kept for both trigger types and set first, because the waits below read it.
            _inside = true;
            if (_triggerType != TriggerType.PawnEnter)
                return;
            if (_waitForRail)
                Start(RunOnRail(pawn));
            else
                InPlay.Do(this, () => _inside, () => Run(_messageAction));
        };
        trigger.OnPawnExit += _ =>
        {
            _inside = false;
            if (_triggerType == TriggerType.PawnExit)
                Run(_messageAction);
            else if (_hideOnPawnExit)
            {
                // What somebody else says now stays.
                if (_hasSpoken)
                    Run(HudMessageAction.Hide);
                // Cleared so that another exit without a new message doesn't hide somebody else's.
                _hasSpoken = false;
                // Needed even if nothing was said: a routine that still waits for a rail or for
                // its turn would otherwise speak after the pawn has left. Run stops routines only
                // when it gets as far as hiding.
                StopAllRoutines();
            }
        };
        if (!_completesFtueOnJump && !_completesFtueOnRide)
            return;
        trigger.OnPawnEnter += Watch;
        trigger.OnPawnExit += _ => Watch(null);
    }

    protected override void OnDisabled() => Watch(null);

    /// <summary>
    /// Moves the subscriptions to the given pawn, or just ends them for null. The old pawn is let
    /// go first, so entering twice doesn't make one jump count twice.
    /// </summary>
    private void Watch(PawnController? pupil)
    {
        if (Alive(_pupil))
        {
            _pupil.Motor.OnJumped -= Jumped;
            _pupil.OnTransitModeChanged -= GotOn;
        }
        _pupil = pupil;
        if (pupil == null)
            return;
        // Both events are followed even if only one is asked for; Jumped and GotOn pass on whether
        // theirs counts.
        pupil.Motor.OnJumped += Jumped;
        pupil.OnTransitModeChanged += GotOn;
    }

    private void Jumped(int jump) => Learnt(_completesFtueOnJump);

    private void GotOn(TransitMode mode) => Learnt(_completesFtueOnRide && mode == TransitMode.Vehicle);

    private void Learnt(bool isWhatWasAsked)
    {
        // The pattern fails for a missing step as well as for a completed one, so either way
        // nothing is hidden.
        if (!isWhatWasAsked || _ftueId is not { IsCompleted: false })
            return;
        // Must come before Complete: with _ignoreWhenCompleted set, Run returns early for a
        // completed step and the message would stay.
        Run(HudMessageAction.Hide);
        _ftueId.Complete();
    }

    private void Run(HudMessageAction action)
    {
        // Holds for hiding as well as for showing.
        if (_ftueId is { IsCompleted: true } && _ignoreWhenCompleted)
            return;
        // The checks after this branch apply to showing only. A balance of 1 of what is asked for
        // is enough to stay silent, and so is already being on a vehicle when the message asks for
        // a ride.
        if (action == HudMessageAction.Hide)
        {
            FtueSystem.Instance.HideHudMessage();
            StopAllRoutines();
        }
        else if (_asksFor != null && GameSceneController.Instance!.Profile.Currency.GetBalance(_asksFor.ItemId).Amount > 0)
            return;
        else if (_completesFtueOnRide && GameSceneController.Instance!.Pawn.TransitMode == TransitMode.Vehicle)
            return;
        else if (_waitForVOPriority)
            Start(ShowWhenItsTurnComes());
        else
            Show();
    }

    private IEnumerator RunOnRail(PawnController pawn)
    {
        // Looks once a frame and ends in two ways: the pawn grinds, or it has left. The check
        // after the loop tells them apart.
        while (_inside && !pawn.Motor.IsGrinding)
            yield return null;
        if (_inside)
            InPlay.Do(this, () => _inside, () => Run(_messageAction));
    }

    private IEnumerator ShowWhenItsTurnComes()
    {
        // Only a strictly higher priority holds the message back; an equal one doesn't, and
        // without a controller there is no wait.
        while (VoiceOverAudioController.Instance is { } voice && voice.CurrentClipPriority > _priorityOfThisMessage)
            yield return null;
        Show();
    }

    private void Show()
    {
        // From here on the exit handler may hide the message as its own.
        _hasSpoken = true;
        var isDesktop = GameInput.DesktopModeEnabled;
        FtueSystem.Instance.ShowHudMessage(new()
        {
            Message = isDesktop ? _hudMessageTextDesktop : _hudMessageText,
            IconOverride = isDesktop ? _hudMessageIconTemplateDesktop : _hudMessageIconTemplate,
            VoiceAudioEvent = isDesktop ? _voiceAudioEventDesktop : _voiceAudioEvent,
            RequiresTapToContinue = _requireTapToContinue,
            Fullscreen = _hudMessageFullscreen,
            ShouldClearCompleteWordActivityOverlay = true,
            TapToContinueCallback = _requireTapToContinue ? GoOn : null,
        });
        if (_pointsTo != null)
            new PointTheWayEvent(_pointsTo).Raise();
    }

    private void GoOn()
    {
        // The tap can come after this component is gone; message and steps are then left alone.
        if (!Alive(this))
            return;
        FtueSystem.Instance.HideHudMessage();
        if (_completesFtueOnContinue)
            _ftueId?.Complete();
        // Doesn't depend on _completesFtueOnContinue: the next step starts even if this one is
        // left open.
        if (_initiatesFtueOnContinue is { } next)
            next.Initiate();
    }
}
