/*
 * Teaches how to paint a wall: entering a volume brings up a highlight and a HUD message, and a
 * finished PNS completes one step and initiates the next. PawnEntered starts Tell, which may first
 * wait for currency; TakeBack stops it and removes what it showed; PnsCompleted leaves the delayed
 * change of steps to GoOn. The volume is wired once in OnCreated, the system events from OnEnabled
 * to OnDisabled.
 */
using System.Collections;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The first word: says how to use a wall, and goes on when a word has been painted.</summary>
public sealed class FtuePnsTrigger : Component, IFtueEventHandler
{
    [Authored] private FtueId _pnsStartedFTUE = null!;
    [Authored] private FtueId _completeFTUEAfterPNS = null!;
    [Authored] private FtueId _initiateFTUEAfterPNS = null!;
    [Authored] private float _delayCompleteAndInitiateAfterPNS;
    [Authored] private PawnTrigger _ftueInitiationTrigger = null!;
    [Authored] private Entity? _pickup;
    [Authored] private bool _displayHudMessage;
    [Authored] private string _hudMessageText = "";
    [Authored] private AudioEvent? _hudMessageVoiceEvent;
    [Authored] private Entity? _hudMessageIconTemplate;
    [Authored] private string _hudMessageTextDesktop = "";
    [Authored] private AudioEvent? _hudMessageVoiceEventDesktop;
    [Authored] private Entity? _hudMessageIconTemplateDesktop;
    [Authored] private FtueElementId? _highlightElementId;

    /// <summary>What a wall costs: nothing is said until the child has some.</summary>
    [Authored] private CurrencyConfig? _needs;

    /// <summary>
    /// True from the moment Tell shows its hints until TakeBack removes them, so that TakeBack does
    /// not hide a HUD message this component never showed.
    /// </summary>
    private bool _isTold;

    public FtueId FtueId => _completeFTUEAfterPNS;

    public void SetFtueState(FtueStateType state)
    {
        Entity.SetActive(state != FtueStateType.Completed);
        _pickup?.SetActive(state != FtueStateType.Completed);
    }

    protected override void OnCreated()
    {
        _ftueInitiationTrigger.OnPawnEnter += _ => PawnEntered();
        _ftueInitiationTrigger.OnPawnExit += _ => TakeBack();
    }

    protected override void OnEnabled()
    {
        FtueSystem.Instance.OnPnsCompleted += PnsCompleted;
        GameEventChannel<StartGraffitiWallMiniGameEvent>.Instance.AddListener(PnsStarted);
        // Last: who has learnt this already puts it to sleep at once.
        FtueSystem.Instance.RegisterCompletedHandler(this);
    }

    protected override void OnDisabled()
    {
        FtueSystem.Instance.UnregisterCompletedHandler(this);
        FtueSystem.Instance.OnPnsCompleted -= PnsCompleted;
        GameEventChannel<StartGraffitiWallMiniGameEvent>.Instance.RemoveListener(PnsStarted);
        // Being disabled ends the lesson as leaving the volume does: a waiting Tell is stopped and
        // shown hints are withdrawn.
        TakeBack();
    }

    private void PawnEntered()
    {
        if (_completeFTUEAfterPNS.IsCompleted || FtueSystem.Instance.InPns)
            return;
        Start(Tell());
    }

    private IEnumerator Tell()
    {
        // Looks again each frame while the balance is 0. Without a configured currency there is no
        // wait, and leaving the volume ends it through TakeBack.
        while (_needs != null && GameSceneController.Instance!.Profile.Currency.GetBalance(_needs.ItemId).Amount == 0)
            yield return null;
        _isTold = true;
        if (_highlightElementId is not null)
            FtueElementView.SetHighlighted(_highlightElementId, true);
        if (_displayHudMessage)
            FtueSystem.Instance.ShowHudMessage(GameInput.DesktopModeEnabled
                ? new() { Message = _hudMessageTextDesktop, IconOverride = _hudMessageIconTemplateDesktop, VoiceAudioEvent = _hudMessageVoiceEventDesktop }
                : new() { Message = _hudMessageText, IconOverride = _hudMessageIconTemplate, VoiceAudioEvent = _hudMessageVoiceEvent });
        _completeFTUEAfterPNS.Initiate();
    }

    private void TakeBack()
    {
        // Comes before the check of the flag, because a Tell still waiting for currency has shown
        // nothing yet and would otherwise speak up after the pawn has left.
        StopAllRoutines();
        if (!_isTold)
            return;
        _isTold = false;
        if (_highlightElementId is not null)
            FtueElementView.SetHighlighted(_highlightElementId, false);
        FtueSystem.Instance.HideHudMessage();
    }

    private void PnsStarted(StartGraffitiWallMiniGameEvent game) => _pnsStartedFTUE.Complete();

    private void PnsCompleted(PnsResult result)
    {
        // Later walls end here once the step is completed, so the next step is not initiated
        // again.
        if (_completeFTUEAfterPNS.IsCompleted)
            return;
        TakeBack();
        // Not this component's routine: the place may be switched off meanwhile.
        GameSceneController.Instance!.Start(GoOn(_delayCompleteAndInitiateAfterPNS, _completeFTUEAfterPNS, _initiateFTUEAfterPNS));
    }

    private static IEnumerator GoOn(float delay, FtueId done, FtueId next)
    {
        yield return Wait.Seconds(delay);
        done.Complete();
        next.Initiate();
    }
}
