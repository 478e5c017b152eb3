using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Opens a shop for whoever comes to its counter while a step runs.</summary>
public sealed class FtueVendorPawnTrigger : Component
{
    [Authored] private PawnTrigger _trigger = null!;
    [Authored] private FtueId? _ftueId;

    /// <summary>None for the nearest: towns open their shops themselves.</summary>
    [Authored] private GearVendor? _vendor;

    private bool _inside;

    protected override void OnCreated()
    {
        _trigger.OnPawnEnter += _ =>
        {
            _inside = true;
            InPlay.Do(this, () => _inside, Open);
        };
        _trigger.OnPawnExit += _ => _inside = false;
    }

    private void Open()
    {
        _vendor ??= FindAll<GearVendor>().MinBy(shop => Vector3.DistanceSquared(Transform.Position, shop.Transform.Position));
        if (_ftueId is { State: FtueStateType.Initiated }
            && _vendor?.Config is { } shop && GameSceneController.Instance!.Profile.CollectedStarCount >= shop.StarUnlockRequirement)
            new OpenGearVendorEvent(_vendor).Raise();
    }
}
