/*
 * Holds the tuning values of a street cleaner, with one record for the senses and one for each
 * state. The controller reads the shared values itself and, at each spawn, hands every state its
 * record. The states keep a reference to it, so a number changed in a record reaches a living
 * cleaner, while a record put in its place counts only from the next spawn.
 */
using Vorn.Project.LookAtSpotLight;

namespace Vorn.Project;

/// <summary>All that makes a street cleaner strict or kind. Speeds in metres a second, angles in degrees.</summary>
public sealed class StreetCleanerControllerConfig : Asset
{
    /// <summary>{0} is where it cleans.</summary>
    [Authored] public string NameFmt = "{0} Street Cleaner";

    // Who is caught loses this.
    [Authored] public List<CurrencyConfig> CurrenciesToConfiscate = [];
    [Authored] public bool ConfiscateMagazines = true;

    /// <summary>Also how far it makes sure of what it sees.</summary>
    [Authored] public float ZapRange = 20;
    /// <summary>
    /// Seconds between squirts, read anew at each reset of the Zapper.
    /// </summary>
    [Authored] public float ZapCooldown = 5;
    /// <summary>
    /// Up to this many seconds are added at random: with 5 and 1 the wait is from 5 to just under
    /// 6, so cleaners don't squirt in step.
    /// </summary>
    [Authored] public float ZapDurationCooldownJitter = 1;
    [Authored] public CurrencyConfig? ZapCurrencyToDrop;
    [Authored] public int ZapCurencyToDropAmount = 1;

    /// <summary>
    /// Its spot range is given to the lamp once, on creation; the proximity and layer settings are
    /// read at every search.
    /// </summary>
    [Authored] public PerceptionConfig Perception = new();
    [Authored] public InvestigatingStateConfig InvestigatingStateConfig = new();
    [Authored] public GuardSuspiciousTargetConfig GuardSuspiciousTargetConfig = new();
    [Authored] public PursuingPawnConfig PursuingPawnConfig = new();
    [Authored] public LostTargetConfig LostTargetConfig = new();
    /// <summary>
    /// The numbers in this record start at 0, so a speed has to be authored or the cleaner won't
    /// get along its round.
    /// </summary>
    [Authored] public RoamingConfig RoamingConfig = new();
    [Authored] public ApprehendingPawnConfig ApprehendingPawnConfig = new();
    [Authored] public PrepareInvestigationDestinationConfig PrepareInvestigationDestinationConfig = new();
    [Authored] public DestructionConfig DestructionConfig = new();
    [Authored] public RepairConfig RepairConfig = new();
}

/// <summary>
/// Roaming reads these on entering, so a change made during a round shows when the next one begins.
/// </summary>
[AuthoredRecord]
public sealed class RoamingConfig
{
    public float RoamingSpeed;
    public float LookAtSpotLightBeamAngle;
    public Color LookAtSpotLightBeamColor;
    public LookAtSpotAnimationBehaviourConfig LookAtSpotAnimationBehaviourConfig;
}

[AuthoredRecord]
public sealed class PursuingPawnConfig
{
    public float PursuitSpeed;
    public bool GivesUpWhenPawnLeavesLineOfSightRange;

    /// <summary>Seconds for which it takes no notice of who got away.</summary>
    public float PursuingIgnoreTargetTimeout;
    public float GiveUpDistance;
    public float LookAtSpotLightBeamAngle;
    public Color LookAtSpotLightBeamColor;
    public HudBackgroundEffectConfig? CleanerWarning;
    public AnnouncementConfig? PursuingPawn;
    public AnnouncementConfig? LostPawn;
}

/// <summary>
/// Also used after a repair, since Repairing ends in LostTarget.
/// </summary>
[AuthoredRecord]
public sealed class LostTargetConfig
{
    public float PursuitTimeoutDuration;
    public float LookAtSpotLightBeamAngle;
    public Color LookAtSpotLightBeamColor;
    public LookAtSpotAnimationBehaviourConfig LookAtSpotAnimationBehaviourConfig;
}

[AuthoredRecord]
public sealed class ApprehendingPawnConfig
{
    public float ApprehensionDuration;
    public AnnouncementConfig? CaughtPawn;
}

[AuthoredRecord]
public sealed class GuardSuspiciousTargetConfig
{
    public float GuardSuspiciousTargetGiveUpTime;
    public float RotationSpeedTowardsZapTarget;
    public float RangeOfStationaryMoveTargetDistance;
    public float LookAtSpotLightBeamAngle;
    public Color LookAtSpotLightBeamColor;
    public AnnouncementConfig? NoLongerSuspicious;
}

[AuthoredRecord]
public sealed class InvestigatingStateConfig
{
    public float InvestigationSpeed;
    public float InvestigationTimeoutDuration;

    /// <summary>So near it stops and looks round.</summary>
    public float DistanceToInvestigationEventBeforeAreaInvestigation;
    public float LookAtSpotLightBeamAngle;
    public Color LookAtSpotLightBeamColor;
    public LookAtSpotAnimationBehaviourConfig SearchAreaSpotBehaviourConfig;
    public AnnouncementConfig? InvestigatingAnnouncementConfig;
}

[AuthoredRecord]
public sealed class PrepareInvestigationDestinationConfig
{
    public float RequestedDestinationAgentDestinationMaxRange;
}

[AuthoredRecord]
public sealed class DestructionConfig
{
    public float TimeUntilRepairStarts;
}

/// <summary>
/// Read in every frame of the repair. With 0 the cleaner is upright and in LostTarget after the
/// first frame.
/// </summary>
[AuthoredRecord]
public sealed class RepairConfig
{
    public float RepairDuration;
}
