namespace Vorn.Project;

/// <summary>Spins and bobs, a little later than its neighbour: a row of coins makes a wave.</summary>
public sealed class PhasedRotater : Component
{
    /// <summary>Itself, unless something else is named. It bobs over its parent's place.</summary>
    [Authored] public Transform? Target;

    private PhasedRotaterSystem _system = null!;

    internal Renderer? Renderer { get; private set; }

    protected override void OnCreated()
    {
        Target ??= Transform;
        Renderer = Target.Entity.GetInChildren<Renderer>();
    }

    protected override void OnEnabled() => (_system = PhasedRotaterSystem.Instance).Register(this);
    protected override void OnDisabled() => _system.Unregister(this);
}

/// <summary>Moves all of them in one go. A scene may have its own with other speeds.</summary>
public sealed class PhasedRotaterSystem : Component
{
    /// <summary>Degrees a second.</summary>
    [Authored] private float _speed = 180;

    /// <summary>Degrees for each metre from the middle of the world.</summary>
    [Authored] private float _offsetFactor = 15;
    [Authored] private float _speedY = 15;

    /// <summary>Metres.</summary>
    [Authored] private float _amplitudeY = 0.2f;

    private readonly List<PhasedRotater> _rotaters = new(200);

    /// <summary>The one made last; without any in the scenes one is made.</summary>
    public static PhasedRotaterSystem Instance => SystemHost.GetOrMake<PhasedRotaterSystem>();

    public void Register(PhasedRotater rotater) => _rotaters.Add(rotater);

    public void Unregister(PhasedRotater rotater)
    {
        var index = _rotaters.IndexOf(rotater);
        if (index < 0)
            return;
        _rotaters[index] = _rotaters[^1];
        _rotaters.RemoveAt(_rotaters.Count - 1);
    }

    protected override void OnCreated() => GameLoop.Current.Keep(this);

    protected override void OnLateFrame()
    {
        var time = (float)(Time.Now % 3600);
        foreach (var rotater in _rotaters)
        {
            // Nobody misses the turns of what he does not see.
            if (rotater.Renderer is { IsSeen: false })
                continue;
            var target = rotater.Target!;
            var phase = target.Position.Length() * _offsetFactor;
            var height = _amplitudeY + _amplitudeY * MathF.Sin((phase + _speedY * time) * MathF.PI / 180);
            target.LocalPosition = new(0, height, 0);
            target.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (phase + _speed * time) % 360 * MathF.PI / 180);
        }
    }
}
