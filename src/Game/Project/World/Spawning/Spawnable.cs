using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Something that appears in an area, goes away again and waits for its next turn.</summary>
public sealed class Spawnable : Component
{
    [Authored] public bool TimedDespawn;

    /// <summary>Seconds of play until it goes by itself.</summary>
    [Authored] public float DespawnTime = 10;
    [Authored] private TimedDespawnableGraphics? _timedDespawnableGraphics;
    [Authored] public bool SnapToFloorOnSpawn;
    [Authored] public float SnapToFloorDistance = 1.5f;
    [Authored] public LayerMask SnapToFloorLayerMask;

    private SpawnPointState? _spawnPointState;
    private bool _timedDespawningActive;
    private float _despawnTmer;

    public event Action<Spawnable>? OnSpawned;
    public event Action<Spawnable>? OnDespawned;

    /// <summary>Some of those that go by themselves lie about.</summary>
    public static bool HasActiveTimedDespawns => GameLoop.Current.Get<TimedSpawnables>().Count > 0;

    public float GetDespawnTime => TimedDespawn ? DespawnTime : 0;
    public bool IsTimedDespawn => TimedDespawn;

    /// <summary>Whoever waits for everything to be gone waits for this one too.</summary>
    public bool TrackBySpawnSystem { get; set; }

    /// <summary>The spawn point; none for what was made by hand.</summary>
    public Entity? Spawner { get; private set; }

    /// <summary>Stands in its place already.</summary>
    public void Spawn(SpawnPointState state, SpawnPointStatePhase initialPhase)
    {
        Spawner = state.Spawner?.Entity;
        foreach (var tracker in Entity.GetAll<TrackTransformPosition>().Where(static tracker => tracker.IsOfSpawn).ToList())
            tracker.Release();
        state.Spawner?.ApplyPostSpawnModifiers(this);
        (_spawnPointState, state.Phase) = (state, initialPhase);
        state.ActiveSpawnables.Add(this);
        OnSpawned?.Invoke(this);
        if (SnapToFloorOnSpawn)
            SnapToFloor();
        (_despawnTmer, _timedDespawningActive) = (0, TimedDespawn);
    }

    /// <summary>Only for what was made by hand, and only while the area plays.</summary>
    public void FrameUpdate()
    {
        if (!TimedDespawn || !_timedDespawningActive)
            return;
        _despawnTmer += Time.Delta;
        _timedDespawnableGraphics?.FrameUpdate();
        if (_despawnTmer > DespawnTime)
            Despawn();
    }

    public void DisableTimedDespawning() => _timedDespawningActive = false;

    public void Despawn()
    {
        _timedDespawningActive = false;
        if (_spawnPointState == null)
        {
            Log.Warning("Can't despawn spawnable because it has not been spawned! ", this);
            OnDespawned?.Invoke(this);
            Destroy(Entity);
        }
        // A second time it would wait twice for its next turn, and two places would share it.
        else if (!_spawnPointState.Holds(this))
            Log.Warning("Can't despawn spawnable because it already been despawned! ", this);
        else
        {
            _spawnPointState.DespawnedSpawnables.Add(this);
            Entity.SetActive(false);
            OnDespawned?.Invoke(this);
        }
    }

    protected override void OnEnabled() => GameLoop.Current.Get<TimedSpawnables>().Count += TimedDespawn ? 1 : 0;

    protected override void OnDisabled() => GameLoop.Current.Get<TimedSpawnables>().Count -= TimedDespawn ? 1 : 0;

    private void SnapToFloor()
    {
        if (Physics.Ray(Transform.Position, -Vector3.UnitY, out var floor, SnapToFloorDistance, SnapToFloorLayerMask))
            Transform.Position = floor.Point;
    }

    private sealed class TimedSpawnables
    {
        public int Count { get; set; }
    }
}

/// <summary>Fades what will soon be gone, in the frames in which its time passes.</summary>
public sealed class TimedDespawnableGraphics : Component
{
    [Authored] private FadeObjects? _fadeObjects;

    public void FrameUpdate() => SetRunning(true);

    protected override void OnEnabled() => SetRunning(false);
    protected override void OnLateFrame() => SetRunning(false);
    protected override void OnDisabled() => SetRunning(false);

    private void SetRunning(bool running)
    {
        if (Alive(_fadeObjects))
            _fadeObjects.SetRunning(running);
    }
}
