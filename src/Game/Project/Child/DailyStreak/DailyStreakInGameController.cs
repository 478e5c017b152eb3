/*
 * Stands between the streak model, which judges and stores, and the view, which shows.
 * EvaluateStreak has to run first on arrival in the hub, because the popup and TrySaveStreak go by
 * the state it leaves in the model. A streak at risk shows the widget and can be saved once, after
 * which the state is OnStreak. The outcome also goes out as a notification event.
 */
namespace Vorn.Project;

/// <summary>Judges the streak whenever the child arrives in the hub, and tells it.</summary>
public sealed class DailyStreakInGameController(DailyStreakProfileModel model, DailyStreakInGameView view, AccountController accountController)
{
    /// <summary>Children at school play when the school says so.</summary>
    public bool IsEnabled => !accountController.CheckIfSchoolAccount();
    public DailyStreakState CurrentState => model.CurrentState;

    /// <summary>
    /// Leaving the hub hides the widget but keeps the last judged state, so a quiz elsewhere can
    /// still save the streak.
    /// </summary>
    public void EvaluateStreak(bool inHubWorld)
    {
        if (!inHubWorld)
        {
            view.HideAtRiskHud();
            return;
        }
        model.EvaluateStreakForCurrentDay(IsEnabled);
        // The count already includes the day to be saved: a stored 5 is shown as 6.
        if (CurrentState == DailyStreakState.AtRisk)
            view.ShowAtRiskHud(model.CurrentStreakCount);
        else
            view.HideAtRiskHud();
        Report();
    }

    /// <summary>
    /// Without a risk onDone runs at once, so a caller can continue from it in both cases.
    /// </summary>
    public void ShowStreakAtRiskPopupForDay(Action onDone)
    {
        if (CurrentState == DailyStreakState.AtRisk)
            view.ShowStreakRiskPopup(model.CurrentStreakCount, onDone);
        else
            onDone();
    }

    public void ShowOnStreakAnnouncementForDay() => view.ShowOnStreakAnnouncement(model.CurrentStreakCount);

    /// <summary>False when there was nothing to save.</summary>
    public bool TrySaveStreak()
    {
        // Saving moves the state on to OnStreak, so a second call on the same day ends here and
        // doesn't count twice.
        if (CurrentState != DailyStreakState.AtRisk)
            return false;
        model.SaveStreakAtRisk();
        view.HideAtRiskHud();
        // Nobody needs to be reminded of it this afternoon.
        new MobileNotificationEvent { Type = MobileNotificationEvent.EventTypes.DailystreakAtRisk, DailystreakAtRisk = false }.Raise();
        return true;
    }

    public void ShowStreakSavedAnnouncement() => view.ShowStreakSavedAnnouncement(model.CurrentStreakCount);

    private void Report()
    {
        // Disabled and NoStreak have nothing to report and give null. The others are raised again
        // at every evaluation that ends in them, not just at the first of the day.
        var report = CurrentState switch
        {
            DailyStreakState.OnStreak => new MobileNotificationEvent
            {
                Type = MobileNotificationEvent.EventTypes.DailystreakReachThreshold,
                DailystreakReachThreshold = model.CurrentStreakCount,
            },
            DailyStreakState.Lost => new() { Type = MobileNotificationEvent.EventTypes.DailystreakLost, DailystreakLost = true },
            DailyStreakState.AtRisk => new() { Type = MobileNotificationEvent.EventTypes.DailystreakAtRisk, DailystreakAtRisk = true },
            _ => null,
        };
        report?.Raise();
    }
}
