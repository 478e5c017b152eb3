/*
 * Eases the volume and pitch of one audio source each frame toward values read from two curves at
 * the streak speed, as long as the pawn is grounded, active and grinding; off the ground it pauses
 * that source. The second source is not steered by the frame: events hooked up in OnStarted play
 * it when a streak starts, and pause and rewind it when the streak ends. OnCreated pauses both, so
 * nothing is heard before the first grind.
 */
namespace Vorn.Project.Pawn;

/// <summary>A fast ride sings: the rail grows louder and higher, and after a while a chord joins in.</summary>
public sealed class AudioGrindSpeedController : Component
{
    private const float Silent = 0.001f;

    [Authored] private PawnMotor _pawnMotor = null!;

    /// <summary>Over the speed of the streak, 0 to 1.</summary>
    [Authored] private Curve _volumeCurve = Curve.Linear((0, 0), (1, 1));
    [Authored] private Curve _pitchCurve = Curve.Constant(1);

    /// <summary>Shares of the way for each second.</summary>
    [Authored] private float _seekSpeedUp = 1;
    [Authored] private float _seekSpeedDown = 3;
    [Authored] private AudioSource _audioSource = null!;
    [Authored] private AudioSource _audioSourceCrossFadeIn = null!;

    protected override void OnCreated()
    {
        _audioSource.Pause();
        Rewind();
    }

    protected override void OnStarted()
    {
        var streak = _pawnMotor.GrindingState.GrindStreak;
        streak.OnStreakStarted += _audioSourceCrossFadeIn.Play;
        streak.OnStreakEnded += Rewind;
    }

    protected override void OnFrame()
    {
        if (!_pawnMotor.Grounded)
        {
            if (_audioSource.IsPlaying)
                _audioSource.Pause();
            return;
        }
        if (!_pawnMotor.Active || !_pawnMotor.IsGrinding)
            return;
        if (!_audioSource.IsPlaying)
            _audioSource.Play();
        var speed = _pawnMotor.GrindingState.GrindStreak.StreakSpeed;
        if (speed < 0.01f)
            return;
        var (volume, pitch) = (Audible(_volumeCurve.Evaluate(speed)), _pitchCurve.Evaluate(speed));
        // The share of the remaining gap closed in this frame. With the default speeds and a frame
        // of 0.02 s it is 0.02 while the volume rises and 0.06 while it falls. The clamp keeps a
        // long frame from overshooting, and the pitch moves by the same share.
        var share = Math.Clamp((volume > _audioSource.Volume ? _seekSpeedUp : _seekSpeedDown) * Time.Delta, 0, 1);
        // A lerp toward 0 only gets closer and closer; Audible cuts the tail below 0.001 to a true
        // 0.
        _audioSource.Volume = Audible(float.Lerp(_audioSource.Volume, volume, share));
        _audioSource.Pitch = float.Lerp(_audioSource.Pitch, pitch, share);
    }

    private static float Audible(float volume) => volume < Silent ? 0 : volume;

    private void Rewind()
    {
        _audioSourceCrossFadeIn.Pause();
        _audioSourceCrossFadeIn.PlayTime = 0;
    }
}
