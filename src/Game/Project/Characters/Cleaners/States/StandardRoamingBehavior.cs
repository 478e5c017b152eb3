/*
 * Looks for one target per call and answers it by its flags. Apprehendable goes before Suspicious;
 * both change the owner's state and return true, upon which the caller must stop. A Zappable
 * target is only remembered, so that the squirt can wait for the zapper while the walk goes on.
 */
namespace Vorn.Project.StreetCleaners;

/// <summary>Keeps its eyes open on the way: goes after who must be washed, and squirts at who may only be squirted at.</summary>
internal sealed class StandardRoamingBehavior(Zapper zapper)
{
    private readonly List<IStreetCleanerTarget> _targets = [];
    /// <summary>
    /// Kept across frames until another zappable one is noticed, Clear is called, or it turns
    /// inactive or is no longer zappable.
    /// </summary>
    private IStreetCleanerTarget? _zappableTarget;

    public void Clear() => _zappableTarget = null;

    /// <summary>True when something else is to be done now.</summary>
    public bool Execute(StreetCleanerController streetCleaner)
    {
        var flags = Notice(streetCleaner, out var target);
        if ((flags & StreetCleanerTargetFlags.Apprehendable) != 0)
        {
            streetCleaner.ChangeState<PursuingPawn>(state => state.Prepare(target!));
            return true;
        }
        if ((flags & StreetCleanerTargetFlags.Suspicious) != 0)
        {
            streetCleaner.ChangeState<GuardSuspiciousTarget>(state => state.Prepare(target!));
            return true;
        }
        if ((flags & StreetCleanerTargetFlags.Zappable) != 0)
            _zappableTarget = target;
        ZapRemembered(streetCleaner);
        return false;
    }

    private StreetCleanerTargetFlags Notice(StreetCleanerController streetCleaner, out IStreetCleanerTarget? target)
    {
        // The senses pick from the whole list, so leftovers of the last call would count as
        // noticed.
        _targets.Clear();
        target = streetCleaner.GetValidTargetInProximityOrNull(_targets);
        if (target == null)
        {
            _targets.Clear();
            target = streetCleaner.GetValidTargetInSpotFrustrumOrNull(_targets);
        }
        // None also for a target that is hidden or out of zap range; target itself may then still
        // be set.
        return target != null && streetCleaner.HasLineOfSight(target, zapper.Range) ? target.StreetCleanerTargetFlags : StreetCleanerTargetFlags.None;
    }

    private void ZapRemembered(StreetCleanerController streetCleaner)
    {
        if (_zappableTarget is not { } target)
            return;
        if (!target.IsActive || (target.StreetCleanerTargetFlags & StreetCleanerTargetFlags.Zappable) == 0)
            Clear();
        else if (zapper.IsReady && streetCleaner.HasLineOfSight(target, zapper.Range))
            zapper.AttemptZap(target);
    }
}
