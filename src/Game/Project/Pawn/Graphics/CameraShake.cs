namespace Vorn.Project;

/// <summary>Shakes the player's camera; stands on the free-look rig.</summary>
[Needs(typeof(FreeLookCamera))]
public sealed class CameraShake : Component
{
    private float _shakeTimer;
    private float _shakeTimerTotal;
    private float _startIntensity;

    /// <summary>The one made last.</summary>
    public static CameraShake? Instance => GameLoop.Current.Find<CameraShake>();

    /// <summary>Goes on until an end is set.</summary>
    public void BeginCameraShake(float intensity)
    {
        _startIntensity = intensity;
        Amplitude = intensity;
    }

    /// <summary>Fades away over the time; 0 stops at once.</summary>
    public void SetEndCameraShakeTime(float time)
    {
        _shakeTimer = _shakeTimerTotal = MathF.Max(time, 0);
        if (time <= 0)
            BeginCameraShake(0);
    }

    protected override void OnCreated() => GameLoop.Current.Keep(this);

    protected override void OnFrame()
    {
        if (_shakeTimer <= 0)
            return;
        _shakeTimer = MathF.Max(0, _shakeTimer - Time.Delta);
        Amplitude = _startIntensity * _shakeTimer / _shakeTimerTotal;
        // Whoever gets off its wheels later ends a shake, whether there is one or not.
        if (_shakeTimer <= 0)
            _startIntensity = 0;
    }

    private float Amplitude { set => Get<FreeLookCamera>()!.NoiseAmplitude = value; }
}
