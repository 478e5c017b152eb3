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
        IDebugCategory[] categories =
        [
            new ActivitiesOptions(_profileController, _wordActivityController, _context.ThinkingOverlayController, AreaLogic),
            new TimeOptions(WallClock.Instance),
            new ProfileOptions(_profileController),
            new ProfileInventoryOptions(_profileController),
            .. _scene.Options,
            new AreaOptions(AreaLogic, _profileController, _areaOrderSystem),
            new PawnOptions(_pawn.Motor),
        ];
        foreach (var category in categories)
            _debugCategories.AddCategory(category);
        AreaLogic.OnAreaEntered += _ => _markerManager.OnAreaEntered();
        var pinned = new PinnedDebugOptions();
        console.PinChanged += pinned.HandlePinStateChanged;
        PinnedDebugOptions.LoadPinnedLayout(console);
    }
}
