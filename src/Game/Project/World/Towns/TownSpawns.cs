namespace Vorn.Project;

/// <summary>
/// Turns what a town's lists lay out for the child into spawn points: rows of coins, arcs over jumps, spray cans for the walls,
/// things to taste, power stars, and the lights of a season.
/// </summary>
internal sealed class TownSpawns
{
    private const float Spacing = 2.4f;

    /// <summary>A piece of a row comes back when all of it is taken, so that what lies far away needs not wait.</summary>
    private const int PieceLength = 5;

    /// <summary>What lies on the ground floats at the height of a child's chest.</summary>
    private static readonly Vector3 Height = new(0, 0.8f, 0);

    private readonly TownGround _ground;
    private readonly List<Vector3> _taken = [];

    private TownSpawns(TownPlan plan) => _ground = new(plan);

    public static void Build(TownPlan plan, Transform zone)
    {
        var spawns = new TownSpawns(plan);
        // Single things first: a row can do without one of its coins.
        var mission = Group("WallMission", zone, ActivityType.DailyWords);
        // Cans pay for the walls, and lie about while walls are painted.
        foreach (var place in plan.Places.Where(static place => place.Kind == "can"))
            spawns.AddPoints("SprayCan", place, 20, 40, mission);
        if (plan.Places.Exists(static place => place.Kind == "reader"))
            LayOutMagazines(mission, zone);
        // Six for words and two to choose from; neighbours have painted the others, where a mission is made of chosen walls.
        new Entity("Walls", mission).Add<WallSpawns>().SetUp(zone.Entity.GetAllInChildren<GraffitiObject>(includeInactive: true).Take(8), buffer: 2);

        var always = Group("Always", zone);
        foreach (var place in plan.Places)
            if (place.Kind == "taste")
                spawns.AddPoints("Food", place, 60, 90, always);
            else if (place.Kind == "power")
                spawns.AddPoints(place.Note.Contains("umbrella", StringComparison.Ordinal) ? "UmbrellaStar" : "WingStar", place, 60, 60, always);
        foreach (var jump in plan.Arcs)
            if (plan.HasLightsOnly)
                spawns.AddLights(Over(jump), always);
            else
                spawns.AddRow("Coin", Over(jump), always);
        foreach (var row in plan.Coins)
            spawns.AddRow("Coin", Along(row, Spacing), always);
        foreach (var row in plan.Lights)
            spawns.AddLights(Along(row, Spacing * 2), always);
        foreach (var group in (ReadOnlySpan<Transform>)[mission, always])
            group.Parent!.Parent!.Entity.SetActive(true);
    }

    /// <summary>Where the cans lie while walls are painted.</summary>
    private static void LayOutMagazines(Transform cans, Transform zone)
    {
        var magazines = Group("Magazines", zone, ActivityType.SentenceGame);
        foreach (var can in cans.Children)
            AddPoint("Magazine", can.Position, new() { RespawnMin = 20, RespawnMax = 40 }, magazines);
        magazines.Parent!.Parent!.Entity.SetActive(true);
    }

    private static IEnumerable<Vector3> Along(TownTrack row, float spacing) =>
        // Rows named after a rail hang where its riders pass.
        MathUtilities.EvaluateLinearPath(row.Points, spacing / 2, float.PositiveInfinity, spacing, isZipline: false)
            .Select(location => location.Position + (row.Name.Length == 0 ? Height : default));

    /// <summary>Where the child's chest passes.</summary>
    private static IEnumerable<Vector3> Over(TownJump jump)
    {
        const float JumpHeight = 1.9f;
        var (way, rise) = ((jump.To - jump.From).Flat(), jump.To.Y - jump.From.Y);
        var gravity = -Physics.Gravity.Y;
        var seconds = (MathF.Sqrt(2 * gravity * JumpHeight) + MathF.Sqrt(2 * gravity * MathF.Max(0, JumpHeight - rise))) / gravity;
        var speed = way.Length() / seconds;
        var spacing = way.Length() / (way.Length() > 4 ? 5 : 3);
        return JumpPathProvider.Arc(jump.From + Height, way.Unit(), JumpHeight, rise, speed, new() { StartOffset = spacing, Spacing = spacing, MaxDistance = way.Length() - spacing / 2 });
    }

    /// <summary>Asleep, so that it wakes with everything in its place.</summary>
    private static Transform Group(string name, Transform parent, params List<ActivityType> activities)
    {
        var top = new Entity(name, parent);
        top.SetActive(false);
        top.Add<ActivityTypeSpawnGroup>().SetUp(activities);
        var level = new Entity("SpawnProgressionGroup_level_0", top.Transform);
        level.Add<SpawnProgressionGroup>();
        var group = new Entity("SpawnGroup", level.Transform);
        group.Add<SpawnGroup>();
        return group.Transform;
    }

    private static void AddPoint(string type, Vector3 at, SpawnPointSettings settings, Transform group)
    {
        settings.Type = new() { Name = type };
        var point = new Entity($"{type} {group.Children.Count}", group);
        point.Transform.Position = at;
        point.Add<SpawnPoint>().SetUp(settings);
    }

    private void AddPoints(string type, TownPlace place, float respawnMin, float respawnMax, Transform group)
    {
        foreach (var at in Free(place.Spots.Select(static spot => spot.At + Height)))
            AddPoint(type, at, new() { RespawnMin = respawnMin, RespawnMax = respawnMax }, group);
    }

    private void AddLights(IEnumerable<Vector3> places, Transform group)
    {
        foreach (var place in Free(places))
            AddPoint("SeasonLight", place, new() { OncePerDay = true }, group);
    }

    private void AddRow(string type, IEnumerable<Vector3> places, Transform group)
    {
        foreach (var piece in Free(places).Chunk(PieceLength))
        {
            var row = new Entity($"{type} row {group.Children.Count}", group);
            row.Transform.Position = piece[piece.Length / 2];
            var path = row.Add<PlacesPathProvider>();
            path.SetUp(piece);
            // Who rides in circles shall not live on it.
            row.Add<PathSpawner>().SetUp(new() { Type = new() { Name = type }, RespawnMin = 180, RespawnMax = 420 }, path, new());
        }
    }

    /// <summary>Without those that would lie in a wall, or in one another where rows cross.</summary>
    private IEnumerable<Vector3> Free(IEnumerable<Vector3> places)
    {
        const float Room = 0.4f, Apart = 1;
        foreach (var place in places)
        {
            if (IsInWall(place) || _taken.Exists(other => Vector3.DistanceSquared(other, place) < Apart * Apart))
                continue;
            _taken.Add(place);
            yield return place;
        }

        // Looked at from all sides, also past the edge of a roof.
        bool IsInWall(Vector3 at)
        {
            foreach (var y in (ReadOnlySpan<float>)[-Room, 0, Room])
                foreach (var side in (ReadOnlySpan<Vector3>)[default, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
                    if (_ground.IsSolid(at + side * Room + new Vector3(0, y, 0)))
                        return true;
            return false;
        }
    }
}
