namespace Vorn.Project;

public enum SelectGradeViewResult { GoBack, Continue }

/// <summary>Asks for the child's school grade, which tells how well it reads.</summary>
public sealed class SelectGradeViewController(
    ScreenViewController screenViewController, SelectGradeView template, DifficultyConfigs difficultyConfigs, SelectGradeView demoModeTemplate)
{
    public Task<SelectGradeViewResult> OpenSelectGradeViewAsync(OnboardingInputData data, bool canGoBack, CancellationToken ct) => Open(template, data, canGoBack, ct);

    public Task<SelectGradeViewResult> OpenDemoModeSelectGradeViewAsync(OnboardingInputData data, bool canGoBack, CancellationToken ct) =>
        Open(demoModeTemplate, data, canGoBack, ct);

    private Task<SelectGradeViewResult> Open(SelectGradeView view, OnboardingInputData data, bool canGoBack, CancellationToken ct)
    {
        var answer = new TaskCompletionSource<SelectGradeViewResult>();
        screenViewController.NavigateToTemplate(view, shown => SetupView(shown, data, canGoBack, answer));
        return answer.Task.WaitAsync(ct);
    }

    private void SetupView(SelectGradeView view, OnboardingInputData data, bool canGoBack, TaskCompletionSource<SelectGradeViewResult> answer)
    {
        view.BackButton.Entity.SetActive(canGoBack);
        view.BackButton.onClick.Add(() => answer.TrySetResult(SelectGradeViewResult.GoBack));
        var difficulty = difficultyConfigs.GetLocalizedDifficultyConfig(data.Locale);
        view.Clear();
        view.HeaderLabel.Text = difficulty.HeaderText;
        for (var grade = difficulty.FirstGrade; grade <= difficulty.LastGrade; grade++)
        {
            var chosen = grade;
            view.InstantiateSelectGradeViewButton(difficulty.GetLabelForGrade(grade, data.Locale)).Button.onClick.Add(() =>
            {
                (data.ReadingAge, data.BirthYear) = (difficulty.GetReadingAgeForGrade(chosen), difficulty.GetBirthYearForGrade(chosen));
                answer.TrySetResult(SelectGradeViewResult.Continue);
            });
        }
    }
}
