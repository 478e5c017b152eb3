/*
 * Opens the list of assignments over the street or in the menu, fetches them and lets the child
 * claim rewards. Both ways share PopulateViewAsync, which shows a spinner, waits for the data and
 * then creates one widget per assignment. A failed fetch ends as an empty list, so the view still
 * gets filled. Claims come back from the widgets through OnClaimReward, which asks the assignments
 * profile.
 */
using System.Globalization;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Lists what the teacher has asked for, and hands out the reward for what is done.</summary>
public sealed class AssignmentsViewController(
    AssignmentsView template, AssignmentsView mainMenuTemplate, ScreenViewController screens, AssignmentsProfileController assignmentsProfile,
    DefinitionCardViewController definitionCards, GameConfig gameConfig, IWallClock clock)
{
    /// <summary>Over the street. The way back is there from the first moment: children of a class come here at every start.</summary>
    public void OpenAssignmentsView(Action? onCloseAssignmentsOrNull) => screens.NavigateToTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(() => onCloseAssignmentsOrNull?.Invoke());
        // Going back presses the close button, so both ways out run the same handler. The callback
        // may be null, and then nothing is called.
        view.OnGoBackRequested += view.CloseButton.Press;
        PopulateViewAsync(view).Forget();
    });

    /// <summary>In the menu, whose own buttons lead away.</summary>
    public void OpenAssignmentViewMainMenu() => screens.NavigateToTemplate(mainMenuTemplate, view =>
    {
        view.CloseButton.Entity.SetActive(false);
        PopulateViewAsync(view).Forget();
    });

    private async Task PopulateViewAsync(AssignmentsView view)
    {
        view.Viewport.SetActive(false);
        view.LoadingSpinner.SetActive(true);
        var assignments = await FetchAssignments(view);
        // The child may have left during the fetch, and a destroyed view must not be filled.
        if (Alive(view))
            PopulateWithAssignments(view, assignments);
    }

    /// <summary>None, whatever went wrong.</summary>
    private async Task<List<AssignmentInfo>> FetchAssignments(AssignmentsView view)
    {
        try
        {
            // Tied to the end of the application and not to the view, so closing the view doesn't
            // cancel the request.
            return await assignmentsProfile.GetAssignmentInfoAsync(GlobalCancellationSources.ApplicationQuit);
        }
        catch (OperationCanceledException)
        {
            return [];
        }
        catch (Exception failure)
        {
            // A failure is reported only while the view is there to see it. The report is awaited,
            // so the spinner stays until it has been dealt with.
            if (Alive(view))
                await Report(failure);
            return [];
        }
    }

    /// <summary>
    /// Lets no exception out: a cancelled report is dropped and any other failure logged. Otherwise
    /// FetchAssignments would throw and the spinner would never be replaced.
    /// </summary>
    private static async Task Report(Exception failure)
    {
        try
        {
            await RequestBehaviourVorn.GetNoRetries().HandleExceptionWithoutRetry(failure);
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception unknown)
        {
            Log.Exception(unknown);
        }
    }

    private void PopulateWithAssignments(AssignmentsView view, List<AssignmentInfo> assignments)
    {
        foreach (var assignment in assignments)
        {
            // Both comparisons are strict, in UTC: at the very moment of EndDate an assignment is
            // no longer current. Whatever isn't current goes under the ended parent.
            var isCurrent = assignment.StartDate < clock.NowUtc && assignment.EndDate > clock.NowUtc;
            var widget = Instantiate(view.AssignmentWidgetTemplate, isCurrent ? view.CurrentAssignmentsParent : view.EndedAssignmentsParent);
            widget.Construct(
                assignment, view.ActiveAssignmentDueText, assignment.EndDate.ToString("MMMM dd, yyy", CultureInfo.CurrentCulture),
                gameConfig.AssignmentForSchoolsConfig.AssignmentCompletionReward, gameConfig, assignmentsProfile.HasClaimedRewardForAssignment(assignment.AssignmentId),
                () => OnClaimReward(assignment.AssignmentId), word => definitionCards.PopupAssignmentDefinitionCardView(word, assignmentsProfile));
        }
        view.Viewport.SetActive(true);
        view.LoadingSpinner.SetActive(false);
        foreach (var section in (Transform[])[view.CurrentAssignmentsParent, view.EndedAssignmentsParent])
        {
            // Counts the widgets just created, so the empty template appears in each section that
            // got none, and in both after a failed fetch.
            var widgets = section.GetAllInChildren<AssignmentWidget>();
            if (widgets.Count == 0)
                Instantiate(view.EmptyAssignmentWidgetTemplate, section);
            // Completion is read back from the slider that Construct has set, so the widgets must
            // be constructed before this loop.
            foreach (var widget in widgets.Where(static widget => widget.ProgressSlider.Value >= 1))
                widget.OnCompletedAssignment.Raise();
        }
    }

    /// <summary>Once for each assignment. Says whether there was a reward.</summary>
    private bool OnClaimReward(string assignmentId)
    {
        var reward = gameConfig.AssignmentForSchoolsConfig.AssignmentCompletionReward;
        // The check for an earlier claim comes first, so a repeated press never reaches the claim
        // itself. Only a successful claim is announced to the profile, and true then lets the
        // widget hide its button.
        if (assignmentsProfile.HasClaimedRewardForAssignment(assignmentId)
            || !assignmentsProfile.TryClaimRewardForAssignmentCompletion(new(reward.Item, reward.Amount), assignmentId))
            return false;
        assignmentsProfile.OnAssignmentRewardClaimed();
        return true;
    }
}
