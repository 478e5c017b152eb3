/*
 * Walks up to a suspicious target, then stands, turns to it and zaps it when allowed. Prepare has
 * to name the target before Enter, which reads it at once. At each tick Execute first looks for
 * somebody to pursue, then for a reason to end the watch, and only then moves or watches. Exit
 * gives navigation back its turning and walking.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Keeps an eye on something odd, and squirts at it from afar.</summary>
public sealed class GuardSuspiciousTarget(GuardSuspiciousTargetConfig config, Zapper zapper) : SimpleState<StreetCleanerController>
{
    /// <summary>Seconds for which it has seen enough of it.</summary>
    private const float BoredFor = 20;

    /// <summary>
    /// Refilled at each tick; kept as a field so that the list is reused.
    /// </summary>
    private readonly List<IStreetCleanerTarget> _targets = [];
    private IStreetCleanerTarget _target = null!;
    private float _timer;

    public void Prepare(IStreetCleanerTarget target) => _target = target;

    public override void Enter(StreetCleanerController owner, ISimpleState<StreetCleanerController>? previous)
    {
        _timer = 0;
        owner.SetAgentDestination(_target.WorldPosition);
        owner.Navigation.TurnsWithPath = true;
        owner.SetToLookAt(_target);
        owner.SetSpotLightBeam(config.LookAtSpotLightBeamAngle, config.LookAtSpotLightBeamColor);
    }

    public override void Execute(StreetCleanerController owner)
    {
        _targets.Clear();
        // The one seen may be another than the guarded target, so it is seen that is handed to
        // PursuingPawn.
        if (owner.GetValidTargetInSpotFrustrumOrNull(_targets) is { } seen && (seen.StreetCleanerTargetFlags & StreetCleanerTargetFlags.Apprehendable) != 0)
        {
            owner.ChangeState<PursuingPawn>(state => state.Prepare(seen));
            return;
        }
        var givesUp = _timer > config.GuardSuspiciousTargetGiveUpTime || owner.Navigation.DestinationIsUnreachable;
        // A target given up is ignored for a while. One that merely went inactive or lost its
        // flags is not, and may be noticed again.
        if (givesUp)
            owner.IgnoreTargetForDuration(_target, BoredFor);
        if (givesUp || !_target.IsActive || _target.StreetCleanerTargetFlags == StreetCleanerTargetFlags.None)
        {
            config.NoLongerSuspicious?.RaiseGameEvent();
            owner.ChangeState<LostTarget>();
            return;
        }
        // Being near is not enough, it must see the target too. TurnsWithPath goes off because
        // Watch turns the cleaner itself from now on.
        if (owner.DistanceToTargetXZ(_target.WorldPosition, config.RangeOfStationaryMoveTargetDistance) && owner.HasLineOfSight(_target, owner.SpotRange))
            (owner.Navigation.TurnsWithPath, owner.Navigation.IsStopped) = (false, true);
        if (owner.Navigation.IsStopped)
            Watch(owner);
    }

    public override void Exit(StreetCleanerController owner, ISimpleState<StreetCleanerController>? next) =>
        (owner.Navigation.TurnsWithPath, owner.Navigation.IsStopped) = (true, false);

    private void Watch(StreetCleanerController owner)
    {
        owner.RotateAroundY(_target.WorldPosition - owner.TracePosition, config.RotationSpeedTowardsZapTarget);
        if (zapper.IsReady && (_target.StreetCleanerTargetFlags & StreetCleanerTargetFlags.Zappable) != 0)
            zapper.AttemptZap(_target);
        // Counts while standing on watch, so the way to the target costs nothing of the time until
        // it gives up.
        _timer += Time.Delta;
    }
}
