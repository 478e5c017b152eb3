using System.Numerics;

namespace Vorn.Engine;

/// <summary>What a camera finds in its part of the picture before it draws.</summary>
public enum CameraClear
{
    /// <summary>The sky of the present mood.</summary>
    Sky,
    /// <summary>One colour; a clear one leaves a see-through render texture.</summary>
    Color,
    /// <summary>What lower cameras drew stays, and lies behind everything.</summary>
    Depth,
    /// <summary>Everything stays as it is.</summary>
    Nothing,
}

/// <summary>Looks along its +z axis and draws what its layers show. Lower orders draw first.</summary>
public sealed class Camera : Component
{
    [Authored] public float FieldOfView { get; set; } = 50;

    /// <summary>Metres from the lower to the upper edge of a picture without perspective; 0 for an ordinary one.</summary>
    [Authored] public float ParallelHeight { get; set; }
    [Authored] public float Near { get; set; } = 0.15f;
    [Authored] public float Far { get; set; } = 600;
    [Authored] public int Order { get; set; }
    [Authored] public CameraClear Clear { get; set; }
    [Authored] public Color Background { get; set; } = Color.Clear;
    [Authored] public LayerMask Layers { get; set; } = LayerMask.All;

    /// <summary>Left, bottom, width and height of its part of the picture, each from 0 to 1.</summary>
    [Authored] public Vector4 Area { get; set; } = new(0, 0, 1, 1);

    /// <summary>A place that must stay in sight, and how far around it: leaves that hide it open. None without a radius.</summary>
    public (Vector3 At, float Radius) Subject { get; set; }

    /// <summary>Metres; nothing nearer is drawn, since it would hide the subject.</summary>
    public float SeesFrom { get; set; }

    /// <summary>Static things in here are not drawn: walls are not seen from inside, but the frames of their windows would float in the air.</summary>
    public IReadOnlyList<Bounds> LooksThrough { get; set; } = [];

    /// <summary>Houses next to them, which are drawn also where they reach in there.</summary>
    public IReadOnlyList<Bounds> Stays { get; set; } = [];

    /// <summary>Draws there instead of onto the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>How far each layer is seen; 0 as far as everything else.</summary>
    public float[] LayerDistances { get; } = new float[32];

    /// <summary>The one the game is seen through: tagged MainCamera, or else the first that draws onto the screen.</summary>
    public static Camera? Main => GameLoop.Current.Get<Stage>().MainCamera;

    /// <summary>Each camera in turn is about to look for what it sees.</summary>
    public static event Action<Camera>? Looking
    {
        add => GameLoop.Current.Get<Stage>().Looking += value;
        remove => GameLoop.Current.Get<Stage>().Looking -= value;
    }

    public Vector2 PixelSize => (Target?.Size ?? Screen.Size) * new Vector2(Area.Z, Area.W);
    public float Aspect => PixelSize is { X: > 0, Y: > 0 } size ? size.X / size.Y : 1;

    public Matrix4x4 ViewMatrix
    {
        get
        {
            var (right, up, forward, eye) = (Transform.Right, Transform.Up, Transform.Forward, Transform.Position);
            return new(right.X, up.X, forward.X, 0, right.Y, up.Y, forward.Y, 0, right.Z, up.Z, forward.Z, 0,
                -Vector3.Dot(right, eye), -Vector3.Dot(up, eye), -Vector3.Dot(forward, eye), 1);
        }
    }

    public Matrix4x4 ProjectionMatrix => ParallelHeight > 0
        ? Frustum.Parallel(ParallelHeight * Aspect, ParallelHeight, Near, Far)
        : Frustum.Perspective(FieldOfView, Aspect, MathF.Max(Near, SeesFrom), Far);

    public Frustum Frustum => new(ViewMatrix * ProjectionMatrix);

    /// <summary>Pixels from the lower left corner, and the distance in front of the camera: negative behind it.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), ViewMatrix * ProjectionMatrix);
        var depth = Vector3.Dot(point - Transform.Position, Transform.Forward);
        var w = MathF.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        var inArea = new Vector2(clip.X / w, clip.Y / w) / 2 + new Vector2(0.5f);
        return new((new Vector2(Area.X, Area.Y) + inArea * new Vector2(Area.Z, Area.W)) * (Target?.Size ?? Screen.Size), depth);
    }

    /// <summary>Where a place on the screen looks to.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 pixels)
    {
        var inArea = (pixels / (Target?.Size ?? Screen.Size) - new Vector2(Area.X, Area.Y)) / new Vector2(Area.Z, Area.W);
        Matrix4x4.Invert(ViewMatrix * ProjectionMatrix, out var back);
        var (near, far) = (Unproject(-1), Unproject(1));
        return (ParallelHeight > 0 ? near : Transform.Position, Vector3.Normalize(far - near));

        Vector3 Unproject(float depth)
        {
            var point = Vector4.Transform(new Vector4(inArea * 2 - Vector2.One, depth, 1), back);
            return new Vector3(point.X, point.Y, point.Z) / point.W;
        }
    }

    protected internal override void OnEnabled() => GameLoop.Current.Get<Stage>().Cameras.Add(this);
    protected internal override void OnDisabled() => GameLoop.Current.Get<Stage>().Cameras.Remove(this);
}
