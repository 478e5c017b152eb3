/*
 * Idle time adds up frame by frame and reaches analytics only when the mouse moves far enough or
 * other input is detected.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Pawn;

/// <summary>Tells analytics how long nobody touched anything. The first minute doesn't count: a child may be thinking.</summary>
public sealed class IdleTracker(ProjectAnalytics analytics, IdleTrackerConfig config, GameStateMachine stateMachine)
{
    private float _idleSeconds;
    private Vector2 _lastFrameMousePosition;

    /// <summary>Once a frame.</summary>
    public void Tick()
    {
        // Loading only pauses the count; what was gathered before is kept.
        if (!config.DoIncludeIdleTimeDuringLoadingView && stateMachine.Current is LoadingAreaState)
            return;
        var hasMouseMoved = Vector2.Distance(Input.MousePosition, _lastFrameMousePosition) >= config.MousePositionDeltaThresholdForIdle;
        _lastFrameMousePosition = Input.MousePosition;
        if (!hasMouseMoved && !DocumentsSaver.UserInputDetected)
        {
            _idleSeconds += Time.Delta;
            return;
        }
        // Only the excess is reported: with a threshold of 60, 75 idle seconds give 15.
        if (_idleSeconds > config.UserIsIdleAfterDurationThreshold)
            analytics.AddIdleDuration(_idleSeconds - config.UserIsIdleAfterDurationThreshold);
        _idleSeconds = 0;
    }
}
