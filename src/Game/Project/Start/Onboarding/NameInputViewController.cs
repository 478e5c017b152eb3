/*
 * Shows the name screen and writes each change straight into the caller's OnboardingInputData, so
 * the text is kept whichever button ends the screen. CreateProfileWithoutGoBackFlow passes its own
 * data and canGoBack false, which hides the back button. The result only tells which way to go.
 */
namespace Vorn.Project;

public enum NameInputViewResult { GoBack, Continue }

/// <summary>Asks for the child's name.</summary>
public sealed class NameInputViewController(ScreenViewController screenViewController, NameInputView template)
{
    private const string kRemoteConfig_NameViewHeaderText = "NameInput_HeaderText";
    private const string kRemoteConfig_NameViewSubHeaderText = "NameInput_SubHeaderText";
    private const string kRemoteConfig_NameInputViewInputPlaceholderText = "NameInput_InputPlaceholderText";

    /// <summary>
    /// The validity last seen by the Changed handler, kept so that the hook is raised when it turns
    /// and not at every letter.
    /// </summary>
    private bool _lastValidInputState;

    public Task<NameInputViewResult> OpenNameInputViewAsync(OnboardingInputData data, bool canGoBack, CancellationToken ct) =>
        screenViewController.AskAsync<NameInputView, NameInputViewResult>(template, (view, answer) => SetupView(view, data, canGoBack, answer), ct);

    private void SetupView(NameInputView view, OnboardingInputData data, bool canGoBack, Action<NameInputViewResult> answer)
    {
        view.HeaderLabel.Text = RemoteSettings.GetText(kRemoteConfig_NameViewHeaderText, view.HeaderLabel.Text);
        view.SubHeaderLabel.Text = RemoteSettings.GetText(kRemoteConfig_NameViewSubHeaderText, view.SubHeaderLabel.Text);
        view.InputField.Placeholder = RemoteSettings.GetText(kRemoteConfig_NameInputViewInputPlaceholderText, view.InputField.Placeholder);
        view.BackButton.Entity.SetActive(canGoBack);
        view.BackButton.onClick.Add(() => answer(NameInputViewResult.GoBack));
        view.ContinueButton.Interactable = false;
        view.ContinueButton.onClick.Add(() => answer(NameInputViewResult.Continue));
        view.InputField.Changed.Add(name =>
        {
            data.Name = name;
            // A single blank is enough to go on; CreateProfileAsync later replaces a name of
            // blanks with "Anonymous".
            var isValid = name.Length > 0;
            if (isValid != _lastValidInputState)
                view.ValidInputStateChanged.Raise(isValid);
            view.ContinueButton.Interactable = _lastValidInputState = isValid;
        });
        // Runs after the handler is attached, so a Changed event from filling in the stored name
        // gets the same check as typing.
        if (data.Name.Length == 0)
            view.ValidInputStateChanged.Raise(false);
        else
            view.InputField.Text = data.Name;
    }
}
