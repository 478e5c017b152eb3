namespace Vorn.Project;

/// <summary>The quiz that ends a day of words.</summary>
public sealed class PopQuizConfig : Asset
{
    [Authored] public WordStarDecorationSettings WordStarSettings = new();

    /// <summary>Until this step of the tutorial is done the quiz doesn't take the camera.</summary>
    [Authored] public FtueId? CameraSequenceBlockingFtueId;
    [Authored] public CameraFocusStepPriorityId? PopquizPriorityOrNull;
    [Authored] public CameraFocusStepCategory? PopquizCategoryOrNull;
    [Authored] public PopQuizView PopQuizView = null!;
    [Authored] public PopQuizNPCView PopQuizNPCPDialoguePopup = null!;
    [Authored] public ClaimedRewardView ClaimedRewardCelebration = null!;
    [Authored] public DayCycleRewardConfig DayCycleRewardConfig = new();

    /// <summary>For each right answer.</summary>
    [Authored] public CurrencyValueConfig CorrectAnswerReward = new();

    /// <summary>With the number of words that are left.</summary>
    [Authored] public string PopQuizUnavailable = "Collect more <color=yellow><b>Word Stars</b></color> to begin the quiz!";
    [Authored] public AudioEvent? PopQuizUnavailableAudio;
    [Authored] public string PopQuizAvailable = "Complete the quiz to <color=yellow><b>claim your Prize</b></color>!";
    [Authored] public AudioEvent? PopQuizAvailableAudio;
    [Authored] public string PopQuizClaimReward = "Claim your <color=yellow><b>Daily Prize</b></color>!";
    [Authored] public AudioEvent? PopQuizClaimRewardAudio;

    /// <summary>With the hours, minutes and seconds until then.</summary>
    [Authored] public string PopQuizCompleted = "<color=yellow><b>Come back tomorrow</b></color> for the next Prize!";
    [Authored] public AudioEvent? PopQuizCompletedAudio;
    [Authored] public int hourOfDayToCountDownTowards = 6;
    [Authored] public int minuteOfDayToCountDownTowards;
    [Authored] public string StartablePopupMessageAccept = "Nice! Lets go!";
    [Authored] public string StartablePopupMessageDecline = "Nah. Another time!";
    [Authored] public string UnavailableMessageAccept = "Ok!";
    [Authored] public WordStarDebriefingConfig WordStarDebriefingConfig = new();

    /// <summary>Only where play tests skip days.</summary>
    [Authored]
    public PopupConfig DayEndedPopupConfig = new()
    {
        Message = "The day is complete press the button to skip to the next day.",
        Title = "Day complete!",
        AcceptButtonText = "Skip to next day",
        DeclineButtonText = "Stay",
    };
}

[AuthoredRecord]
public sealed class WordStarDecorationSettings
{
    /// <summary>Off, no star of the line ever burns.</summary>
    public bool UseWordEngineStarCount;

    /// <summary>Shares of the day's stars at which the child is shown how far it has come; none for every star.</summary>
    public float[] WordStarBreakpoints = [];

    public bool AlwaysShowCameraSequence;
}

/// <summary>Tells that there is no more to earn today.</summary>
[AuthoredRecord]
public sealed class WordStarDebriefingConfig
{
    public PopupView? PopupViewTemplate;
    public string Title = "Well Done!";
    public string Message = "No more word stars available today\ncome back tomorrow for more.";
    public AudioEvent? NoMoreWordStarsEvent;
    public string AcceptButtonText = "All right!";
}
