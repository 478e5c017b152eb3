/*
 * Asks for British or American English and hands back the bare choice; the SelectLanguage step
 * turns it into the locale by which the grade screen picks its texts and grades.
 */
namespace Vorn.Project;

public enum SelectLanguageViewResult { GoBack, EnglishUk, EnglishUs }

public sealed class SelectLanguageViewController(ScreenViewController screenViewController, SelectLanguageView template)
{
    public Task<SelectLanguageViewResult> OpenSelectLanguageViewAsync(CancellationToken ct) =>
        screenViewController.AskAsync<SelectLanguageView, SelectLanguageViewResult>(template, (view, answer) =>
        {
            view.BackButton.onClick.Add(() => answer(SelectLanguageViewResult.GoBack));
            view.UkButton.onClick.Add(() => answer(SelectLanguageViewResult.EnglishUk));
            view.UsButton.onClick.Add(() => answer(SelectLanguageViewResult.EnglishUs));
        }, ct);
}
