/*
 * Shows a message when enabled and then adds up the time in which the look input is strong enough.
 * Once the sum exceeds the authored duration, it hides the message, completes the step and
 * initiates the next one, if there is one. Each enabling starts the count again from zero.
 */
using Vorn.Core.Interaction;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Ends once the child has looked around for a while.</summary>
public sealed class CameraFtueTrigger : Component
{
    [Authored] private FtueId _cameraFtue = null!;
    [Authored] private FtueId? _nextFtue;
    [Authored] private float _ftueActiveInputDuration = 2;

    /// <summary>Slower looking doesn't count. A calm hand turns a mouse by little in a frame.</summary>
    [Authored] private float _minimumRequiredInputVecotrMagnitude = 0.05f;
    [Authored] private string _hudMessageText = "";
    [Authored] private AudioEvent? _hudMessageVoiceAudio;
    [Authored] private Entity? _hudMessageIconTemplate;
    [Authored] private string _hudMessageDesktopText = "";
    [Authored] private AudioEvent? _hudMessageDesktopVoiceAudio;
    [Authored] private Entity? _hudMessageDesktopIconTemplate;

    private CameraLookInput? _lookInput;
    private float _duration;
    private bool _isDone;

    public FtueId FtueId => _cameraFtue;

    protected override void OnEnabled()
    {
        // Read once per enabling: text, icon and voice are all chosen by the same answer.
        var isDesktop = GameInput.DesktopModeEnabled;
        FtueSystem.Instance.ShowHudMessage(new()
        {
            Message = isDesktop ? _hudMessageDesktopText : _hudMessageText,
            IconOverride = isDesktop ? _hudMessageDesktopIconTemplate : _hudMessageIconTemplate,
            VoiceAudioEvent = isDesktop ? _hudMessageDesktopVoiceAudio : _hudMessageVoiceAudio,
        });
        (_duration, _isDone, _lookInput) = (0, false, FindFirst<PawnInputController>()?.LookInput);
        // Without the input OnFrame returns at once, so the step can't be completed from here.
        if (_lookInput == null)
            Log.Error("Unable to locate LookInput, shouldn't happen.", this);
    }

    protected override void OnFrame()
    {
        if (_isDone || _lookInput == null)
            return;
        // The time is a sum, not a streak: with a duration of 2, looking for 1.5 seconds, resting,
        // and looking for a little over 0.5 is enough. Unscaled time keeps the count independent
        // of the game's time scale.
        if (_lookInput.HasInput && _lookInput.InputVector.Length() >= _minimumRequiredInputVecotrMagnitude)
            _duration += Time.UnscaledDelta;
        if (_duration <= _ftueActiveInputDuration)
            return;
        // Once: a step that is completed again gives its presents again.
        _isDone = true;
        FtueSystem.Instance.HideHudMessage();
        _cameraFtue.Complete();
        if (_nextFtue is null)
            return;
        // Only a step at None is initiated, so one that runs or is done isn't started over.
        if (_nextFtue.State != FtueStateType.None)
            Log.Error($"Unable to initiate {_nextFtue.Id} because it has already been started or completed", this);
        else
            _nextFtue.Initiate();
    }
}
