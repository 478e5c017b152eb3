/*
 * A popup list that its opener fills with plain buttons, or with rows that pair a button with a
 * progress slider and a toggle. The opener also adds the handler of CloseButton, and going back
 * presses that same button. A row hands its state to the opener as SliderAndButtonData when its
 * button is pressed, and the same type sets the state it starts with.
 */
namespace Vorn.Project;

/// <summary>A list that developers choose from. Whoever opens it fills it and says what closing does.</summary>
public sealed class DebugListView : ScreenView
{
    [Authored] public VornButton CloseButton = null!;
    [Authored] private Transform _content = null!;
    [Authored] private DebugListViewButton _buttonTemplate = null!;
    [Authored] private DebugSelectAreaProgression _debugSelectAreaProgression = null!;
    [Authored] private Label _contextTextField = null!;

    /// <summary>
    /// Holds what InstantiateButton made; progress rows aren't added.
    /// </summary>
    public List<DebugListViewButton> Buttons { get; } = [];

    public DebugListViewButton InstantiateButton(string label, Action onClick)
    {
        var button = Instantiate(_buttonTemplate, _content);
        Buttons.Add(button);
        button.Label.Text = label;
        button.Button.onClick.Add(onClick);
        return button;
    }

    public DebugSelectAreaProgression InstantiateDebugSelectAreaProgression(string label, int mostProgress, SliderAndButtonData start, Action<SliderAndButtonData> onClick)
    {
        var row = Instantiate(_debugSelectAreaProgression, _content);
        row.Construct(label, mostProgress, start, onClick);
        return row;
    }

    public void SetContextText(string text)
    {
        // Without text the whole field is switched off.
        _contextTextField.Entity.SetActive(text != "");
        _contextTextField.Text = text;
    }

    protected override void OnCreated()
    {
        SetContextText("");
        // Going back thus does just what the opener attached to closing, such as reopening the
        // former list.
        OnGoBackRequested += CloseButton.Press;
    }
}

public sealed class DebugListViewButton : Component
{
    [Authored] public VornButton Button = null!;
    [Authored] public Label Label = null!;
}

/// <param name="SliderValue">How often the area's activity shall have been done.</param>
/// <param name="Reclaimed">Often enough to have won the area back.</param>
/// <param name="UseProfileProgression">As often as the child really did it; the rest doesn't count then.</param>
public readonly record struct SliderAndButtonData(int SliderValue, bool Reclaimed, bool UseProfileProgression);

/// <summary>An area, and how far the child shall have come there.</summary>
public sealed class DebugSelectAreaProgression : Component
{
    [Authored] private Label _customProgressionLabel = null!;
    [Authored] private Entity _progressionSliderAreaParent = null!;
    [Authored] private string _customProgressionLabelFormat = "Custom progression: <b>{0}</b>";
    [Authored] public Toggle UseProfileProgressionToggle = null!;
    [Authored] public Slider ProgressionSlider = null!;
    [Authored] public DebugListViewButton Button = null!;

    /// <summary>
    /// Compared as whole numbers. With a slider from 0 to 0 this is true from the start, so such a
    /// row reads "Reclaimed" once the toggle is off.
    /// </summary>
    private bool IsAtMost => (int)ProgressionSlider.Value == (int)ProgressionSlider.Most;

    /// <summary>
    /// Call it once for each row: a second call would add the handlers again, and one press would
    /// run onClick for both.
    /// </summary>
    public void Construct(string label, int mostProgress, SliderAndButtonData start, Action<SliderAndButtonData> onClick)
    {
        (ProgressionSlider.Least, ProgressionSlider.Most) = (0, mostProgress);
        ProgressionSlider.SetSilently(start.SliderValue);
        UseProfileProgressionToggle.SetSilently(start.UseProfileProgression);
        Button.Label.Text = label;
        // Read at the press, not now. At 5 of 5 with the toggle off this gives (5, true, false),
        // with it on (5, false, true).
        Button.Button.onClick.Add(() => onClick(new((int)ProgressionSlider.Value, !UseProfileProgressionToggle.IsOn && IsAtMost, UseProfileProgressionToggle.IsOn)));
        ProgressionSlider.Changed.Add(_ => Refresh());
        UseProfileProgressionToggle.Changed.Add(_ => Refresh());
        // The start values were set before the handlers were added, so the texts are brought up to
        // date here.
        Refresh();
    }

    private void Refresh()
    {
        // Only hidden: the slider keeps its value and shows it again when the toggle goes off.
        _progressionSliderAreaParent.SetActive(!UseProfileProgressionToggle.IsOn);
        _customProgressionLabel.Text = string.Format(_customProgressionLabelFormat, IsAtMost ? "Reclaimed" : (int)ProgressionSlider.Value);
    }
}
