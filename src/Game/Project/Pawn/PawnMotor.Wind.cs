/*
 * Keeps what a wind turbine reports and lets it act on the pawn's velocity. The turbine sets the
 * config, the heights and the state; ApplyWind reads them and does nothing without a config.
 * SetWindState handles what a change of state brings with it: the ground check count, the floating
 * config and whether a first jump is left.
 */
namespace Vorn.Project.Pawn;

/// <summary>Air columns in which the pawn floats. The turbine reports; the motor moves.</summary>
public sealed partial class PawnMotor
{
    public enum WindState { OutsideWindFlow, InsideWindFlow, Floating }

    private struct WindTurbineState
    {
        public WindTurbineConfig? Config;
        public float TopHigherThreshold;
        public float TopLowerThreshold;
        public float Bottom;
        public WindState WindState;
    }

    private WindTurbineState _windTurbineState;

    public bool IsInsideWindFlow => _windTurbineState.WindState != WindState.OutsideWindFlow;
    public bool IsFloating => _windTurbineState.WindState == WindState.Floating;
    public bool JumpedRecently => _jumpState.TimeSinceLastJump <= _config.WindTurbineJumpSpamDelay;

    public void SetWindTurbineConfig(WindTurbineConfig config) => _windTurbineState.Config = config;

    public void SetWindTurbineValues(float topHigherThreshold, float topLowerThreshold, float bottom) =>
        (_windTurbineState.TopHigherThreshold, _windTurbineState.TopLowerThreshold, _windTurbineState.Bottom) = (topHigherThreshold, topLowerThreshold, bottom);

    public void SetWindState(WindState state, bool exitedFromTop)
    {
        // Without this, a state reported twice would move the ground check count twice.
        if (state == _windTurbineState.WindState)
            return;
        _windTurbineState.WindState = state;
        switch (state)
        {
            case WindState.InsideWindFlow:
                IncrementDisableGroundCheckCount();
                break;
            case WindState.Floating:
                UseFloatingConfig();
                OnFloating?.Invoke();
                break;
            default:
                DecrementDisableGroundCheckCount();
                // Leaving through the top or shortly after a jump marks the first jump as used, so
                // the wind can't be turned into an extra one. Any other way out gives it back.
                if (exitedFromTop || JumpedRecently)
                    _consumeFirstJumpExternally = true;
                else
                    AllowFirstJump();
                // ApplyWind stops with this, as it looks at the config and not at the state.
                _windTurbineState.Config = null;
                break;
        }
    }

    /// <summary>
    /// A count of zero also lets ExecuteBaseMovementState choose MoveOnGround again.
    /// </summary>
    public void AllowFirstJump() => (_jumpState.NumJumpsSinceGrounded, _consumeFirstJumpExternally) = (0, false);

    private void ApplyWind()
    {
        var wind = _windTurbineState;
        if (wind.Config == null || !MayMove)
            return;
        // The three calls work on one local velocity, each on the result of the one before, and
        // the body is written once at the end. The push upwards comes only while floating;
        // slowdown and drag act in the whole flow.
        var velocity = _rigidbody.Velocity;
        var height = _rigidbody.Position.Y;
        WindTurbine.ApplyDownwardSlowdown(height, wind.TopLowerThreshold, wind.Config, ref velocity);
        if (IsFloating)
            WindTurbine.ApplyAcceleration(height, wind.TopLowerThreshold, wind.TopHigherThreshold, wind.Bottom, wind.Config, ref velocity);
        WindTurbine.ApplyTurbinesNonVerticalDrag(wind.Config, ref velocity);
        _rigidbody.Velocity = velocity;
    }
}
