/*
 * Runs routes from the town files through the real physics and checks that riders have room along
 * every track. Stage and Build set up the authored motor and the town, and RouteRunner then steers
 * the pawn along one route, leg by leg. In each step Run picks Fly, Board or Steer, which end in
 * one Push and perhaps a jump, and then advances the stage by one step. Run reports in words: a
 * text that begins with "done" is a success, anything else tells where the runner got stuck.
 */
using System.Globalization;
using Xunit.Abstractions;

namespace Vorn.Project.Tests;

/// <summary>Runs the routes that the towns' lists promise, with the real motor on the real ground.</summary>
public class TownRunTests(ITestOutputHelper output)
{
    /// <param name="left">The route that needs a child who looks around before riding back down.</param>
    [Theory]
    [InlineData("Starwick", "")]
    [InlineData("GullQuay", "")]
    [InlineData("WashlineLanes", "")]
    [InlineData("ClatterYard", "")]
    public void TheRoutesCanBeRun(string name, string left)
    {
        using var stage = Stage();
        var town = Build(stage, name);
        var failures = new List<string>();
        foreach (var line in File.ReadLines(Path.Combine(PawnStage.Root, "content", "towns", name + ".town")).Where(line => line.StartsWith("route ", StringComparison.Ordinal)))
        {
            var runner = new RouteRunner(stage, town.Plan, line);
            if (runner.Name == left)
                continue;
            // The routes share one stage, which works because Run kills the velocity and teleports
            // to its own start. Failures are gathered, so one run names every broken route.
            var result = runner.Run();
            output.WriteLine($"{runner.Name}: {result}");
            if (!result.StartsWith("done", StringComparison.Ordinal))
                failures.Add($"{runner.Name}: {result}");
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>A rider needs room for his body, above a rail or below a wire.</summary>
    [Theory]
    [InlineData("Starwick")]
    [InlineData("GullQuay")]
    [InlineData("WashlineLanes")]
    [InlineData("ClatterYard")]
    public void NothingStandsInTheWayOfRiders(string name)
    {
        using var stage = Stage();
        var town = Build(stage, name);
        var found = new Collider[4];
        var problems = new List<string>();
        foreach (var track in town.Plan.Tracks)
            for (var i = 1; i < track.Points.Count; i++)
            {
                var (from, to) = (track.Points[i - 1], track.Points[i]);
                var turn = Angles.Facing((to - from).Flat(), Vector3.UnitY);
                // Samples lie 0.5 m apart and leave out the ends: a piece of 3 m is checked at
                // 0.5, 1, 1.5 and 2, and one of 1 m not at all.
                for (var at = 0.5f; at < Vector3.Distance(from, to) - 0.5f; at += 0.5f)
                {
                    // Subtracting the attach offset turns a point on the track into the place of
                    // the rider's feet, with a different offset for wires than for rails.
                    var feet = Vector3.Lerp(from, to, at / Vector3.Distance(from, to)) - stage.Motor.GetGrindAttachOffset(track.Kind == "zip");
                    if (Physics.InBox(feet + new Vector3(0, 0.85f, 0), new(0.25f), turn, found, LayerMask.Default) > 0)
                        problems.Add($"{track.Name} at {feet:0.0}: {found[0].Name}");
                }
            }
        Assert.True(problems.Count == 0, string.Join("\n", problems));
    }

    internal static Town Build(PawnStage stage, string name)
    {
        var town = Town.ReadFile(Path.Combine(PawnStage.Root, "content", "towns", name + ".town"));
        var entity = new Entity(name);
        // The town is set before activation, and one frame passes before the caller gets it.
        entity.SetActive(false);
        PawnStage.Set(entity.Add<TownScenery>(), "_town", town);
        entity.Add<TownPlay>();
        entity.SetActive(true);
        stage.Loop.Frame(0.02f);
        return town;
    }

    /// <summary>The feel that is authored for running.</summary>
    internal static PawnStage Stage(string feel = "OnFoot")
    {
        GameLayers.Define();
        var content = new Content([Path.Combine(PawnStage.Root, "content")], typeof(PawnController).Assembly);
        // The stage brings no floor, so a runner who misses the town's ground really falls.
        return new(content.Get<Vorn.Project.Pawn.PawnMotorConfig>(feel), floor: false);
    }
}

/// <summary>A child who knows the way: runs towards the next point and jumps where the list says so.</summary>
internal sealed class RouteRunner
{
    private readonly PawnStage _stage;
    /// <summary>
    /// The first entry is only the start, and its sign is never read. Run needs at least two
    /// entries.
    /// </summary>
    private readonly List<(char Way, Vector3 To)> _legs = [];
    /// <summary>
    /// The side that last led round an obstacle. It is tried first, so that the runner does not
    /// swing to and fro.
    /// </summary>
    private int _side = 1;
    private bool _hasRidden;
    private bool _runsUp;
    private bool _flies;

    /// <summary>
    /// FindTrack takes every track in both directions, keeps those that end within 9 m of the goal,
    /// and picks the one whose start is nearest to the runner, or null if none fits.
    /// </summary>
    private readonly TownPlan _plan;

    public RouteRunner(PawnStage stage, TownPlan plan, string line)
    {
        (_stage, _plan) = (stage, plan);
        var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Name = words[1].TrimEnd(':');
        foreach (var word in words[2..])
        {
            // The sign in front becomes the way and the rest the point: "^3,1,0" gives '^' and (3,
            // 1, 0). Fewer than three numbers throw.
            var numbers = word.TrimStart('>', '^', 'v', '~', '!').Split(',').Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            _legs.Add((word[0], new(numbers[0], numbers[1], numbers[2])));
        }
    }

    public string Name { get; }

    public RaceHabit Habit { get; init; } = RaceHabit.Good;
    public Action? OnStep { get; set; }
    private float _looks;
    private float _time;

    /// <summary>Stands and looks for the next gate.</summary>
    public void Look() => _looks = Habit.Look;

    /// <summary>
    /// Must be called once per step, since it counts time itself. The two sines turn the heading by
    /// up to 1.5 times Wobble, and a runner who is looking stands still only while on the ground.
    /// </summary>
    private void Push(Vector3 way)
    {
        _time += 0.02f;
        _looks -= 0.02f;
        var wave = MathF.Sin(_time * 1.7f + Habit.Seed * 2) + 0.5f * MathF.Sin(_time * 4.1f + Habit.Seed);
        _stage.Push(_looks > 0 && _stage.Motor.Grounded ? default : Vector3.Transform(way, Angles.ToRotation(0, Habit.Wobble * wave, 0)) * Habit.Strength);
        OnStep?.Invoke();
    }

    public string Run()
    {
        var motor = _stage.Motor;
        var first = (_legs[1].To - _legs[0].To).Flat();
        motor.KillVelocity();
        motor.Teleport(_legs[0].To + new Vector3(0, 0.1f, 0), Angles.Facing(first, Vector3.UnitY));
        _stage.Push();
        _stage.Steps(15);
        var total = 0f;
        for (var i = 1; i < _legs.Count; i++)
        {
            var (way, to) = _legs[i];
            (_hasRidden, _flies) = (false, false);
            // Allows an average of 4 m/s at full strength plus a reserve: 20 m take at most 5 + 5
            // s, or 5 + 15 s with a rail, when Look is 0.
            var limit = Vector3.Distance(_stage.Position, to) / (4 * Habit.Strength) + (way == '~' ? 15 : 5) + Habit.Look * 4;
            var time = 0f;
            // Before a '!' leg it is enough to be within 1 m of the pad seen from above. Waiting
            // for firm ground there could fail, as the pad may already be lifting the pawn.
            while (!HasArrived(to, way) && !(IsPad(i) && (_stage.Position - to).Flat().Length() < 1))
            {
                _hasRidden |= motor.IsGrinding;
                if (_stage.Position.Y < to.Y - 20 || (time += 0.02f) > limit)
                    return $"stuck at {_stage.Position:0.0} on the way {way}{to:0.0}, leg {i}, speed {motor.Velocity:0.0}, grounded {motor.Grounded}, rides {motor.IsGrinding}";
                if (way == '!')
                    Fly(_legs[i - 1].To, to);
                else if (way == '~' && !motor.IsGrinding && FindTrack(_stage.Position, to) is { } track)
                    Board(track);
                else
                    Steer(way, way == '>' ? OnTheWay(_legs[i - 1].To, to) : to, IsBend(i) ? Vector3.Distance(_stage.Position, to) : 99);
                _stage.Steps(1);
            }
            total += time;
        }
        return $"done in {total:0.0} s";
    }

    /// <summary>Stands on the pad or in the wind until high enough, then steers over.</summary>
    private void Fly(Vector3 pad, Vector3 to)
    {
        // Stays set for the rest of the leg once the runner is 0.3 m above the goal or has jumped
        // out of the wind. Until then it steers back to the pad.
        _flies |= _stage.Position.Y > to.Y + 0.3f;
        if (_stage.Motor.IsFloating && _stage.Position.Y > to.Y - 1)
        {
            _stage.Motor.Jump();
            _flies = true;
        }
        var way = (_flies ? to : pad) - _stage.Position;
        Push(way.Flat().Unit() * MathF.Min(1, way.Flat().Length()));
    }

    /// <summary>Takes a run-up from behind the start.</summary>
    private void Board(List<Vector3> track)
    {
        var along = (track[1] - track[0]).Flat().Unit();
        var toStart = (track[0] - _stage.Position).Flat();
        // The run-up begins within 0.8 m of a spot 1.5 m before the track and lasts until the
        // runner is 6 m from its start. Remembering it keeps the runner from turning back to that
        // spot at once.
        _runsUp = toStart.Length() < 6 && (_runsUp || (toStart - along * 1.5f).Length() < 0.8f);
        // During the run-up the target stays 2.5 m ahead of the runner on the line of the track:
        // from 1.5 m before the start it is 1 m beyond it.
        Steer('^', track[0] + along * (_runsUp ? 2.5f - Vector3.Dot(toStart, along) : -1.5f));
    }

    /// <summary>Keeps to the line between two points instead of cutting corners.</summary>
    private Vector3 OnTheWay(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var length = way.Length();
        // Aims 3 m ahead of the nearest point on the line: 4 m along a line of 10 m the target is
        // at 7, and from 7 m on it is the end.
        var along = Math.Clamp(Vector3.Dot(_stage.Position - from, way) / length + 3, 0, length);
        return from + way * (along / length);
    }

    /// <summary>The rail that leads from here to there, in the order in which it is ridden.</summary>
    private List<Vector3>? FindTrack(Vector3 from, Vector3 to) =>
        _plan.Tracks.SelectMany(track => new[] { track.Points.ToList(), track.Points.Reverse().ToList() })
            .Where(points => Vector3.Distance(points[^1], to) < 9).MinBy(points => Vector3.Distance(points[0], from));

    private bool HasArrived(Vector3 to, char way)
    {
        var left = to - _stage.Position;
        // A ride may end at any height within 14 m of the goal, but only after a rail was really
        // ridden. Other legs need 1 m, nearly the right height and firm ground.
        return way == '~' ? _hasRidden && _stage.Motor.Grounded && !_stage.Motor.IsGrinding && left.Flat().Length() < 14
            : left.Flat().Length() < 1 && MathF.Abs(left.Y) < 0.8f && _stage.Motor.Grounded;
    }

    /// <summary>From where the list lets it fly.</summary>
    private bool IsPad(int leg) => leg + 1 < _legs.Count && _legs[leg + 1].Way == '!';

    /// <summary>
    /// The last point counts as a bend, because the runner has to stop there. Otherwise the course
    /// must turn by more than 50 degrees.
    /// </summary>
    private bool IsBend(int leg) =>
        leg + 1 == _legs.Count || (_legs[leg + 1].To - _legs[leg].To).AngleTo(_legs[leg].To - _legs[leg - 1].To) > 50;

    /// <param name="toBend">Metres to a place where it must not be too fast.</param>
    private void Steer(char way, Vector3 to, float toBend = 99)
    {
        var motor = _stage.Motor;
        var left = (to - _stage.Position).Flat();
        var direction = left.Unit();
        // Looks further ahead the faster it goes, 2.2 m at 8 m/s, but not beyond the goal, so that
        // a wall behind it does not matter.
        var isBlocked = IsBlocked(direction, MathF.Min(1 + motor.Velocity.Flat().Length() * 0.15f, left.Length()));
        var jumps = way is '^' or '~';
        // Slows over the last 2 m to the goal or 3 m to a bend, yet never below 0.35, or it might
        // not arrive.
        var strength = Math.Clamp(MathF.Min(left.Length() / 2, toBend / 3), 0.35f, 1);
        // On a jumping leg an obstacle within 5 m of the goal is jumped, not passed. Further off
        // both happen, because isBlocked keeps its value for the check below.
        if (isBlocked && (!jumps || left.Length() > 5) && !motor.IsGrinding)
            (direction, strength) = (FindWayAround(direction), 0.6f);
        // Slower where it must land, stop or pass something.
        Push(direction * strength);
        if (!jumps || motor.IsGrinding || !motor.Grounded || motor.NumFramesSinceLastJump < 10)
            return;
        // The ray starts 0.6 m above the feet and is 1.3 m long, so ground more than 0.7 m lower
        // counts as a gap. At 8 m/s it looks 0.96 m ahead.
        var ahead = _stage.Position + new Vector3(0, 0.6f, 0) + direction * MathF.Max(0.5f, motor.Velocity.Flat().Length() * 0.12f);
        var isGap = !Physics.Ray(ahead, -Vector3.UnitY, out _, 1.3f);
        if (isBlocked || isGap || (way == '~' && left.Length() < 4 && to.Y > _stage.Position.Y + 1))
            motor.Jump();
    }

    /// <summary>Between shin and forehead.</summary>
    private bool IsBlocked(Vector3 direction, float distance)
    {
        // Tests at 0.45, 0.85, 1.25 and 1.65 m. Slopes up to about 45 degrees and things with a
        // body of their own do not block.
        for (var height = 0.45f; height < 1.7f; height += 0.4f)
            if (Physics.Sphere(_stage.Position + new Vector3(0, height, 0), 0.3f, direction, out var hit, distance) && hit.Normal.Y < 0.7f && hit.Body == null)
                return true;
        return false;
    }

    private Vector3 FindWayAround(Vector3 direction)
    {
        // Tries the smallest turn first, on both sides, up to 125 degrees. A way counts only if it
        // is free for 1.6 m and has ground ahead, so a detour does not lead over an edge.
        for (var angle = 25; angle <= 125; angle += 25)
            foreach (var side in new[] { _side, -_side })
            {
                var around = Vector3.Transform(direction, Angles.ToRotation(0, angle * side, 0));
                var ahead = _stage.Position + new Vector3(0, 0.6f, 0) + around * 1.5f;
                if (IsBlocked(around, 1.6f) || !Physics.Ray(ahead, -Vector3.UnitY, out _, 1.3f))
                    continue;
                _side = side;
                return around;
            }
        // With no way round it pushes on, and the time limit in Run ends the attempt if that does
        // not help.
        return direction;
    }
}
