/*
 * Queues camera sequences that show a returning child which gates and doors it can open now, and
 * the quiz prize if daily stars are still needed for it. RegisterDailyWelcomeMessages walks the
 * zones of the area and raises one event per find; playing them is left to whoever handles those
 * events. A flag keeps this to one pass until ResetNonPersistedRuntimeState clears it.
 */
namespace Vorn.Project;

/// <summary>Greets a child that comes back to play with what it can open now, and with the prize of the day as long as it waits.</summary>
public sealed class DailyWelcomeMessageSystem(DailyWelcomeMessageSystemConfig config, Func<PopQuizState> popQuiz) : IProfileSwitchHandler
{
    private bool _hasSeenDailyWelcomeMessagesToday;

    public bool HasSeenDailyWelcomeMessagesToday => _hasSeenDailyWelcomeMessagesToday;

    /// <summary>Only once a session.</summary>
    public void RegisterDailyWelcomeMessages(Area area)
    {
        // Leaving here because of the tutorial does not set the flag, so a later call can still
        // greet. Without an EnablingFtue there is nothing to wait for.
        if (_hasSeenDailyWelcomeMessagesToday || config.EnablingFtue is { IsCompleted: false })
            return;
        foreach (var zone in area.Zones)
        {
            foreach (var gate in zone.AreaGates)
                if (gate.IsUnlockable && !TellsOfItself(gate.GateUnlockSequenceFtueId))
                    Register(gate.Transform, gate.GateUnlockCam, config.GateTerm, gate.Zone.PrettyName, config.UnlockableAreaAudioEvent, config.AreaGateUnlockablePriorityId);
            foreach (var door in zone.AreaDoors)
                if (door.IsUnlockable && !TellsOfItself(door.DoorUnlockSequenceFtueId))
                    Register(door.Transform, door.DoorUnlockCam, config.DoorTerm, door.TargetArea.PrettyName, config.UnlockableLevelAudioEvent, config.AreaDoorUnlockablePriorityId);
        }
        // The prize brings its own camera step; without a quiz character in the scene, or without
        // that step, it is left out.
        if (popQuiz() == PopQuizState.NeedToCompleteDailyWordStars && FindFirst<PopQuizNpc>()?.PopQuizPrizeWelcomeBackCameraStep is { } prize)
            new RegisterSimpleCameraSequenceStep(prize.CreateSimpleStep(config.DailyWelcomeMessageCategory, config.PopquizPriorityId)).Raise();
        // Set even when nothing was found, so something that becomes unlockable later is not
        // announced by another call.
        _hasSeenDailyWelcomeMessagesToday = true;
    }

    public void ResetNonPersistedRuntimeState() => _hasSeenDailyWelcomeMessagesToday = false;

    public void DebugResetHasSeenDailyWelcomeMessagesToday() => ResetNonPersistedRuntimeState();

    /// <summary>What has never been shown yet asks for a look of its own; the child need not see it twice.</summary>
    private static bool TellsOfItself(FtueId? seen) => seen is { IsCompleted: false };

    private void Register(Transform target, VirtualCamera camera, string term, string name, AudioEvent? voice, CameraFocusStepPriorityId? priority)
    {
        // With the default texts, a gate whose zone is called Forest gives "Look! New available
        // area: Forest!", the name in bold yellow.
        var step = new CameraFocusSequenceRunner.SequenceStep
        {
            Target = target,
            OverrideCamera = camera,
            Message = string.Format(config.UnlockableFormat, term, name),
            Voice = voice,
            OverrideCameraName = config.AreaCutCameraName,
            PortraitTemplate = config.AreaRelatedPortraitTemplate,
        };
        new RegisterSimpleCameraSequenceStep(new(step, FtueId: null, MuteMusic: false, priority, config.DailyWelcomeMessageCategory)).Raise();
    }
}
