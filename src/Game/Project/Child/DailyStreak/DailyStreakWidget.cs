/*
 * Shows its entity with an icon and a counter put into the given text, until it is hidden.
 */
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
        // Text and icon must be set by now, as the layout is measured from them.
        ObjectUtilities.RebuildUiLayout(_label.Entity);
        ObjectUtilities.RebuildUiLayout(Entity);
    }

    public void Hide() => Entity.SetActive(false);
}
