/*
 * Brings the scenes of an area in and takes them out again, as coroutines that the caller has to
 * step to their end. LoadArea first unloads what is held, then requests the scenes together, waits
 * for them and for the handles in AssetLoadTracker, and only then sets the current area.
 * UnloadArea works from the shared scene list, so a failed or abandoned load is cleared in the
 * same way as a finished one.
 */
using System.Collections;
using System.Diagnostics;

namespace Vorn.Project;

/// <summary>Loads and unloads the scenes of an area, step by step, one frame each.</summary>
public sealed class AreaLoader
{
    public const string AreaSentryTag = "areaId";

    /// <summary>Everything this load brought in or is still bringing in.</summary>
    private readonly List<SceneLoad> _scenes = [];

    private Area? _currentArea;

    /// <summary>
    /// Null as well once the area object has been destroyed, even while the field still points at
    /// it.
    /// </summary>
    public Area? CurrentArea => Alive(_currentArea) ? _currentArea : null;

    /// <summary>Loads an area in place of the present one. A load that fails ends without any area and leaves nothing behind.</summary>
    public IEnumerator LoadArea(AreaConfig area, AreaLoadingView? loadingUI, SceneTimeOfDay timeOfDay)
    {
        if (area.Scenes.Find(reference => !reference.IsValid) is { Key: not null } invalid)
        {
            Log.Error($"AreaLoader: Asset reference {invalid.Guid} is not valid for area {area.Id}. ", area);
            yield return UnloadArea();
            yield break;
        }
        // An earlier load that nobody stepped to its end counts as well.
        yield return UnloadArea();
        // Comes after the unloading, which removes this tag.
        SentryWrapper.SetTag(AreaSentryTag, area.ItemId);
        var stopwatch = Stopwatch.StartNew();
        timeOfDay = ChooseVariant(area, timeOfDay);

        // The base scene must stay first in the list, because entry 0 becomes the active scene
        // below.
        _scenes.Add(Load(timeOfDay == SceneTimeOfDay.Night ? area.BaseSceneNight : area.BaseScene));
        _scenes.AddRange(area.Scenes.Select(Load));
        while (true)
        {
            // The tracker counts as one more scene: two scenes at 1 and 0.5 with the tracker at
            // 0.3 give 1.8 / 3 = 0.6.
            loadingUI?.ReportProgress((_scenes.Sum(scene => scene.Progress) + AssetLoadTracker.Progress01) / (_scenes.Count + 1));
            if (_scenes.TrueForAll(scene => scene.Done) && !AssetLoadTracker.IsLoading)
                break;
            yield return null;
        }
        // Failures are looked at only after the wait, so one failed scene discards the others too.
        if (_scenes.Find(scene => scene.Failed) is { } failed)
        {
            Log.Error($"AreaLoader: Unable to load scene {failed.Name} in area {area.Id}", area);
            yield return UnloadArea();
            yield break;
        }
        Log.Info($"AreaLoader: Loaded area {area.Id} in {stopwatch.ElapsedMilliseconds} ms");
        // Follows the variant that was really loaded, since ChooseVariant may have turned night
        // into day.
        Surroundings.Set("HasBakedLighting", timeOfDay == SceneTimeOfDay.Night ? area.HasBakedLightingNight ? 1 : 0 : area.HasBakedLighting ? 1 : 0);

        Scenes.SetActive(_scenes[0].Scene!);
        // A scene may bring its own Area; otherwise an empty one is made and named after the id.
        _currentArea = FindFirst<Area>() ?? new Entity(area.Id).Add<Area>();
        Log.Info($"AreaLoader: Instantiated area {area.Id} in {stopwatch.ElapsedMilliseconds} ms");
    }

    public IEnumerator UnloadArea()
    {
        if (_scenes.Count == 0)
            yield break;
        var name = CurrentArea?.Name ?? "unfinished load";
        SentryWrapper.RemoveTag(AreaSentryTag);
        var stopwatch = Stopwatch.StartNew();
        if (CurrentArea is { } area)
            Destroy(area.Entity);
        _currentArea = null;
        foreach (var scene in _scenes)
            scene.Release();
        while (!_scenes.TrueForAll(scene => scene.Done))
            yield return null;
        // Cleared only after the wait, so if nobody steps this to its end, the next load still
        // finds the scenes and releases them.
        _scenes.Clear();
        Log.Info($"AreaLoader: Unloaded previous area: {name} from resources in {stopwatch.ElapsedMilliseconds} ms");
    }

    private static SceneLoad Load(AssetRef<Scene> reference) => Scenes.LoadAdditive(reference.Key ?? "");

    private static SceneTimeOfDay ChooseVariant(AreaConfig area, SceneTimeOfDay timeOfDay)
    {
        if (timeOfDay == SceneTimeOfDay.Night && !area.BaseSceneNight.IsValid)
        {
            Log.Info($"AreaLoader: Loading area scene '{area.Id}' in Day scene (because area does not have Night)", area);
            return SceneTimeOfDay.Day;
        }
        Log.Info($"AreaLoader: Loading area scene '{area.Id}' in {timeOfDay}", area);
        return timeOfDay;
    }
}

/// <summary>Other loads that an area waits for before it shows itself.</summary>
public static class AssetLoadTracker
{
    /// <summary>
    /// Kept with the current GameLoop instead of in a static list, so another loop has its own
    /// handles.
    /// </summary>
    private static List<IAssetHandle> Handles => GameLoop.Current.Get<Loads>().Handles;

    public static void RegisterHandle(IAssetHandle handle)
    {
        if (!Handles.Contains(handle))
            Handles.Add(handle);
    }

    public static bool IsLoading
    {
        get
        {
            // Reading this property is what drops finished handles. LoadArea reads it only once
            // its scenes are done, so until then finished handles still count in Progress01.
            Handles.RemoveAll(handle => handle.Done);
            return Handles.Count > 0;
        }
    }

    /// <summary>
    /// The plain average, so handles at 0.2 and 0.6 give 0.4; the test for an empty list avoids a
    /// division by zero.
    /// </summary>
    public static float Progress01 => Handles.Count == 0 ? 0 : Handles.Sum(handle => handle.Percent) / Handles.Count;

    private sealed class Loads
    {
        public List<IAssetHandle> Handles { get; } = [];
    }
}
