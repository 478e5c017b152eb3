/*
 * Handles one talk with the boat. Execute picks one of three ways: no season goes straight back to
 * play, a child who may travel gets a question, and one who may not gets a message to accept. The
 * popups outlive Execute, which ends at once; their buttons go through Answer, which raises the
 * event that leads on.
 */
using System.Collections;
using System.Globalization;

namespace Vorn.Project;

public readonly record struct StartSeasonVesselInteractionEvent : IGameEvent;

/// <summary>The boat asks whether to sail, there or home.</summary>
public sealed class SeasonVesselInteractionState(AreaLogicSystem areaLogicSystem, SeasonController seasonController, PopupViewController popupViewController, AreaConfig startingArea)
    : IGameControllerState
{
    /// <summary>Whoever still speaks in the street makes way for the question.</summary>
    public void Enter(IGameControllerState? previous) => VoiceOverAudioController.SilenceEverybody();

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        if (seasonController.CurrentSeasonOrNull is not { } season)
        {
            Log.Error("No currently active season");
            // No popup opens in this case, so no button could raise the event later.
            new StartPlayEvent().Raise();
        }
        else if (seasonController.CanPlayerAccessSeasonHub)
            Ask(season);
        else
            ComeBackLater(season);
        yield break;
    }

    private void ComeBackLater(SeasonConfig season)
    {
        var texts = season.ComeBackLaterPopupData;
        // Stars are checked first because waiting a day does not earn them. With 10 required and 7
        // collected, MissingStars is 3 and the message asks for 3 more. At 0 the only reason left
        // is too few days played, so the message about tomorrow fits.
        var (message, voice) = seasonController.MissingStars is > 0 and var stars
            ? (string.Format(CultureInfo.InvariantCulture, texts.MissingStarsMessageFormat, stars), texts.MissingStarsAudioEvent)
            : (texts.Message, texts.AudioEvent);
        popupViewController.OpenAcceptPopup(message, () => Answer(voice, new StartPlayEvent()), texts.Title, texts.AcceptButtonText, season.PopupViewOverrideOrNull, voice,
            static popup => popup.IsTalk = true);
    }

    private void Ask(SeasonConfig season)
    {
        // Any area but the starting one counts as away, the season's hub and its levels alike, and
        // from there the trip goes to the starting area.
        var isAway = areaLogicSystem.CurrentArea!.Config != startingArea;
        var (target, texts) = isAway ? (startingArea, season.TravelBackToPlazaOnePopupData) : (season.HubArea, season.TravelToSeasonalHubPopupData);
        var message = string.Format(
            CultureInfo.InvariantCulture, texts.MessageFormat, season.PrettyName, seasonController.DaysLeftBeforeSeasonEndsText(season), startingArea.PrettyName);
        popupViewController.OpenQueryPopup(
            message, () => Answer(texts.AudioEvent, new LoadAreaEvent { Area = target }), () => Answer(texts.AudioEvent, new StartPlayEvent()),
            texts.Title, texts.AcceptButtonText, texts.DeclineButtonText, season.PopupViewOverrideOrNull, texts.AudioEvent);
    }

    /// <summary>
    /// Takes the same voice that was given to the popup, so that an early answer cuts the speech
    /// short. A season without a voice, or a missing audio manager, leaves nothing to stop.
    /// </summary>
    private static void Answer<T>(AudioEvent? voice, T next) where T : IGameEvent
    {
        next.Raise();
        if (voice != null)
            UIAudioManager.Instance?.StopGroupOfAudioEvent(voice);
    }
}
