using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Ways that only testers have, from the hub into whatever shall be tried. They are gone with the hub.</summary>
public sealed class AreaTeleporters : Component
{
    private PlayTestConfig _config = null!;
    private bool _areSpawned;

    private FtueStateCallback? Trigger => _config.AreaTeleportersTriggerWhenCompletedFtueId;

    /// <summary>At once, or when the step is done that the settings name.</summary>
    public void Construct(PlayTestConfig config)
    {
        _config = config;
        if (Trigger is not { TargetStates: [var step, ..] } || step.FtueId.IsCompleted)
        {
            Spawn();
            return;
        }
        step.OnFtueStateTypeChanged.Add(OnStepChanged);
        Trigger.Enable();
    }

    protected override void OnRemoved()
    {
        if (Trigger is not { TargetStates: [var step, ..] })
            return;
        step.OnFtueStateTypeChanged.Remove(OnStepChanged);
        Trigger.Disable();
    }

    private void OnStepChanged(FtueStateType state)
    {
        if (state == FtueStateType.Completed)
            Spawn();
    }

    private void Spawn()
    {
        if (_areSpawned)
            return;
        _areSpawned = true;
        // They wake when they know where they lead: the way back is found by that.
        var ways = new Entity("Ways", Transform);
        ways.SetActive(false);
        foreach (var wanted in _config.AreaTeleporters)
        {
            var teleporter = Instantiate(_config.AreaTeleporterTemplate!, ways.Transform);
            teleporter.Transform.Position = wanted.WorldSpawnPosition;
            teleporter.Init(wanted.AreaToTeleportTo!, wanted.ActivityToTeleportTo);
        }
        ways.SetActive(true);
    }
}
