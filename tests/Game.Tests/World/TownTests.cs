namespace Vorn.Project.Tests;

public sealed class TownTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public TownTests() => GameHost.OpenContent([Path.Combine(PawnStage.Root, "content")]);

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void WrongLinesAreNamedWithTheirNumber()
    {
        var problem = Assert.Throws<ContentException>(() => TownReader.Read("Test", ["base -9", "floor 0:10 0:10 0 cobble ; 0:x 0:10 0 cobble"]));
        Assert.Contains("Test.town:2: floor 0:10 0:10 0 cobble ; 0:x 0:10 0 cobble: x is no number", problem.Message);
        Assert.Contains("no word tower", Assert.Throws<ContentException>(() => TownReader.Read("Test", ["tower 1,2 3"])).Message);
    }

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

        foreach (var spot in things.Concat(walks))
            Assert.True(ground.HeightBelow(spot.At.X, spot.At.Z, spot.At.Y + 0.3f) is { } height && MathF.Abs(height - spot.At.Y) < 0.15f, $"nothing to stand on at {spot.At}");
        // The white line only goes round a basin; the others lead to doors.
        var lines = plan.Paint.Where(line => line.Name != "white").SelectMany(line => MathUtilities.EvaluateLinearPath(line.Points, 0, float.PositiveInfinity, 0.5f, isZipline: false));
        var ways = plan.Routes.SelectMany(route => route.Points).Concat(lines.Select(static place => place.Position)).ToList();
        foreach (var thing in things)
            Assert.All(ways, point => Assert.True(Vector3.Distance(point, thing.At) > 1, $"{thing.At} stands on a route"));
    }

    [Theory]
    [InlineData("Starwick", 200, 0)]
    [InlineData("GullQuay", 70, 12)]
    [InlineData("WashlineLanes", 40, 13)]
    [InlineData("ClatterYard", 40, 13)]
    [InlineData("LanternHill", 70, 0)]
    public void WhatLiesAboutCanBeReachedAndLiesInNothing(string name, int rows, int cans)
    {
        var town = Content.Current.Get<Town>(name);
        var zone = new Entity("Zone");
        TownScenery.Place(town, zone.Transform);
        TownSpawns.Build(town.Plan, zone.Transform);
        _loop.Frame(0.02f);

        var places = zone.GetAllInChildren<SpawnerBase>().SelectMany(spawner => spawner.GetSpawnLocations(), static (spawner, at) => (spawner.Settings!.Type!.Name, at.Position)).ToList();
        var found = new Collider[1];
        foreach (var (type, at) in places)
        {
            Assert.True(Physics.InSphere(at, 0.3f, found) == 0, $"{type} at {at} lies in {found[0]?.Name}");
            Assert.True(type is "Coin" or "SeasonLight" || Physics.Ray(at, -Vector3.UnitY, out _, 1.2f), $"{type} at {at} hangs in the air");
        }
        Assert.Equal(cans, places.Count(static place => place.Name == "SprayCan"));
        Assert.Equal(
            town.Plan.Places.Where(static place => place.Kind is "taste" or "power").Sum(static place => place.Spots.Count),
            places.Count(static place => place.Name is "Food" or "WingStar" or "UmbrellaStar"));
        Assert.InRange(places.Count(static place => place.Name is "Coin" or "SeasonLight"), rows, rows * 2);
        // They take the places of the cans.
        places.RemoveAll(static place => place.Name == "Magazine");
        for (var i = 0; i < places.Count; i++)
            Assert.DoesNotContain(places.Skip(i + 1), other => Vector3.Distance(other.Position, places[i].Position) < 1);
    }

    [Fact]
    public void PigeonsFlyUpBeforeAChildAndComeBack()
    {
        new Entity("Camera").Add<Camera>();
        var flock = new Entity("Pigeons").Add<TownFlock>().Transform;
        var child = new Entity("Child").Transform;
        child.Position = new(0, 0, -25);
        child.Entity.Add<Pawn.PawnMotor>();

        Assert.All(HeightsAfter(1, -25), height => Assert.Equal(0, height));
        Assert.All(HeightsAfter(2, -2), height => Assert.True(height > 3));
        Assert.All(HeightsAfter(10, -25), height => Assert.Equal(0, height));

        IEnumerable<float> HeightsAfter(float seconds, float away)
        {
            for (var time = 0f; time < seconds; time += 0.04f)
            {
                child.Position = new(0, 0, away);
                _loop.Frame(0.04f);
            }
            return [.. flock.Children.Select(bird => bird.Position.Y)];
        }
    }
}
