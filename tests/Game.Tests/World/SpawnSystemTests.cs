/*
 * Tests how a spawn system fills, empties and refills the places of a zone, and how groups and
 * paths choose those places. The constructor nests one zone, one activity group, one level and one
 * group, and Add hangs spawn points under that group. A test then hands the zone to the system
 * with EditorSpawnInArea and lets time pass through Frames, which drives the loop and the system
 * together. The field for the pawn's position is read by the system through a delegate, so
 * assigning it moves the pawn. The tests of groups, rows and arcs ask their components directly
 * and need no frames.
 */
using Vorn.Core.Tests;
using Vorn.Project.Spawning;

namespace Vorn.Project.Tests;

/// <summary>When places fill, and how often.</summary>
public sealed class SpawnSystemTests : IDisposable
{
    /// <summary>
    /// Coin is a kind of Treasure, so a coin that is out also counts as treasure being out.
    /// </summary>
    private static readonly SpawnableType Treasure = new() { Name = "Treasure" }, Coin = new() { Name = "Coin", KindOf = Treasure }, Can = new() { Name = "Can" };

    private readonly GameLoop _loop = new();
    private readonly SpawnSystem _system;
    private readonly Zone _zone;
    private readonly SpawnGroup _group;
    /// <summary>
    /// It starts far from the points near the origin, so they can fill unless a test brings it
    /// closer.
    /// </summary>
    private Vector3 _pawn = new(100, 0, 0);

    public SpawnSystemTests()
    {
        GameEventManager.RunOnStart();
        var entries = new[] { Entry(Coin), Entry(Can) };
        // The second entry is Can: cans go when an activity ends, coins don't.
        entries[1].SpawnEntrySettings.DespawnsAfterActivityEnded = true;
        _system = new(new SpawnSystemConfig().Author(("_spawnEntries", entries)), () => _pawn, null);
        _zone = new Entity("Zone").Add<Zone>();
        var always = new Entity("Always", _zone.Transform);
        always.Add<ActivityTypeSpawnGroup>().SetUp([]);
        var level = new Entity("Level", always.Transform);
        level.Add<SpawnProgressionGroup>();
        _group = new Entity("Group", level.Transform).Add<SpawnGroup>();
    }

    public void Dispose()
    {
        _system.Dispose();
        _loop.Dispose();
    }

    private static SpawnSystemConfig.SpawnEntry Entry(SpawnableType type)
    {
        // The template sleeps and must not turn up among the spawned things, since the tests count
        // everything that Out finds.
        var template = Entity.CreateAsleep(type.Name);
        return new() { Type = type, Template = template.Add<Spawnable>() };
    }

    /// <summary>
    /// Searches anew at each use; a test that wants to compare with earlier spawns has to keep the
    /// list.
    /// </summary>
    private static List<Spawnable> Out => [.. FindAll<Spawnable>()];

    /// <summary>
    /// The given settings object is changed, as its type is overwritten, so each point needs one of
    /// its own.
    /// </summary>
    private SpawnPoint Add(SpawnableType type, SpawnPointSettings? settings = null, float x = 0)
    {
        var point = new Entity("Point " + _group.Transform.Children.Count, _group.Transform);
        point.Transform.Position = new(x, 0, 0);
        var spawner = point.Add<SpawnPoint>();
        settings ??= new();
        settings.Type = type;
        spawner.SetUp(settings);
        return spawner;
    }

    private void Frames(float seconds)
    {
        // The small tolerance keeps rounding in the summed time from adding a frame: 0.3 seconds
        // are three frames of 0.1.
        for (var time = 0f; time < seconds - 1e-4f; time += 0.1f)
        {
            _loop.Frame(0.1f);
            _system.FrameUpdate();
        }
    }

    private int After(float seconds)
    {
        Frames(seconds);
        return Out.Count;
    }

    [Fact]
    public void APlaceFillsAwayFromThePawnAndAgainWhenItHasCooledDown()
    {
        // With the pawn at 4.9 only the place at 50 fills; at exactly 5 the one at 0 fills as
        // well, so 5 is already far enough.
        Add(Coin, new() { RespawnMin = 2, RespawnMax = 2 });
        Add(Coin, new() { Respawns = false }, x: 50);
        _system.EditorSpawnInArea([_zone]);
        _pawn = new(4.9f, 0, 0);
        Assert.Equal(1, After(0.1f));
        Assert.Equal((true, true, false), (_system.IsSpawnTypeSpawned(Coin), _system.IsSpawnTypeSpawned(Treasure), _system.IsSpawnTypeSpawned(Can)));
        _pawn = new(5, 0, 0);
        Assert.Equal(2, After(0.1f));

        var first = Out;
        foreach (var spawnable in first)
        {
            spawnable.Despawn();
            // Not twice into the stock, or two places would share it.
            spawnable.Despawn();
        }
        // The cooldown is 2 seconds: nothing is out after 1.9, and one is after 2.2. What comes
        // back is one of the objects despawned before, and the place that doesn't respawn stays
        // empty five seconds later.
        Assert.Equal(0, After(1.9f));
        Assert.Equal(1, After(0.3f));
        Assert.Contains(Out[0], first);
        Assert.Equal(1, After(5));
    }

    [Fact]
    public void NoMoreAreOutThanAllowedAndAnActivityTakesItsOwnAlong()
    {
        for (var i = 0; i < 5; i++)
            Add(Can, x: i * 10);
        var sleeper = Add(Coin);
        _system.EditorSpawnInArea([_zone]);
        // Five cans and one coin.
        Assert.Equal(6, After(0.1f));

        // With two cans allowed, three of the five go, leaving two cans and the coin.
        new UpdateSpawnRestrictions(new(Can, 2), RespawnAffectedType: false).Raise();
        Assert.Equal(3, After(0.2f));
        // A place that is switched off takes its coin along.
        sleeper.Entity.SetActive(false);
        Assert.Equal(2, After(0.2f));
        // Nobody took it, so nothing cools down.
        sleeper.Entity.SetActive(true);
        Assert.Equal(3, After(0.2f));

        // Only the coin outlasts the end of the activity, and even 2000 seconds bring no can back.
        _system.DespawnActivitySpawns();
        Assert.Equal(1, After(2000));
    }

    [Fact]
    public void AGroupUsesSomeOfItsPlacesAndAnAreaLooksAsFarAsTheChildHasCome()
    {
        // Of five places, 0.8 gives 4 and 0.5 gives 2, since half a place is dropped. The fixed
        // rows have six places, the last only for a reclaimed area: a limit of 7 is cut to the 5
        // or 6 there are, and a limit of 0 leaves none.
        foreach (var (mode, share, count, reclaimed, expected) in new[]
        {
            (SpawnGroupSettings.SpawnTypeSpawnLimitMode.Percent, 0.8f, 0, false, 4), (SpawnGroupSettings.SpawnTypeSpawnLimitMode.Percent, 0.5f, 0, false, 2),
            (SpawnGroupSettings.SpawnTypeSpawnLimitMode.Fixed, 0, 7, false, 5), (SpawnGroupSettings.SpawnTypeSpawnLimitMode.Fixed, 0, 7, true, 6),
            (SpawnGroupSettings.SpawnTypeSpawnLimitMode.Fixed, 0, 0, false, 0),
        })
        {
            var group = new Entity("Group").Add<SpawnGroup>().Author(("_settings", new SpawnGroupSettings
            {
                OptionalSpawnLimits = [new() { SpawnableType = Coin, LimitMode = mode, SpawnLimit = share, FixedSpawnLimit = count }],
            }));
            for (var i = 0; i < (mode == SpawnGroupSettings.SpawnTypeSpawnLimitMode.Fixed ? 6 : 5); i++)
                new Entity("Point", group.Transform).Add<SpawnPoint>().SetUp(new() { Type = Coin, OnlySpawnsWhenAreaIsReclaimed = i == 5 });
            Assert.Equal(expected, group.GetSpawnPoints(reclaimed)[Coin].Count);
        }

        var all = new Entity("Activity").Add<ActivityTypeSpawnGroup>();
        // With a progress of 3 the level that needs 5 is out of reach, and 2 beats 0. Two levels
        // need 2, yet just one may be active after each call.
        foreach (var required in new[] { 0, 2, 2, 5 })
        {
            var level = new Entity(required.ToString(), all.Transform);
            level.Add<SpawnProgressionGroup>().Author(("_minimumProgressionRequired", required));
            new Entity("Group", level.Transform).Add<SpawnGroup>();
        }
        for (var i = 0; i < 20; i++)
        {
            all.GetSpawns(3, areaReclaimed: false);
            Assert.Equal("2", Assert.Single(all.Transform.Children, static level => level.Entity.Active).Name);
        }
    }

    /// <summary>
    /// The line runs from 0 over 3 to 5. Spacing carries on past the middle knot, as 2 to 4 shows,
    /// and a place that would fall on the very end is left out: from 1 in steps of 2 there is no 5.
    /// The greatest distance itself still counts, hence "0 2". A spacing of 0 is replaced by 0.1
    /// here, so the row can't run without end.
    /// </summary>
    [Theory]
    [InlineData(2, 0, 1000, "0 2 4")]
    [InlineData(2, 1, 1000, "1 3")]
    [InlineData(2, 0, 2, "0 2")]
    [InlineData(0, 4.85f, 1000, "4.85 4.95")]
    public void ARowHasItsSpacing(float spacing, float start, float most, string expected)
    {
        var line = new Entity("Line").Add<LinePathProvider>();
        foreach (var x in new[] { 0f, 3, 5 })
            new Entity("Knot", line.Transform).Transform.Position = new(x, 0, 0);
        var places = line.GetSpawnLocations(new() { Spacing = spacing, StartOffset = start, MaxDistance = most });
        Assert.Equal(expected, string.Join(" ", places.Select(static place => MathF.Round(place.Position.X, 2).ToString(System.Globalization.CultureInfo.InvariantCulture))));
    }

    [Fact]
    public void AnArcFollowsAJump()
    {
        var places = new Entity("Jump").Add<JumpPathProvider>().GetSpawnLocations(new()).Select(static place => place.Position).ToList();
        Assert.Equal(9, places.Count);
        Assert.Equal(5, places.Max(static place => place.Y), 0.1f);
        Assert.Equal(16, places[^1].Z, 0.01f);
        // An offset of 2 above a height of 1 leaves no arc, which gives an empty list and no
        // exception.
        Assert.Empty(JumpPathProvider.Arc(default, Vector3.UnitZ, height: 1, heightOffset: 2, speed: 8, new()));
    }
}
