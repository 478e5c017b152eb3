using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Enter and Escape answer a popup, and so does a gamepad, also before there is a game that listens to them.</summary>
public sealed class PopupKeys : Component
{
    private ScreenView? _known;

    // After the forms: the key that answers a popup is none for the page below it.
    protected override void OnLateFrame()
    {
        var screens = ScreenViewController.Instance;
        var isNew = _known != screens.TopScreen;
        _known = screens.TopScreen;
        // The key that has opened it doesn't answer it as well.
        if (isNew || _known is not PopupView popup || Alive(GameInput.Instance) || Input.KeyboardTaken)
            return;
        if (Input.WasPressed(Key.Escape) || Input.WasPressed(PadButton.East))
        {
            screens.RequestGoBack();
            if (screens.TopScreen == popup)
                Press(popup.DeclineButton is { Entity.ActiveInScene: true } decline ? decline : popup.AcceptButton);
        }
        else if ((Input.WasPressed(Key.Enter) || Input.WasPressed(Key.PadEnter) || Input.WasPressed(PadButton.South)) && !Focus.TookConfirmation)
            Press(popup.AcceptButton);
    }

    private static void Press(VornButton? button)
    {
        if (button is { IsInteractable: true, Entity.ActiveInScene: true })
            button.Press();
    }
}
