namespace Vorn.Project;

/// <summary>Where the child stands on arrival in its zone.</summary>
public sealed class PawnSpawnLocation : SceneObject<PawnSpawnLocation>, IAutoRenamable, IForecast
{
    [Authored] private Transform? _cameraLookOrNull;

    public Quaternion CameraLook => (_cameraLookOrNull ?? Transform).Rotation;

    public string GetAutoRenamableName() => "PawnSpawnLocation";

    /// <summary>As wide and tall as the child, with a long arrow where it looks and a short one where the camera does.</summary>
    void IForecast.DrawForecast()
    {
        var (feet, eyes) = (Transform.Position, Transform.Position + new Vector3(0, 1.5f, 0));
        DebugDraw.DrawBox(feet + new Vector3(0, 0.9f, 0), new(0.3f, 0.9f, 0.3f), Transform.Rotation, Color.Green);
        DebugDraw.DrawWay([eyes, eyes + Transform.Forward * 1.5f], 0.06f, Color.Green, tip: 0.3f);
        DebugDraw.DrawWay([eyes, eyes + Vector3.Transform(Vector3.UnitZ, CameraLook)], 0.06f, Color.White, tip: 0.3f);
    }
}

/// <summary>Lets the child begin where a developer builds, whatever else asks for it. Release builds take it away.</summary>
public sealed class DebugPawnSpawnLocation : Component
{
    public static DebugPawnSpawnLocation? Instance => GameLoop.Current.Find<DebugPawnSpawnLocation>();
    public static bool HasLocation => Instance != null;

    protected override void OnCreated()
    {
        if (!DeveloperConsole.Current.IsInitialised)
        {
            Destroy(Entity);
            return;
        }
        if (Instance is { } former)
            Destroy(former.Entity);
        // Alone, or it would take its whole zone along.
        Transform.SetParent(null);
        KeepAcrossScenes(Entity);
        GameLoop.Current.Keep(this);
    }
}

public static class PawnSpawnLocationUtility
{
    public const string kLogPrefix = "PawnSpawnLocationUtility: ";

    public static PawnSpawnLocation? GetPawnSpawnLocationOrNull(string areaId, bool fallbackAllowed)
    {
        PawnSpawnLocation? found = null;
        foreach (var location in PawnSpawnLocation.AllObjects)
        {
            if (found != null)
            {
                Log.Error($"{kLogPrefix} Multiple valid pawnspawn locations found - shouldnt happen! Please verify spawn setup. Using first found");
                break;
            }
            found = location;
        }
        if (found != null || !fallbackAllowed)
            return found;
        Log.Error($"{kLogPrefix} Didnt find any pawnspawnlocations! Please verify the setup in {areaId}. Trying to fallback to quickplay location");
        return AreaQuickPlay.Instance?.QuickPlayPawnSpawnLocation;
    }
}

/// <summary>Marks a scene that can be played by itself, and a place to stand when the area has none.</summary>
public sealed class AreaQuickPlay : Component, IAutoRenamable
{
    [Authored] private AreaConfig? _areaConfig;

    public static AreaQuickPlay? Instance => GameLoop.Current.Find<AreaQuickPlay>();
    public AreaConfig? AreaConfig => _areaConfig;
    public PawnSpawnLocation? QuickPlayPawnSpawnLocation { get; private set; }

    public string GetAutoRenamableName() => "AreaQuickPlay_" + (_areaConfig?.Name ?? "Undefined");

    protected override void OnCreated()
    {
        var first = Instance ?? this;
        GameLoop.Current.Keep(first);
        if (GetInChildren<PawnSpawnLocation>() is not { } location)
            return;
        if (Alive(first.QuickPlayPawnSpawnLocation))
        {
            Log.Error("QuickPlay has multiple spawnlocations! - please verify setup will override");
            first.QuickPlayPawnSpawnLocation.Entity.SetActive(false);
        }
        first.QuickPlayPawnSpawnLocation = location;
        location.Entity.SetActive(false);
    }
}

/// <summary>On or off only while the ground is looked over for ways.</summary>
public sealed class PathGraphScanObject : Component
{
    [Authored] private bool _enabledDuringScan;

    private bool _enabledStatePriorToScan;

    public bool EnabledDuringScan => _enabledDuringScan;

    public void HandleBeforeScan()
    {
        _enabledStatePriorToScan = Entity.Active;
        Entity.SetActive(_enabledDuringScan);
    }

    public void HandleAfterScan() => Entity.SetActive(_enabledStatePriorToScan);
}

/// <summary>Stands on a surface point with its feet on it.</summary>
public sealed class SetPositionAndRotation : Component
{
    public void Init(Vector3 point, Vector3 normal)
    {
        var forward = MathF.Abs(normal.Y) > 0.99f ? Vector3.UnitZ : Vector3.Cross(Vector3.Cross(normal, Vector3.UnitY), normal);
        Transform.Place(point, Angles.Facing(forward, normal));
    }
}
