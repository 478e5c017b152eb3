namespace Vorn.Project;

/// <summary>Opens an activity's own question whether to leave it.</summary>
public sealed class CustomAbortQueryViewController(ScreenViewController screens)
{
    public void PopupCustomAbortQuery(CustomAbortQueryView template, AbortViewTextData texts, Action onReturnToHub, Action onStay, Action onCustomOption) =>
        screens.PopupTemplate(template, view =>
        {
            // The answers that travel leave the popup to what they start.
            Answer(view.AbortButton, onReturnToHub);
            Answer(view.StayButton, () =>
            {
                screens.HideLatest();
                onStay();
            });
            Answer(view.CustomButton, onCustomOption);
            view.OnGoBackRequested += view.StayButton.Press;
            view.RefreshData(texts);
        });

    private static void Answer(VornButton button, Action answer)
    {
        button.onClick.RemoveAll();
        button.onClick.Add(answer);
    }
}
