/*
 * Runs the screen at the end of a race: a title with its sound, a row for each time, and up to two
 * buttons. The constructor makes one hidden instance and keeps it across scenes, so whatever a
 * race puts there must be cleared or replaced by the next. ShowRaceCompletedOverlay does that in
 * order, going through Praise, AddTime and Offer. A press on a button hides the overlay and then
 * runs the caller's callback, while Hide runs none.
 */
namespace Vorn.Project;

/// <summary>Shows how a race went, and offers another one. The one overlay serves every race.</summary>
public sealed class RaceCompletedOverlayController
{
    private readonly GameConfig _gameConfig;
    private readonly RaceCompletedOverlay _overlayInstance;

    public RaceCompletedOverlayController(RaceCompletedOverlay raceCompletedOverlayTemplate, GameConfig gameConfig)
    {
        _gameConfig = gameConfig;
        _overlayInstance = Instantiate(raceCompletedOverlayTemplate);
        _overlayInstance.Entity.SetActive(false);
        KeepAcrossScenes(_overlayInstance.Entity);
    }

    public RaceConfig raceConfig => _gameConfig.RaceConfig;

    /// <param name="times">The three best of the area, and the child's own behind them when it is not among those.</param>
    /// <param name="onRaceAgain">None takes the button away, as with <paramref name="onStayInArea"/>.</param>
    /// <param name="onReturnToHub">There is no button for it.</param>
    public void ShowRaceCompletedOverlay(string areaId, RaceResult raceResult, IReadOnlyList<float> times, Action? onRaceAgain, Action? onReturnToHub, Action? onStayInArea)
    {
        // The instance is shared, so what the last race left has to go before AddTime puts in new
        // rows.
        _overlayInstance.Clear();
        var (title, audio) = Praise(raceResult);
        _overlayInstance.Label.Text = title;
        audio?.PlayOneShot();
        for (var i = 0; i < times.Count; i++)
            AddTime(i, times[i], raceResult);
        _overlayInstance.Entity.SetActive(true);
        _overlayInstance.Play();
        Offer(_overlayInstance.RaceAgainButton, onRaceAgain);
        Offer(_overlayInstance.StayButton, onStayInArea);
    }

    /// <summary>For a result that nobody has answered before its race was gone.</summary>
    public void Hide() => _overlayInstance.Entity.SetActive(false);

    private (string Title, AudioEvent? Audio) Praise(RaceResult result)
    {
        switch (result)
        {
            case RaceResult.FirstPlace:
                return (_overlayInstance.FirstPlaceText, _overlayInstance.FirstPlaceAudio);
            case RaceResult.SecondPlace:
                return (_overlayInstance.SecondPlaceText, _overlayInstance.SecondPlaceAudio);
            case RaceResult.ThirdPlace:
                return (_overlayInstance.ThridtPlaceText, _overlayInstance.ThirdPlaceAudio);
            case RaceResult.NoRecord:
                return (_overlayInstance.NoTopThreeText, _overlayInstance.WellDoneAudio);
            default:
                // An unknown result still gets a title, but no sound: the null audio is skipped by
                // the caller.
                Log.Error("Unexpected race result, title assumes no top 3");
                return (_overlayInstance.NoTopThreeText, null);
        }
    }

    private void AddTime(int index, float seconds, RaceResult result)
    {
        // Places follow from the order of the times, so the list must come sorted with the best
        // first. The cast needs first to third place to be 1 to 3: index 0 gives 1, first place,
        // and index 3 gives NoRecord. A child without a record is thus marked in the fourth row,
        // where its own time stands.
        var place = index < 3 ? (RaceResult)(index + 1) : RaceResult.NoRecord;
        var row = _overlayInstance.InstantiateRaceTimerDisplay(isPlayer: result == place);
        row.TimerLabel.Text = raceConfig.FormatTimer(seconds);
        row.MedalIcon.Entity.SetActive(place != RaceResult.NoRecord);
        row.RewardDisplay.Entity.SetActive(place != RaceResult.NoRecord);
        // Rows behind the third have medal and reward switched off, so there is nothing to fill
        // in.
        if (place == RaceResult.NoRecord)
            return;
        row.MedalIcon.Sprite = place switch
        {
            RaceResult.FirstPlace => row.FirstPlaceSprite,
            RaceResult.SecondPlace => row.SecondsPlaceSprite,
            _ => row.ThirdtPlaceSprite,
        };
        row.RewardDisplay.SetItem(raceConfig.RewardFor(place), _gameConfig);
    }

    private void Offer(VornButton button, Action? onChosen)
    {
        button.Entity.SetActive(onChosen != null);
        // Without this, a press would also run the callbacks of earlier races.
        button.onClick.RemoveAll();
        if (onChosen != null)
            button.onClick.Add(() =>
            {
                // Hidden before the callback runs, so that an overlay the callback shows again
                // stays visible.
                _overlayInstance.Entity.SetActive(false);
                onChosen();
            });
    }
}
