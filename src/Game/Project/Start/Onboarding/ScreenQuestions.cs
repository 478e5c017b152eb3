namespace Vorn.Project;

/// <summary>How a controller opens a screen and waits for what is answered there. Only the first answer counts.</summary>
internal static class ScreenQuestions
{
    /// <param name="wire">Fills the screen before it can be seen; what it is given takes the answer.</param>
    public static Task<TAnswer> AskAsync<TView, TAnswer>(this ScreenViewController screens, TView template, Action<TView, Action<TAnswer>> wire, CancellationToken ct)
        where TView : ScreenView
    {
        var answer = new TaskCompletionSource<TAnswer>();
        screens.NavigateToTemplate(template, view => wire(view, given =>
        {
            // What follows may take a while. Another press would begin the same once more beside it.
            view.SetInteractable(false);
            answer.TrySetResult(given);
        }));
        return answer.Task.WaitAsync(ct);
    }
}
