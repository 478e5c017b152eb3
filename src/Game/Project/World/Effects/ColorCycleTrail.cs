namespace Vorn.Project;

/// <summary>A trail whose beginning runs through all colours.</summary>
public sealed class ColorCycleTrail : Component
{
    /// <summary>Where along the trail it is as strong as in its middle.</summary>
    private const float Middle = 0.15f;

    [Authored] private float _cycleDuration = 1;
    [Authored] private ColorGradient _gradient = new();
    [Authored] private TrailRenderer? _trail;
    [Authored] private float _startAlpha;
    [Authored] private float _midAlpha = 0.72f;
    [Authored] private float _endAlpha;

    private float _cycleTime = 1;

    protected override void OnEnabled() => _cycleTime = _cycleDuration;

    protected override void OnFrame()
    {
        if (!Alive(_trail))
            return;
        _cycleTime -= Time.Delta;
        var color = _gradient.Evaluate(_cycleDuration > 0 ? Math.Clamp(_cycleTime / _cycleDuration, 0, 1) : 0);
        if (_cycleTime < 0)
            _cycleTime = _cycleDuration;
        _trail.Color = new((0, color.WithAlpha(_startAlpha)), (Middle, Color.Lerp(color, Color.White, Middle).WithAlpha(_midAlpha)), (1, Color.White.WithAlpha(_endAlpha)));
    }
}
