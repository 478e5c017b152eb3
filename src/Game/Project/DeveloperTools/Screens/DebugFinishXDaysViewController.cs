/*
 * Keeps one popup with a progress text up to date while days are being finished: the first call
 * opens it, later calls only change its text.
 */
namespace Vorn.Project;

/// <summary>Says how far the days are that are played in a moment.</summary>
public sealed class DebugFinishXDaysViewController(ScreenViewController screenViewController, DebugFinishXDaysView template)
{
    private const string FinishingXDaysFormatText = "Finishing day {0} out of {1}";

    private DebugFinishXDaysView? _view;

    public void ShowFinishXDaysView(int day, int days)
    {
        var text = string.Format(FinishingXDaysFormatText, day, days);
        // The view may have been destroyed since the last call; then a new one is opened.
        if (Alive(_view))
            _view.SetText(text);
        else
            screenViewController.PopupTemplate(template, view => (_view = view).SetText(text));
    }

    public void HideShowFinishXDaysView()
    {
        // HideLatest takes whatever is on top, so another screen there is left alone.
        if (Alive(_view) && screenViewController.TopScreen == _view)
            screenViewController.HideLatest();
    }
}

public sealed class DebugFinishXDaysView : ScreenView
{
    [Authored] private Label _finishXDaysText = null!;

    public void SetText(string text) => _finishXDaysText.Text = text;
}
