/*
 * Fills the labels of the question whether to leave an activity from texts that AbortViewTexts has
 * chosen, then plays the sound that goes with them.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>Go home, stay, or something that only this activity offers.</summary>
public sealed class CustomAbortQueryView : ScreenView
{
    [Authored] public VornButton AbortButton = null!;
    [Authored] public VornButton StayButton = null!;
    [Authored] public VornButton CustomButton = null!;
    [Authored] public Label? TitleLabel;
    [Authored] public Label? MessageLabel;
    [Authored] public Label? AbortButtonLabel;
    [Authored] public Label? StayButtonLabel;
    [Authored] public Label? CustomButtonLabel;

    public void RefreshData(AbortViewTextData data)
    {
        Write(TitleLabel, data.Title);
        Write(MessageLabel, data.Message);
        Write(AbortButtonLabel, data.Abort);
        Write(StayButtonLabel, data.Stay);
        Write(CustomButtonLabel, data.Custom);
        data.Audio?.PlayOneShot();

        static void Write(Label? label, string? text)
        {
            // A missing or empty text leaves the label as it is, so the view's own wording
            // remains.
            if (label != null && !string.IsNullOrEmpty(text))
                label.Text = text;
        }
    }

    [AuthoredRecord]
    public sealed class ActivityQueryData
    {
        public bool OnlyValidForFinishedActivity;
        public string Text = "";

        /// <summary>
        /// AbortViewTexts passes the hub's name alone: "Back to {0}" with "Harbor" gives "Back to
        /// Harbor", while a {1} would throw a FormatException.
        /// </summary>
        public string GetFormattedText(params object?[] arguments) => string.Format(CultureInfo.InvariantCulture, Text, arguments);
    }
}
