/*
 * Opens one of two templates of the grade screen and completes a task with the parent's answer.
 * Both public methods go through Open, which hands SetupView to AskAsync, so the buttons are there
 * before the screen is seen. A grade press writes the reading age and birth year into the shared
 * onboarding data and then answers, so whoever awaits the task finds them there.
 */
namespace Vorn.Project;

public enum SelectGradeViewResult { GoBack, Continue }

/// <summary>Asks for the child's school grade, which tells how well it reads.</summary>
public sealed class SelectGradeViewController(
    ScreenViewController screenViewController, SelectGradeView template, DifficultyConfigs difficultyConfigs, SelectGradeView demoModeTemplate)
{
    public Task<SelectGradeViewResult> OpenSelectGradeViewAsync(OnboardingInputData data, bool canGoBack, CancellationToken ct) => Open(template, data, canGoBack, ct);

    public Task<SelectGradeViewResult> OpenDemoModeSelectGradeViewAsync(OnboardingInputData data, bool canGoBack, CancellationToken ct) =>
        Open(demoModeTemplate, data, canGoBack, ct);

    private Task<SelectGradeViewResult> Open(SelectGradeView view, OnboardingInputData data, bool canGoBack, CancellationToken ct) =>
        screenViewController.AskAsync<SelectGradeView, SelectGradeViewResult>(view, (shown, answer) => SetupView(shown, data, canGoBack, answer), ct);

    private void SetupView(SelectGradeView view, OnboardingInputData data, bool canGoBack, Action<SelectGradeViewResult> answer)
    {
        view.BackButton.Entity.SetActive(canGoBack);
        view.BackButton.onClick.Add(() => answer(SelectGradeViewResult.GoBack));
        var difficulty = difficultyConfigs.GetLocalizedDifficultyConfig(data.Locale);
        view.Clear();
        view.HeaderLabel.Text = difficulty.HeaderText;
        for (var grade = difficulty.FirstGrade; grade <= difficulty.LastGrade; grade++)
        {
            // All handlers of a for loop share its one variable. Without this copy, grades 1 to 3
            // would give three buttons that all choose 4, the value at which the loop stopped.
            var chosen = grade;
            view.InstantiateSelectGradeViewButton(difficulty.GetLabelForGrade(grade, data.Locale)).Button.onClick.Add(() =>
            {
                (data.ReadingAge, data.BirthYear) = (difficulty.GetReadingAgeForGrade(chosen), difficulty.GetBirthYearForGrade(chosen));
                answer(SelectGradeViewResult.Continue);
            });
        }
    }
}
