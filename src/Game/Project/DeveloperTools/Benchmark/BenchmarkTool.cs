/*
 * Measures frame times area by area and turns them into a BenchmarkResult. A run is started by
 * StartBenchmark, recorded frame by frame in Measure, and ended by StopBenchmark. AddWhenMeasured
 * runs beside it and only watches _state: it waits for Running, then for Finished, and then reads
 * _frameTimes. These lists and the state are shared by all runs, so only one area can be measured
 * at a time. Construct has to be called before the first run, as the pawn, its input and the spawn
 * system are null until then.
 */
using System.Diagnostics;
using System.Globalization;
using Vorn.Project.Pawn;
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Measures how smoothly areas run on this device, while the pawn walks along their paths.</summary>
public sealed class BenchmarkTool(GameConfig gameConfig)
{
    private const float DurationWithoutPath = 15;
    private const float DurationWithPath = 120;
    private const int MinutesInSeconds = 60;
    private const double MostSecondsToLoad = 120;
    private const string InputSource = "BenchmarkTool";

    /// <summary>
    /// The length given here is only a beginning; StartBenchmark sets the real one for each run.
    /// </summary>
    private readonly DurationTimer _benchmarkDurationTimer = new(DurationWithoutPath);
    /// <summary>
    /// Seconds for each frame of the current run. It is cleared at the start and not at the end, so
    /// the results can still be read once the run is finished.
    /// </summary>
    private readonly List<float> _frameTimes = [];
    private readonly List<SplineSegment> _splineSegments = [];
    private PawnController _pawnController = null!;
    private PawnInputController _pawnInputController = null!;
    private SpawnSystem _spawnSystem = null!;
    private PawnWalkerStateMachine? _pawnWalkerStateMachine;
    /// <summary>
    /// Tells Measure to go on and AddWhenMeasured what to wait for. It must be Running before
    /// Measure is called, or its loop would end at once.
    /// </summary>
    private BenchmarkState _state = BenchmarkState.Finished;

    private enum BenchmarkState { Running, Finished }

    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    private static Area? CurrentArea => GameSceneController.Instance?.AreaLogic.CurrentArea;

    public void Construct(PawnController pawnController, PawnInputController pawnInputController, SpawnSystem spawnSystem) =>
        (_pawnController, _pawnInputController, _spawnSystem) = (pawnController, pawnInputController, spawnSystem);

    public async Task BenchmarkCurrentAreaAndPostResultsAsync()
    {
        // On the way into an area it begins by itself, as soon as the child could play there.
        if (GameSceneController.Instance is { CurrentState: PlayingState })
            StartBenchmark();
        // StartBenchmark has already set the state to Running, so the wait below goes straight on
        // to the end of the run. If the game isn't in its playing state, it waits for a run that
        // begins elsewhere.
        var result = new BenchmarkResult();
        await AddWhenMeasured(result, CurrentArea?.Config);
        Post(result);
    }

    /// <summary>All that families can reach, and home again.</summary>
    public async Task BenchmarkAllAreasAndPostResultsAsync()
    {
        Post(await RunBenchmarkAreasAsync(gameConfig.Areas.FindAll(area => area.IsReleasedInProduction)));
        new LoadAreaEvent { Area = gameConfig.StartingArea, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }

    public async Task<BenchmarkResult> RunBenchmarkAreasAsync(IReadOnlyList<AreaConfig> areas)
    {
        var result = new BenchmarkResult();
        foreach (var (done, area) in areas.Index())
        {
            var left = areas.Count - done;
            // Each area counts as 15 seconds, the one about to start included, and whole-number
            // division rounds down: 10 areas left give 10 * 15 / 60 = 2 minutes.
            Log.Info($"Benchmarking Area {area.Name}. Areas left to benchmark: {left}, eta: {left * (int)DurationWithoutPath / MinutesInSeconds} minutes");
            // Progress is set before the area is loaded: the full amount its config asks for, or 0
            // where the area has no progression or no config for it.
            _spawnSystem.SetDebugProgression(
                area.AreaProgressionType == LevelProgressType.NoProgression ? 0 : area.ProgressionConfig?.AmountOfProgressRequiredToCompleteArea ?? 0, debugReclaimed: false);
            new LoadAreaWithActivityEvent
            {
                // The hub is entered without an activity, every other area with the daily words.
                Area = area,
                ActivityOrNone = area.IsHubWorld ? ActivityType.None : ActivityType.DailyWords,
                AreaEnteredAction = AreaEnteredAction.BenchmarkTool,
            }.Raise();
            // Waiting here keeps the next area from being loaded while this one is still measured.
            await AddWhenMeasured(result, area);
        }
        return result;
    }

    /// <summary>Measures where the pawn is. A run that goes on already begins anew.</summary>
    public void StartBenchmark()
    {
        Log.Info("Started Benchmark");
        _frameTimes.Clear();
        _splineSegments.Clear();
        SetInputEnabled(false);
        SetAmbientNpcsCollisionWithPawn(false);
        // A new walker puts the pawn on the first knot of the path. Without a path in the area
        // there is no walker, and the pawn is measured standing still.
        _pawnWalkerStateMachine = FindFirst<BenchmarkPath>() is { } path ? new(_pawnController, _pawnInputController, path) : null;
        if (_pawnWalkerStateMachine != null)
            _pawnWalkerStateMachine.OnAdvancedToNextSpline += OnAdvancedToNextSpline;
        else
            _pawnController.Motor.KillVelocity();
        // The test lab's limit is infinite unless set, so normally the run takes 15 seconds
        // without a path and at most 120 with one. A limit of 60 cuts the latter to 60 and leaves
        // the former at 15.
        _benchmarkDurationTimer.Reset(MathF.Min(TestLab.Current.MostSeconds, _pawnWalkerStateMachine == null ? DurationWithoutPath : DurationWithPath));
        // The loop that already runs picks up the emptied lists, the new walker and the reset
        // timer. A second loop would record each frame twice.
        if (_state == BenchmarkState.Running)
            return;
        _state = BenchmarkState.Running;
        Measure().Forget();
    }

    /// <summary>Input comes back whatever ends the run.</summary>
    public void StopBenchmark()
    {
        // Measure calls this once more when its loop ends, so a run that was stopped from outside
        // must pass here without effect.
        if (_state == BenchmarkState.Finished)
            return;
        _state = BenchmarkState.Finished;
        Log.Info("Stopped Benchmark");
        _pawnWalkerStateMachine?.OnFinished();
        SetAmbientNpcsCollisionWithPawn(true);
        SetInputEnabled(true);
    }

    /// <summary>What 98 of a hundred frames don't exceed, in milliseconds, and the mean of each frame's rate.</summary>
    public static (float PercentileMilliseconds, float AverageFps) GetResults(IReadOnlyCollection<float> frameTimes) =>
        (Percentile([.. frameTimes], 0.98f) * 1000, frameTimes.Average(static time => 1 / time));

    /// <summary>The value that this share of a sequence doesn't exceed; between two values it lies between them.</summary>
    public static float Percentile(float[] sequence, float p)
    {
        // Sorts the caller's array in place.
        Array.Sort(sequence);
        // With 10, 20, 30, 40, 50 and p = 0.98 the place is 4 * 0.98 = 3.92, so the result lies
        // 0.92 of the way from 40 to 50, at 49.2. At p = 1 there is no value above, and the last
        // one is returned.
        var place = (sequence.Length - 1) * p;
        var below = (int)place;
        return below + 1 >= sequence.Length ? sequence[^1] : float.Lerp(sequence[below], sequence[below + 1], place - below);
    }

    private async Task Measure()
    {
        try
        {
            while (_state == BenchmarkState.Running)
            {
                // The game's own time doesn't tell how long the slowest frames really took.
                var begun = Stopwatch.GetTimestamp();
                await Frames.Next(Quit);
                // The time is added before the walker moves, so a path that ends in this frame
                // counts this frame as its own.
                _frameTimes.Add((float)Stopwatch.GetElapsedTime(begun).TotalSeconds);
                _benchmarkDurationTimer.UpdateTimer();
                _pawnWalkerStateMachine?.Update();
                // Reaching the end of the last path ends the run before the timer is asked, so no
                // warning is logged for it.
                if (_pawnWalkerStateMachine is { IsFinished: true })
                    break;
                if (!_benchmarkDurationTimer.HasElapsed)
                    continue;
                // Without a path, running out of time is the normal end. With one it means that
                // the pawn was stuck or too slow; the frames so far still count.
                if (_pawnWalkerStateMachine != null)
                    Log.Warning($"The pawn has not come to the end of its path in {CurrentArea?.AreaId}; it is at {_pawnController.Transform.Position:0}.");
                break;
            }
        }
        finally
        {
            // Also reached when the wait is cancelled or the walker throws, so that input and
            // collisions are restored.
            StopBenchmark();
        }
    }

    /// <summary>The run begins once the area is entered. One that can't be entered must not keep the others waiting.</summary>
    private async Task AddWhenMeasured(BenchmarkResult result, AreaConfig? area)
    {
        // The limit covers only the wait for the start. An area that takes longer gets no row in
        // the result, and the caller goes on with the next.
        for (var patience = Time.RealNow + MostSecondsToLoad; _state != BenchmarkState.Running;)
        {
            if (Time.RealNow > patience)
            {
                Log.Error($"{area?.Name} can't be measured: nobody could play there within {MostSecondsToLoad} seconds.");
                return;
            }
            await Frames.Next(Quit);
        }
        while (_state == BenchmarkState.Running)
            await Frames.Next(Quit);
        // Where no area was given, the one loaded now lends its name.
        var name = (area ?? CurrentArea!.Config).Name;
        var (percentile, average) = GetResults(_frameTimes);
        result.AddAreaResult(name, percentile, average);
        Log.Info($"Benchmarked Area {name}: {GetSplineSegments()}");
    }

    private static void Post(BenchmarkResult result)
    {
        Log.Info(result.ToString());
        SlackDispatcher.PostBenchmark(result.AsSlackMessage());
    }

    /// <summary>
    /// A segment begins where the last one ended, and its end is exclusive: if the pawn moves on
    /// after 300 and again after 550 frames, the segments are 0..300 and 300..550. The pause at the
    /// end of a path belongs to that path.
    /// </summary>
    private void OnAdvancedToNextSpline(int previous) =>
        _splineSegments.Add(new(previous, _splineSegments.Count > 0 ? _splineSegments[^1].End : 0, _frameTimes.Count));

    private string GetSplineSegments() => string.Join('\n', _splineSegments.Select(segment =>
    {
        var (percentile, average) = GetResults(_frameTimes[segment.Start..segment.End]);
        return string.Create(CultureInfo.InvariantCulture, $"Spline {segment.SplineIndex}: avg fps: {average:00.00}, 98th %ile: {percentile:00.00} ms {1000 / percentile:00} fps");
    }));

    /// <summary>Some keys, like the one that leads home, ask nobody whether they may.</summary>
    private static void SetInputEnabled(bool enabled)
    {
        if (GameInput.Instance is not { } input)
            return;
        input.Enabled = enabled;
        input.SetDisabledInputState(enabled ? GameInput.DisabledInput.None : GameInput.DisabledInput.All, InputSource);
    }

    /// <summary>In the hub somebody always stands in the way.</summary>
    private static void SetAmbientNpcsCollisionWithPawn(bool doesCollide)
    {
        if (CurrentArea is not { Config.IsHubWorld: true })
            return;
        // Only the pawn's bit is set or cleared, so whatever else a collider excludes stays as it
        // is.
        var pawn = LayerMask.Of("Pawn").Bits;
        foreach (var collider in FindAll<AmbientCharacterControllerBase>().SelectMany(character => character.GetAllInChildren<Collider>()))
            collider.ExcludedLayers = new(doesCollide ? collider.ExcludedLayers.Bits & ~pawn : collider.ExcludedLayers.Bits | pawn);
    }

    private readonly record struct SplineSegment(int SplineIndex, int Start, int End);
}
