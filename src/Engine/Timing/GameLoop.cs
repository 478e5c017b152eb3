using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vorn.Engine;

/// <summary>The places in a frame where the engine's own systems do their work.</summary>
public enum Phase
{
    /// <summary>Devices are sampled; the first thing in a frame.</summary>
    Input,
    /// <summary>Once for each physics step, after all step hooks: simulation, then contact and trigger callbacks.</summary>
    Simulate,
    /// <summary>Pointer events and clicks of the interface.</summary>
    Pointer,
    Tweens,
    /// <summary>Animators pose the figures; state behaviours and clip events run.</summary>
    Animate,
    /// <summary>Virtual cameras, after all late hooks.</summary>
    Cameras,
    /// <summary>Interface layout and meshes rebuilt this frame.</summary>
    Layout,
    Sound,
    Draw,
}

/// <summary>
/// One run: owns the clocks and all state of the engine, and works one frame at a time. A window drives it, and so does a
/// test: <c>loop.Frame(1 / 60f)</c>.
/// </summary>
public sealed class GameLoop : IDisposable
{
    /// <summary>After a long frame the game slows down instead of simulating for ever.</summary>
    private const int MostStepsAFrame = 10;

    /// <summary>How long pending writes may keep the process after the quit notices.</summary>
    private const double MostSecondsToQuit = 5;

    /// <summary>Goes along with tasks, timers and threads, so that what a run has started finds that run.</summary>
    private static readonly AsyncLocal<Place?> Flow = new(static change => _here = change.CurrentValue);

    /// <summary>The same for the present thread: read thousands of times in a frame, it has to cost nothing.</summary>
    [ThreadStatic] private static Place? _here;

    private readonly List<(int Order, Action Run)>[] _systems = [.. Enum.GetValues<Phase>().Select(_ => new List<(int, Action)>())];
    private readonly ConcurrentDictionary<Type, object> _kept = [];
    private readonly ConcurrentDictionary<Type, object> _lasting;
    private readonly Place _place;
    private readonly MainThread _mainThread = new();
    private readonly List<Func<bool>> _pendingWrites = [];
    private readonly CancellationTokenSource _closed = new();
    private double _stepDebt;
    private double _quitSince = double.NaN;
    private bool _focused = true;
    private bool _paused;

    /// <summary>Ends the loop that was here before, and goes on with what that one had around it.</summary>
    public GameLoop()
    {
        var before = _here?.Loop;
        before?.Dispose();
        _lasting = before?._lasting ?? [];
        Flow.Value = _place = new(this);
        _mainThread.Take();
    }

    /// <summary>Takes the place of a loop that has ended, for whoever comes late: nothing runs in it.</summary>
    private GameLoop(GameLoop ended) => (_place, _lasting, Clock) = (ended._place, ended._lasting, ended.Clock);

    /// <summary>The run that the present code belongs to.</summary>
    public static GameLoop Current => _here?.Loop ?? OfProgram ?? Begin();

    /// <summary>
    /// For threads that no run has started, such as those of the sound driver. A program that plays one game names it here;
    /// tests, which play many at once, don't.
    /// </summary>
    public static GameLoop? OfProgram { get; set; }

    internal Clocks Clocks { get; } = new();
    internal bool IsOnMainThread => _mainThread.IsHere;

    internal Hooks Hooks { get; } = new();
    internal RoutineList Routines { get; } = new();
    internal List<EngineObject> Removals { get; } = [];

    /// <summary>True once quitting has begun and everything is written, or time is up.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>The device's clock and time zone, for everything that asks for the date. A test holds its own.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    /// <summary>Cancelled by <see cref="Dispose"/>: what works for this loop on other threads ends with it.</summary>
    public CancellationToken Closed => _closed.Token;

    public bool IsQuitting => !double.IsNaN(_quitSince);

    /// <summary>Share of a physics step that has passed since the last one, for poses drawn between two steps.</summary>
    public float StepFraction { get; private set; }

    /// <summary>Whether frames are drawn at all; the window decides.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>Milliseconds of the game's own work in the last frame, without drawing and waiting for the screen.</summary>
    public double WorkMilliseconds { get; private set; }

    /// <summary>The player looks at the game.</summary>
    public bool IsFocused => _focused;

    /// <summary>Window focus and pause come in through these two.</summary>
    public event Action<bool>? FocusChanged;
    public event Action<bool>? PauseChanged;
    public event Action? Quitting;

    /// <summary>Lets an engine system work in every frame. Lower orders first, equal ones as they were added.</summary>
    public void Add(Phase phase, Action run, int order = 0)
    {
        var systems = _systems[(int)phase];
        var at = systems.FindIndex(other => other.Order > order);
        systems.Insert(at < 0 ? systems.Count : at, (order, run));
    }

    /// <summary>The loop's one object of a kind, made at first use; a new loop starts with a new one.</summary>
    public T Get<T>() where T : class, new() => (T)_kept.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>The same, but a new loop goes on with it: what surrounds the game, such as the screen and the data folder.</summary>
    public T GetLasting<T>() where T : class, new() => (T)_lasting.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>What somebody has kept here for everybody; none before that, and none once it is destroyed.</summary>
    public T? Find<T>() where T : class => _kept.GetValueOrDefault(typeof(T)) is T kept && Life.Alive(kept) ? kept : null;

    /// <summary>The only one of its kind: everybody finds it until the loop ends or another takes its place.</summary>
    public void Keep<T>(T only) where T : class => _kept[typeof(T)] = only;

    public void Forget<T>() where T : class => _kept.TryRemove(typeof(T), out _);

    /// <summary>From any thread: runs this on the main one, with the continuations of tasks.</summary>
    public void Post(Action run) => _mainThread.Post(static state => ((Action)state!)(), run);

    public void Remove(Phase phase, Action run) => _systems[(int)phase].RemoveAll(system => system.Run == run);

    /// <summary>One frame that lasts so many real seconds.</summary>
    public void Frame(float seconds)
    {
        Enter();
        _mainThread.Enter();
        var started = Stopwatch.GetTimestamp();
        Time.Frame++;
        Time.RealNow += seconds;
        Time.UnscaledDelta = seconds;
        Time.Delta = seconds * Time.Scale;
        Time.Now += Time.Delta;
        Log.HandOnWorkerLines();

        Run(Phase.Input);
        Hooks.RunStarted();
        Steps();
        Run(Phase.Pointer);
        Hooks.RunStarted();
        Hooks.Frame.Walk(static component => component.OnFrame());
        Routines.Frame();
        Frames.Pump();
        _mainThread.Pump();
        Run(Phase.Tweens);
        Run(Phase.Animate);
        Hooks.RunStarted();
        Hooks.LateFrame.Walk(static component => component.OnLateFrame());
        Run(Phase.Cameras);
        Run(Phase.Layout);
        Run(Phase.Sound);
        WorkMilliseconds = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        if (IsDrawing)
            Run(Phase.Draw);
        Routines.Reach(Wait.EndOfFrame);
        RemoveDestroyed();
        if (IsQuitting && (Time.RealNow - _quitSince > MostSecondsToQuit || !_pendingWrites.Exists(static isPending => isPending())))
            HasEnded = true;
    }

    /// <summary>Physics steps alone, for tests that count them.</summary>
    public void Step()
    {
        Enter();
        var (delta, unscaled, now) = (Time.Delta, Time.UnscaledDelta, Time.Now);
        Hooks.RunStarted();
        Time.InStep = true;
        Time.Delta = Time.StepLength;
        Time.UnscaledDelta = Time.Scale > 0 ? Time.StepLength / Time.Scale : Time.StepLength;
        Time.Now = now - _stepDebt;
        Hooks.Step.Walk(static component => component.OnStep());
        Run(Phase.Simulate);
        Routines.Reach(Wait.AfterStep);
        Time.InStep = false;
        (Time.Delta, Time.UnscaledDelta, Time.Now) = (delta, unscaled, now);
    }

    private void Steps()
    {
        _stepDebt += Time.Delta;
        for (var steps = 0; _stepDebt >= Time.StepLength - 1e-6; steps++)
        {
            if (steps == MostStepsAFrame)
            {
                _stepDebt = 0;
                break;
            }
            _stepDebt = Math.Max(0, _stepDebt - Time.StepLength);
            Step();
        }
        StepFraction = (float)(_stepDebt / Time.StepLength);
    }

    public void SetFocus(bool focused)
    {
        if (_focused == focused)
            return;
        _focused = focused;
        Hooks.Notices.Walk(component => component.OnFocus(focused));
        FocusChanged?.Invoke(focused);
    }

    public void SetPause(bool paused)
    {
        if (_paused == paused)
            return;
        _paused = paused;
        Hooks.Notices.Walk(component => component.OnPause(paused));
        PauseChanged?.Invoke(paused);
    }

    /// <summary>Frames go on after the quit notices until no such write is pending, at most five seconds.</summary>
    public void KeepAliveWhile(Func<bool> isPending) => _pendingWrites.Add(isPending);

    /// <summary>Window close, the game's own quit and a termination signal all take this road.</summary>
    /// <param name="why">For the log: a game that is gone without a line looks like a crash.</param>
    public void Quit(string why = "somebody asked for it")
    {
        if (IsQuitting)
            return;
        Log.Info($"The game ends: {why}.");
        _quitSince = Time.RealNow;
        Hooks.Notices.Walk(static component => component.OnQuit());
        Quitting?.Invoke();
    }

    /// <summary>Ends everything that lives in this loop, so that the next one starts clean.</summary>
    public void Dispose()
    {
        if (_place.Loop != this)
            return;
        Enter();
        Log.HandOnWorkerLines();
        Routines.Clear();
        Scenes.Clear();
        _closed.Cancel();
        _mainThread.GiveBack();
        foreach (var kept in _kept.Values.OfType<IDisposable>())
            kept.Dispose();
        _place.Loop = new(ended: this);
    }

    /// <summary>Whoever drives a loop is in it.</summary>
    private void Enter()
    {
        if (_here != _place)
            Flow.Value = _place;
    }

    private void Run(Phase phase)
    {
        var systems = _systems[(int)phase];
        for (var i = 0; i < systems.Count; i++)
            Guard.Call(systems[i].Run, static run => run());
    }

    private void RemoveDestroyed()
    {
        for (var i = 0; i < Removals.Count; i++)
            switch (Removals[i])
            {
                case Entity entity:
                    entity.Remove();
                    break;
                case Transform:
                    Log.Error("A transform can't be destroyed, only its entity.");
                    break;
                case Component component:
                    component.Remove();
                    break;
                case var other:
                    other.IsGone = true;
                    break;
            }
        Removals.Clear();
    }

    /// <summary>Somebody asks where no run is. The thread's own context stays: its owner may wait for it, and this loop may never have a frame.</summary>
    private static GameLoop Begin()
    {
        var context = SynchronizationContext.Current;
        var loop = new GameLoop();
        SynchronizationContext.SetSynchronizationContext(context);
        return loop;
    }

    /// <summary>What flows along holds this and not the loop: a connection that outlives its run would keep a whole town alive.</summary>
    private sealed class Place(GameLoop loop)
    {
        public GameLoop Loop { get; set; } = loop;
    }
}
