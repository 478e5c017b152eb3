using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where a camera wants to stand and what it wants to see.</summary>
public readonly record struct CameraPose(Vector3 Position, Quaternion Rotation, float FieldOfView)
{
    public static CameraPose Mix(in CameraPose a, in CameraPose b, float share) => new(
        Vector3.Lerp(a.Position, b.Position, share), Quaternion.Slerp(a.Rotation, b.Rotation, share), float.Lerp(a.FieldOfView, b.FieldOfView, share));
}

/// <summary>
/// A wish for the picture. The <see cref="CameraRig"/> fulfils the one with the highest priority among the enabled;
/// of equals the one enabled last.
/// </summary>
public class VirtualCamera : Component
{
    [Authored] public int Priority { get; set; } = 10;
    [Authored] public float FieldOfView { get; set; } = 50;

    /// <summary>Keeps the place it had relative to this, or <see cref="FollowOffset"/> where that is set.</summary>
    [Authored] public Transform? Follow { get; set; }
    [Authored] public Vector3 FollowOffset { get; set; }
    [Authored] public Transform? LookAt { get; set; }

    /// <summary>Later ones win among equals.</summary>
    internal int EnabledAt { get; private set; }

    protected internal override void OnEnabled()
    {
        var cameras = GameLoop.Current.Get<VirtualCameras>();
        EnabledAt = ++cameras.LastEnabled;
        cameras.All.Add(this);
    }

    protected internal override void OnDisabled() => GameLoop.Current.Get<VirtualCameras>().All.Remove(this);

    /// <summary>Called once a frame while this camera has a part in the picture.</summary>
    internal virtual CameraPose Compose(float seconds)
    {
        if (Life.Alive(Follow))
            Transform.Position = Follow.Position + FollowOffset;
        if (Life.Alive(LookAt))
            Transform.LookAt(LookAt.Position);
        return new(Transform.Position, Transform.Rotation, FieldOfView);
    }
}

/// <summary>The enabled virtual cameras of a loop.</summary>
internal sealed class VirtualCameras
{
    public int LastEnabled;

    public List<VirtualCamera> All { get; } = [];

    public VirtualCamera? Live
    {
        get
        {
            VirtualCamera? live = null;
            foreach (var camera in All)
                if (live == null || camera.Priority > live.Priority || camera.Priority == live.Priority && camera.EnabledAt > live.EnabledAt)
                    live = camera;
            return live;
        }
    }
}
