/*
 * Holds the parts of the name screen; ValidInputStateChanged tells its listeners whether the typed
 * name can be accepted.
 */
namespace Vorn.Project;

public sealed class NameInputView : ScreenView
{
    [Authored] public Label HeaderLabel = null!;
    [Authored] public Label SubHeaderLabel = null!;
    [Authored] public VornButton BackButton = null!;
    [Authored] public VornButton ContinueButton = null!;
    [Authored] public TextField InputField = null!;
    [Authored] public Hook<bool> ValidInputStateChanged = new();
}
