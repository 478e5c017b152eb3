/*
 * Keeps hold of the registered race-giver character and answers whoever speaks to it according to
 * the state of the race. Registration events fill _raceNpc through Remember and empty it through
 * Forget; while it is null, teleport requests and Celebrate do nothing. RaceActivity calls
 * Celebrate after a finished run and Forget before it asks for the area to be reloaded.
 */
namespace Vorn.Project;

/// <summary>What the one who invites to a race answers, as the race stands.</summary>
public sealed class RaceGiver
{
    private readonly RaceActivity _race;
    private readonly HudView _hud;
    private RaceNpc? _raceNpc;

    public RaceGiver(RaceActivity race, HudView hud, Listening listening)
    {
        (_race, _hud) = (race, hud);
        listening.To<RegisterRaceNpc>(registration => Remember(registration.RaceNpc));
        listening.To<DeregisterRaceNpc>(_ => Forget());
        listening.To<RequestRaceNpcTeleport>(request => _raceNpc?.Transform.Place(request.TeleportTarget.Position, request.TeleportTarget.Rotation));
    }

    /// <summary>Whoever has stayed can have the race again.</summary>
    public void Celebrate()
    {
        _raceNpc?.ActivityInteraction.SetCelebration(true);
        _raceNpc?.ActivityInteraction.SetInteractability(ActivityInteractability.Interactable);
    }

    /// <summary>
    /// Can be called twice in a row, as may happen when a retry forgets the character and its
    /// deregistration follows.
    /// </summary>
    public void Forget()
    {
        if (_raceNpc is not { } npc)
            return;
        npc.ActivityInteraction.SetInteractability(ActivityInteractability.Hidden);
        npc.ActivityInteraction.OnInteraction -= Answer;
        _raceNpc = null;
    }

    private void Remember(RaceNpc npc)
    {
        _raceNpc = npc;
        npc.ActivityInteraction.SetInteractability(ActivityInteractability.Hidden);
        npc.ActivityInteraction.OnInteraction += Answer;
    }

    private void Answer(PawnController? pawn)
    {
        var config = _race.RaceConfig;
        // Whatever answer closes the popup has to switch the highlighting on again: ShowMarkers
        // does so, and ResetAndRetryRace does it itself.
        new WorldARMarkersToggleHighlightingEvent(NewState: false).Raise();
        // The order matters: a finished run has its gate count back at 0, so without the earlier
        // test of IsRestartable it would be announced as merely available.
        if (!_race.HasRun)
            Say(config.RaceNotAvailableMessage, config.RaceNotAvailableAccept, config.RaceNotAvailableAudioEvent);
        else if (_race.IsRestartable)
            _hud.OpenQueryPopup(
                config.Config.Popup, config.RaceAgainMessage, _race.ResetAndRetryRace, ShowMarkers, "", config.RaceAgainAccept, config.RaceAgainDecline, config.raceAgainAudioEvent);
        else if (_race.IsUnderWay)
            Say(config.RaceInProgressMessage, config.RaceInProgressAccept, config.RaceInProgressAudioEvent);
        else
            Say(config.RaceAvailableMessage, config.RaceAvailableAccept, config.RaceAvailableAudioEvent);

        void Say(string message, string accept, AudioEvent? audio) => _hud.OpenAcceptPopup(config.Config.Popup, message, ShowMarkers, "", accept, audio);
    }

    private static void ShowMarkers() => new WorldARMarkersToggleHighlightingEvent(NewState: true).Raise();
}
