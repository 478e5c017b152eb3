using System.Collections;

namespace Vorn.Engine;

/// <summary>Where scenes come from; content files in the game, a few lines of code in a test.</summary>
public interface ISceneSource
{
    bool Has(string name);

    /// <summary>Reads off the main thread. The answer then builds the entities on it, a part with each step.</summary>
    Task<Func<Scene, IEnumerator>> Read(string name);
}

/// <summary>The loaded scenes, one of them active: new parentless entities land there.</summary>
public static class Scenes
{
    /// <summary>Building a scene takes at most about this long of one frame.</summary>
    private const double BuildMillisecondsAFrame = 12;

    private static List<SceneLoad> _loads = [];
    private static List<Scene> _loaded = [];

    public static ISceneSource? Source { get; set; }

    /// <summary>Holds what survives scene loads.</summary>
    public static Scene Persistent { get; private set; } = new("Persistent", isAwake: true);

    private static Scene _active = Begin();

    public static Scene Active
    {
        // The first entity of a process may come before its loop.
        get { _ = GameLoop.Current; return _active; }
        private set => _active = value;
    }

    public static IReadOnlyList<Scene> Loaded => _loaded;

    internal static IEnumerable<Scene> AllWithPersistent => [Persistent, .. _loaded];

    public static event Action<Scene>? SceneLoaded;
    public static event Action<Scene>? SceneUnloaded;

    public static Scene? Find(string name) => _loaded.Find(scene => scene.Name == name);

    public static bool IsLoaded(string name) => Find(name) != null;

    public static void SetActive(Scene scene)
    {
        if (!scene.IsLoaded)
            throw new InvalidOperationException($"Scene {scene.Name} is not loaded.");
        Active = scene;
    }

    /// <summary>An empty scene made by code.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name, isAwake: true) { IsLoaded = true };
        _loaded.Add(scene);
        return scene;
    }

    /// <summary>A load of a scene that is already loading answers the running one.</summary>
    public static SceneLoad LoadAdditive(string name)
    {
        if (_loads.Find(running => running.Name == name && !running.IsReleased) is { } same)
            return same;
        var load = new SceneLoad(name);
        _loads.Add(load);
        _ = Run(load);
        return load;
    }

    /// <summary>Disables and destroys everything in the scene. During a load it is carried out when the load ends, before any hook.</summary>
    public static void Unload(string name)
    {
        if (_loads.Find(running => running.Name == name) is { } load)
            load.Release();
        else if (Find(name) is { } scene)
            Unload(scene);
        else
            Log.Warning($"Scene {name} is not loaded and can't be unloaded.");
    }

    public static void Unload(Scene scene)
    {
        if (!_loaded.Contains(scene))
            return;
        if (_loaded.Count == 1)
        {
            Log.Error($"Scene {scene.Name} is the last one and stays.");
            return;
        }
        _loaded.Remove(scene);
        scene.Remove();
        if (Active == scene)
            Active = _loaded[^1];
        SceneUnloaded?.Invoke(scene);
    }

    private static async Task Run(SceneLoad load)
    {
        Scene? scene = null;
        // The loop may end meanwhile; the next one has a list of its own.
        var loads = _loads;
        try
        {
            // Never done within the call: whoever asked gets to see the load first.
            await Frames.Next();
            if (Source?.Has(load.Name) != true)
                throw new FileNotFoundException($"There is no scene {load.Name}.");
            var build = await Source.Read(load.Name);
            scene = new Scene(load.Name, isAwake: false);
            var steps = build(scene);
            var started = System.Diagnostics.Stopwatch.GetTimestamp();
            while (!load.IsReleased && steps.MoveNext())
            {
                if (System.Diagnostics.Stopwatch.GetElapsedTime(started).TotalMilliseconds < BuildMillisecondsAFrame)
                    continue;
                load.Progress = steps.Current is float progress ? progress : load.Progress;
                await Frames.Next();
                started = System.Diagnostics.Stopwatch.GetTimestamp();
            }
            loads.Remove(load);
            if (load.IsReleased)
            {
                scene.Remove();
                load.Finish(null, null);
                return;
            }
            scene.IsLoaded = true;
            _loaded.Add(scene);
            scene.Wake();
            load.Finish(scene, null);
            SceneLoaded?.Invoke(scene);
        }
        catch (Exception exception)
        {
            loads.Remove(load);
            scene?.Remove();
            Log.Error($"Scene {load.Name} can't be loaded: {exception.Message}");
            load.Finish(null, exception);
        }
    }

    private static Scene Begin()
    {
        var scene = new Scene("Start", isAwake: true) { IsLoaded = true };
        _loaded = [scene];
        return scene;
    }

    /// <summary>Back to one empty scene, as at the start of the process.</summary>
    internal static void Reset()
    {
        foreach (var load in _loads.ToArray())
            load.Release();
        foreach (var scene in AllWithPersistent.ToArray())
            scene.Remove();
        _loads = [];
        Persistent = new("Persistent", isAwake: true);
        Active = Begin();
        (SceneLoaded, SceneUnloaded, Source) = (null, null, null);
    }
}

/// <summary>A scene on its way. Poll <see cref="Done"/> once a frame, or await <see cref="Completed"/>.</summary>
public sealed class SceneLoad(string name)
{
    private readonly TaskCompletionSource<Scene?> _completed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public string Name { get; } = name;
    public bool Done { get; private set; }
    public bool Failed => Done && Scene == null;
    public float Progress { get; internal set; }

    /// <summary>None until done, after a failure, and when the load was released before its end.</summary>
    public Scene? Scene { get; private set; }
    public Exception? Error { get; private set; }
    public Task<Scene?> Completed => _completed.Task;
    internal bool IsReleased { get; private set; }

    /// <summary>Unloads the scene; while it is still on its way, as soon as it arrives.</summary>
    public void Release()
    {
        if (IsReleased)
            return;
        IsReleased = true;
        if (Scene != null)
            Scenes.Unload(Scene);
    }

    internal void Finish(Scene? scene, Exception? error)
    {
        (Scene, Error, Done, Progress) = (scene, error, true, 1);
        _completed.TrySetResult(scene);
    }
}
