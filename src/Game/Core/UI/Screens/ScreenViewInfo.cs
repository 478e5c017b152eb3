namespace Vorn.Core;

/// <summary>How a view was obtained, and so how it goes: deactivated, destroyed, or unloaded with its scene.</summary>
public enum ScreenAssetType { None, Instance, Template, Scene }

/// <summary>Full-screen views replace everything, popups lie on top.</summary>
public enum ViewType { Unknown, Fullscreen, Popup }

public enum TransitionState { Idle, Showing, Hiding }

/// <summary>A screen on the navigator's stack.</summary>
public sealed class ScreenViewInfo(ScreenView screen, ScreenAssetType assetType, ViewType viewType, string sceneName)
{
    public ScreenView Screen { get; } = screen;
    public ScreenAssetType AssetType { get; } = assetType;
    public ViewType ViewType { get; } = viewType;
    public string SceneName { get; } = sceneName;

    /// <summary>The animation it is in, its own and nobody else's.</summary>
    internal IScreenTransition? Transition { get; set; }
}
