using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <param name="TargetView">None for where the child was last.</param>
[AuthoredRecord]
public record struct OpenMenuEvent(MenuView? TargetView = null) : IGameEvent;

/// <summary>A button that leads into the child's room, to the view that a designer names.</summary>
public sealed class OpenMenuEventRaiser : GameEventRaiser<OpenMenuEvent>;

/// <summary>The child is in its room, behind a scene of its own, while the town waits.</summary>
public sealed class MenuState(GameScene scene, NotificationController notifications, SettingsViewController settings, AssignmentsViewController assignments, AreaLogicSystem areaLogic)
    : IGameControllerState, IGameControllerStateEnterEvent<OpenMenuEvent>
{
    private readonly ThinkingOverlayController _curtain = new(scene.Config.GameSceneConfig.MainMenuBusyOverlay);
    private readonly MainMenuState _mainMenuControllerState = new();
    private MenuView _menuToShow;
    private MainMenuController? _mainMenuController;
    private SceneLoad? _menuScene, _backgroundScene;
    private Scene? _previousActiveScene;

    public void EnterWithEvent(OpenMenuEvent value) => _menuToShow = value.TargetView ?? _menuToShow;

    public void Enter(IGameControllerState? previous)
    {
        scene.Input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        scene.Input.SetDisabledInputState(GameInput.DisabledInput.AllButToggleMainMenu, "MenuState");
        scene.Input.CanCloseMainMenu = false;
        MusicController.Instance?.InMenu();
        Device.StaysAwake = false;
        _curtain.SetFadedIn();
        // Nobody sees the town now, and without its picture the room is there sooner.
        Surroundings.AreCovered = true;
        if (scene.Pawn.IsCurrentlyCarrying)
            scene.Pawn.DiscardCarriedObject();
        if (scene.Pawn.Graphics is { } graphics)
            graphics.AnimatorActive = false;
        _previousActiveScene = Scenes.Active;
        _menuScene = Scenes.LoadAdditive(MainMenuController.kSceneName);
        var background = areaLogic.CurrentArea?.Config.MainMenuBackgroundScene is { IsValid: true } own ? own : scene.Config.DefaultMenuBackgoundScene;
        _backgroundScene = Scenes.LoadAdditive(background.Key ?? "");
        if (_menuToShow != MenuView.None)
            _mainMenuControllerState.LatestShownView = _menuToShow;
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        var entered = Time.RealNow;
        while (!_menuScene!.Done || !_backgroundScene!.Done)
            yield return null;
        Build();
        if (_mainMenuController == null)
        {
            // Better the street than a curtain for ever.
            new StartPlayEvent().Raise();
            yield break;
        }
        // One picture of the room gets everything ready that the first one needs; nobody sees more of them before the curtain opens.
        Surroundings.AreCovered = false;
        yield return null;
        yield return null;
        Surroundings.AreCovered = true;
        while (Time.RealNow - entered < _mainMenuController.MinimumLoadDuration)
            yield return null;
        Surroundings.AreCovered = false;
        _curtain.FadeOutAndHide();
        scene.Input.CanCloseMainMenu = true;
        while (true)
            yield return null;
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        _menuToShow = MenuView.None;
        Surroundings.AreCovered = false;
        scene.Input.ReturnToLesson("MenuState left");
        scene.Input.CanCloseMainMenu = true;
        if (Alive(_mainMenuController))
            _mainMenuController.Destruct();
        else
            Log.Error("Exiting MenuState before loading main menu.");
        if (_previousActiveScene is { IsLoaded: true })
            Scenes.SetActive(_previousActiveScene);
        _menuScene!.Release();
        _backgroundScene!.Release();
        // It stands where it stood, instead of flying back from the room.
        SetGameCameraActive(true);
        _curtain.FadeOutAndHide();
        _mainMenuController = null;
    }

    /// <summary>The window is closed in the room: the child still wears its new hat tomorrow.</summary>
    public void Quit() => _mainMenuController?.SaveStateForCurrentView();

    private void Build()
    {
        SetGameCameraActive(false);
        if (_backgroundScene!.Scene is { } room)
            Scenes.SetActive(room);
        var graphics = Find<MainMenuGraphics>(_backgroundScene);
        _mainMenuController = Find<MainMenuController>(_menuScene!);
        if (graphics == null)
            Log.Error($"{_backgroundScene.Name} does not contain a MainMenuGraphics component!");
        if (_mainMenuController == null)
            Log.Error("MainMenu scene was loaded, but was unable to find MainMenuController");
        if (graphics != null && _mainMenuController != null)
            _mainMenuController.Construct(scene, _mainMenuControllerState, notifications, graphics, settings, assignments);
        else
            // Nobody could leave a menu that was never built.
            _mainMenuController = null;
    }

    private void SetGameCameraActive(bool active)
    {
        scene.Camera.Enabled = active;
        if (scene.Camera.Get<CameraRig>() is { } rig)
            rig.Enabled = active;
    }

    private static T? Find<T>(SceneLoad load) where T : Component =>
        load.Scene?.Roots.Select(static root => root.GetInChildren<T>(includeInactive: true)).FirstOrDefault(static found => found != null);
}
