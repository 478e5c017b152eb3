namespace Vorn.Journeys;

/// <summary>An area of two zones, made by the test and entered in the running game.</summary>
public sealed class ZoneTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zones-").FullName;
    private readonly AreaConfig _config = new() { Name = "Test", StartingZoneId = "First" };
    private readonly List<string> _heard = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ZonesOpenForGoodAndTellTheirObjects()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var (areaLogic, profile) = (GameRun.Game.AreaLogic, GameRun.Game.Profile.Area);
        areaLogic.UnloadCurrentArea();
        AddZone("First");
        AddZone("Second");
        var state = profile.GetArea(_config.Id);
        state.Unlock(_config);
        var area = new Entity("Test").Add<Area>();
        areaLogic.EnterArea(new(_config, state), area, null, null, SceneTimeOfDay.Day);
        Assert.Equal(["First: 0 stars", "Second: 0 stars", "First: in First", "First: entered"], _heard);
        _heard.Clear();

        new RequestGateUnlockEvent(_config.Id, "Second").Raise();
        new RequestGateUnlockEvent(_config.Id, "Nowhere").Raise();
        Assert.Equal(["First: Second open", "Second: Second open"], _heard);
        Assert.Equal(["First", "Second"], profile.GetArea(_config.Id).UnlockedZones.Keys.Order());

        // Where the child stands next time. Zones come and go with updates; a place to stand is always there.
        state.UnlockedZones["Renamed"] = true;
        foreach (var (current, wanted, expected) in new[]
        {
            (null, null, "First"), ("Second", null, "Second"), ("First", "Second", "Second"), ("Renamed", null, "First"), ("Locked", null, "First"), ("Second", "Nowhere", "First"),
        })
        {
            state.CurrentZone = current;
            var start = area.Construct(_config, state, wanted, SceneTimeOfDay.Day, new(GameRun.Game.GameConfig.AreaOrderSystemConfig, new())).StartingZone;
            Assert.Equal((expected, expected), (start.Id, Assert.Single(PawnSpawnLocation.AllObjects).GetInParents<Zone>()!.Id));
        }
    }

    private void AddZone(string name)
    {
        var zone = new Entity(name);
        new Entity("Start", zone.Transform).Add<PawnSpawnLocation>();
        new Entity("Listener", zone.Transform).Add<Listener>().Heard = line => _heard.Add($"{name}: {line}");
        zone.Add<Zone>();
    }

    private sealed class Listener : Component, IAreaLogicHandler, IWordStarProfileView
    {
        public Action<string> Heard = null!;

        public bool ActiveWhileZoneIsLocked => false;

        public void AreaEntered(AreaContext areaContext, Area area) => Heard("entered");
        public void ZoneEntered(Zone zone) => Heard("in " + zone.Id);
        public void ZoneUnlocked(Zone zone) => Heard(zone.Id + " open");
        public void WordStarsChanged(int stars, bool beforeAreaEnter) => Heard($"{stars} stars");
    }
}
