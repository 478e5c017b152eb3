namespace Vorn.Project.Pawn;

/// <summary>A loop that grows louder and higher with the pawn's speed, and rests in the air and while nobody plays.</summary>
public abstract class SpeedLoop : Component
{
    private const float Silent = 0.001f;

    [Authored] protected PawnMotor _pawnMotor = null!;

    /// <summary>Over the speed, 0 to 1.</summary>
    [Authored] private Curve _volumeCurve = Curve.Linear((0, 0), (1, 1));
    [Authored] private Curve _pitchCurve = Curve.Constant(1);

    /// <summary>Shares of the way for each second.</summary>
    [Authored] private float _seekSpeedUp = 1;
    [Authored] private float _seekSpeedDown = 3;
    [Authored] private AudioSource _audioSource = null!;

    protected virtual bool IsWanted => true;

    /// <summary>Of the range in which the loop changes; none leaves it as it is.</summary>
    protected abstract float? Speed { get; }

    protected override void OnCreated() => _audioSource.Pause();

    protected override void OnFrame()
    {
        if (!_pawnMotor.Grounded || !_pawnMotor.Active || !IsWanted)
        {
            if (_audioSource.IsPlaying)
                _audioSource.Pause();
            return;
        }
        if (!_audioSource.IsPlaying)
            _audioSource.Play();
        if (Speed is not { } speed)
            return;
        var (volume, pitch) = (Audible(_volumeCurve.Evaluate(speed)), _pitchCurve.Evaluate(speed));
        var share = Math.Clamp((volume > _audioSource.Volume ? _seekSpeedUp : _seekSpeedDown) * Time.Delta, 0, 1);
        _audioSource.Volume = Audible(float.Lerp(_audioSource.Volume, volume, share));
        _audioSource.Pitch = float.Lerp(_audioSource.Pitch, pitch, share);
    }

    private static float Audible(float volume) => volume < Silent ? 0 : volume;
}

/// <summary>Follows the speed of the pawn on the ground.</summary>
public sealed class AudioSpeedController : SpeedLoop
{
    [Authored] private float _minSpeed;
    [Authored] private float _maxSpeed = 1;

    protected override float? Speed => (_pawnMotor.Velocity.Length() - _minSpeed) / Math.Max(1e-3f, _maxSpeed - _minSpeed);
}

/// <summary>A fast ride sings: the rail grows louder and higher, and after a while a chord joins in.</summary>
public sealed class AudioGrindSpeedController : SpeedLoop
{
    private const float Slowest = 0.01f;

    [Authored] private AudioSource _audioSourceCrossFadeIn = null!;

    /// <summary>A rope has a sound of its own.</summary>
    protected override bool IsWanted => _pawnMotor is { IsGrinding: true, IsZiplining: false };

    protected override float? Speed => _pawnMotor.GrindingState.GrindStreak.StreakSpeed is var speed and >= Slowest ? speed : null;

    protected override void OnCreated()
    {
        base.OnCreated();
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
        base.OnFrame();
        if (!_pawnMotor.Active)
            _audioSourceCrossFadeIn.Pause();
        else if (_pawnMotor.GrindingState.GrindStreak.IsOnStreak && !_audioSourceCrossFadeIn.IsPlaying)
            _audioSourceCrossFadeIn.Play();
    }

    private void Rewind()
    {
        _audioSourceCrossFadeIn.Pause();
        _audioSourceCrossFadeIn.PlayTime = 0;
    }
}
