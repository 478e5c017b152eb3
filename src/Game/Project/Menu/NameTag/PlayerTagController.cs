/*
 * Opens the name tag editor in two ways: as a popup whose first saved tag completes a task, or as
 * a screen filled from the profile's tag. Both remember their view in _view, which
 * SaveCurrentState reads.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The name tag in a window of its own.</summary>
public sealed class PlayerTagController(ScreenViewController screenViewController, GameConfig gameConfig, ProfileController profile, PlayerTagView template)
{
    private PlayerTagView? _view;

    /// <summary>Ends with the tag that the child saves first; whoever asked closes the popup.</summary>
    public Task<PlayerTagState> ShowPopupAsync(CancellationToken token)
    {
        var saved = new TaskCompletionSource<PlayerTagState>();
        screenViewController.PopupTemplate(template, view =>
        {
            _view = view;
            // A second save is ignored, where SetResult would throw on the completed task.
            view.OnTagChanged += tag => saved.TrySetResult(tag);
            view.Construct(default, gameConfig.PlayerTags);
        });
        return saved.Task;
    }

    public void OpenPlayerTagView(bool enableSaveButton) => screenViewController.NavigateToTemplate(template, view =>
    {
        _view = view;
        view.Construct(profile.PlayerTag!.State, gameConfig.PlayerTags);
        view.SetSaveButtonActiveState(enableSaveButton);
    });

    public void SaveCurrentState()
    {
        // Before a view has been opened there is nothing to save.
        if (_view is { CurrentState: var state })
            profile.PlayerTag!.SetTagState(state.BackgroundId, state.FontId);
    }
}
