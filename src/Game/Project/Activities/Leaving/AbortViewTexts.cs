namespace Vorn.Project;

/// <summary>What an activity says when the child wants to leave it. Of each list the first text that fits is taken.</summary>
[AuthoredRecord]
public sealed class AbortViewTexts
{
    public List<CustomAbortQueryView.ActivityQueryData> Titles = [];
    public List<CustomAbortQueryView.ActivityQueryData> Messages = [];
    public List<CustomAbortQueryView.ActivityQueryData> AbortButtons = [];
    public List<CustomAbortQueryView.ActivityQueryData> StayButtons = [];
    public List<CustomAbortQueryView.ActivityQueryData> CustomButtons = [];

    public AbortViewTextData Choose(bool isFinished, string hubName, AudioEvent? audio)
    {
        return new(Fit(Titles), Fit(Messages), Fit(AbortButtons), Fit(StayButtons), Fit(CustomButtons), audio);

        string? Fit(List<CustomAbortQueryView.ActivityQueryData> texts) =>
            texts.Find(text => isFinished || !text.OnlyValidForFinishedActivity)?.GetFormattedText(hubName);
    }
}

/// <summary>Without a text, the view keeps its own.</summary>
public readonly record struct AbortViewTextData(string? Title, string? Message, string? Abort, string? Stay, string? Custom, AudioEvent? Audio);
