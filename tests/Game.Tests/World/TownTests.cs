/*
 * Checks the game's real towns and the reader of their text. The constructor opens the content
 * folder, so each test starts from freshly opened content. One group of tests feeds short wrong
 * lines to the reader and compares the messages; another takes whole towns, either as a plan or
 * built into a zone, and measures whether things stand, hang or overlap where they shouldn't. The
 * last ones build single things, a crate and a flock, and run frames on the loop. Those that query
 * physics run a frame after building and before asking.
 */
namespace Vorn.Project.Tests;

public sealed class TownTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public TownTests() => GameHost.OpenContent([Path.Combine(PawnStage.Root, "content")]);

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData("floor 0:10 0:10 0 cobble ; 0:x 0:10 0 cobble", "x is no number")]
    [InlineData("floor 0:10 0:10 0 cobbel", "there is no colour cobbel; there are coral, ")]
    [InlineData("line voilet 0,0 0,9", "there is no colour voilet; ")]
    [InlineData("| wall | 0,0,0 | 4 x 4, mnt | |", "there is no colour mnt; ")]
    [InlineData("prop bench 0,0 ; bensh 0,9", "there is no prop bensh; there are balloon, ")]
    [InlineData("tower 1,2 3", "there is no word tower")]
    [InlineData("like GulQuay", "there is no town GulQuay")]
    public void WrongLinesAreNamedWithTheirNumber(string line, string problem) =>
        Assert.StartsWith($"towns/Test.town:2: {line}: {problem}", Assert.Throws<ContentException>(() => TownReader.Read("Test", ["base -9", line])).Message);

    /// <summary>
    /// A null fault means that every name was found. Names are written with spaces in the table and
    /// looked up without them, as "High Hatt" becomes HighHatt, and the message offers a near
    /// match.
    /// </summary>
    [Theory]
    [InlineData("gear High Hat | 0,0,0 | 4 x 4", null)]
    [InlineData("gear High Hatt | 0,0,0 | 4 x 4", "there is no GearVendorConfig called HighHatt; there is HighHat.")]
    [InlineData("door Gull Quay | 0,0,0 | 5 x 5, mural-whael", "there is no Sprite called walls/mural-whael; there is walls/mural-whale.")]
    [InlineData("lift | 0,0,0 0,9,0 | 3 x 3, with Yard, by lever", null)]
    [InlineData("lift | 0,0,0 0,9,0 | 3 x 3, with Yrad, by lever", "there is no zone Yrad; there are Yard.")]
    [InlineData("unlock Yrad | 0,0,0 | 20 stars", "there is no zone Yrad; there are Yard.")]
    public void WhatATableNamesIsThere(string row, string? fault)
    {
        var places = TownReader.Read("Test", ["| zone Yard | 0,0,0 | all ground |", $"| {row} |"]).Places;
        Assert.Equal(("towns/Test.town", 2, fault), (places[1].File, places[1].Line, TownNames.FindFault(places[1], places)));
    }

    [Fact]
    public void AnAreaBeginsInAZoneThatItsSceneHas()
    {
        var area = Content.Current.Get<AreaConfig>("GullQuay");
        Assert.Null(area.FindFault());
        // Two letters are swapped on the config that was just found correct, so the fault can come
        // from nothing else.
        area.StartingZoneId = "Qauy";
        Assert.Equal("StartingZoneId: there is no Zone called Qauy in GullQuay; there is Quay.", area.FindFault());
    }

    /// <summary>
    /// Three rules for the plan alone, with nothing built. Things and walkers need ground at their
    /// own height, things keep more than 1 away from routes and painted lines, and a word wall
    /// needs 2.3 to the nearest shop on its side. That last distance runs to the closest point of
    /// the shop's box, which Clamp gives, not to its middle.
    /// </summary>
    [Theory]
    [InlineData("Starwick")]
    [InlineData("GullQuay")]
    [InlineData("WashlineLanes")]
    [InlineData("ClatterYard")]
    public void PropsAndPeopleStandOnTheGroundAndInNobodysWay(string name)
    {
        var plan = Content.Current.Get<Town>(name).Plan;
        var ground = new TownGround(plan);
        var walks = plan.Places.Where(place => place.Size == "path" || place.Kind is "npc" or "people").SelectMany(place => place.Spots);
        var things = plan.Props.Where(prop => prop.Kind is "planter" or "cafe" or "barrels" or "ropes" or "nets" or "postbox" or "statue" or "bench" or "cat" or "pigeons").Select(prop => prop.Spot);

        // The ground is sought from 0.3 above the spot, so ground a little higher than the spot is
        // found too, but it may differ by less than 0.15. No ground at all gives null and fails
        // the same way.
        foreach (var spot in things.Concat(walks))
            Assert.True(ground.HeightBelow(spot.At.X, spot.At.Z, spot.At.Y + 0.3f) is { } height && MathF.Abs(height - spot.At.Y) < 0.15f, $"nothing to stand on at {spot.At}");
        // The white line only goes round a basin; the others lead to doors.
        var lines = plan.Paint.Where(line => line.Name != "white").SelectMany(line => MathUtilities.EvaluateLinearPath(line.Points, 0, float.PositiveInfinity, 0.5f, isZipline: false));
        // Painted lines are cut into points 0.5 apart, while routes give only the points they were
        // drawn with.
        var ways = plan.Routes.SelectMany(route => route.Points).Concat(lines.Select(static place => place.Position)).ToList();
        foreach (var thing in things)
            Assert.All(ways, point => Assert.True(Vector3.Distance(point, thing.At) > 1, $"{thing.At} stands on a route"));
        // A shop's awning would stick out through the word that the child paints.
        foreach (var wall in plan.Places.Where(place => place.Kind == "wall").SelectMany(place => place.Spots))
            Assert.DoesNotContain(plan.Solids, house => house.Has("shop") && house.Side == wall.Side
                && Vector3.Clamp(wall.At, house.Min, house.Max) is var nearest && Vector3.Distance(nearest, wall.At) < 2.3f);
    }

    /// <summary>
    /// The number of cans is exact. The number for rows is a lower bound and may be up to twice as
    /// much: with 70, from 70 to 140 coins and lights are accepted.
    /// </summary>
    [Theory]
    [InlineData("Starwick", 200, 0)]
    [InlineData("GullQuay", 70, 13)]
    [InlineData("WashlineLanes", 40, 13)]
    [InlineData("ClatterYard", 40, 13)]
    [InlineData("LanternHill", 70, 0)]
    public void WhatLiesAboutCanBeReachedAndLiesInNothing(string name, int rows, int cans)
    {
        var town = Content.Current.Get<Town>(name);
        var zone = new Entity("Zone");
        TownScenery.Place(town, zone.Transform);
        TownSpawns.Build(town.Plan, zone.Transform);
        // Scenery and spawners must both stand before this frame, and the physics questions below
        // come after it.
        _loop.Frame(0.02f);

        var places = zone.GetAllInChildren<SpawnerBase>().SelectMany(spawner => spawner.GetSpawnLocations(), static (spawner, at) => (spawner.Settings!.Type!.Name, at.Position)).ToList();
        // Room for one hit is enough, since a single collider is already a fault and its name goes
        // into the message.
        var found = new Collider[1];
        foreach (var (type, at) in places)
        {
            Assert.True(Physics.InSphere(at, 0.3f, found) == 0, $"{type} at {at} lies in {found[0]?.Name}");
            // Coins and season lights may float, as on an arc; whatever else there is needs
            // something under it within 1.2.
            Assert.True(type is "Coin" or "SeasonLight" || Physics.Ray(at, -Vector3.UnitY, out _, 1.2f), $"{type} at {at} hangs in the air");
        }
        Assert.Equal(cans, places.Count(static place => place.Name == "SprayCan"));
        // Each spot for a taste or a power must have become exactly one thing to find.
        Assert.Equal(
            town.Plan.Places.Where(static place => place.Kind is "taste" or "power").Sum(static place => place.Spots.Count),
            places.Count(static place => place.Name is "Food" or "WingStar" or "UmbrellaStar"));
        Assert.InRange(places.Count(static place => place.Name is "Coin" or "SeasonLight"), rows, rows * 2);
        // They take the places of the cans.
        places.RemoveAll(static place => place.Name == "Magazine");
        // Each pair is compared once, as the later places are held against the current one.
        for (var i = 0; i < places.Count; i++)
            Assert.DoesNotContain(places.Skip(i + 1), other => Vector3.Distance(other.Position, places[i].Position) < 1);
    }

    [Fact]
    public void ALostCrateIsBackWhereItStood()
    {
        var place = Content.Current.Get<Town>("ClatterYard").Plan.Places.First(static place => place is { Kind: "crate", Size: "to carry" });
        TownThings.Build(place, new Entity("Yard").Transform, starter: null);
        var crate = FindFirst<CarryableObject>()!;
        // The crate isn't moved before the respawn, so this asks whether the spot it remembers is
        // the one where it was built.
        var stood = crate.Transform.Position;
        crate.OnRespawnInstant();
        _loop.Frame(0.02f);
        Assert.True(Vector3.Distance(stood, crate.Transform.Position) < 0.05f, $"{crate.Transform.Position} instead of {stood}");
    }

    [Fact]
    public void PigeonsFlyUpBeforeAChildAndComeBack()
    {
        new Entity("Camera").Add<Camera>();
        var flock = new Entity("Pigeons").Add<TownFlock>().Transform;
        var child = new Entity("Child").Transform;
        child.Position = new(0, 0, -25);
        child.Entity.Add<Pawn.PawnMotor>();

        // At 25 away the birds sit at height 0, with the child at 2 they are above 3 within two
        // seconds, and ten seconds after it has gone they are back at exactly 0.
        Assert.All(HeightsAfter(1, -25), height => Assert.Equal(0, height));
        Assert.All(HeightsAfter(2, -2), height => Assert.True(height > 3));
        Assert.All(HeightsAfter(10, -25), height => Assert.Equal(0, height));

        IEnumerable<float> HeightsAfter(float seconds, float away)
        {
            for (var time = 0f; time < seconds; time += 0.04f)
            {
                // The position is set again before each frame, so whatever a frame does to the
                // child can't add up.
                child.Position = new(0, 0, away);
                _loop.Frame(0.04f);
            }
            // The heights are copied at once, so they belong to this moment and not to when they
            // are read.
            return [.. flock.Children.Select(bird => bird.Position.Y)];
        }
    }
}
