namespace Vorn.Project;

/// <summary>What the boat asks.</summary>
[AuthoredRecord]
public sealed class SeasonalTravelPopupData
{
    /// <summary>{0} is the season, {1} how many days are left, {2} where play starts.</summary>
    public string MessageFormat = "It's {0} time! I'll be here for {1} more days. Travel to {2}?";
    public string Title = "Season!";
    public string AcceptButtonText = "Yes, let's travel!";
    public string DeclineButtonText = "Not right now";
    public AudioEvent? AudioEvent;
}

/// <summary>What it says to who can't come along yet.</summary>
[AuthoredRecord]
public sealed class SeasonComeBackLaterPopupData
{
    public string Message = "Come back tomorrow if you would like to travel.";
    public string Title = "Not ready yet";
    public string AcceptButtonText = "Ok";
    public AudioEvent? AudioEvent;

    /// <summary>To who needs {0} more stars; tomorrow alone wouldn't help.</summary>
    public string MissingStarsMessageFormat = "Earn {0} more stars if you would like to travel.";
    public AudioEvent? MissingStarsAudioEvent;
}
