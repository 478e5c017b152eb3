namespace Vorn.Project.Platforms;

public sealed class RotatingPlatformDebugConfig : Asset
{
    /// <summary>Off, the platforms that use it stay out of the picture.</summary>
    [Authored] public bool DrawDebugs = true;
    [Authored] public Color DebugColor = new(1, 0.6f, 0.1f);
    [Authored] public float DebugRadius = 2;
    [Authored] public float DebugPivotLength = 1.5f;
    [Authored] public float DebugThickness = 0.06f;
}

/// <summary>Turns about its up axis by the clock of the physics, so that all of one speed stay in step.</summary>
public sealed class RotatingPlatform : Component, IMovable, IAreaLogicHandler, IForecast
{
    public enum StateChangeType { Play, Stop }

    [Authored] private Body _targetRigidbody = null!;

    /// <summary>Degrees a second.</summary>
    [Authored] private float _rotationSpeed;

    /// <summary>Whether it turns from the start, or waits for somebody to set it going.</summary>
    [Authored] private StateChangeType _areaLoadedState;

    [Authored] private RotatingPlatformDebugConfig _debugConfig = new();

    private Quaternion _startRotation;
    private bool _rotatingActive;
    private bool _isLate;

    public Body Rigidbody => _targetRigidbody;
    public Vector3 Position => _targetRigidbody.Position;
    public Vector3 Velocity => _targetRigidbody.Velocity;
    public Vector3 AngularVelocity => _targetRigidbody.AngularVelocity;
    public Quaternion Rotation => _targetRigidbody.Rotation;

    internal void SetUp(Body body, float speed) => (_targetRigidbody, _rotationSpeed) = (body, speed);

    [Authored] public bool ActiveWhileZoneIsLocked { get; set; } = true;

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        if (IsRunning)
            SetStartingRotation();
        SetRotatingState(_areaLoadedState == StateChangeType.Play);
    }

    /// <summary>Set going again, it is at once where the others of its speed are.</summary>
    public void SetRotatingState(bool active) => (_rotatingActive, _isLate) = (active, active && !_rotatingActive || _isLate);

    public void SetStartingRotation() => _targetRigidbody.Rotation = CalculatePlatformRotation(0);

    public Quaternion CalculatePlatformRotation(float degrees) => _startRotation * Angles.ToRotation(0, degrees % 360, 0);

    public Vector3 GetVelocity() => default;

    public Vector3 GetPointVelocity(Vector3 point) => _rotatingActive
        ? Vector3.Cross(MovingPlatform.Spin(RotationNow() * Quaternion.Inverse(Rotation)), point - Position)
        : default;

    /// <summary>Its axis, and an arrow round it as far as it turns in a second.</summary>
    void IForecast.DrawForecast()
    {
        var style = _debugConfig;
        if (!style.DrawDebugs)
            return;
        const int steps = 12;
        var up = Vector3.Transform(Vector3.UnitY, Rotation) * style.DebugPivotLength;
        var arc = Enumerable.Range(0, steps + 1)
            .Select(step => Position + up / 2 + Vector3.Transform(Vector3.UnitZ * style.DebugRadius, Rotation * Angles.ToRotation(0, _rotationSpeed * step / steps, 0)));
        DebugDraw.DrawWay([Position, Position + up], style.DebugThickness, style.DebugColor);
        DebugDraw.DrawWay([.. arc], style.DebugThickness, style.DebugColor, style.DebugThickness * 6);
    }

    protected override void OnCreated()
    {
        (_targetRigidbody.IsKinematic, _targetRigidbody.Interpolates) = (true, true);
        _startRotation = Transform.Rotation;
    }

    public void FrameFixedUpdate()
    {
        GameLoop.Current.Get<PlatformClock>().Step();
        if (!IsRunning || !_rotatingActive)
            return;
        // A rider is not to be thrown by all the turns that it missed.
        if (_isLate)
            _targetRigidbody.Rotation = RotationNow();
        else
            _targetRigidbody.TurnTo(RotationNow());
        _isLate = false;
    }

    private Quaternion RotationNow() => CalculatePlatformRotation((float)(_rotationSpeed * GameLoop.Current.Get<PlatformClock>().Seconds % 360));

    /// <summary>The time that areas have played. It stands still behind menus.</summary>
    private sealed class PlatformClock
    {
        private double _last = double.NaN;

        public double Seconds { get; private set; }

        /// <summary>The first platform of a step moves it on for all.</summary>
        public void Step()
        {
            if (Time.Now == _last)
                return;
            _last = Time.Now;
            Seconds += Time.StepLength;
        }
    }
}
