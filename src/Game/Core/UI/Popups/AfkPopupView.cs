using System.Collections;

namespace Vorn.Core;

/// <summary>Asks whether the player is still there, and takes any input for an answer.</summary>
public sealed class AfkPopupView : PopupView
{
    [Authored] private InputAction? _onMouseMovementInputAction;
    [Authored] private InputAction? _movementInputAction;
    [Authored] private InputAction? _onGamepadCameraPanInputAction;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Start(CheckInput());
    }

    protected override void OnDisabled() => StopAllRoutines();

    // Accepting hides the top screen, so a popup above this one is answered first.
    private IEnumerator CheckInput()
    {
        while (!HasInput() || ScreenViewController.Instance.TopScreen != this)
            yield return null;
        AcceptButton?.onClick.Raise();
    }

    private bool HasInput() =>
        Input.AnyHeld || Moves(_movementInputAction) || Moves(_onMouseMovementInputAction) || Moves(_onGamepadCameraPanInputAction);

    private static bool Moves(InputAction? action) => action?.Value.Length() > 0;
}
