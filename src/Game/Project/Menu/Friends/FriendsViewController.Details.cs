/*
 * Handles the picked entry: its detail panels, the buttons that act on it and the figure of a
 * picked friend. RefreshDetails draws from _selectedUserProfileId and _selectedCategory, and
 * starts ShowFriendInfoAsync when a different friend is to be shown. An action button goes through
 * Wire to ActAsync, which sends the request; the list itself changes when the storage reports it.
 * Answers can arrive after Destruct, or for a friend no longer picked, so the awaiting methods
 * look at the state again before they touch the view.
 */
using System.Globalization;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The entry that is picked: who it is, and what the child can do about it.</summary>
public sealed partial class FriendsViewController
{
    /// <summary>
    /// Requests end with the application, not with the view: a block that is under way goes on when
    /// the child leaves the screen.
    /// </summary>
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <summary>Who stands beside the child, or is on the way.</summary>
    private string? _shownFriend;

    private delegate Task<Response> FriendAction(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct);

    private void WireActions()
    {
        Wire(_view.BlockFriendButton, BlockUserAsync);
        Wire(_view.DeleteFriendButton, DeleteFriendAsync);
        Wire(_view.RequestAcceptButton, AcceptFriendRequestAsync);
        Wire(_view.RequestRejectButton, RejectFriendRequestAsync);
        Wire(_view.RequestBlockButton, BlockUserAsync);
        Wire(_view.UnblockUserButton, UnblockUserAsync);
        _view.VisitFriendButton.onClick.Add(() => Log.Info("Visit friend with id " + _selectedUserProfileId));
    }

    // The entry closes at once; the list follows when the service has done it.
    private void Wire(VornButton button, Func<string, Task> act) => button.onClick.Add(() =>
    {
        // The id is handed over before the selection is cleared, so the running action keeps it.
        // The ! relies on Fill, which disables these buttons while nobody is picked.
        act(_selectedUserProfileId!).Forget();
        _selectedUserProfileId = null;
        RefreshView();
    });

    private Task AcceptFriendRequestAsync(string id) => ActAsync(Storage.AcceptFriendRequest, id);
    private Task RejectFriendRequestAsync(string id) => ActAsync(Storage.DeleteFriendRequest, id);
    /// <summary>
    /// A friendship is ended by the same storage call that turns down a request.
    /// </summary>
    private Task DeleteFriendAsync(string id) => ActAsync(Storage.DeleteFriendRequest, id);
    private Task BlockUserAsync(string id) => ActAsync(Storage.BlockFriendRequest, id);
    private Task UnblockUserAsync(string id) => ActAsync(Storage.UnBlockFriendRequest, id);

    private void RefreshDetails()
    {
        var name = _hasSelectedUser ? Friends.GetValueOrDefault(_selectedUserProfileId!)?.GamerTag ?? UnknownName : "";
        Fill(_view.SelectFriendLabel, _view.FriendDataElements, _view.FriendNameLabel, _view.BlockFriendButton, _view.DeleteFriendButton, _view.VisitFriendButton);
        Fill(_view.SelectRequestLabel, _view.RequestDataElements, _view.FriendRequestNameLabel, _view.RequestBlockButton, _view.RequestRejectButton, _view.RequestAcceptButton);
        Fill(_view.SelectBlockedUserLabel, _view.BlockedUserDataElements, _view.BlockedUserNameLabel, _view.UnblockUserButton);
        // The figure belongs to the Friends category. Comparing with _shownFriend keeps repeated
        // refreshes, such as one for a changed list, from loading the same friend again.
        if (!_hasSelectedUser || _selectedCategory != FriendsViewCategory.Friends)
            HideFriend();
        else if (_shownFriend != _selectedUserProfileId)
            ShowFriendInfoAsync(_selectedUserProfileId!).Forget();

        void Fill(Label hint, Entity data, Label nameLabel, params ReadOnlySpan<VornButton> buttons)
        {
            hint.Entity.SetActive(!_hasSelectedUser);
            data.SetActive(_hasSelectedUser);
            nameLabel.Text = name;
            foreach (var button in buttons)
                button.Interactable = _hasSelectedUser;
        }
    }

    private void HideFriend()
    {
        _friendGraphicsController.Cleanup();
        _friendTagWidget.Entity.SetActive(false);
        // An answer still under way no longer matches after this and is dropped, and the same
        // friend can be loaded anew when picked again.
        _shownFriend = null;
    }

    /// <summary>The friend steps beside the child, as soon as it is known what it looks like.</summary>
    private async Task ShowFriendInfoAsync(string profileId)
    {
        // Set before the await, so a refresh in the meantime starts no second load. If A is picked
        // and then B before A's profile arrives, _shownFriend is B and A's answer is dropped
        // below.
        _shownFriend = profileId;
        (_view.CollectedStarsAmountLabel.Text, _view.CollectedWordsAmountLabel.Text) = ("", "");
        var document = await Storage.LoadPublicProfile(profileId, RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true), Quit);
        if (_isDestructed || profileId != _shownFriend)
            return;
        if (document == null)
        {
            Log.Warning($"Friend {profileId} has no public profile");
            HideFriend();
            return;
        }
        var stats = document.PlayerStats;
        _view.CollectedStarsAmountLabel.Text = stats.Stars.ToString(CultureInfo.InvariantCulture);
        _view.CollectedWordsAmountLabel.Text = stats.Words.ToString(CultureInfo.InvariantCulture);
        _view.CharactersAmountLabel.Text = "1";
        _friendGraphicsController.RefreshModel(stats.CurrentCharacter ?? "", stats.EquippedGear);
        _friendTagWidget.Entity.SetActive(true);
        _friendTagWidget.UpdatePlayerTag(document.PlayerTag, _scene.Config.PlayerTags);
    }

    private async Task ActAsync(FriendAction action, string id)
    {
        var response = await action(id, RequestBehaviourCloudStore.GetDefault(retry: false, userAwaitUI: true), Quit);
        // Success needs no step here: the view is refreshed through OnFriendListChanged.
        if (response.ResponseState != ResponseState.Failed)
            return;
        Log.Warning($"The friend service refused: {response.Message}");
        // A child that believes somebody is blocked must not be wrong.
        if (!_isDestructed)
            _scene.Popups.OpenAcceptPopup(RichText.Escape(response.Message ?? ""), null);
    }
}
