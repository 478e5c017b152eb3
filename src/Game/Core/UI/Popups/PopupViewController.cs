/*
 * Hands the navigator a template and a lambda that fills the fresh view before it is seen: texts,
 * clicks, visible parts and last a layout rebuild. The instance methods for messages and questions
 * wrap the caller's callbacks so that the shared events follow them, and the static overloads do
 * the filling for whichever navigator they are given. Clicks are wired through Answer. The task
 * versions also register WhenUnanswered, so a popup that is swept away cancels its task instead of
 * leaving it open.
 */
namespace Vorn.Core;

/// <summary>
/// Opens messages, questions and questions that need a tick first. Each popup lies above the screens that are there
/// and is destroyed when it closes. An answer first hides the top screen, then runs the callback.
/// </summary>
public sealed class PopupViewController(ScreenViewController screenViewController, PopupView defaultTemplate)
{
    /// <summary>
    /// Raised while the popup is being filled, before its answer is wired. The button text, and a
    /// title if there is one, are written afterwards and replace what a listener put there.
    /// </summary>
    public event Action<PopupView>? OnStartedShowingAcceptPopup;
    public event Action<PopupView>? OnStartedShowingQueryPopup;
    /// <summary>
    /// Raised after the caller's own callback. Confirmation popups raise neither this nor OnAccept.
    /// </summary>
    public event Action<PopupView>? OnDecline;
    public event Action<PopupView>? OnAccept;

    public int ActivePopupsCount => screenViewController.ActivePopupsCount;

    public void OpenAcceptPopup(string message, Action? onAccepted, string? title = null, string acceptButtonText = "Ok",
        PopupView? templateOverride = null, AudioEvent? audio = null, Action<PopupView>? onPreparedView = null) =>
        OpenAcceptPopup(screenViewController, Choose(templateOverride), message,
            view =>
            {
                // The caller comes first; if its callback throws, the event is not raised.
                onAccepted?.Invoke();
                OnAccept?.Invoke(view);
            },
            view => OnStartedShowingAcceptPopup?.Invoke(view), title, acceptButtonText, audio, onPreparedView);

    /// <summary>The template says it all.</summary>
    public void OpenAcceptPopup(PopupView template, AudioEvent? audio = null) => screenViewController.PopupTemplate(template, view =>
    {
        OnStartedShowingAcceptPopup?.Invoke(view);
        audio?.PlayOneShot();
        Answer(screenViewController, view, view.AcceptButton, answered => OnAccept?.Invoke(answered));
        view.DeclineButton?.Entity.SetActive(false);
        view.RebuildLayout();
    });

    public static void OpenAcceptPopup(ScreenViewController screenViewController, PopupView template, string message, Action<PopupView>? onAccepted,
        Action<PopupView>? onStartedShowing, string? title = null, string acceptButtonText = "Ok", AudioEvent? audio = null, Action<PopupView>? onPreparedView = null) =>
        screenViewController.PopupTemplate(template, view =>
        {
            // Runs before anything is written, so a message or button text set here is overwritten
            // below. Clicks added here stand ahead of the one that Answer adds, which
            // WhenUnanswered needs.
            onPreparedView?.Invoke(view);
            Write(view.MessageLabel, message);
            onStartedShowing?.Invoke(view);
            audio?.PlayOneShot();
            Answer(screenViewController, view, view.AcceptButton, onAccepted);
            Write(view.AcceptButtonLabel, acceptButtonText);
            SetTitle(view, title);
            view.DeclineButton?.Entity.SetActive(false);
            view.ConfirmationElements?.SetActive(false);
            view.RebuildLayout();
        });

    /// <summary>Ends when accepted; cancelled when the popup goes unanswered.</summary>
    public Task OpenAcceptPopupAsync(string message, Action? onAccepted, string? title = null, string acceptButtonText = "Ok", PopupView? templateOverride = null)
    {
        // The first outcome counts: the Try methods ignore a later one instead of throwing.
        var answer = new TaskCompletionSource();
        OpenAcceptPopup(message,
            () =>
            {
                // Done before the task completes, so whoever awaits it finds the callback's
                // effects in place.
                onAccepted?.Invoke();
                answer.TrySetResult();
            },
            title, acceptButtonText, templateOverride, onPreparedView: view => WhenUnanswered(view, () => answer.TrySetCanceled()));
        return answer.Task;
    }

    public Task OpenAcceptPopupAsync(string message, string? title = null, string acceptButtonText = "Ok", PopupView? templateOverride = null) =>
        OpenAcceptPopupAsync(message, null, title, acceptButtonText, templateOverride);

    public void OpenQueryPopup(string message, Action? onAccepted, Action? onDeclined, string? title = null, string acceptButtonText = "Yes",
        string declineButtonText = "No", PopupView? templateOverride = null, AudioEvent? audio = null, Action<PopupView>? onStartedShowing = null) =>
        OpenQueryPopup(screenViewController, Choose(templateOverride), message,
            view =>
            {
                onAccepted?.Invoke();
                OnAccept?.Invoke(view);
            },
            view =>
            {
                onDeclined?.Invoke();
                OnDecline?.Invoke(view);
            },
            view =>
            {
                audio?.PlayOneShot();
                onStartedShowing?.Invoke(view);
                OnStartedShowingQueryPopup?.Invoke(view);
            },
            title, acceptButtonText, declineButtonText);

    public static void OpenQueryPopup(ScreenViewController screenViewController, PopupView template, string message, Action<PopupView>? onAccepted,
        Action<PopupView>? onDeclined, Action<PopupView>? onStartedShowing, string? title = null, string acceptButtonText = "Yes", string declineButtonText = "No") =>
        screenViewController.PopupTemplate(template, view =>
        {
            Write(view.MessageLabel, message);
            // OpenQueryPopupAsync registers WhenUnanswered through this call. It has to stay above
            // the two answers: their clicks hide the popup, and a popup not yet marked as answered
            // would cancel the task.
            onStartedShowing?.Invoke(view);
            Answer(screenViewController, view, view.AcceptButton, onAccepted);
            Write(view.AcceptButtonLabel, acceptButtonText);
            SetTitle(view, title);
            OfferDecline(screenViewController, view, onDeclined, declineButtonText);
            view.ConfirmationElements?.SetActive(false);
            view.RebuildLayout();
        });

    /// <summary>
    /// The config's texts are passed on as they are. The defaults "Yes" and "No" apply to omitted
    /// arguments, so an empty button text in the config stays empty.
    /// </summary>
    public void OpenQueryPopup(PopupConfig config, Action? onAccepted, Action? onDeclined) =>
        OpenQueryPopup(config.Message, onAccepted, onDeclined, config.Title, config.AcceptButtonText, config.DeclineButtonText, config.Template);

    /// <summary>True when accepted, false when declined; cancelled when the popup goes unanswered.</summary>
    public Task<bool> OpenQueryPopupAsync(string message, string? title = null, string acceptButtonText = "Yes", string declineButtonText = "No", PopupView? templateOverride = null)
    {
        var answer = new TaskCompletionSource<bool>();
        OpenQueryPopup(message, () => answer.TrySetResult(true), () => answer.TrySetResult(false), title, acceptButtonText, declineButtonText, templateOverride,
            onStartedShowing: view => WhenUnanswered(view, () => answer.TrySetCanceled()));
        return answer.Task;
    }

    /// <summary>Can be accepted only once its toggle is on.</summary>
    public void OpenConfirmationPopup(string message, Action? onAccepted, Action? onDeclined, string confirmationMessage, string? title = null,
        string acceptButtonText = "Yes", string declineButtonText = "No", PopupView? templateOverride = null) =>
        screenViewController.PopupTemplate(Choose(templateOverride), view =>
        {
            // Fills the view itself instead of going through the static overloads, and raises none
            // of the controller's events: the answer reaches the two callbacks alone.
            Write(view.MessageLabel, message);
            Answer(screenViewController, view, view.AcceptButton, _ => onAccepted?.Invoke());
            Write(view.AcceptButtonLabel, acceptButtonText);
            // Starts locked and then follows the toggle: on unlocks it, off locks it again. Accept
            // button, confirmation elements and toggle are used without a null test, so a template
            // for this popup must have all three.
            view.AcceptButton!.Interactable = false;
            Write(view.ConfirmationMessageLabel, confirmationMessage);
            view.ConfirmationElements!.SetActive(true);
            view.ConfirmationToggle!.SetSilently(false);
            view.ConfirmationToggle.Changed.Add(on => view.AcceptButton.Interactable = on);
            SetTitle(view, title);
            OfferDecline(screenViewController, view, _ => onDeclined?.Invoke(), declineButtonText);
            // Going back takes the same path as a click on the decline button, with its hiding and
            // its callback. A template without that button ignores the request.
            view.OnGoBackRequested += () => view.DeclineButton?.Press();
            view.RebuildLayout();
        });

    public void OpenConfirmationPopup(ConfirmationPopupConfig config, Action? onAccepted, Action? onDeclined) =>
        OpenConfirmationPopup(config.PopupConfig.Message, onAccepted, onDeclined, config.ConfirmationMessage, config.PopupConfig.Title,
            config.PopupConfig.AcceptButtonText, config.PopupConfig.DeclineButtonText, config.PopupConfig.Template);

    /// <summary>
    /// An override that is no longer alive counts as none.
    /// </summary>
    private PopupView Choose(PopupView? templateOverride) => Alive(templateOverride) ? templateOverride : defaultTemplate;

    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }

    private static void SetTitle(PopupView view, string? title)
    {
        // Null and empty both mean no title: the whole title area goes, and the label keeps its
        // old text unseen.
        view.TitleElements?.SetActive(!string.IsNullOrEmpty(title));
        if (!string.IsNullOrEmpty(title))
            Write(view.TitleLabel, title);
    }

    private static void OfferDecline(ScreenViewController screenViewController, PopupView view, Action<PopupView>? onDeclined, string text)
    {
        // Switched on even where the template has it off. A template without the button gets a
        // popup that can't be declined by a click.
        view.DeclineButton?.Entity.SetActive(true);
        Answer(screenViewController, view, view.DeclineButton, onDeclined);
        Write(view.DeclineButtonLabel, text);
    }

    private static void Answer(ScreenViewController screenViewController, PopupView view, VornButton? button, Action<PopupView>? callback) =>
        button?.onClick.Add(() =>
        {
            // Hiding has to come before the callback: if the callback opened another popup first,
            // that one would be on top and would be hidden in place of this one. With an instant
            // hide, the view has already been through Hidden when the callback receives it.
            screenViewController.HideLatest();
            callback?.Invoke(view);
            view.RebuildLayout();
        });

    /// <summary>Swept away by another screen. Call it while the popup is filled: an answer hides the popup first, and that must not count as unanswered.</summary>
    public static void WhenUnanswered(PopupView view, Action cancel)
    {
        // One flag for each call, shared by the three handlers. A click sets it, then the hiding
        // finds it true and nothing happens; NavigateToNone hides the popup without a click, finds
        // it false and cancels.
        var isAnswered = false;
        view.AcceptButton?.onClick.Add(() => isAnswered = true);
        view.DeclineButton?.onClick.Add(() => isAnswered = true);
        view.OnHidden += () =>
        {
            if (!isAnswered)
                cancel();
        };
    }
}
