namespace Vorn.Project;

/// <summary>Keeps up with something else, on the axes that its mask names.</summary>
public sealed class TrackTransformPosition : Component
{
    [Authored] private Transform? _trackedTransform;
    [Authored] private bool _maintainRelativePosition;
    [Authored] private Vector3 _mask = Vector3.One;
    [Authored] private Vector3 _offset;

    /// <summary>Came with a spawn point, and ends with the next one that uses the object.</summary>
    internal bool IsOfSpawn { get; private set; }

    public void Init(Transform? trackedTransform, bool maintainRelativePosition, Vector3 mask, Vector3 offset)
    {
        (_trackedTransform, _maintainRelativePosition, _mask, _offset, IsOfSpawn) = (trackedTransform, maintainRelativePosition, mask, offset, true);
        KeepDistance();
    }

    /// <summary>At once, because the end of the frame is too late for the next one.</summary>
    internal void Release()
    {
        _trackedTransform = null;
        Destroy(this);
    }

    protected override void OnCreated() => KeepDistance();

    protected override void OnFrame()
    {
        if (!Alive(_trackedTransform))
            return;
        var (own, tracked) = (Transform.Position, _trackedTransform.Position);
        Transform.Position = new Vector3(_mask.X != 0 ? tracked.X : own.X, _mask.Y != 0 ? tracked.Y : own.Y, _mask.Z != 0 ? tracked.Z : own.Z) + _offset;
    }

    private void KeepDistance()
    {
        if (_maintainRelativePosition && Alive(_trackedTransform))
            _offset = Transform.Position - _trackedTransform.Position;
    }
}
