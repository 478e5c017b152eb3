/*
 * Plain data that AccountStorage loads and saves, with the version constant forming part of its
 * storage path. The date setters pass whatever they are given through AsUtc, and StoredDates.Never
 * stands for something that hasn't happened.
 */
namespace Vorn.Project.Storage;

/// <summary>The parent's settings.</summary>
public sealed class AccountDocument
{
    public const int kCurrentVersion = 1;

    public string? TermsAndConditionsVersionAccepted { get; set; }
    public DateTime TermsAndConditionsVersionAcceptedTime { get; set => field = value.AsUtc(); } = StoredDates.Never;
    /// <summary>When the parent was last asked to rate the game.</summary>
    public DateTime LastPromptShownTime { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public string? LastAppVersionRated { get; set; }
    public bool MobileNotificationInsightsForParentEnabled { get; set; }
    public bool MobileNotificationRemindersForChildrenEnabled { get; set; }
    public MobileNotificationDynamicData MobileNotificationData { get; set; } = new();
}
