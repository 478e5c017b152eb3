/*
 * Draws the friend document as three switchable lists. Clicks set _selectedCategory or
 * _selectedUserProfileId and then run RefreshView, which redraws header, entry buttons, details
 * and bubbles from that state. Changes from outside come through the events of the storage and the
 * notification controller. The constructor subscribes to them and Destruct lets go, so Destruct
 * has to be called when the controller is given up.
 */
using System.Globalization;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// Shows the child's friend list and what can be done with each entry. It never changes the list itself: the service does,
/// and the view follows the live document.
/// </summary>
public sealed partial class FriendsViewController
{
    private const string kFriendsHeader = "Friends";
    private const string kFriendRequestsHeader = "Friend Requests";
    private const string kBlockedUsersHeader = "Blocked Users";
    private const string UnknownName = "anonymous";

    private readonly GameScene _scene;
    private readonly FriendsView _view;
    private readonly PawnGraphicsController _friendGraphicsController;
    private readonly PlayerTagWidget _friendTagWidget;
    private readonly NotificationController _notificationController;
    /// <summary>
    /// One button per entry of the document, keyed by profile id, also for entries that the chosen
    /// category hides. RefreshFriendButtons brings it in step with Friends; RefreshNotifications
    /// counts on that.
    /// </summary>
    private readonly Dictionary<string, FriendViewButtonWidget> _friendButtons = [];
    private FriendsViewCategory _selectedCategory;
    private string? _selectedUserProfileId;
    private bool _isDestructed;

    public enum FriendsViewCategory { Friends = 0, Requests = 1, Blocked = 2 }

    public FriendsViewController(
        GameScene scene, FriendsView view, AddFriendPopupViewController addFriend, PawnGraphicsController friendGraphicsController, PlayerTagWidget friendTagWidget,
        NotificationController notificationController)
    {
        (_scene, _view) = (scene, view);
        (_friendGraphicsController, _friendTagWidget, _notificationController) = (friendGraphicsController, friendTagWidget, notificationController);

        _view.FriendsButton.Button.onClick.Add(() => Show(FriendsViewCategory.Friends));
        _view.PendingRequestsButton.Button.onClick.Add(() => Show(FriendsViewCategory.Requests));
        _view.BlockedUsersButton.Button.onClick.Add(() => Show(FriendsViewCategory.Blocked));
        _view.AddFriendButton.onClick.Add(() => addFriend.OpenAddFriendPopupView(CloseAddFriend));
        WireActions();
        _notificationController.OnFriendViewNotificationDataUpdate += HandleFriendViewNotificationDataUpdate;
        Storage.OnFriendListChanged += HandleOnFriendListChanged;
        // Beside the other views it would stand half behind their panel.
        _view.OnHidden += HideFriend;
    }

    private bool _hasSelectedUser => !string.IsNullOrEmpty(_selectedUserProfileId);

    private FriendListStorage Storage => _scene.Context.FriendListStorage;

    /// <summary>
    /// Before the document is there this is an empty dictionary, so the view shows no entries
    /// instead of failing.
    /// </summary>
    private Dictionary<string, Friend> Friends => Storage.FriendListDocument?.Friends ?? [];

    public void OpenFriendsView() => _scene.Screens.NavigateTo(_view, view =>
    {
        view.GamerTagLabel.Text = string.Format(CultureInfo.InvariantCulture, view.PlayerNameLabelFormat, _scene.Profile.GamerTag);
        (_selectedCategory, _selectedUserProfileId) = (FriendsViewCategory.Friends, null);
        RefreshView();
    });

    public void Destruct()
    {
        // Requests under way are not cancelled here; their continuations look at this flag before
        // they touch the view.
        _isDestructed = true;
        _notificationController.OnFriendViewNotificationDataUpdate -= HandleFriendViewNotificationDataUpdate;
        Storage.OnFriendListChanged -= HandleOnFriendListChanged;
        _view.OnHidden -= HideFriend;
        _friendGraphicsController.Cleanup();
    }

    private void CloseAddFriend()
    {
        // The same key leads out of the child's room.
        _scene.Input.DeclinedHudThisFrame = true;
        _scene.Screens.HideLatest();
    }

    /// <summary>
    /// The order decides: Blocked is asked first, so a friend with FriendState.Friends who is also
    /// blocked is listed under Blocked alone. Null equals no category in RefreshFriendButtons, so
    /// such an entry has a button that stays hidden.
    /// </summary>
    private static FriendsViewCategory? CategoryOf(Friend friend) => friend switch
    {
        { Blocked: true } => FriendsViewCategory.Blocked,
        { FriendState: FriendState.Friends } => FriendsViewCategory.Friends,
        { FriendState: FriendState.FriendRequestReceived } => FriendsViewCategory.Requests,
        // Whom the child has asked shows up once the answer is there.
        _ => null,
    };

    private void Show(FriendsViewCategory category)
    {
        // Pressing the category that is already open keeps the picked entry; another one drops it,
        // since its list shows different entries.
        if (category != _selectedCategory)
            _selectedUserProfileId = null;
        _selectedCategory = category;
        RefreshView();
    }

    // Behind another view nobody waits for a friend's figure; opening this one again brings everything up to date.
    private void HandleOnFriendListChanged(FriendListDocument document)
    {
        if (_view.Entity.ActiveInScene)
            RefreshView();
    }

    private void HandleFriendViewNotificationDataUpdate()
    {
        // Runs even while the view is hidden. The buttons come first because a notification can
        // concern an entry that has none yet, and RefreshNotifications walks through the buttons.
        RefreshFriendButtons();
        RefreshNotifications();
    }

    private void RefreshView()
    {
        _view.MainPanelHeaderLabel.Text = _selectedCategory switch
        {
            FriendsViewCategory.Friends => kFriendsHeader,
            FriendsViewCategory.Requests => kFriendRequestsHeader,
            _ => kBlockedUsersHeader,
        };
        Show(FriendsViewCategory.Friends, _view.FriendsButton, _view.FriendsPanel);
        Show(FriendsViewCategory.Requests, _view.PendingRequestsButton, _view.RequestsPanel);
        Show(FriendsViewCategory.Blocked, _view.BlockedUsersButton, _view.BlockedUsersPanel);
        // The order matters: RefreshFriendButtons clears the selection when its entry has left the
        // document, which RefreshDetails must already see, and it removes the buttons whose ids
        // RefreshNotifications would not find in Friends.
        RefreshFriendButtons();
        RefreshDetails();
        RefreshNotifications();

        // Hides the method of the same name within RefreshView, so the three calls above do not
        // start another refresh.
        void Show(FriendsViewCategory category, FriendCategoryButton button, Entity panel)
        {
            button.SetSelected(category == _selectedCategory);
            panel.SetActive(category == _selectedCategory);
        }
    }

    private void RefreshFriendButtons()
    {
        // ToList takes the ids before the loop removes from the dictionary they are read from.
        foreach (var id in _friendButtons.Keys.Where(id => !Friends.ContainsKey(id)).ToList())
        {
            _friendButtons.Remove(id, out var gone);
            Destroy(gone!.Entity);
            if (id == _selectedUserProfileId)
                _selectedUserProfileId = null;
        }
        foreach (var (id, friend) in Friends)
        {
            if (!_friendButtons.TryGetValue(id, out var button))
            {
                _friendButtons[id] = button = _view.InstantiateFriendViewButton();
                button.NameLabel.Text = friend.GamerTag ?? UnknownName;
                button.Button.onClick.Add(() => Select(id));
            }
            button.Entity.SetActive(CategoryOf(friend) == _selectedCategory);
            button.SetFriendState(friend.FriendState, friend.Blocked);
            button.SetSelected(id == _selectedUserProfileId);
        }
    }

    private void Select(string id)
    {
        _selectedUserProfileId = id;
        // Consumed before the refresh, so that RefreshNotifications already reads the new state.
        _notificationController.TryConsumeFriendNotification(id);
        RefreshView();
    }

    private void RefreshNotifications()
    {
        var newsIn = new HashSet<FriendsViewCategory>();
        foreach (var (id, button) in _friendButtons)
        {
            var hasNews = _notificationController.HasNotificationForFriend(id);
            button.NotificationBubble.SetActive(hasNews);
            // Friends[id] throws for an unknown id, so the buttons must be in step with the
            // document. With news from two askers and one blocked player the set holds Requests
            // and Blocked: the requests button gets its bubble, the friends button gets none.
            if (hasNews && CategoryOf(Friends[id]) is { } category)
                newsIn.Add(category);
        }
        _view.FriendsButton.NotificationBubble.SetActive(newsIn.Contains(FriendsViewCategory.Friends));
        _view.PendingRequestsButton.NotificationBubble.SetActive(newsIn.Contains(FriendsViewCategory.Requests));
    }
}
