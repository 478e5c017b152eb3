/*
 * Chases a target until it is caught, lost or given up. Prepare names the target before Enter,
 * which starts the path, the warning and the light. Execute takes the first case that holds, so
 * their order is a ranking: out of reach or caught already, no longer to be apprehended, close
 * enough to seize, too far away, in sight, and last out of sight. While out of sight the cleaner
 * keeps running to _lastKnownPosition, which Follow alone updates.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Runs after whom it has seen, to where it saw it last.</summary>
public sealed class PursuingPawn(PursuingPawnConfig config, Zapper zapper, Transform apprehensionOrigin, float apprehensionRadius) : SimpleState<StreetCleanerController>
{
    private const float kLastKnownPositionProximityThreshold = 1;
    private const float kRecomputePathDistanceThreshold = 2;

    /// <summary>Seconds for which it looks up at whom it can't get nearer to; longer than a jump.</summary>
    private const float Patience = 1.5f;

    private IStreetCleanerTarget _target = null!;
    private Vector3 _lastKnownPosition;
    /// <summary>
    /// Seconds spent in sight of the target with the path at its end; set back to 0 as soon as
    /// there is way left to go.
    /// </summary>
    private float _timeAtTheEnd;

    public void Prepare(IStreetCleanerTarget target) => _target = target;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        // It may have stood and looked round when it saw the target.
        (owner.Navigation.Speed, owner.Navigation.IsStopped, owner.Navigation.TurnsWithPath) = (config.PursuitSpeed, false, true);
        _timeAtTheEnd = 0;
        owner.Graphics.Pursuit();
        zapper.ResetCooldownTimer();
        // Has to come before Follow, or the path just requested would be the one dropped.
        owner.Navigation.DropPath();
        Follow(owner);
        owner.Graphics.UpdateStateFeedback(true);
        owner.TellDetected();
        config.PursuingPawn?.RaiseGameEvent();
        config.CleanerWarning?.RaiseCreateEffectGameEvent();
        owner.SetToLookAt(_target);
        owner.SetSpotLightBeam(config.LookAtSpotLightBeamAngle, config.LookAtSpotLightBeamColor);
    }

    public override void Execute(StreetCleanerController owner)
    {
        // Checked before the distance, so a target that has been caught already is not seized a
        // second time.
        if (owner.Navigation.DestinationIsUnreachable || _target.HasBeenCaught)
            LeaveAlone(owner);
        else if (!_target.IsActive || (_target.StreetCleanerTargetFlags & StreetCleanerTargetFlags.Apprehendable) == 0)
            owner.ChangeState<Roaming>();
        else if (Vector3.Distance(apprehensionOrigin.Position, _target.WorldPosition) < apprehensionRadius)
            owner.ChangeState<ApprehendingPawn>(state => state.Prepare(_target));
        else if (config.GivesUpWhenPawnLeavesLineOfSightRange && Vector3.Distance(owner.TracePosition, _target.WorldPosition) > config.GiveUpDistance)
            GiveUp(owner);
        else if (owner.HasLineOfSight(_target, owner.SpotRange))
        {
            if (zapper.IsReady)
                zapper.AttemptZap(_target);
            // Read once before Follow sets a new destination, so that the count below judges the
            // path as it was at the start of the tick.
            var hasArrived = owner.Navigation.HasArrived;
            // A target that has moved 1.5 since the last path leaves it as it is; at 2 a new one
            // is requested. At the end of the path this happens whatever the distance.
            if (hasArrived || Vector3.Distance(_target.WorldPosition, _lastKnownPosition) >= kRecomputePathDistanceThreshold)
                Follow(owner);
            // Somebody has climbed on something.
            _timeAtTheEnd = hasArrived ? _timeAtTheEnd + Time.Delta : 0;
            if (_timeAtTheEnd > Patience)
                LeaveAlone(owner);
        }
        // Seen last in the middle of a jump it is not found there.
        else if (owner.Navigation.HasArrived || Vector3.Distance(owner.Transform.Position, _lastKnownPosition) < kLastKnownPositionProximityThreshold)
            Lose(owner, "Lost target at last known position");
    }

    /// <summary>
    /// Takes back the warning effect and state feedback that Enter began, whichever case ended the
    /// chase.
    /// </summary>
    public override void Exit(StreetCleanerController owner, ISimpleState<StreetCleanerController>? next)
    {
        config.CleanerWarning?.RaiseRemoveEffectGameEvent();
        owner.Graphics.UpdateStateFeedback(false);
    }

    private void Follow(StreetCleanerController owner)
    {
        _lastKnownPosition = _target.WorldPosition;
        owner.SetAgentDestination(_lastKnownPosition);
    }

    /// <summary>
    /// Goes on to LostTarget like any loss, but also ignores the target for a time, since it is
    /// still there and could be noticed again at once.
    /// </summary>
    private void LeaveAlone(StreetCleanerController owner)
    {
        Lose(owner, "Lost target out of reach");
        owner.IgnoreTargetForDuration(_target, config.PursuingIgnoreTargetTimeout);
    }

    private void GiveUp(StreetCleanerController owner)
    {
        Log.Info("Pursuing: Out of range. Abandoning pursuit");
        owner.ChangeState<Roaming>();
        // Only now, or the round that begins would silence its sigh.
        owner.Graphics.LostTarget();
        config.LostPawn?.RaiseGameEvent();
    }

    /// <summary>
    /// Changes state before raising LostPawn, so listeners are told after Exit has cleared the
    /// warning.
    /// </summary>
    private void Lose(StreetCleanerController owner, string how)
    {
        Log.Info($"Pursuing: {how}");
        owner.ChangeState<LostTarget>();
        config.LostPawn?.RaiseGameEvent();
    }
}
