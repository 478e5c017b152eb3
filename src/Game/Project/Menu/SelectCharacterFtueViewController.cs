/*
 * Shows a card for each default character the profile owns, and completes a task with the chosen
 * one when the continue button is pressed. OpenSelectCharacterView opens the screen and waits,
 * DealCards fills it, and Select records each choice. The highlights and the task's result are
 * both read from _selectedCharacter, so it must be set before either is used.
 */
namespace Vorn.Project;

/// <summary>Asks the child who it wants to be.</summary>
public sealed class SelectCharacterFtueViewController(
    ScreenViewController screenViewController, SelectCharacterFtueView selectCharacterViewInstance, ProfileController profileController, GameConfig gameConfig)
{
    private readonly List<SelectCharacterFtueDisplay> _characterDisplays = [];
    private CharacterConfig? _selectedCharacter;

    public async Task<CharacterConfig?> OpenSelectCharacterView(CancellationToken token)
    {
        // Takes the first default character without asking what is owned, so that list must not be
        // empty.
        if (gameConfig.PlayTestConfig is { Enabled: true, SkipCharacterSelectionScreen: true })
        {
            _selectedCharacter = gameConfig.DefaultCharacters[0];
            RefreshCharacterSelectionFeedback();
            return _selectedCharacter;
        }
        var choice = new TaskCompletionSource<CharacterConfig?>();
        // A press and a cancellation can both arrive. The Try methods let the first one settle the
        // task and ignore the second; a cancellation reaches the caller as an exception.
        using var ended = token.Register(() => choice.TrySetCanceled(token));
        screenViewController.NavigateTo(selectCharacterViewInstance, view =>
        {
            view.ContinueButton.Interactable = false;
            // The same view instance is opened each time, and a handler from an earlier opening
            // would answer a task nobody awaits.
            view.ContinueButton.onClick.RemoveAll();
            view.ContinueButton.onClick.Add(() => choice.TrySetResult(_selectedCharacter));
            DealCards(view);
        });
        return await choice.Task;
    }

    public void RefreshCharacterSelectionFeedback()
    {
        foreach (var display in _characterDisplays)
            display.SetSelected(display.CharacterConfig == _selectedCharacter);
    }

    private void DealCards(SelectCharacterFtueView view)
    {
        // The entities have to go before the list is cleared, because the list is how they are
        // found.
        foreach (var display in _characterDisplays)
            Destroy(display.Entity);
        _characterDisplays.Clear();
        _selectedCharacter = null;
        var owned = profileController.Character.OwnedCharacters;
        foreach (var character in gameConfig.DefaultCharacters.Where(character => owned.Contains(character.ItemId)))
        {
            var display = view.InstantiateCharacterDisplay();
            display.SetCharacterConfig(character, gameConfig);
            display.Button.onClick.Add(() => Select(view, character));
            _characterDisplays.Add(display);
        }
        RefreshCharacterSelectionFeedback();
    }

    private void Select(SelectCharacterFtueView view, CharacterConfig character)
    {
        // Another Enter takes it; another click doesn't.
        if (character == _selectedCharacter && Focus.TookConfirmation)
        {
            view.ContinueButton.Press();
            return;
        }
        view.ContinueButton.Interactable = true;
        _selectedCharacter = character;
        RefreshCharacterSelectionFeedback();
    }
}
