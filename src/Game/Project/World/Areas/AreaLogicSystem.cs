/*
 * Runs an area from EnterArea to UnloadCurrentArea and passes news of it to the global handlers
 * and to those in its zones. EnterArea builds the area, announces the starting zone, then spawns
 * and starts the activity; UnloadCurrentArea undoes this and must come before the next EnterArea,
 * since one adds the zone and popup subscriptions that the other removes. Unlocks go into the
 * profile first and are then shown in the area. UpdateSpawning and AreaFixedUpdate are driven from
 * outside, once a frame and once a physics step.
 */
using Vorn.Project.Spawning;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Owns the current area while it is played: tells its objects what happens and turns unlocks into progress.</summary>
public sealed class AreaLogicSystem(
    ProfileController profile, IReadOnlyList<IAreaLogicHandler> areaLogicHandlers, PawnController pawn, SeasonController seasonalDistrictController, AreaOrderSystem areaOrderSystem,
    GraffitiObjectSystem graffitiObjectSystem, ActivitySystem activitySystem, SpawnSystem spawnSystem, PlayerGuidanceSystem playerGuidanceSystem)
{
    /// <summary>
    /// Where the pawn is put on unloading when no living zone is left to stand in.
    /// </summary>
    private static readonly Vector3 FarBelow = new(0, -10000, 0);

    private readonly ProfileController _profile = profile;
    private readonly IReadOnlyList<IAreaLogicHandler> _areaLogicHandlers = areaLogicHandlers;
    private readonly PawnController _pawn = pawn;
    private readonly SeasonController _seasonController = seasonalDistrictController;
    private readonly AreaOrderSystem _areaOrderSystem = areaOrderSystem;
    private AreaContext _areaContext;
    private Area? _area;
    private Zone? _currentZone;
    private bool _updateActive;
    /// <summary>
    /// Changed only by the popup event, which is subscribed in EnterArea, so IsPaused does not read
    /// the config before an area was entered.
    /// </summary>
    private bool _screenActive;
    /// <summary>
    /// No star count equals -1, so the first notice after an entry goes out even at 0 stars.
    /// </summary>
    private int _previousWordStars = -1;

    public event Action<AreaContext>? OnAreaEntered;
    public event Action<AreaContext>? OnAreaExited;
    public event Action<Zone>? OnZoneEntered;

    public Area? CurrentArea => Alive(_area) ? _area : null;
    /// <summary>
    /// Still points at the last zone after unloading, until the next EnterArea clears it.
    /// </summary>
    public Zone? CurrentZone => _currentZone;

    /// <summary>Where the child appears at the next entry of the hub: the object's name.</summary>
    public string? HubWorldSpawnTarget { get; set; }

    /// <summary>Whether the world moves: in play and in camera sequences.</summary>
    public bool UpdateActive
    {
        set
        {
            // Of the two update methods only AreaFixedUpdate heeds this; UpdateSpawning goes on
            // while it is false.
            _updateActive = value;
            ExecuteAreaHandler(handler => handler.OnEnabledForFrameUpdateChanged(value));
        }
    }

    // Behind a popup a district stands still; the hub goes on.
    private bool IsPaused => _screenActive && !_areaContext.Config.IsHubWorld;

    /// <param name="activityOrNull">Begins at once.</param>
    public void EnterArea(AreaContext areaContext, Area area, IActivity? activityOrNull, string? spawnZoneOverride, SceneTimeOfDay timeOfDay)
    {
        // Stays null while Construct runs, so whatever that sets off finds no current area,
        // neither the last one nor a half-built one.
        _area = null;
        var startingZone = area.Construct(areaContext.Config, areaContext.State, spawnZoneOverride, timeOfDay, _areaOrderSystem).StartingZone;
        (_areaContext, _area, _updateActive) = (areaContext, area, true);
        // Must be in place before NotifyZoneEntered below, or the starting zone would not reach
        // the profile and the handlers.
        area.OnZoneEntered += Area_OnZoneEntered;
        area.UpdateSeasonAssets(_seasonController);
        graffitiObjectSystem.InitializeForArea(area);
        PathGraphScanningHelper.HandleOnAreaEntered(FindFirst<PathGraphScanner>()?.Pathfinder, area);
        spawnSystem.BeforeAreaEnter(area);
        _previousWordStars = -1;
        NotifyWordStarViewsIfChanged(beforeAreaEnter: true);
        activitySystem.EnterArea(area);
        // The last area's zone must not pass for this one's.
        _currentZone = null;
        area.NotifyZoneEntered(startingZone);
        ExecuteAreaHandler(handler => handler.AreaEntered(areaContext, area));
        spawnSystem.SpawnInArea(_profile.Area.IsAreaProgressCompleted(areaContext.Config), areaContext.State.TimesCompleted);
        if (activityOrNull != null)
            activitySystem.StartActivity(activityOrNull, area);
        _pawn.EnteredArea();
        RefreshPlayerGuidanceForCurrentArea("Just loaded area");
        ScreenViewController.Instance.OnChangedDisplayingActivePopup += OnActiveScreensChanged;
        // Comes last, so listeners find the zone, the spawned objects and the activity already in
        // place.
        OnAreaEntered?.Invoke(areaContext);
    }

    public void UnloadCurrentArea()
    {
        // Makes a second call harmless, as the first one clears the area.
        if (CurrentArea is not { } area)
            return;
        // In its hands it would come along into every other town.
        if (_pawn.IsCurrentlyCarrying)
            _pawn.DiscardCarriedObject();
        _pawn.CapsuleCollider!.Enabled = false;
        if (Alive(_currentZone))
            TeleportPawnToClosestSpawnLocation(_pawn);
        else
            _pawn.Teleport(FarBelow, Quaternion.Identity);
        activitySystem.LeaveArea();
        ExecuteAreaHandler(static handler => handler.AreaUnloading());
        _pawn.ExitedArea();
        ScreenViewController.Instance.OnChangedDisplayingActivePopup -= OnActiveScreensChanged;
        area.OnZoneEntered -= Area_OnZoneEntered;
        OnAreaExited?.Invoke(_areaContext);
        // Cleared only now, because ExecuteAreaHandler reaches the objects in the zones only while
        // there is a current area.
        _area = null;
    }

    public void UnlockZone(string zoneId)
    {
        if (CurrentArea is not { } area)
        {
            // The child has travelled on while a padlock was still opening.
            Log.Error($"Can't unlock zone '{zoneId}' because no area is entered.");
            return;
        }
        Log.Info($"AreaLogicSystem: Unlocking Zone: {zoneId}, Area: {area.AreaId}");
        // Checked before the profile is touched, so an unknown id is not stored as unlocked.
        if (area.Zones.FirstOrDefault(candidate => candidate.Id == zoneId) is not { } zone)
        {
            Log.Error($"Can't unlock zone '{zoneId}' because Area '{area.AreaId}' does not contain it.");
            return;
        }
        // Comes before the refresh, which reads the area's state back from the profile.
        _profile.Area.UnlockZone(area.AreaId, zoneId);
        area.RefreshActiveZones(_profile.Area.GetArea(area.AreaId));
        graffitiObjectSystem.AddAwakenedWalls();
        // Follows the refresh, because ExecuteAreaHandler passes over most handlers of a zone that
        // is not yet Unlocked.
        ExecuteAreaHandler(handler => handler.ZoneUnlocked(zone));
        RefreshPlayerGuidanceForCurrentArea("Zone unlock");
        new MobileNotificationState { StateType = MobileNotificationState.StateTypes.PlayerUnlockedADistrict, ZoneRef = zone }.Raise();
        // As long as a padlock takes to burst.
        new PlaceOpenedEvent(zone.PrettyName, Calm: 3).Raise();
    }

    public void UnlockDoor(string areaId)
    {
        // The unlock is stored even when no area is entered; then only the guidance refresh is
        // skipped, with a warning.
        _profile.Area.UnlockDoor(areaId);
        RefreshPlayerGuidanceForCurrentArea("Door unlock");
    }

    /// <summary>Where the child should go next may have changed.</summary>
    public void RefreshPlayerGuidanceForCurrentArea(string reason)
    {
        if (CurrentArea is not { } area)
        {
            Log.Warning($"AreaLogicSystem attempted to Refresh PlayerGuidanceSystem in current area due to '{reason}', but area was null, so we cannot refresh now.");
            return;
        }
        Log.Info($"Refreshing PlayerGuidanceSystem due to {reason}");
        playerGuidanceSystem.RefreshGuidanceForArea(area);
    }

    /// <summary>Once a frame of play.</summary>
    public void UpdateSpawning()
    {
        // Calls FrameUpdate on the global handlers, whatever they do, and not on objects in zones.
        // It needs no current area.
        if (IsPaused)
            return;
        foreach (var handler in _areaLogicHandlers)
            Guard.Call(handler, static system => system.FrameUpdate());
    }

    /// <summary>Once a physics step; objects in locked zones move too.</summary>
    public void AreaFixedUpdate()
    {
        if (CurrentArea is not { } area || IsPaused || !_updateActive)
            return;
        // The handlers are walked by index because one of them may change the list during its
        // step, which would make a foreach over a List throw. After a removal the next handler can
        // miss this one step.
        foreach (var zone in area.Zones)
            for (var i = 0; i < zone.AreaLogicHandlers.Count; i++)
                if (Alive(zone.AreaLogicHandlers[i]))
                    Guard.Call(zone.AreaLogicHandlers[i], static handler => handler.FrameFixedUpdate());
    }

    public void NotifyWordStarViewsIfChanged(bool beforeAreaEnter)
    {
        if (CurrentArea is not { } area || _profile.CollectedStarCount == _previousWordStars)
            return;
        // Stored before the views are told, so a call that comes back here from a view does not
        // notify them again.
        _previousWordStars = _profile.CollectedStarCount;
        area.UpdateWordStars(_previousWordStars, beforeAreaEnter);
    }

    public void TriggerAreaFtue(AreaConfig area)
    {
        // The configured step only decides whether the catch-up runs; CompleteCatchupFtues is not
        // told which step it was.
        if (area.InitiateTargetFTUEOnEnter is { } step && _profile.Ftue.GetFtueState(step) != FtueStateType.Completed)
            _profile.Ftue.CompleteCatchupFtues();
    }

    public bool IsSpawnableTypeSpawned(SpawnableType type) => spawnSystem.IsSpawnTypeSpawned(type);

    public void DebugReloadCurrentArea()
    {
        // Does not reload by itself but raises a request that names the current zone, so the pawn
        // starts again where it was.
        if (CurrentArea == null)
            Log.Warning("Unable to reload area because area is not loaded");
        else
            new LoadAreaEvent { Area = _areaContext.Config, StartingZoneIdOrNull = _currentZone?.Id, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }

    public void TeleportPawnToClosestSpawnLocation(PawnController pawn)
    {
        // Takes the first location that the utility finds; distances are not compared. Without
        // any, not even the quick-play one, the pawn stays where it is.
        if (PawnSpawnLocationUtility.GetPawnSpawnLocationOrNull(_areaContext.Config.Id, fallbackAllowed: true) is { } location)
            pawn.Teleport(location.Transform.Position, location.Transform.Rotation);
    }

    private void OnActiveScreensChanged(bool hasActiveScreens)
    {
        _screenActive = hasActiveScreens;
        // The pawn hears of popups in the hub too, although IsPaused stays false there.
        _pawn.SetScreenActive(hasActiveScreens);
    }

    private void Area_OnZoneEntered(Zone zone)
    {
        // Only a change of zone counts: entering A, A, B, A gives three notices, not four.
        if (zone == _currentZone)
            return;
        // Set before the notices, so handlers that ask for CurrentZone already get the new one.
        _currentZone = zone;
        _profile.Area.SelectZone(zone);
        ExecuteAreaHandler(handler => handler.ZoneEntered(zone));
        OnZoneEntered?.Invoke(zone);
    }

    /// <summary>The systems first, then the objects of each zone that is open to them. One faulty object stops no other.</summary>
    private void ExecuteAreaHandler(Action<IAreaLogicHandler> operation)
    {
        foreach (var handler in _areaLogicHandlers)
            Guard.Call(handler, operation);
        // Without a current area only the systems above are told.
        if (CurrentArea is not { } area)
            return;
        foreach (var zone in area.Zones)
            foreach (var handler in zone.AreaLogicHandlers)
                if (Alive(handler) && (zone.Unlocked || handler.ActiveWhileZoneIsLocked))
                    Guard.Call(handler, operation);
    }
}
