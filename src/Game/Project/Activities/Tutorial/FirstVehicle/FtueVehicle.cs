/*
 * Runs the lesson of getting on the vehicle. When the step is initiated, OnActivated takes the
 * pawn out of vehicle mode, highlights an element and shows a message. The pawn's change to
 * vehicle mode completes the step, and the end of the step brings OnDeactivated, which undoes
 * subscription, highlight and message. A follow-up message can come after that.
 */
using System.Globalization;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Teaches the child to get on its vehicle: from the start of the step until it rides.</summary>
public sealed class FtueVehicle : FtueBehaviour
{
    [Authored] private FtueElementId? _highlightElementId;
    [Authored] private bool _skipFollowupMessage = true;

    // {0} is the vehicle's name.
    [Authored] private string _hudMessageText = "";
    [Authored] private Entity? _hudMessageIconTemplate;
    [Authored] private AudioEvent? _hudMessageVoiceAudio;
    [Authored] private string _hudFollowupMessageText = "";
    [Authored] private Entity? _hudFollowupMessageIconTemplate;
    [Authored] private AudioEvent? _hudFollowupMessageVoiceAudio;
    /// <summary>
    /// With desktop mode on, these replace the ones above as a set; an empty desktop text does not
    /// fall back to the other.
    /// </summary>
    [Authored] private string _hudMessageTextDesktop = "";
    [Authored] private Entity? _hudMessageIconTemplateDesktop;
    [Authored] private AudioEvent? _hudMessageVoiceAudioDesktop;
    [Authored] private string _hudFollowupMessageTextDesktop = "";
    [Authored] private Entity? _hudFollowupMessageIconTemplateDesktop;
    [Authored] private AudioEvent? _hudFollowupMessageVoiceAudioDesktop;

    private PawnController? _pawn;

    protected override void OnActivated()
    {
        _pawn = FindFirst<PawnController>()!;
        // The lesson waits for a change to Vehicle, so the pawn has to start in another mode.
        _pawn.TransitMode = TransitMode.Parkour;
        _pawn.OnTransitModeChanged += TransitModeChanged;
        Highlight(true);
        // Named fills in the vehicle's name in lower case: "Hop on your {0}" with Red Bike reads
        // "Hop on your red bike". Without a vehicle the place stays empty.
        Ftue.ShowHudMessage(GameInput.DesktopModeEnabled
            ? new() { Message = Named(_hudMessageTextDesktop), IconOverride = _hudMessageIconTemplateDesktop, VoiceAudioEvent = _hudMessageVoiceAudioDesktop }
            : new() { Message = Named(_hudMessageText), IconOverride = _hudMessageIconTemplate, VoiceAudioEvent = _hudMessageVoiceAudio });
    }

    protected override void OnDeactivated()
    {
        // The pawn may be gone before this component; the highlight and the message are cleared
        // all the same.
        if (Alive(_pawn))
            _pawn.OnTransitModeChanged -= TransitModeChanged;
        Highlight(false);
        Ftue.HideHudMessage();
    }

    private void TransitModeChanged(TransitMode mode)
    {
        if (mode != TransitMode.Vehicle)
            return;
        // Has to come before the follow-up: the end of the step hides the message on show, and
        // would take the follow-up with it.
        CompleteFtue();
        var isDesktop = GameInput.DesktopModeEnabled;
        var text = isDesktop ? _hudFollowupMessageTextDesktop : _hudFollowupMessageText;
        // Needs a text and the skip flag off. The flag is on by default, so designers have to
        // clear it to get a follow-up.
        if (text.Length > 0 && !_skipFollowupMessage)
            Ftue.ShowHudMessage(new()
            {
                Message = text,
                IconOverride = isDesktop ? _hudFollowupMessageIconTemplateDesktop : _hudFollowupMessageIconTemplate,
                VoiceAudioEvent = isDesktop ? _hudFollowupMessageVoiceAudioDesktop : _hudFollowupMessageVoiceAudio,
                RequiresTapToContinue = true,
            });
    }

    private void Highlight(bool highlighted)
    {
        if (_highlightElementId is not null)
            FtueElementView.SetHighlighted(_highlightElementId, highlighted);
    }

    /// <summary>A gear set without a vehicle must not end the lesson, which locks all other input.</summary>
    private static string Named(string text) =>
        string.Format(CultureInfo.InvariantCulture, text, GameSceneController.Instance!.Profile.Character.CurrentVehicleConfig?.PrettyName.ToLowerInvariant());
}
