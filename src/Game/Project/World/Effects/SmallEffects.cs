namespace Vorn.Project;

/// <summary>Wakes or puts to sleep its own object a moment later, also while the game stands still.</summary>
public sealed class ObjectDelayBehaviour : Component
{
    [Authored] private float delay;

    public void EnableOrDisableObjectWithADelay(bool enable) => Tweens.After(delay, () => Entity.SetActive(enable), this).InRealTime();
}

/// <summary>Keeps its distance from what it is painted on.</summary>
public sealed class GraffitiOnMovingObject : Component
{
    [Authored] private Transform? _targetToFollow;

    private Vector3 _offset;

    protected override void OnStarted() => _offset = Transform.Position - (_targetToFollow?.Position ?? default);

    protected override void OnFrame()
    {
        if (Alive(_targetToFollow))
            Transform.Position = _targetToFollow.Position + _offset;
    }
}

public sealed class DisableOnStart : Component
{
    [Authored] private bool _enabled;

    protected override void OnStarted() => Entity.SetActive(_enabled);
}

/// <summary>Gives one renderer its own values of a shared material.</summary>
public sealed class MaterialPropertyBlockOverride : Component
{
    [Authored] private MeshRenderer? _renderer;
    [Authored] private ShaderProperty[] _shaderProperties = [];

    protected override void OnStarted()
    {
        if (!Alive(_renderer))
            return;
        foreach (var property in _shaderProperties)
            switch (property.Name)
            {
                case nameof(Material.Tint): _renderer.Material.Tint = property.ColorValue; break;
                case nameof(Material.Glow): _renderer.Material.Glow = property.Value; break;
                case nameof(Material.Edge): _renderer.Material.Edge = property.Value; break;
                case var name when property.IsColor: _renderer.Material.Set(name, property.ColorValue); break;
                case var name: _renderer.Material.Set(name, property.Value); break;
            }
    }

    [AuthoredRecord]
    public sealed class ShaderProperty
    {
        public string Name = "";
        public bool IsColor;
        public Color ColorValue = Color.White;
        public float Value;
    }
}

/// <summary>Puts a thing below another when the game begins.</summary>
public sealed class InstantiateObject : Component
{
    [Authored] private Entity? _prop;
    [Authored] private Transform? _parentObject;

    public void InstanceProp(Entity prop, Transform? parent)
    {
        var instance = Instantiate(prop, parent).Transform;
        (instance.LocalPosition, instance.LocalRotation, instance.LocalScale) = (default, Quaternion.Identity, Vector3.One);
    }

    protected override void OnStarted()
    {
        if (_prop != null)
            InstanceProp(_prop, _parentObject);
    }
}

public sealed class ResetTransformOnEnable : Component
{
    [Authored] private bool _resetPosition;
    [Authored] private bool _resetRotation;
    [Authored] private bool _resetScale;

    protected override void OnEnabled()
    {
        if (_resetPosition)
            Transform.LocalPosition = default;
        if (_resetRotation)
            Transform.LocalRotation = Quaternion.Identity;
        if (_resetScale)
            Transform.LocalScale = Vector3.One;
    }
}

/// <summary>Stands, turns and grows a little differently each time. The values are the farthest it strays.</summary>
public sealed class RandomTransformOnAwake : Component
{
    [Authored] private Vector3 Position;
    [Authored] private Vector3 Rotation;
    [Authored] private Vector3 Scale;

    /// <summary>By the range of x on all axes.</summary>
    [Authored] private bool UniformScale;
    [Authored] private bool RandomizeOnEnabled;

    private Vector3 _position, _rotation, _scale;

    protected override void OnCreated()
    {
        (_position, _rotation, _scale) = (Transform.LocalPosition, Transform.WorldAngles, Transform.LocalScale);
        Randomize();
    }

    protected override void OnEnabled()
    {
        if (RandomizeOnEnabled)
            Randomize();
    }

    private void Randomize()
    {
        Transform.LocalPosition = _position + Within(Position);
        Transform.WorldAngles = _rotation + Within(Rotation);
        Transform.LocalScale = _scale + (UniformScale ? new(Within(Scale).X) : Within(Scale));

        static Vector3 Within(Vector3 range) => new(Offset(range.X), Offset(range.Y), Offset(range.Z));
        static float Offset(float most) => RandomUtilities.Range(-MathF.Abs(most), MathF.Abs(most));
    }
}
