namespace Vorn.Project.Spawning;

/// <summary>What is not laid out but bursts out of something.</summary>
public sealed partial class SpawnSystem
{
    private readonly Dictionary<SpawnableType, SpawnPointState> _manualSpawnedSpawnableTypeToSpawnPointState = [];
    private readonly List<Routine> _runningRoutines = [];
    private readonly List<Spawnable> _ticked = [];

    /// <summary>None while there is no area to put it into.</summary>
    /// <param name="trackBySpawnSystem">See <see cref="HasTrackedManuallySpawnedSpawnables"/>.</param>
    public Spawnable? SpawnManualSpawnForTypeOrNull(SpawnableType type, Vector3 position, Quaternion rotation, bool trackBySpawnSystem)
    {
        if (!_manualSpawnedSpawnableTypeToSpawnPointState.TryGetValue(type, out var state))
            _manualSpawnedSpawnableTypeToSpawnPointState[type] = state = new(new() { Type = type });
        if (!Alive(_area) || _area.Zones.FirstOrDefault(static zone => Alive(zone) && zone.Entity.ActiveInScene) is not { } zone
            || _config.GetSpawnableData(type).Template is not { } template)
            return null;
        var spawnable = Instantiate(template, position, rotation, zone.Transform);
        spawnable.Spawn(state, SpawnPointStatePhase.Manual);
        spawnable.TrackBySpawnSystem = trackBySpawnSystem;
        return spawnable;
    }

    /// <summary>Lets a reward burst out of something, past the one who has earned it.</summary>
    public void ThrowReward(Transform from, ConeSpawnPatternProviderSettings settings, SpawnableType type, int count, PawnController pawn, bool trackBySpawnSystem)
    {
        // What flies is the child's already, so that none is lost when it runs on or the game ends.
        if (_config.GetSpawnableData(type).Template?.Get<CurrencyPickup>() is { Currency: var one })
            pawn.TryPickupCurrency?.Invoke(new() { Config = one.Config, Amount = one.Amount * count });
        Routine.Run(SpawnPatternHelpers.SpawnInConePattern(
            this, settings, type, count, pawn.WorldPosition, -from.Forward, from.ToWorldMatrix, trackBySpawnSystem, static thrown => thrown.Get<CurrencyPickup>()?.SetAmount(0)));
    }

    /// <summary>Something lies about that somebody waits for.</summary>
    public bool HasTrackedManuallySpawnedSpawnables() =>
        _manualSpawnedSpawnableTypeToSpawnPointState.Values.Any(static state => state.ActiveSpawnables.Any(static spawnable => spawnable.TrackBySpawnSystem));

    private void UpdateManualSpawns()
    {
        foreach (var (type, state) in _manualSpawnedSpawnableTypeToSpawnPointState)
        {
            RemoveDespawnedSpawnablesFromSpawnPoint(state, type);
            _ticked.AddRange(state.ActiveSpawnables);
        }
        // Apart, since one that goes may leave others behind.
        foreach (var spawnable in _ticked)
            spawnable.FrameUpdate();
        _ticked.Clear();
    }

    private void OnRequestSpawnOnDemand(RequestSpawnOnDemandEvent request)
    {
        if (request.Type is not { } type)
        {
            Log.Error(kSystemPrefix + "Something shall burst out of " + request.Origin.Name + ", but it doesn't say what.", request.Origin);
            return;
        }
        _runningRoutines.RemoveAll(static routine => routine.IsDone);
        _runningRoutines.Add(RoutineRunner.BeginRoutine(SpawnPatternHelpers.SpawnInSpherePattern(
            this, request.Settings, InSeason(type), request.CountOverride < 0 ? request.Settings.Count : request.CountOverride, request.Origin,
            request.IgnoreVelocityGating, trackBySpawnSystem: false, request.OnSpawnedCallback)));
    }
}
