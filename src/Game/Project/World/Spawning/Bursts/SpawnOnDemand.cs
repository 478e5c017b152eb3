/*
 * Raises one RequestSpawnOnDemandEvent per Trigger, with its own transform as the place; the
 * spawning itself is left to whoever handles the event. Kind and settings come either from the
 * config or from the fields of this component, and the two overrides count only with the config.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Lets things burst out of its place whenever it is told to.</summary>
public sealed class SpawnOnDemand : Component
{
    [Authored] private bool _useSettingsConfig;
    [Authored] private SphereSpawnPatternTypePairConfig? _config;
    [Authored] private PhysicsPatternSpawnerSettings _settings = new();
    [Authored] private SpawnableType? _type;
    [Authored] private bool _overrideConfigOffset;
    [Authored] private float _offsetOverride;
    [Authored] private bool _overrideConfigPickupAutoSetMagnetic;
    [Authored] private bool _pickupAutoSetMagneticOverride;

    /// <summary>Once, when the burst begins.</summary>
    [Authored] private Hook _onSpawnedCallback = new();

    public void Trigger() => Trigger(-1);

    /// <param name="countOverride">Below 0 the settings say how many.</param>
    public void Trigger(int countOverride)
    {
        // An inactive object raises nothing, so _onSpawnedCallback isn't handed on either.
        if (!Entity.ActiveInScene)
            return;
        var (type, from) = _useSettingsConfig ? (_config!.SpawnableType, _config.Settings) : (_type, _settings);
        // A fresh settings object is filled, so an override doesn't write into the config, which
        // others may use too. A new field in PhysicsPatternSpawnerSettings must be copied here as
        // well, or it arrives with its default.
        new RequestSpawnOnDemandEvent(type, new()
        {
            InitialDelay = from.InitialDelay,
            DurationOfSpawning = from.DurationOfSpawning,
            DelayBeforePickupFliesToPawn = from.DelayBeforePickupFliesToPawn,
            InitialVelocityMin = from.InitialVelocityMin,
            InitialVelocityMax = from.InitialVelocityMax,
            Count = from.Count,
            SpawnOffsetDistance = _useSettingsConfig && _overrideConfigOffset ? _offsetOverride : from.SpawnOffsetDistance,
            PickupAutoSetMagnetic = _useSettingsConfig && _overrideConfigPickupAutoSetMagnetic ? _pickupAutoSetMagneticOverride : from.PickupAutoSetMagnetic,
        }, Transform, countOverride, IgnoreVelocityGating: true, _onSpawnedCallback).Raise();
    }

    internal void SetUp(SpawnableType? type, PhysicsPatternSpawnerSettings settings) => (_type, _settings) = (type, settings);
}
