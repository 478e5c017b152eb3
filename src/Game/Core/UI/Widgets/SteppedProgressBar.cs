/*
 * Keeps a row of step components as long as the total and paints them by the current value.
 * SetTotal adds or removes steps but does not paint them, so SetValue should follow it. Steps
 * listed beforehand count towards the total.
 */
namespace Vorn.Core;

/// <summary>One step of a bar.</summary>
public sealed class SteppedProgressBarStep : Component
{
    [Authored] public Hook OnActivated = new();
    [Authored] public Image? Image;
}

/// <summary>Counted progress: a picture for each step, full or hollow.</summary>
public sealed class SteppedProgressBar : Component
{
    [Authored] private Sprite? _unfilledSprite;
    [Authored] private Sprite? _filledSprite;
    [Authored] private float _pixelsPerUnitMeterMultiplier = 1;
    [Authored] private SteppedProgressBarStep? _stepTemplateOverride;
    [Authored] private List<SteppedProgressBarStep> _steps = [];

    public void SetTotal(int total)
    {
        while (_steps.Count < total)
            _steps.Add(CreateStep());
        // Runs from the end so that RemoveAt shifts no step still to be visited. Going from 5 to 3
        // removes indexes 4 and 3; a negative total empties the row like 0.
        for (var i = _steps.Count - 1; i >= Math.Max(0, total); i--)
        {
            // Gone from the row at once, not only at the end of the frame.
            _steps[i].Entity.SetActive(false);
            Destroy(_steps[i].Entity);
            _steps.RemoveAt(i);
        }
    }

    public void SetValue(int value)
    {
        for (var i = 0; i < _steps.Count; i++)
            if (_steps[i].Image is { } image)
                image.Sprite = i < value ? _filledSprite : _unfilledSprite;
        // Only the step just reached is notified: value 2 fills indexes 0 and 1 and raises the
        // hook of index 1. Zero, or a value above the count, raises none.
        if (value >= 1 && value <= _steps.Count)
            _steps[value - 1].OnActivated.Raise();
    }

    private SteppedProgressBarStep CreateStep()
    {
        SteppedProgressBarStep step;
        if (Alive(_stepTemplateOverride))
            step = Instantiate(_stepTemplateOverride, Transform);
        else
        {
            step = new Entity("Step", Transform).Add<SteppedProgressBarStep>();
            step.Image = step.Entity.Add<Image>();
            step.Image.Sliced = true;
        }
        // A step made from the template may have no image.
        if (step.Image != null)
            step.Image.PixelsPerUnitMultiplier = _pixelsPerUnitMeterMultiplier;
        return step;
    }
}
