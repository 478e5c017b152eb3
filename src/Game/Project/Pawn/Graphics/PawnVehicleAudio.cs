/*
 * Lets a smoothed speed follow the last one set and, late in each frame, has the config's two
 * tracks apply it to one audio source each. SetConfig switches the component on or off, while
 * SetSpeed and SetMuted only store what OnLateFrame reads. It is muted when created and needs
 * SetMuted(false) after that.
 */
namespace Vorn.Project.Pawn;

/// <summary>The sound of a vehicle: two loops that follow its speed.</summary>
public sealed class PawnVehicleAudio : Component
{
    [Authored] private AudioSource _audioA = null!;
    [Authored] private AudioSource _audioB = null!;

    private VehicleAudioConfig? _config;
    private float _targetSpeed;
    private float _currentSpeed;
    private bool _isMuted;

    public VehicleAudioConfig? Config => _config;

    protected override void OnCreated()
    {
        Enabled = _config != null;
        _isMuted = true;
    }

    public void SetConfig(VehicleAudioConfig? config)
    {
        (_config, _currentSpeed) = (config, 0);
        Enabled = config != null;
        if (config == null)
            _audioA.Clip = _audioB.Clip = null;
    }

    public void SetSpeed(float targetSpeed) => _targetSpeed = targetSpeed;

    public void SetMuted(bool muted) => _isMuted = muted;

    protected override void OnLateFrame()
    {
        if (_config == null)
            return;
        var damping = _currentSpeed < _targetSpeed ? _config.SpeedAccelerationDampingFactor : _config.SpeedDeaccelerationDampingFactor;
        // Covers the same share of the gap at any frame rate: with a damping of 2, one frame of
        // 0.5 s closes 63 % of it, and so do two of 0.25 s.
        _currentSpeed += (_targetSpeed - _currentSpeed) * Math.Clamp(1 - MathF.Exp(-damping * Time.Delta), 0, 1);
        _config.TrackA.ApplyTo(_audioA, _currentSpeed);
        _config.TrackB.ApplyTo(_audioB, _currentSpeed);
        if (_isMuted)
            _audioA.Volume = _audioB.Volume = 0;
    }
}
