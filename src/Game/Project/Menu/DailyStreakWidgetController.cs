/*
 * Maps the streak state to the widget: hidden when disabled, the saving icon and text when at
 * risk, and the usual ones for any other state, with the current count in both visible cases.
 */
namespace Vorn.Project;

/// <summary>Fills the widget of the main menu.</summary>
public sealed class DailyStreakWidgetController(DailyStreakProfileModel model, DailyStreakWidget widget, DailyStreakConfig config)
{
    public void RefreshWidgetState()
    {
        switch (model.CurrentState)
        {
            case DailyStreakState.Disabled:
                widget.Hide();
                break;
            case DailyStreakState.AtRisk:
                widget.SetStreak(config.StreakSaveWidgetIcon, config.StreakSaveWidgetText, model.CurrentStreakCount);
                break;
            default:
                widget.SetStreak(config.StreakWidgetIcon, config.OnStreakWidgetText, model.CurrentStreakCount);
                break;
        }
    }
}
