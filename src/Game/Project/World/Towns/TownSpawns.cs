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

    public static void Build(TownPlan plan, Transform parent)
    {
        var always = Group("Always", parent);
        var spawns = new TownSpawns(plan);
        foreach (var arc in plan.Arcs)
            spawns.AddRow("Coin", JumpPathProvider.Arc(arc.At + Height, arc.Way, arc.Height, arc.HeightOffset, arc.Speed, new() { StartOffset = 1, Spacing = 1.6f }), always);
        foreach (var row in plan.Coins)
            spawns.AddRow("Coin", Along(row, Spacing), always);
        foreach (var row in plan.Lights)
            foreach (var place in spawns.Free(Along(row, Spacing * 2)))
                AddPoint("SeasonLight", place, new() { OncePerDay = true }, always);
        foreach (var place in plan.Places)
            if (place.Kind == "taste")
                spawns.AddPoints("Food", place, new() { RespawnMin = 60, RespawnMax = 90 }, always);
            else if (place.Kind == "power")
                spawns.AddPoints(place.Note.Contains("umbrella", StringComparison.Ordinal) ? "UmbrellaStar" : "WingStar", place, new() { RespawnMin = 60, RespawnMax = 60 }, always);
        always.Parent!.Parent!.Entity.SetActive(true);

        // Cans pay for the walls: they lie about while walls are painted.
        var mission = Group("WallMission", parent, ActivityType.DailyWords);
        foreach (var place in plan.Places)
            if (place.Kind == "can")
                spawns.AddPoints("SprayCan", place, new() { RespawnMin = 20, RespawnMax = 40 }, mission);
        new Entity("Walls", mission).Add<WallSpawns>().SetUp(parent.Entity.GetAllInChildren<GraffitiObject>(includeInactive: true), buffer: 2);
        mission.Parent!.Parent!.Entity.SetActive(true);
    }

    private static IEnumerable<Vector3> Along(TownTrack row, float spacing) =>
        // Rows named after a rail hang where its riders pass.
        MathUtilities.EvaluateLinearPath(row.Points, spacing / 2, float.PositiveInfinity, spacing, isZipline: false)
            .Select(location => location.Position + (row.Name.Length == 0 ? Height : default));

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

    private void AddPoints(string type, TownPlace place, SpawnPointSettings settings, Transform group)
    {
        foreach (var at in Free(place.Spots.Select(static spot => spot.At + Height)))
            AddPoint(type, at, new() { RespawnMin = settings.RespawnMin, RespawnMax = settings.RespawnMax }, group);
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

        bool IsInWall(Vector3 at) =>
            _ground.IsSolid(at) || _ground.IsSolid(at + new Vector3(Room, 0, 0)) || _ground.IsSolid(at - new Vector3(Room, 0, 0))
            || _ground.IsSolid(at + new Vector3(0, 0, Room)) || _ground.IsSolid(at - new Vector3(0, 0, Room));
    }
}
