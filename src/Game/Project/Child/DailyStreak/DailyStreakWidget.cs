using System.Globalization;

namespace Vorn.Project;

/// <summary>Shows the streak in few words beside an icon.</summary>
public sealed class DailyStreakWidget : Component
{
    [Authored] private Label? _label;
    [Authored] private Image? _icon;

    public void SetStreak(Sprite? icon, string textFormat, int counter)
    {
        Entity.SetActive(true);
        _label!.Text = textFormat.Replace("{0}", counter.ToString(CultureInfo.InvariantCulture));
        _icon!.Sprite = icon;
        ObjectUtilities.RebuildUiLayout(_label.Entity);
        ObjectUtilities.RebuildUiLayout(Entity);
    }

    public void Hide() => Entity.SetActive(false);
}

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
