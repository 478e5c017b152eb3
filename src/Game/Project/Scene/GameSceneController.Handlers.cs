/*
 * Answers the events that HookUpWorld and BuildPawn subscribe to: entering and leaving areas, the
 * end of a session, unlocks, the way to the hub, absence, a change of outfit and currency picked
 * up. The methods mostly pass the news on to the area logic, the activities, the profile or the
 * analytics. Play time is booked here at three moments: on entering a hub, on leaving an area when
 * the day has expired, and when a session ends inside an area.
 */
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Small answers to what happens in the game: the glue between parts that know nothing of each other.</summary>
public sealed partial class GameSceneController
{
    private void OnAreaEntered(AreaContext area)
    {
        _lowPerformanceSessionController.OnAreaEntered();
        _gameInput.OnAreaEntered(area.Config.IsHubWorld);
        AudioClipPlayer.ResetStaticValues();
        if (area.Config.IsHubWorld)
            BookPlayTime();
    }

    private void OnAreaExited(AreaContext area)
    {
        _analytics.AreaExited();
        // On the way to the next area the new day begins.
        if (_profileController.DailyActivities.IsExpired)
            BookPlayTime();
        InvestigationEventManager.Clear();
        AudioClipPlayer.ResetStaticValues();
    }

    /// <summary>A new day begins, or another child is next. Who played until now has played, wherever that was.</summary>
    private void OnSessionEnding()
    {
        // Outside an area, or with an invalid profile, nothing is quit or booked and the tracker
        // isn't stopped.
        if (!IsInArea || !_profileController.IsValid)
            return;
        // What it had begun is broken off by it, not by the next one.
        ActivitySystem.QuitArea();
        BookPlayTime();
        _timePlayedTracker.Stop();
    }

    /// <summary>Tomorrow's reminder may speak of a place that is won back.</summary>
    private void OnMissionCompleted(Area area)
    {
        // Both must hold: the area has standard progression, and its progress is now complete. A
        // mission that leaves something open raises no notification.
        if (area.Config.AreaProgressionType == LevelProgressType.Standard && _profileController.Area.IsAreaProgressCompleted(area.Config))
            new MobileNotificationEvent { Type = MobileNotificationEvent.EventTypes.PlayerHasReclaimedALevel, PlayerHasReclaimedALevel = [area.Config] }.Raise();
    }

    private void OnRequestGoToHubworld(RequestGoToHubworldEvent request)
    {
        _gameInput.TriggerUIActionGracePeriod(0);
        var target = _seasonController.GetHubToReturnTo(AreaLogic.CurrentArea?.Config, GameConfig.StartingArea);
        var wasOffered = request.AreaEnteredAction == AreaEnteredAction.AutomaticQuicktravelPopup;
        if (wasOffered)
            _analytics.PacingPopupShown(PacingPopupShown.AutomaticQuickTravel, target.Id);
        ActivitySystem.StopOfferingTheWayHome();
        // There are three ways on. An activity with its own handling is asked to abort and decides
        // from there. A request that ignores the prompt travels at once if no activity is active.
        // Everything else opens the popup, and only accepting it raises the travel event.
        if (ActivitySystem.RequiresCustomQuickTravelHandling)
        {
            ActivitySystem.QueryAbortActivity(request.AreaEnteredAction);
            return;
        }
        if (request.IgnorePromptIfActivityEnded && !ActivitySystem.IsAnyActivityActive)
        {
            new GoToHubworldEvent(request.AreaEnteredAction).Raise();
            return;
        }
        var texts = GameConfig.HubWorldConfig;
        // Any hub other than the starting area counts as a season's. The popup's sound is then
        // read from the current season, so there must be one.
        var (hub, isSeasonHub) = (target.PrettyName, target != GameConfig.StartingArea);
        _hud.OpenQueryPopup(
            texts.ReturnToHubPopupTemplate, string.Format(texts.ReturnToHubMessage, hub),
            () =>
            {
                Report(PacingPopupAction.Accepted);
                new GoToHubworldEvent(request.AreaEnteredAction).Raise();
            },
            () => Report(PacingPopupAction.Declined),
            string.Format(texts.ReturnToHubTitle, hub), string.Format(texts.ReturnToHubAcceptButtonText, hub), texts.ReturnToHubDeclineButtonText,
            isSeasonHub ? _seasonController.CurrentSeasonOrNull!.ExitLevelToSeasonHubAudioEvent : texts.ReturnToHubAudioEvent);

        void Report(PacingPopupAction answer)
        {
            // Answers are reported only for travel that was offered automatically; if the request
            // came about otherwise, accepting or declining leaves no result in the analytics.
            if (wasOffered)
                _analytics.PacingPopupResult(PacingPopupShown.AutomaticQuickTravel, answer, target.Id);
        }
    }

    private void OnRequestZoneUnlock(RequestZoneUnlockEvent request)
    {
        foreach (var zoneId in request.Config.TargetZoneIds)
            AreaLogic.UnlockZone(zoneId);
    }

    private void OnRequestGateUnlock(RequestGateUnlockEvent request) => AreaLogic.UnlockZone(request.ZoneId);

    private void OnRequestUnlockDoor(RequestUnlockDoorEvent request)
    {
        // The door is unlocked before the callback runs, so the callback already finds it open.
        // The idle countdown hears of it afterwards, and only while there is a current area.
        AreaLogic.UnlockDoor(request.AreaConfig.Id);
        MobileNotificationController.OnUnlockedArea(request.AreaConfig);
        request.OnUnlockedCallback?.Invoke();
        if (AreaLogic.CurrentArea is { } area)
            _focus.IdleCountdown.OnUnlockedDoor(area);
    }

    private void OnPlayerAway(PlayerAFKEvent away) => _context.PopupViewController.OpenAcceptPopup(GameConfig.GameSceneConfig.AfkPopupView);

    /// <summary>
    /// The arguments are there only to fit the event; the look is read anew from the profile's
    /// character.
    /// </summary>
    private void DressPawn(CharacterConfig character, GearSet gear) => _pawnGraphicsController!.ReflectProfileState(_profileController.Character);

    /// <summary>
    /// The pawn calls this through TryPickupCurrency. It returns false, with nothing added, when
    /// the value has no config, and true otherwise.
    /// </summary>
    private bool PickUpCurrency(CurrencyValueConfig value)
    {
        if (value.Config == null)
            return false;
        _profileController.Currency.AddCurrency(value.AsValue);
        // The currency has been added by now, whatever its id; this only keeps extra counts. Ten
        // "Coins" pass 10 to CollectCoin and raise NumCoinsPickedUp by 10, ten "Spraycans" raise
        // only their own count, and another id matches no case.
        switch (value.AsValue.Id)
        {
            case "Coins":
                _profileController.DailyActivities.CollectCoin(value.Amount);
                _analytics.AreaSummaryTracker.NumCoinsPickedUp += value.Amount;
                break;
            case "Spraycans":
                _analytics.AreaSummaryTracker.NumSpraycansPickedUp += value.Amount;
                break;
        }
        // Without a sound or an audio manager the pickup is silent but still succeeds.
        if (value.Config.ReceivedCurrencyAudioEvent is { } sound)
            UIAudioManager.Instance?.PlayOneShotEvent(sound, interruptGroup: false);
        return true;
    }
}
