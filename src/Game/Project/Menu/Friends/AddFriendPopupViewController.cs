/*
 * Runs the popup in which a child types a name and sends a friend request. SendRequest looks the
 * name up, lets Validate refuse what makes no sense, and then sends. Refusals travel as
 * FriendListUserResolvableException, whose message is shown in the popup. The popup may be closed
 * during any wait, so the view is checked with Alive before it is touched again.
 */
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Finds another child by its name and asks it to be a friend.</summary>
public sealed class AddFriendPopupViewController(
    ProfileController profileController, FriendListStorage friendListStorage, ScreenViewController screens, AddFriendPopupView viewTemplate)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;
    private static RequestBehaviourCloudStore Once => RequestBehaviourCloudStore.GetDefault(retry: false, userAwaitUI: true);

    public void OpenAddFriendPopupView(Action? onCloseRequested) => screens.PopupTemplate(viewTemplate, view =>
    {
        view.CloseButton.onClick.Add(() => onCloseRequested?.Invoke());
        // Going back presses the close button, so both ways out run the same callback.
        view.OnGoBackRequested += view.CloseButton.Press;
        view.SendRequestButton.onClick.Add(() => SendRequest(view, onCloseRequested).Forget());
    });

    /// <summary>Throws what the child should read when there is nobody to ask, or nothing.</summary>
    public void Validate(string? otherProfileId, PublicProfileIdentityDocument? publicProfileDocument)
    {
        // Stands first so that a child who enters its own name reads that, and not that nobody was
        // found.
        if (otherProfileId == profileController.ProfileGuid)
            throw new FriendListUserResolvableException(viewTemplate.FriendIsSameAsUserErrorTest);
        if (otherProfileId == null || publicProfileDocument == null)
            throw new FriendListUserResolvableException(viewTemplate.NoUserFoundText);
        // Somebody not in the list gives null and passes. So does a request received from a child
        // that is not blocked: asking back is allowed. The friend list must be loaded by now.
        var refusal = friendListStorage.FriendListDocument!.Friends.GetValueOrDefault(otherProfileId) switch
        {
            { FriendState: FriendState.FriendRequestSent } => viewTemplate.FriendRequestAlreadyPendingErrorText,
            { FriendState: FriendState.Friends } => viewTemplate.AlreadyFriendsText,
            { FriendState: FriendState.FriendRequestReceived, Blocked: true } => viewTemplate.UserBlockedText,
            _ => null,
        };
        if (refusal != null)
            throw new FriendListUserResolvableException(refusal);
    }

    private async Task SendRequest(AddFriendPopupView view, Action? onCloseRequested)
    {
        // A name is told aloud and typed as it sounds, "flying otter 7"; none has a space.
        var userName = view.InputField.Text.Replace(" ", "");
        view.NotSentFeedbackLabel.Entity.SetActive(false);
        // Keeps a second press from sending twice while the first is under way. Only the failure
        // paths switch it on again.
        view.SendRequestButton.Interactable = false;
        try
        {
            var (id, profile) = await friendListStorage.QueryPublicProfileCollection(userName, Once, Quit);
            // Closed meanwhile: then nobody wants to ask any more.
            if (!Alive(view))
                return;
            Validate(id, profile);
            var response = await friendListStorage.SendFriendRequest(id!, Once, Quit);
            // A failed response is turned into the same exception as a refusal, so one catch shows
            // both.
            if (response.ResponseState == ResponseState.Failed)
                throw new FriendListUserResolvableException(response.Message ?? "");
        }
        catch (FriendListUserResolvableException refusal) when (Alive(view))
        {
            view.NotSentFeedbackLabel.Text = refusal.Message;
            view.NotSentFeedbackLabel.Entity.SetActive(true);
            view.SendRequestButton.Interactable = true;
            return;
        }
        catch when (Alive(view))
        {
            // For unexpected errors the button comes back for another try, and the error goes on
            // to the caller.
            view.SendRequestButton.Interactable = true;
            throw;
        }
        if (!Alive(view))
            return;
        view.FriendRequestSentFeedback.SetActive(true);
        view.ReceiverNameLabel.Text = userName;
        foreach (var element in view.ElementsToDisableWhenRequestSent)
            element.SetActive(false);
        await Frames.Delay(view.AutoDismissTimeMS, Quit);
        // The callback runs only if this popup is still on top, so one closed by hand during the
        // delay does not trigger it a second time.
        if (screens.TopScreen == view)
            onCloseRequested?.Invoke();
    }
}
