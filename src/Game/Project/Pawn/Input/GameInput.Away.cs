namespace Vorn.Project.Pawn;

/// <summary>The child has touched nothing for a while in the middle of its daily words.</summary>
public readonly record struct PlayerAFKEvent : IGameEvent;

/// <summary>Notices when nobody is there any more.</summary>
public sealed partial class GameInput
{
    private float _afkTimer;
    private bool _activityNeedsAfk;
    private bool _hadInputThisFrame;
    private bool _isCurrentAreaHubworld;

    private void OnActivityChanged(ActivityChanged change) =>
        _activityNeedsAfk = change.Activity is { ActivityType: ActivityType.DailyWords, ProgressState.Completed: false };

    private void CheckWhetherAway()
    {
        var isThere = _hadInputThisFrame || _pawnController.Motor.CurrentMoveInput.HasMoveInput || _pawnInputController.LookInput is { HasInput: true };
        _hadInputThisFrame = false;
        if (isThere || !IsExpectedToPlay)
        {
            _afkTimer = 0;
            return;
        }
        _afkTimer += Time.Delta;
        // What vanishes by itself is gone before a child that went away could have it.
        if (_afkTimer <= (Spawnable.HasActiveTimedDespawns ? _config.PlayerAfkLowThreshold : _config.PlayerAfkHighThreshold))
            return;
        _afkTimer = 0;
        new PlayerAFKEvent().Raise();
    }

    private bool IsExpectedToPlay =>
        _activityNeedsAfk && !_isCurrentAreaHubworld && IsInputEnabled(DisabledInput.All) && _maps[(int)ActionMaps.PawnActions].Enabled
        && !_pawnController.Motor.IsGrinding && ScreenViewController.Instance.ActivePopupsCount == 0;
}
