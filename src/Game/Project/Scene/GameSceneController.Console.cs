/*
 * Fills the developer console with the option categories of the game scene, and does nothing if
 * the console isn't initialised. Construct calls it late, because it reads what was built before:
 * the focus part, the pawn, the streak controller and the options that other parts have put into
 * the scene's list. The activities, profile and area options go in as categories and are also
 * handed to the common one.
 */
namespace Vorn.Project;

/// <summary>What the game scene puts into the developer console, where there is one.</summary>
public sealed partial class GameSceneController
{
    private DebugCategoryCollection? _debugCategories;

    private void BuildDeveloperConsole()
    {
        var console = DeveloperConsole.Current;
        if (!console.IsInitialised)
            return;
        console.AddInfo("Debug Keybinds", "Open Debugger", "Alt + O");
        _debugCategories = new(console);
        var list = GameConfig.GameSceneConfig.DebugListViewTemplate;
        var activities = new ActivitiesOptions(
            _profileController, _scene.Words, _context.ThinkingOverlayController, AreaLogic, ActivitySystem,
            new(_screenViewController, GameConfig, ActivitySystem, SpawnSystem, list), new(_screenViewController, GameConfig.GameSceneConfig.DebugFinishXDaysView));
        var profile = new ProfileOptions(_profileController, _focus.Welcome, AreaLogic);
        var area = new AreaOptions(
            AreaLogic, _profileController, _areaOrderSystem, GameConfig, new(_screenViewController, list, GameConfig), new(_screenViewController, list, GameConfig));
        // The scene's options are copied at this moment, so a category that a part adds to that
        // list later doesn't reach the console.
        IDebugCategory[] categories =
        [
            activities,
            new TimeOptions(WallClock.Instance),
            profile,
            .. _scene.Options,
            area,
            new CommonOptions(activities, profile, area),
            new PerformanceOptions(_context.BenchmarkTool, AreaLogic),
            new NotificationsOptions(_context.MobileNotificationBrain, new(_screenViewController, list, _context.MobileNotificationBrain)),
            new PawnOptions(_pawn.Motor),
            new CameraOptions(_pawnInput),
            new HudOptions(_hud, _profileController, _context.RateAppOverlayController, _focus.IdleCountdown, () => new(GameConfig.WordGames.StarOverlay, _wordStreakController)),
            new HudPlacementsOptions(_hud),
            new VfxOptions(),
        ];
        foreach (var category in categories)
            _debugCategories.AddCategory(category);
        // Only here: without a console, markers wait for the first steps of a session, not for those in each area.
        AreaLogic.OnAreaEntered += _ => _markerManager.OnAreaEntered();
        var pinned = new PinnedDebugOptions();
        console.PinChanged += pinned.HandlePinStateChanged;
        // The console isn't owned by this scene, so the handler is taken off when the scene's
        // listening ends.
        _scene.Listening.Until(() => console.PinChanged -= pinned.HandlePinStateChanged);
        // Comes last, when the categories are in and the pin handler is already listening.
        PinnedDebugOptions.LoadPinnedLayout(console);
    }
}
