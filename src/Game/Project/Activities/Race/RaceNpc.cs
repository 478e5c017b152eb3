/*
 * Announces a race-giver character, and requests to move it, through game events instead of direct
 * references. RaceNpc registers when enabled and deregisters when disabled; RaceGiver listens and
 * carries out the move.
 */
namespace Vorn.Project;

public readonly record struct RegisterRaceNpc(RaceNpc RaceNpc) : IGameEvent;

public readonly record struct DeregisterRaceNpc(RaceNpc RaceNpc) : IGameEvent;

public readonly record struct RequestRaceNpcTeleport(Transform TeleportTarget) : IGameEvent;

/// <summary>Somebody who invites to the race of his area.</summary>
public sealed class RaceNpc : Component
{
    [Authored] private ActivityInteraction _activityInteraction = null!;

    public ActivityInteraction ActivityInteraction => _activityInteraction;

    protected override void OnCreated() => _activityInteraction.SetInteractability(ActivityInteractability.Hidden);
    protected override void OnEnabled() => new RegisterRaceNpc(this).Raise();
    protected override void OnDisabled() => new DeregisterRaceNpc(this).Raise();
}

/// <summary>Another place for the one who invites to the race.</summary>
public sealed class RaceNpcTeleporter : Component
{
    /// <summary>
    /// When set, each enabling asks for the move. The request is not kept, so it has an effect only
    /// if a character is already registered.
    /// </summary>
    [Authored] private bool _triggersInOnEnable;

    public void RequestRaceNpcTeleport() => new RequestRaceNpcTeleport(Transform).Raise();

    protected override void OnEnabled()
    {
        if (_triggersInOnEnable)
            RequestRaceNpcTeleport();
    }
}
