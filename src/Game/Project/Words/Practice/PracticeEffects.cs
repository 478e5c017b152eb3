using System.Globalization;

namespace Vorn.Project;

/// <summary>For pieces that only wake to raise something: gone again with the next frame.</summary>
public sealed class DisableOnUpdate : Component
{
    protected override void OnFrame() => Entity.SetActive(false);
}

/// <summary>Lets something spin up or slow down: leads a value of its animator from the first speed to a new one.</summary>
[Needs(typeof(Animator))]
public sealed class ChangeSpeedTween : Component
{
    [Authored] private float _target_speed = 1;

    /// <summary>Seconds from one speed to the other.</summary>
    [Authored] private float _acceleration = 1;
    [Authored] private string _spinSpeedParameterName = "spinning_speed";

    private float _start_speed;
    private float _duration;

    public void changeSpeed(float speed, float acceleration) => (_target_speed, _acceleration, _duration) = (speed, acceleration, 0);

    protected override void OnCreated() => _start_speed = _target_speed;

    protected override void OnFrame()
    {
        _duration = _acceleration > 0 ? Math.Min(_duration + Time.Delta / _acceleration, 1) : 1;
        Get<Animator>()!.SetFloat(_spinSpeedParameterName, float.Lerp(_start_speed, _target_speed, _duration));
    }
}

/// <summary>The rays behind a star turn faster as long as this is awake.</summary>
public sealed class SpeedUpGodRays : Component
{
    [Authored] private Entity godray_obj = null!;
    [Authored] private float _speed = 3;
    [Authored] private float _acceleration = 0.1f;
    [Authored] private float _decceleration = 0.5f;
    [Authored] private string _spinSpeedParameterName = "spinning_speed";

    private float _originalSpeed = -1;

    protected override void OnEnabled()
    {
        _originalSpeed = godray_obj.Get<Animator>()!.GetFloat(_spinSpeedParameterName);
        godray_obj.Get<ChangeSpeedTween>()!.changeSpeed(_speed, _acceleration);
    }

    protected override void OnDisabled()
    {
        if (Alive(godray_obj))
            godray_obj.Get<ChangeSpeedTween>()!.changeSpeed(_originalSpeed, _decceleration);
    }
}

/// <summary>Appears with a small jolt.</summary>
public sealed class ScaleOnEnable : Component
{
    protected override void OnEnabled() => Transform.TweenPunchScale(new(1.2f), 0.5f, vibrations: 2);
}

/// <summary>A bar that fills by itself, with a sound that rises with it.</summary>
public sealed class PercentBarView : Component
{
    [Authored] private Image _barFillImage = null!;
    [Authored] private Label _percentLabel = null!;
    [Authored] private Label _pointsLabel = null!;
    [Authored] private PercentBarAudio? _percentBarAudio;

    /// <summary>Percent in a second.</summary>
    [Authored] private float _barFillSpeed = 10;

    private float _percentage;
    private float _percentageStart;

    [Authored] public float PercentageEnd { get; set; } = 100;

    public float PercentageStart
    {
        set => _percentage = _percentageStart = value;
    }

    protected override void OnFrame()
    {
        _percentage = Math.Max(_percentage + Time.Delta * _barFillSpeed, 0);
        if (_percentage >= PercentageEnd)
        {
            _percentage = PercentageEnd;
            _percentBarAudio?.Stop();
        }
        _barFillImage.FillAmount = _percentage / 100;
        _percentLabel.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(_percentage)}%");
        _pointsLabel.Text = string.Create(CultureInfo.InvariantCulture, $"+{PercentageEnd - _percentageStart}");
        _percentBarAudio?.SetPercentage(_percentage / 100);
    }
}

/// <summary>Makes room for what comes next once its timeline is over.</summary>
public sealed class TimelineEnd : Component
{
    [Authored] private Timeline director = null!;
    [Authored] private Entity? _activateAfter;

    protected override void OnEnabled() => director.OnStopped.Add(End);

    protected override void OnDisabled() => director.OnStopped.Remove(End);

    private void End()
    {
        Entity.SetActive(false);
        _activateAfter?.SetActive(true);
    }
}
