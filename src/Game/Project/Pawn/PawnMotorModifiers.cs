/*
 * Holds plain values that others change directly, starting at settings that alter nothing, and a
 * timer that needs no ticking because it compares Time.Now with its start on each read.
 */
namespace Vorn.Project.Pawn;

/// <summary>What abilities, volumes and blows change in the motor for a while.</summary>
public sealed class PawnMotorModifiers
{
    public float MaxMoveSpeedIncrease;
    public bool AllowDoubleJump;
    public bool Zapped;
    public float GroundFrictionMultiplier = 1;
    public float MaxSpeedMultiplier = 1;
    public float JumpHeightIncrease;
    public TimedStatusEffect DazedStatus = new();
    /// <summary>
    /// A count, so that overlapping users can each add one and take it back; the ground check
    /// returns only at exactly 0.
    /// </summary>
    public int DisableGroundCheckCount;
    public int RespawnRecordingDisabledCount;
    public float GravityMultiplier = 1;

    public bool Dazed => DazedStatus.IsActive;
    public bool GroundCheckEnabled => DisableGroundCheckCount == 0;
}

public sealed class TimedStatusEffect
{
    private float _duration = 0.1f;
    /// <summary>
    /// With 0.1 as duration, a start of -1 makes a fresh effect already over at time 0.
    /// </summary>
    private double _startTime = -1;

    public bool IsActive => _duration >= Time.Now - _startTime;
    public float Progress01 => Math.Clamp((float)(Time.Now - _startTime) / _duration, 0, 1);

    public void StartEffect(float duration) => (_duration, _startTime) = (duration, Time.Now);

    public void EndEffect() => _startTime = double.NegativeInfinity;
}
