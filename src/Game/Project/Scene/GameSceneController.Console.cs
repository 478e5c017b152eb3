using Vorn.Project.Pawn;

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
        var activities = new ActivitiesOptions(_profileController, _wordActivityController, _context.ThinkingOverlayController, AreaLogic, ActivitySystem);
        var profile = new ProfileOptions(_profileController);
        var area = new AreaOptions(AreaLogic, _profileController, _areaOrderSystem, GameConfig);
        IDebugCategory[] categories =
        [
            activities,
            new TimeOptions(WallClock.Instance),
            profile,
            new ProfileInventoryOptions(_profileController),
            .. _scene.Options,
            area,
            new CommonOptions(activities, profile, area),
            new PerformanceOptions(GameConfig),
            new NotificationsOptions(_context.MobileNotificationBrain),
            new PawnOptions(_pawn.Motor),
        ];
        foreach (var category in categories)
            _debugCategories.AddCategory(category);
        AreaLogic.OnAreaEntered += _ => _markerManager.OnAreaEntered();
        var pinned = new PinnedDebugOptions();
        console.PinChanged += pinned.HandlePinStateChanged;
        _scene.Listening.Until(() => console.PinChanged -= pinned.HandlePinStateChanged);
        PinnedDebugOptions.LoadPinnedLayout(console);
    }
}
