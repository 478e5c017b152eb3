/*
 * Handlers of the game scene for entering areas, going to the hub, picking up currency and showing
 * tutorial messages. The messages share one piece of state: whether a message has taken control
 * from the player. Showing, hiding and tapping all go through GiveControlBack, which undoes only
 * that.
 */
namespace Vorn.Project;

/// <summary>Small answers to what happens in the game: the glue between parts that know nothing of each other.</summary>
public sealed partial class GameSceneController
{
    /// <summary>
    /// True only while a message that waits for a tap holds the control. Without it, hiding a
    /// message could give back control that was taken for another reason.
    /// </summary>
    private bool _isControlTakenByMessage;

    private void OnAreaEntered(AreaContext area)
    {
        _lowPerformanceSessionController.OnAreaEntered();
        _gameInput.OnAreaEntered(area.Config.IsHubWorld);
        AudioClipPlayer.ResetStaticValues();
        if (area.Config.IsHubWorld)
            BookPlayTime();
    }

    private void OnRequestGoToHubworld(RequestGoToHubworldEvent request)
    {
        _gameInput.TriggerUIActionGracePeriod(0);
        // No activity can be running yet, so there is nothing to lose by going.
        if (request.IgnorePromptIfActivityEnded)
        {
            // Goes without asking; otherwise the same event is raised only once the popup is
            // accepted.
            new GoToHubworldEvent(request.AreaEnteredAction).Raise();
            return;
        }
        var texts = GameConfig.HubWorldConfig;
        var hub = GameConfig.StartingArea.PrettyName;
        _hud.OpenQueryPopup(
            texts.ReturnToHubPopupTemplate, string.Format(texts.ReturnToHubMessage, hub), () => new GoToHubworldEvent(request.AreaEnteredAction).Raise(), null,
            string.Format(texts.ReturnToHubTitle, hub), string.Format(texts.ReturnToHubAcceptButtonText, hub), texts.ReturnToHubDeclineButtonText);
    }

    private bool PickUpCurrency(CurrencyValueConfig value)
    {
        // False means that nothing was added.
        if (value.Config == null)
            return false;
        _profileController.Currency.AddCurrency(value.AsValue);
        // Coins count towards the daily activities as well as the balance.
        if (value.AsValue.Id == "Coins")
            _profileController.DailyActivities.CollectCoin(value.Amount);
        if (value.Config.ReceivedCurrencyAudioEvent is { } sound)
            UIAudioManager.Instance?.PlayOneShotEvent(sound, interruptGroup: false);
        // Also true without a sound: the currency is already booked.
        return true;
    }

    private static void OnSettingsRequested() => new OpenSettingsEvent().Raise();

    private void ShowTutorialMessage(FtueHudMessage message)
    {
        if (message.RequiresTapToContinue)
        {
            _isControlTakenByMessage = true;
            _pawnInput.InControl = false;
            // Input alone is cut off, so a pawn in motion would otherwise keep its speed while the
            // message is up.
            _pawn.Motor.KillVelocity();
        }
        else
            // This one takes the place of a message whose tap will never come.
            GiveControlBack();
        _hud.ShowMessage(
            message.Message, message.Image, message.IconOverride, message.RequiresTapToContinue, message.Fullscreen, message.VoiceAudioEvent,
            () =>
            {
                // Before the callback, which may show the next message: given back afterwards, the
                // control that message took would be lost.
                GiveControlBack();
                message.TapToContinueCallback?.Invoke();
            },
            message.TapToContinueDelayOverride ?? -1, message.ReverseAlignment);
    }

    private void HideTutorialMessage()
    {
        GiveControlBack();
        _hud.HideMessage();
    }

    private void GiveControlBack()
    {
        if (!_isControlTakenByMessage)
            return;
        // Cleared here, so that calling again does nothing.
        _isControlTakenByMessage = false;
        _pawnInput.InControl = true;
        _pawn.Motor.KillVelocity();
    }
}
