namespace Vorn.Project;

/// <summary>Changes what a spawn point has just put into the world.</summary>
public abstract class PostSpawnModifier : Component
{
    public abstract void Run(Spawnable spawnable);
}

/// <summary>Lets a pickup be touched elsewhere than in its middle.</summary>
public sealed class SpawnGroupPickupTriggerColliderOffset : PostSpawnModifier
{
    [Authored] private Vector3 _offset;

    public override void Run(Spawnable spawnable) => spawnable.Get<PickupBase>()?.SetTriggerColliderCenterOffset(_offset);
}

/// <summary>What appears on something that moves goes along with it.</summary>
public sealed class TrackTransformPositionPostSpawnModifier : PostSpawnModifier
{
    [Authored] private Transform? _trackedTransform;
    [Authored] private bool _maintainRelativePosition = true;
    [Authored] private Vector3 _mask = Vector3.One;
    [Authored] private Vector3 _offset;

    public override void Run(Spawnable spawnable) =>
        spawnable.Entity.Add<TrackTransformPosition>().Init(_trackedTransform, _maintainRelativePosition, _mask, _offset);
}
