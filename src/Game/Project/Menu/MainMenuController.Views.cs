/*
 * Declares the view numbers and builds the controllers behind the menu's views. BuildViews creates
 * the view controllers from the scene's shared screens, config and profile, ties inventory events
 * to the character figure, then files one opening method per view in _openers. Nothing opens here;
 * a view is shown when its opener is called.
 */
namespace Vorn.Project;

/// <summary>The views of the main menu. The numbers are remembered between visits; 6 was one once.</summary>
public enum MenuView
{
    /// <summary>
    /// Stands for no wish: FirstView turns it into the default view, and MenuState then leaves the
    /// remembered view as it is.
    /// </summary>
    None = 0,
    PlayerProfile = 1,
    Inventory = 2,
    PlayerTag = 3,
    CityBook = 4,
    Friends = 5,
    Crafting = 7,
    FtueCharacterSelection = 8,
    School = 9,
}

public sealed partial class MainMenuController
{
    /// <summary>A line for each view that can be opened. A new one has its number above and a button in the navigation bar, which hides those of all others.</summary>
    private void BuildViews(NotificationController notifications, AssignmentsViewController assignments)
    {
        var (screens, config, profile) = (_scene.Screens, _scene.Config, _scene.Profile);
        _characterSelection = new(screens, SelectCharacterView, profile, config);
        _inventory = new(screens, InventoryView, config, profile.Character, notifications);
        _inventory.OnCategorySwitched += _ => RefreshPose();
        // The current character is read when the event comes, so gear tried on after a change of
        // character goes to the new one.
        _inventory.OnTryOutGear += gear => Dress(Character.CurrentCharacterConfig, gear);
        _inventory.OnNewItemWorn += () => _figure.PawnGraphics?.SetAnimationTrigger("Celebrating");
        _playerTag = new(screens, config, profile, PlayerTagView, PlayerTagWidget);
        var treasures = new CraftingViewController(screens, CraftingView, profile.Currency, config);
        var card = new DefinitionCardViewController(screens, config.WordGames.WordCard, WordEngineAssetManager.Instance, _scene.Input, config.WordGames.WallLettering);
        var words = new WordCollectionViewController(screens, config.WordGames.Book, card, profile, _scene.Analytics);
        var addFriend = new AddFriendPopupViewController(profile, _scene.Context.FriendListStorage, screens, AddFriendPopupTemplate);
        _claimName = new(screens, ClaimAnonymousProfileView, _scene.Analytics, _scene.Popups, profile);
        _friends = new(_scene, FriendsView, addFriend, new(config, _graphics.FriendPawnGraphicsParent, isMenuContext: true), FriendTagWidget, notifications);

        // The openers also keep alive the controllers that have no field, such as words and
        // treasures. PlayerProfile and FtueCharacterSelection get no entry here.
        _openers[MenuView.Inventory] = _inventory.OpenInventoryView;
        _openers[MenuView.PlayerTag] = _playerTag.OpenPlayerTagView;
        _openers[MenuView.CityBook] = words.OpenWordCollectionView;
        _openers[MenuView.Friends] = _friends.OpenFriendsView;
        _openers[MenuView.School] = assignments.OpenAssignmentViewMainMenu;
        _openers[MenuView.Crafting] = treasures.OpenCraftingView;
    }
}
