/*
 * Places the camera by the pose of the live virtual camera, once in each run of the cameras phase
 * while enabled. When the live one changes, the present pose is kept as the start of a blend,
 * whose length comes from the transitions. Wall and subject settings are then passed on to the
 * camera.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>How the picture goes from one virtual camera to another. An empty name stands for any.</summary>
[AuthoredRecord]
public sealed class CameraTransition
{
    public string From = "";
    public string To = "";
    /// <summary>Seconds; 0 cuts.</summary>
    public float Time = 1;
}

/// <summary>Moves the camera on its entity to where the live virtual camera wants it, with soft changes between two.</summary>
[Needs(typeof(Camera))]
public sealed class CameraRig : Component
{
    /// <summary>The first that fits is taken.</summary>
    [Authored] public List<CameraTransition> Transitions = [];
    [Authored] public float DefaultTime = 1;

    private CameraPose _from;
    private float _time;
    private float _length;
    private bool _hasPose;

    public VirtualCamera? Live { get; private set; }
    public bool IsBlending => _time < _length;

    protected internal override void OnEnabled() => GameLoop.Current.Add(Phase.Cameras, Compose);
    protected internal override void OnDisabled() => GameLoop.Current.Remove(Phase.Cameras, Compose);

    private void Compose()
    {
        var live = GameLoop.Current.Get<VirtualCameras>().Live;
        if (live == null)
            return;
        var camera = Get<Camera>()!;
        if (live != Live)
        {
            // Taken from the camera itself, so a change in the middle of a blend goes on from
            // there without a jump.
            _from = new(Transform.Position, Transform.Rotation, camera.FieldOfView);
            // Length 0 cuts: for the first pose, and when the previous camera is gone.
            _length = _hasPose && Life.Alive(Live) ? TimeBetween(Live.Name, live.Name) : 0;
            (_time, Live) = (0, live);
        }
        var seconds = Time.UnscaledDelta;
        _time += seconds;
        var pose = live.Compose(seconds);
        // Asked only after Compose, which needs the flag to skip its own easing; a running blend
        // ends too.
        if (live is FreeLookCamera { HasForgotten: true } free)
        {
            free.HasForgotten = false;
            _length = 0;
        }
        if (IsBlending)
        {
            var share = _time / _length;
            // Slow at both ends: a quarter of the time gives 0.0625 * 2.5, about 0.16 of the way.
            pose = CameraPose.Mix(_from, pose, share * share * (3 - 2 * share));
        }
        _hasPose = true;
        Transform.Place(pose.Position, pose.Rotation);
        camera.FieldOfView = pose.FieldOfView;
        var follows = live is FreeLookCamera && Life.Alive(live.Follow) ? (FreeLookCamera)live : null;
        camera.Subject = follows is { ClearView: > 0 } ? (follows.Figure.Position + new Vector3(0, follows.FigureHeight / 2, 0), follows.ClearView) : default;
        (camera.SeesFrom, camera.LooksThrough, camera.Stays) = follows != null && !IsBlending ? (follows.SeesFrom, follows.LooksThrough, follows.Stays) : (0, [], []);
    }

    private float TimeBetween(string from, string to)
    {
        // Order matters: an entry with both names empty fits everything and hides those after it.
        foreach (var way in Transitions)
            if ((way.From.Length == 0 || way.From == from) && (way.To.Length == 0 || way.To == to))
                return way.Time;
        return DefaultTime;
    }
}
