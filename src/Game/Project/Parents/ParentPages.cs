namespace Vorn.Project;

/// <summary>Where a parent can go from the overview.</summary>
public sealed record ParentPages(
    AccountSettingsViewController Account, NotificationsSettingsViewController Notifications, ProgressReportController ProgressReport, SupportMailController SupportMail,
    ProfileCreationViewController NewChild, ProfileSettingsViewController Child);
