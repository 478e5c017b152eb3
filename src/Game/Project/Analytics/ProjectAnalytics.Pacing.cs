/*
 * Reports that a pacing question was shown and how it was answered, each with the current area and
 * the target area; enum member names are sent as text, so renaming one changes the reports.
 */
namespace Vorn.Project;

/// <summary>Questions that the game asks of its own accord, to lead the child on.</summary>
public enum PacingPopupShown { HubworldIdle, AutomaticQuickTravel }

public enum PacingPopupAction { Accepted, Declined }

public sealed partial class ProjectAnalytics
{
    /// <summary>
    /// Shares its name with the enum: as a parameter type the name means the enum, but in an
    /// expression inside this class it means this method.
    /// </summary>
    public void PacingPopupShown(PacingPopupShown type, string targetAreaId) =>
        RecordEvent(AddArea(new("pacingPopupShown")).AddParam("targetAreaID", targetAreaId).AddParam("UIName", type.ToString()), addChildId: true);

    public void PacingPopupResult(PacingPopupShown type, PacingPopupAction action, string targetAreaId) => RecordEvent(
        AddArea(new("pacingPopupResult")).AddParam("targetAreaID", targetAreaId).AddParam("UIName", type.ToString()).AddParam("action", action.ToString()), addChildId: true);
}
