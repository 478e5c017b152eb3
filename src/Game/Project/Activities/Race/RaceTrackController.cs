namespace Vorn.Project;

/// <summary>Puts up the race track of a zone while a race is run, and hides it otherwise.</summary>
public sealed class RaceTrackController : Component
{
    [Authored] private RaceTrack _raceTrack = null!;

    public RaceTrack RaceTrack => _raceTrack;

    /// <summary>For tracks that are built by code, before they wake.</summary>
    public void SetUp(RaceTrack raceTrack) => _raceTrack = raceTrack;

    /// <summary>When the zone is entered: no gate stands in the way of play.</summary>
    public void Construct()
    {
        _raceTrack.Entity.SetActive(true);
        foreach (var checkPoint in _raceTrack.CheckPoints)
            checkPoint.Entity.SetActive(false);
        if (_raceTrack.RaceTrackStartLineOrNull is not { ShouldBeVisibleWhenRaceNotActive: true } startLine)
            return;
        startLine.Entity.SetActive(true);
        startLine.SetAvailability(false);
    }

    public RaceTrack SetupTrack(Action onCheckPointEntered)
    {
        _raceTrack.RaceTrackStartLineOrNull?.SetAvailability(true);
        _raceTrack.Entity.SetActive(true);
        foreach (var checkPoint in _raceTrack.CheckPoints)
        {
            checkPoint.Entity.SetActive(true);
            checkPoint.OnCheckPointEntered.Add(onCheckPointEntered);
        }
        return _raceTrack;
    }

    /// <summary>Only the gate that is the target now can be entered.</summary>
    public void RefreshTrackProgress(int currentTargetIndex, RaceConfig config)
    {
        for (var i = 0; i < _raceTrack.CheckPoints.Count; i++)
        {
            var (isCurrent, isNext) = (i == currentTargetIndex, i == currentTargetIndex + 1);
            _raceTrack.CheckPoints[i].SetFeedback(isCurrent, isNext, IsModelEnabled(config.CheckPointModelMode, isCurrent, isNext));
            _raceTrack.CheckPoints[i].SetTriggerActiveState(isCurrent);
        }
    }

    private static bool IsModelEnabled(CheckPointModelMode mode, bool isCurrent, bool isNext)
    {
        switch (mode)
        {
            case CheckPointModelMode.AlwaysEnabled: return true;
            case CheckPointModelMode.EnableOnlyCurrentTarget: return isCurrent;
            case CheckPointModelMode.EnableCurrentAndNextTarget: return isCurrent || isNext;
            default:
                Log.Warning("Unhandled CheckPointModelMode - models will be enabled");
                return true;
        }
    }
}
