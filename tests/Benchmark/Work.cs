/*
 * Measures single parts of the engine and the game without drawing: frame hooks, physics, memory,
 * loading and the comparison of progress. Each public method builds its own small world, lets it
 * run until it is settled where that matters, and adds its result with a limit to the report.
 * Those that need a game loop open and dispose one themselves, so they do not depend on each
 * other's order. Medians or the best of several runs keep a busy machine from spoiling a value.
 */
using System.Diagnostics;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Benchmark;

/// <summary>The game's own work, without a window.</summary>
internal static class Work
{
    private const float Frame = 1 / 60f;

    /// <summary>2,000 components with a frame hook against as many plain delegates in an array.</summary>
    public static void Hooks(Report report)
    {
        const int Count = 2000;
        using var loop = new GameLoop();
        var components = Enumerable.Range(0, Count).Select(_ => new Entity("Spinner").Add<Spinner>()).ToArray();
        // The delegates call the same Turn on the same components as the hooks do, so the
        // difference is what the engine adds, the rest of its frame included.
        var delegates = components.Select(component => (Action)component.Turn).ToArray();
        Warm(loop);
        var plain = Report.Median(400, () =>
        {
            foreach (var turn in delegates)
                turn();
        });
        var hooks = Report.Median(400, () => loop.Frame(Frame));
        report.Add("2,000 frame hooks, over an array of plain delegates", hooks - plain, 0.2, "ms");
    }

    /// <summary>500 resting and 50 moving bodies on a level of 100,000 triangles.</summary>
    public static void Physics(Report report)
    {
        using var loop = new GameLoop();
        // 224 times 224 are 50,176 squares, and two triangles for each make 100,352.
        const int Cells = 224;
        var ground = new MeshBuilder();
        for (var x = 0; x < Cells; x++)
            for (var z = 0; z < Cells; z++)
                ground.Quad(At(x, z), At(x + 1, z), At(x + 1, z + 1), At(x, z + 1), Vector3.UnitY);
        new Entity("Ground") { IsStatic = true }.Add<MeshCollider>().Mesh = ground.Build("Ground");
        // 25 in a row and 20 rows, from -36 to 36 in X and from -30 to 27 in Z, each a little
        // above the ground.
        for (var i = 0; i < 500; i++)
            MakeBox(new(i % 25 * 3 - 36, 0.6f, i / 25 * 3 - 30));
        // Five seconds of game time for the boxes to fall and come to rest, before the moving ones
        // exist.
        for (var i = 0; i < 250; i++)
            loop.Frame(0.02f);
        // Their rows begin at Z 34, beyond the last resting row at 27, so that they start clear of
        // the sleepers.
        var movers = Enumerable.Range(0, 50).Select(i => MakeBox(new(i % 10 * 4 - 20, 3, i / 10 * 4 + 34))).ToArray();
        var step = 0;
        // A push comes every 25 steps, which is half a second. Sine and cosine of one angle give
        // each body a speed of 4 along the ground, and its InstanceId turns the direction.
        var time = Report.Median(300, () =>
        {
            // Pushed again and again, so that none of them falls asleep.
            if (step++ % 25 == 0)
                foreach (var body in movers)
                    body.Velocity = new(MathF.Sin(step + body.InstanceId) * 4, 3, MathF.Cos(step + body.InstanceId) * 4);
            loop.Frame(0.02f);
        });
        // Guards the measurement itself: if fewer than half still move at the end, the time would
        // be that of a resting world.
        if (movers.Count(body => body.Velocity.Length() > 0.2f) < 25)
            throw new InvalidOperationException("The moving bodies do not move, so their time means nothing.");
        report.Add("a step of 500 resting and 50 moving bodies, 100,000 triangles", time, 2, "ms");

        static Vector3 At(int x, int z) => new(x - Cells / 2f, 0, z - Cells / 2f);

        static Body MakeBox(Vector3 at)
        {
            var entity = new Entity("Box");
            entity.Transform.Position = at;
            entity.Add<BoxCollider>();
            return entity.Add<Body>();
        }
    }

    /// <summary>Frames in which nothing new happens leave no garbage.</summary>
    public static void SteadyMemory(Report report)
    {
        using var loop = new GameLoop();
        for (var i = 0; i < 200; i++)
            new Entity("Spinner").Add<Spinner>();
        var dust = new Entity("Dust").Add<ParticleSystem>();
        (dust.Loops, dust.Rate, dust.MaxCount) = (true, 50, 60);
        new Entity("Camera").Add<Camera>().Transform.Position = new(0, 0, -10);
        // Ten seconds in which lists and buffers may grow to their full size; only what is taken
        // after them counts.
        for (var i = 0; i < 600; i++)
            loop.Frame(Frame);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 600; i++)
            loop.Frame(Frame);
        // Counts this thread alone. With a limit of 0 even one object of 24 bytes in all 600
        // frames, 0.04 bytes a frame, is too much.
        report.Add("memory taken by a steady frame", (GC.GetAllocatedBytesForCurrentThread() - before) / 600.0, 0, "bytes");
    }

    /// <summary>A scene file of 5,000 objects is read and comes in piece by piece while frames go on.</summary>
    public static void Loading(Report report)
    {
        var folder = Directory.CreateTempSubdirectory("benchmark");
        // Declared before the loops, so it is disposed after them, and the folder goes even if a
        // run throws.
        using var remove = new Removal(folder);
        Directory.CreateDirectory(Path.Combine(folder.FullName, "scenes"));
        // 100 groups with 49 children each make 5,000 objects. The file name is the name the scene
        // is loaded by.
        File.WriteAllLines(Path.Combine(folder.FullName, "scenes", "Many.yaml"), Enumerable.Range(0, 100).SelectMany(Group));
        // The best of three: the first one also compiles.
        var (whole, longest) = (double.MaxValue, double.MaxValue);
        for (var run = 0; run < 3; run++)
        {
            using var loop = new GameLoop();
            Content.Open([folder.FullName], typeof(Work).Assembly);
            Warm(loop);
            var (started, slowest) = (Stopwatch.GetTimestamp(), 0.0);
            // Each pass is one timed frame, and loading goes on until Done. The slowest frame of
            // the run is kept.
            for (var load = Scenes.LoadAdditive("Many"); !load.Done;)
                slowest = Math.Max(slowest, Report.Median(1, () => loop.Frame(Frame)));
            // Both minima are taken separately, so the best total and the best longest frame may
            // come from different runs.
            whole = Math.Min(whole, Stopwatch.GetElapsedTime(started).TotalSeconds);
            longest = Math.Min(longest, slowest);
        }
        report.Add("loading a scene of 5,000 objects", whole, 1, "s");
        report.Add("the longest frame meanwhile", longest, 50, "ms");
    }

    /// <summary>The game looks every few seconds whether the child's progress has changed: here after three years, with all words and walls.</summary>
    public static void Progress(Report report)
    {
        var progress = new ProfileStateDocument();
        for (var i = 0; i < 640; i++)
            progress.Words[$"word{i}.noun"] = new() { Tier1Successes = i };
        for (var i = 0; i < 9; i++)
            progress.Areas[$"Area{i}"] = new() { Graffiti = Enumerable.Range(0, 30).ToDictionary(wall => $"wall{wall}", wall => new TagState { Word = $"word{wall}" }) };
        for (var i = 0; i < 200; i++)
            (progress.DailyActivities.TakenSpawns[$"coin{i}"], progress.FtueStates[$"lesson{i}"]) = (true, FtueStateType.Completed);
        // The map is made from the same progress and nothing changes afterwards, so no early
        // difference can cut the comparison short.
        var stored = DocumentMapping.ToMap(progress);
        report.Add("noticing whether three years of progress have changed", Report.Median(400, () => DocumentMapping.IsStill(progress, stored)), 1, "ms");
    }

    private static void Warm(GameLoop loop)
    {
        // Lets the frame's code be compiled and the new objects start before anything is timed.
        for (var i = 0; i < 200; i++)
            loop.Frame(Frame);
    }

    private sealed class Spinner : Component
    {
        private float _angle;

        protected override void OnFrame() => Turn();

        /// <summary>
        /// Public so that the plain delegates can call it without the hook; it allocates nothing,
        /// which the memory measurement relies on.
        /// </summary>
        public void Turn() => _angle += Time.Delta;
    }

    /// <summary>
    /// Every fourth thing, from 0 to 48, gets a collider: 13 of them, and 36 renderers. The
    /// indentation is part of the YAML and puts the things under their group.
    /// </summary>
    private static IEnumerable<string> Group(int number) =>
    [
        $"- name: Group {number}",
        "  children:",
        .. Enumerable.Range(0, 49).Select(i => $"  - {{ name: Thing {i}, at: [{i}, 0, {number}], {(i % 4 == 0 ? "BoxCollider: { Size: [1, 2, 1] }" : "MeshRenderer: { Reach: 50 }")} }}"),
    ];

    /// <summary>
    /// DirectoryInfo cannot stand in a using by itself; this ties the deletion to the end of the
    /// method.
    /// </summary>
    private sealed class Removal(DirectoryInfo folder) : IDisposable
    {
        public void Dispose() => folder.Delete(recursive: true);
    }
}
