namespace Vorn.Project;

/// <summary>Lets the child style the tag over its head.</summary>
public sealed class PlayerTagControllerMainMenu(
    ScreenViewController screenViewController, GameConfig gameConfig, ProfileController profile, PlayerTagViewMainMenu viewInstance, PlayerTagWidget tagWidget)
{
    private PlayerTagViewMainMenu? _view;

    public void OpenPlayerTagView() => screenViewController.NavigateTo(viewInstance, view =>
    {
        _view = view;
        var tag = profile.PlayerTag!.State;
        // Who has no name yet goes by its character's.
        if (profile.IsProfileNameAnonymous)
            tag.Text = profile.GetUserFacingPlayerTag(int.MaxValue);
        view.Construct(tag, gameConfig.PlayerTags, tagWidget);
    });

    /// <summary>Who only looked keeps the style of before.</summary>
    public void SaveCurrentState()
    {
        if (_view is { IsChanged: true, CurrentState: var state })
            profile.PlayerTag!.SetTagState(state.BackgroundId, state.FontId);
    }
}
