/*
 * Colours a list of images from one end of a gradient to the other over _duration, in a routine
 * that moves on once a frame. A new start stops the running routine, so that two never write
 * colours against each other.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Runs images through the colours of a gradient.</summary>
public sealed class ColorBehaviour : Component
{
    [Authored] private bool _activateOnEnable;
    [Authored] private bool _loop;
    [Authored] private ColorGradient _gradient = new();
    [Authored] private float _duration = 1;
    [Authored] private List<Image> _targets = [];

    private Routine? _running;

    protected override void OnEnabled()
    {
        if (_activateOnEnable)
            StartColorChange();
    }

    public void StartColorChange()
    {
        if (!Entity.ActiveInScene)
        {
            Log.Warning("Attempt at starting ColorChange when inactive in hierarchy, bailing", Entity);
            return;
        }
        _running?.Stop();
        _running = Start(Change());
    }

    public void SetToStartOfGradient() => Apply(0);

    public void SetToEndOfGradient() => Apply(1);

    private IEnumerator Change()
    {
        // The body adds the time; the last clause only rewinds it. With a duration of 1 and a time
        // of 1.02, looping goes back to 0, while otherwise the loop ends.
        for (var time = 0f; time <= _duration; time = _loop && time >= _duration ? 0 : time)
        {
            Apply(time / _duration);
            yield return null;
            time += Time.Delta;
        }
        // Frames seldom hit the duration exactly, so the end colour is set here.
        Apply(1);
    }

    private void Apply(float share)
    {
        var color = _gradient.Evaluate(share);
        foreach (var target in _targets)
            if (Alive(target))
                target.Color = color;
            else
                Log.Warning("ColorBehaviour has a null target, shouldn't happen", this);
    }
}
