namespace Vorn.Project;

/// <summary>Lays out the places for the people that the town's list names: "npc baker" and where he goes. Vendors stand behind their counters.</summary>
[Needs(typeof(TownScenery))]
public sealed class TownPeople : Component
{
    /// <summary>Farther away nobody sees them.</summary>
    private const float Reach = 60;

    [Authored] private Entity _figure = null!;

    /// <summary>Those who stand around, in turn.</summary>
    [Authored] private List<AmbientCharacterSpawnPointConfig> _friends = [];

    /// <summary>Those behind the counters, in turn.</summary>
    [Authored] private List<Townsperson> _vendors = [];

    // The places must be there when the area is entered.
    protected override void OnCreated()
    {
        var (friends, vendors) = (0, 0);
        foreach (var place in Get<TownScenery>()!.Town.Plan.Places)
            if (place.Kind == "npc" && Content.Current.GetOrNull<AmbientCharacterSpawnPointConfig>(NameOf(place)) is { } person)
                Place(person, place.Spots, place.Size == "path");
            else if (place.Kind is "gear" or "food" && _vendors.Count > 0)
                Add(_vendors[vendors++ % _vendors.Count], Behind(place.Spots[0]));
            else if (place.Kind == "people" && _friends.Count > 0)
                foreach (var spot in place.Spots)
                    Place(_friends[friends++ % _friends.Count], [spot], isPath: false);
    }

    /// <summary>A step behind the place where the customer is served.</summary>
    private static TownSpot Behind(TownSpot counter) =>
        counter with { At = counter.At - Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(0, counter.Yaw, 0)) * 0.3f };

    /// <summary>"npc cat lady" is called CatLady.</summary>
    internal static string NameOf(TownPlace place) =>
        string.Concat(place.Name.Split(' ')[1..].Select(word => char.ToUpperInvariant(word[0]) + word[1..]));

    private void Place(AmbientCharacterSpawnPointConfig person, IReadOnlyList<TownSpot> spots, bool isPath)
    {
        var point = new Entity(person.Name, Transform);
        point.Transform.Place(spots[0].At, Angles.ToRotation(0, spots[0].Yaw, 0));
        if (isPath)
        {
            point.Add<PatrolPath>();
            point.Add<AmbientCharacterLookAroundWaypoint>();
            foreach (var spot in spots.Skip(1))
            {
                var corner = new Entity("Waypoint", point.Transform);
                corner.Transform.Position = spot.At;
                corner.Add<AmbientCharacterLookAroundWaypoint>();
            }
        }
        point.Add<AmbientCharacterSpawnPoint>().SetUp(person);
    }

    private void Add(Townsperson person, TownSpot spot)
    {
        var figure = Instantiate(_figure, spot.At, Angles.ToRotation(0, spot.Yaw, 0), Transform);
        figure.Name = person.Name;
        figure.Transform.LocalScale = new(person.Size);
        person.Dress(figure.Transform);
        foreach (var renderer in figure.GetAllInChildren<MeshRenderer>())
            renderer.Reach = Reach;
    }
}
