/*
 * Makes grade buttons from one template and remembers them, so that a caller can clear the old row
 * before adding one button for each grade.
 */
namespace Vorn.Project;

/// <summary>A button for each school grade.</summary>
public sealed class SelectGradeView : ScreenView
{
    [Authored] public Label HeaderLabel = null!;
    [Authored] public VornButton BackButton = null!;
    [Authored] public Transform SelectGradeViewButtonRoot = null!;
    [Authored] public SelectGradeButtonWidget SelectGradeViewButtonTemplate = null!;

    private readonly List<SelectGradeButtonWidget> _buttons = [];

    public SelectGradeButtonWidget InstantiateSelectGradeViewButton(string text)
    {
        var button = Instantiate(SelectGradeViewButtonTemplate, SelectGradeViewButtonRoot);
        button.Label.Text = text;
        _buttons.Add(button);
        return button;
    }

    public void Clear()
    {
        // The list holds just what InstantiateSelectGradeViewButton made, so other things placed
        // under the root stay. Emptying it afterwards keeps a second Clear from touching destroyed
        // buttons.
        foreach (var button in _buttons)
            Destroy(button.Entity);
        _buttons.Clear();
    }
}

public sealed class SelectGradeButtonWidget : Component
{
    [Authored] public VornButton Button = null!;
    [Authored] public Label Label = null!;
}
