/*
 * Keeps a state for each spawn point, listed by type, and moves it through its phases in
 * FrameUpdate. AreaEntered sets the area, then SpawnInArea lays out the states. A frame first
 * settles what has gone and counts the filled places, then ticks the hand-made spawns, and fills
 * free places last. A place goes from NotSpawned to Spawned to OnCooldown and back, or ends as
 * Inactive; one that the system empties itself waits as Despawned. Gone things that still live are
 * pooled by type for reuse, and Cleanup drops states, pool and limits.
 */
namespace Vorn.Project.Spawning;

/// <summary>
/// Fills the spawn points of the area, fills them again some time after they were emptied, and keeps what has gone for the next
/// turn. What a place spawns, when and how often is said by its designer; nothing pops up under the pawn's nose.
/// </summary>
public sealed partial class SpawnSystem : IAreaLogicHandler, IDisposable
{
    public const string kSystemPrefix = "SpawnSystem: ";

    private readonly SpawnSystemConfig _config;
    private readonly Func<Vector3> _pawnWorldPositionFunc;
    private readonly SeasonController? _seasonController;
    private readonly OnceADay? _onceADay;
    private readonly Listening _listening = new();

    private readonly List<ActivityTypeSpawnGroup> _activityTypeSpawnGroups = [];
    /// <summary>
    /// Places that may be filled in this frame. The lists are emptied and kept, so that they
    /// needn't be made anew each time.
    /// </summary>
    private readonly Dictionary<SpawnableType, List<SpawnPointState>> _availableSpawnStates = [];
    /// <summary>
    /// Counts places, not things: a place with ten coins out is 1. Built afresh each frame from the
    /// states in phase Spawned.
    /// </summary>
    private readonly Dictionary<SpawnableType, int> _activeSpawnsAmount = [];
    private readonly Dictionary<SpawnableType, List<Spawnable>> _typedSpawnablesPool = [];
    private Dictionary<SpawnableType, List<SpawnPointState>> _spawnPointStates = [];
    private Area? _area;
    private int _currentAreaProgression;
    private bool _currentAreaReclaimed;
    private bool _hasSetDebugProgression;

    public SpawnSystem(SpawnSystemConfig config, Func<Vector3> pawnWorldPositionFunc, SeasonController? seasonController, OnceADay? onceADay = null)
    {
        (_config, _pawnWorldPositionFunc, _seasonController, _onceADay) = (config, pawnWorldPositionFunc, seasonController, onceADay);
        _listening.To<UpdateSpawnRestrictions>(OnUpdateSpawnRestrictions);
        _listening.To<RequestSpawnOnDemandEvent>(OnRequestSpawnOnDemand);
    }

    public SpawnSystemConfig Config => _config;
    public bool ActiveWhileZoneIsLocked => true;

    /// <summary>Ends with the game scene: the next one builds its own.</summary>
    public void Dispose() => _listening.Dispose();

    /// <summary>Everything sleeps until it is chosen.</summary>
    public void BeforeAreaEnter(Area area)
    {
        foreach (var zone in area.Zones)
            foreach (var group in zone.ActivityTypeSpawnGroups)
                group.DisableSpawnGroups();
    }

    public void AreaEntered(AreaContext areaContext, Area area) => _area = area;

    public void AreaUnloading() => Cleanup();

    /// <summary>
    /// Needs AreaEntered first, as the zones come from _area. Debug values win over the arguments
    /// once; the flag is spent here, so the next call takes its arguments again.
    /// </summary>
    public void SpawnInArea(bool reclaimed, int progression)
    {
        if (_hasSetDebugProgression)
            Log.Info(kSystemPrefix + "Has debug progression values, skipping setting profile values");
        else
            (_currentAreaReclaimed, _currentAreaProgression) = (reclaimed, progression);
        _hasSetDebugProgression = false;
        SpawnInZones(_area!.Zones);
    }

    /// <summary>
    /// Goes by phase and not by what is out: a place on cooldown or Inactive still counts as
    /// spawned.
    /// </summary>
    public bool IsSpawnTypeSpawned(SpawnableType type) =>
        _spawnPointStates.Any(kind => kind.Key.IsA(type) && kind.Value.Exists(static state => state.Phase != SpawnPointStatePhase.NotSpawned));

    /// <summary>The next area looks as if the child had come so far.</summary>
    public void SetDebugProgression(int debugProgression, bool debugReclaimed)
    {
        Log.Info($"{kSystemPrefix}Setting debug reclaimed to: {debugReclaimed}");
        Log.Info($"{kSystemPrefix}Setting debug progression to: {debugProgression}");
        (_currentAreaReclaimed, _currentAreaProgression, _hasSetDebugProgression) = (debugReclaimed, debugProgression, true);
    }

    public void FrameUpdate()
    {
        foreach (var states in _availableSpawnStates.Values)
            states.Clear();
        _activeSpawnsAmount.Clear();
        // Each state is updated before anything is filled, so that SpawnInAvailableSpawns starts
        // from the full count of a type.
        foreach (var (type, states) in _spawnPointStates)
            foreach (var state in states)
            {
                UpdateSpawnState(state, type);
                // Asked after the update, so a place whose cooldown has just run out can be filled
                // in this same frame.
                if (AllowedToSpawn(state))
                    ListFor(_availableSpawnStates, type).Add(state);
            }
        UpdateManualSpawns();
        SpawnInAvailableSpawns();
    }

    /// <summary>Without an area around the zones, as designers and tests look at them.</summary>
    public void EditorSpawnInArea(IReadOnlyList<Zone> zones)
    {
        Cleanup();
        foreach (var zone in zones)
            zone.GetZoneObjects();
        SpawnInZones(zones);
    }

    public void Cleanup()
    {
        foreach (var state in _manualSpawnedSpawnableTypeToSpawnPointState.Values.Concat(_spawnPointStates.Values.SelectMany(static states => states)))
        {
            // Comes before the despawns below, which would make untouched places look taken, and
            // while _area is still set, since the key is made from it. Hand-made states have no
            // spawner and are passed over.
            RememberIfTaken(state);
            // Walks a copy, as a despawn may change the set. Holds keeps a thing that has gone
            // already from being despawned twice.
            foreach (var spawnable in state.ActiveSpawnables.ToArray())
                if (Alive(spawnable) && state.Holds(spawnable))
                    spawnable.Despawn();
            foreach (var spawnable in state.DespawnedSpawnables)
                if (Alive(spawnable))
                    Destroy(spawnable.Entity);
        }
        // A burst still under way would otherwise go on spawning after its states are dropped.
        foreach (var routine in _runningRoutines)
            RoutineRunner.EndRoutine(routine);
        _manualSpawnedSpawnableTypeToSpawnPointState.Clear();
        _spawnPointStates.Clear();
        _availableSpawnStates.Clear();
        _activityTypeSpawnGroups.Clear();
        _typedSpawnablesPool.Clear();
        _spawnAmountRestrictions.Clear();
        _runningRoutines.Clear();
        // From here on SpawnManualSpawnForTypeOrNull gives nothing until AreaEntered sets an area
        // again.
        _area = null;
    }

    private void SpawnInZones(IEnumerable<Zone> zones)
    {
        _spawnPointStates = [];
        foreach (var zone in zones)
            foreach (var group in zone.ActivityTypeSpawnGroups)
            {
                // Each group is kept, but only those always available are laid out now; the others
                // wait for PrepareActivitySpawns.
                _activityTypeSpawnGroups.Add(group);
                if (group.IsAlwaysAvailable)
                    SpawnActivityGroup(group);
            }
    }

    private void SpawnActivityGroup(ActivityTypeSpawnGroup group)
    {
        foreach (var spawner in group.GetSpawns(_currentAreaProgression, _currentAreaReclaimed).Values.SelectMany(static chosen => chosen))
        {
            var settings = spawner.Settings ?? _config.DefaultSpawnPointSettings!;
            // Settled before the state is listed, since counts, limits, pool and template all go
            // by the type that the season leaves.
            settings.Type = InSeason(settings.Type!);
            var state = new SpawnPointState(settings, spawner);
            // Taken today already. UpdateSpawnState has no way out of Inactive, so the place stays
            // empty.
            if (settings.OncePerDay && _onceADay?.IsTaken(_area!, spawner) == true)
                state.Phase = SpawnPointStatePhase.Inactive;
            spawner.Entity.SetActive(true);
            ListFor(_spawnPointStates, settings.Type).Add(state);
        }
    }

    /// <summary>In winter there are lanterns where coins lie otherwise.</summary>
    private SpawnableType InSeason(SpawnableType type) =>
        _seasonController is { HasActiveSeason: true } season && season.TryGetSpawnableTypeOverride(type, out var replacement) ? replacement! : type;

    private void UpdateSpawnState(SpawnPointState state, SpawnableType type)
    {
        switch (state.Phase)
        {
            case SpawnPointStatePhase.OnCooldown:
                if ((state.CooldownTimer -= Time.Delta) <= 0)
                    state.Phase = SpawnPointStatePhase.NotSpawned;
                break;
            // Emptied by the system and not by a taker, so there is no cooldown. If a limit was
            // the reason, the place turns free again here but SpawnInAvailableSpawns passes it
            // over while the limit is reached.
            case SpawnPointStatePhase.Despawned when state.Spawner!.IsSpawnerActive:
                (state.Phase, state.CooldownTimer) = (SpawnPointStatePhase.NotSpawned, 0);
                break;
            case SpawnPointStatePhase.Spawned:
                // Has to come before the next call, which clears the set that shows whether the
                // place was taken.
                RememberIfTaken(state);
                RemoveDespawnedSpawnablesFromSpawnPoint(state, type);
                // An emptied place leaves before it is counted, so its slot under a limit is free
                // in this same frame. It cools down for a random time between RespawnMin and
                // RespawnMax, or stays Inactive if it doesn't respawn or fills only once a day.
                if (state.ActiveSpawnables.Count == 0)
                {
                    (state.Phase, state.CooldownTimer) = state.Settings is { Respawns: true, OncePerDay: false }
                        ? (SpawnPointStatePhase.OnCooldown, RandomUtilities.Range(state.Settings.RespawnMin, state.Settings.RespawnMax)) : (SpawnPointStatePhase.Inactive, 0);
                    break;
                }
                // The count from before this place is what the limit is held against: with a limit
                // of 2 and three places filled, they see 0, 1 and 2, and only the third is
                // emptied.
                var filled = _activeSpawnsAmount.GetValueOrDefault(type);
                _activeSpawnsAmount[type] = filled + 1;
                if (!state.Spawner!.IsSpawnerActive || IsRestricted(type, filled))
                    ForceDespawnForSpawnPoint(state, type);
                break;
        }
    }

    /// <summary>
    /// Measured from the spawner itself, not from each location it offers. Both sides are squared
    /// to spare a root: were the least distance 10, a place 9 away (81 against 100) would wait and
    /// one exactly 10 away would pass.
    /// </summary>
    private bool AllowedToSpawn(SpawnPointState state) =>
        state.Phase == SpawnPointStatePhase.NotSpawned && state.Spawner!.IsSpawnerActive
        && Vector3.DistanceSquared(state.Spawner.Transform.Position, _pawnWorldPositionFunc()) >= _config.MinDistanceToPawnBeforeSpawning * _config.MinDistanceToPawnBeforeSpawning;

    /// <summary>What was on its way to the pawn when play ended counts too.</summary>
    private void RememberIfTaken(SpawnPointState state)
    {
        // Taken means that nothing is left out. With three things out and one gone, 1 is not 3;
        // once earlier ones have been put away, the last gives 1 and 1. The check above 0 keeps a
        // place that never had anything out from counting as taken.
        if (state is { Settings.OncePerDay: true, Spawner: { } spawner, DespawnedSpawnables.Count: > 0 } && state.DespawnedSpawnables.Count == state.ActiveSpawnables.Count)
            _onceADay?.Take(_area!, spawner);
    }

    /// <summary>
    /// Moves gone things from the active set into the pool of their type. The set is cleared at the
    /// end, so that none is pooled twice.
    /// </summary>
    private void RemoveDespawnedSpawnablesFromSpawnPoint(SpawnPointState state, SpawnableType type)
    {
        if (state.DespawnedSpawnables.Count == 0)
            return;
        foreach (var spawnable in state.DespawnedSpawnables)
        {
            state.ActiveSpawnables.Remove(spawnable);
            // Some are gone for good, like a goon that went home in its bubble.
            if (Alive(spawnable))
                ListFor(_typedSpawnablesPool, type).Add(spawnable);
        }
        state.DespawnedSpawnables.Clear();
    }

    /// <summary>Nobody took it, so it comes back as soon as it may.</summary>
    private void ForceDespawnForSpawnPoint(SpawnPointState state, SpawnableType type)
    {
        foreach (var spawnable in state.ActiveSpawnables.ToArray())
            spawnable.Despawn();
        // Put away at once, so that a later RememberIfTaken, such as the one in Cleanup, doesn't
        // mistake a forced despawn for a taken place.
        RemoveDespawnedSpawnablesFromSpawnPoint(state, type);
        // Takes back the count that UpdateSpawnState added just before, so the slot is free for
        // another place in this frame.
        _activeSpawnsAmount[type]--;
        state.Phase = SpawnPointStatePhase.Despawned;
    }

    private void SpawnInAvailableSpawns()
    {
        foreach (var (type, states) in _availableSpawnStates)
        {
            // Under a limit only the first few in the list are filled, so the order is drawn anew
            // and the choice varies.
            RandomUtilities.ShuffleInPlace(states);
            foreach (var state in states)
            {
                // Read again for each place, since the one before may have raised it: with a limit
                // of 2 and one filled, the first gets in and the rest are skipped. Those skipped
                // stay NotSpawned and are tried again next frame.
                var filled = _activeSpawnsAmount.GetValueOrDefault(type);
                if (IsRestricted(type, filled) || _config.GetSpawnableData(type).Template is not { } template)
                    continue;
                // However many things the place holds.
                _activeSpawnsAmount[type] = filled + 1;
                foreach (var (position, rotation) in state.Spawner!.GetSpawnLocations())
                    GetOrInstantiateSpawnable(type, template, position, rotation, state.Spawner.Transform.Parent).Spawn(state, SpawnPointStatePhase.Spawned);
            }
        }
    }

    private Spawnable GetOrInstantiateSpawnable(SpawnableType type, Spawnable template, Vector3 position, Quaternion rotation, Transform? parent)
    {
        // The pool is kept by the same type that the template is looked up with, so whatever lies
        // in it can stand in for a new copy.
        if (!_typedSpawnablesPool.TryGetValue(type, out var pool) || pool.Count == 0)
            return Instantiate(template, position, rotation, parent);
        // Taken from the end, so that nothing in the list has to move up.
        var reused = pool[^1];
        pool.RemoveAt(pool.Count - 1);
        reused.Transform.SetParent(parent);
        reused.Entity.SetActive(true);
        reused.Transform.Place(position, rotation);
        return reused;
    }

    /// <summary>
    /// Gives the list for a type and stores an empty one on first use, so callers can add to the
    /// result straight away.
    /// </summary>
    private static List<T> ListFor<T>(Dictionary<SpawnableType, List<T>> lists, SpawnableType type)
    {
        if (!lists.TryGetValue(type, out var list))
            lists[type] = list = [];
        return list;
    }
}
