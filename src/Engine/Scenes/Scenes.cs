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

    public static ISceneSource? Source { get => Run.Source; set => Run.Source = value; }

    /// <summary>Holds what survives scene loads.</summary>
    public static Scene Persistent => Run.Persistent;

    public static Scene Active => Run.Active;

    public static IReadOnlyList<Scene> Loaded => Run.Loaded;

    internal static IEnumerable<Scene> AllWithPersistent => [Persistent, .. Loaded];

    public static event Action<Scene>? SceneLoaded { add => Run.SceneLoaded += value; remove => Run.SceneLoaded -= value; }
    public static event Action<Scene>? SceneUnloaded { add => Run.SceneUnloaded += value; remove => Run.SceneUnloaded -= value; }

    private static State Run => GameLoop.Current.Get<State>();

    public static Scene? Find(string name) => Run.Loaded.Find(scene => scene.Name == name);

    public static bool IsLoaded(string name) => Find(name) != null;

    public static void SetActive(Scene scene)
    {
        if (!scene.IsLoaded)
            throw new InvalidOperationException($"Scene {scene.Name} is not loaded.");
        Run.Active = scene;
    }

    /// <summary>An empty scene made by code.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name, isAwake: true) { IsLoaded = true };
        Run.Loaded.Add(scene);
        return scene;
    }

    /// <summary>A load of a scene that is already loading answers the running one.</summary>
    public static SceneLoad LoadAdditive(string name)
    {
        if (Run.Loads.Find(running => running.Name == name && !running.IsReleased) is { } same)
            return same;
        var load = new SceneLoad(name);
        Run.Loads.Add(load);
        _ = Bring(load);
        return load;
    }

    /// <summary>Disables and destroys everything in the scene. During a load it is carried out when the load ends, before any hook.</summary>
    public static void Unload(string name)
    {
        if (Run.Loads.Find(running => running.Name == name) is { } load)
            load.Release();
        else if (Find(name) is { } scene)
            Unload(scene);
        else
            Log.Warning($"Scene {name} is not loaded and can't be unloaded.");
    }

    public static void Unload(Scene scene)
    {
        var run = Run;
        if (!run.Loaded.Contains(scene))
            return;
        if (run.Loaded.Count == 1)
        {
            Log.Error($"Scene {scene.Name} is the last one and stays.");
            return;
        }
        run.Loaded.Remove(scene);
        scene.Remove();
        if (run.Active == scene)
            run.Active = run.Loaded[^1];
        run.SceneUnloaded?.Invoke(scene);
    }

    private static async Task Bring(SceneLoad load)
    {
        Scene? scene = null;
        // The loop may end meanwhile.
        var run = Run;
        try
        {
            // Never done within the call: whoever asked gets to see the load first.
            await Frames.Next();
            if (run.Source?.Has(load.Name) != true)
                throw new FileNotFoundException($"There is no scene {load.Name}.");
            var build = await run.Source.Read(load.Name);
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
            run.Loads.Remove(load);
            if (load.IsReleased)
            {
                scene.Remove();
                load.Finish(null, null);
                return;
            }
            scene.IsLoaded = true;
            run.Loaded.Add(scene);
            scene.Wake();
            load.Finish(scene, null);
            run.SceneLoaded?.Invoke(scene);
        }
        catch (Exception exception)
        {
            run.Loads.Remove(load);
            scene?.Remove();
            Log.Error($"Scene {load.Name} can't be loaded: {exception.Message}");
            load.Finish(null, exception);
        }
    }

    /// <summary>The end of the run.</summary>
    internal static void Clear()
    {
        foreach (var load in Run.Loads.ToArray())
            load.Release();
        foreach (var scene in AllWithPersistent.ToArray())
            scene.Remove();
        GameLoop.Current.Forget<State>();
    }

    private sealed class State
    {
        public Action<Scene>? SceneLoaded, SceneUnloaded;

        public State() => Active = Loaded[0];

        public ISceneSource? Source { get; set; }
        public List<SceneLoad> Loads { get; } = [];
        public List<Scene> Loaded { get; } = [new("Start", isAwake: true) { IsLoaded = true }];
        public Scene Persistent { get; } = new("Persistent", isAwake: true);
        public Scene Active { get; set; }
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
