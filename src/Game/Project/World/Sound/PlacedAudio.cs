namespace Vorn.Project;

/// <summary>Keeps a sound at the point of a large thing that is nearest to the player.</summary>
public sealed class AudioCollider : Component
{
    /// <summary>Squared: what is farther than 100 units is left out.</summary>
    private const float Farthest = 10000;

    [Authored] private Entity? emitter;
    [Authored] private Collider[] _colliders = [];
    private Entity? _player;

    protected override void OnStarted()
    {
        if (_colliders.Length == 0 && Get<Collider>() is { } own)
            _colliders = [own];
        if (emitter == null)
            Log.Error("AudioCollider component is missing references", this);
        _player = FindByTag("Player");
        if (_player == null)
            Entity.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!Alive(emitter) || !Alive(_player))
            return;
        var player = _player.Transform.Position;
        var (best, nearest) = (Farthest, Vector3.Zero);
        foreach (var collider in _colliders)
        {
            if (!Alive(collider))
                continue;
            var point = collider.ClosestPoint(player);
            var distance = Vector3.DistanceSquared(point, player);
            if (distance < best)
                (best, nearest) = (distance, point);
        }
        emitter.Transform.Position = nearest;
    }
}

/// <summary>Hears from where the pawn stands, and faces the way the camera does.</summary>
public sealed class AudioListenerController : Component
{
    [Authored] private Transform? _pawn;
    [Authored] private Transform? _camera;

    protected override void OnLateFrame()
    {
        if (Alive(_pawn))
            Transform.Position = _pawn.Position;
        if (Alive(_camera))
            Transform.Rotation = _camera.Rotation;
    }
}

/// <summary>Scenes bring listeners of their own; only the first of those present is on.</summary>
public sealed class AudioListenerSingleton : Component
{
    [Authored] private AudioListener? _listener;

    private static List<AudioListenerSingleton> Present => GameLoop.Current.Get<Register>().Present;

    protected override void OnEnabled()
    {
        Present.Add(this);
        SetListening(Present.Count == 1);
    }

    protected override void OnDisabled()
    {
        Present.Remove(this);
        if (Present.Count > 0)
            Present[0].SetListening(true);
    }

    private void SetListening(bool listening)
    {
        if ((_listener ?? Get<AudioListener>()) is { } listener)
            listener.Enabled = listening;
    }

    private sealed class Register
    {
        public List<AudioListenerSingleton> Present { get; } = [];
    }
}

/// <summary>Moves a low-pass evenly to the ear towards another frequency.</summary>
public sealed class CutoffFader : Component
{
    [Authored] private float _speed = 1;
    [Authored] public float TargetFrequency = 5000;
    [Authored] private LowPassFilter _filter = null!;

    public void SetFrequency(float frequency) => TargetFrequency = frequency;

    protected override void OnFrame()
    {
        var missing = TargetFrequency - _filter.CutoffFrequency;
        if (Math.Abs(missing) <= 1)
            return;
        var step = _speed * _filter.CutoffFrequency * Time.Delta;
        _filter.CutoffFrequency += Math.Clamp(missing, -step, step);
    }
}
