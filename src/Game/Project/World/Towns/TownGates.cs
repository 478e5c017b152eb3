using System.Globalization;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>
/// Builds what a town's table says of ways that open: zones with their gates and doors, what wakes for word stars, and the ring
/// that leads home. The first zone of the table is the one that the scene has; another needs a gate with doors or an unlock to open it.
/// </summary>
internal sealed class TownGates
{
    private const float Height = 6;

    /// <summary>Who leaves over the roofs has left too.</summary>
    private const float HeightAround = 24;

    private readonly TownPlan _plan;
    private readonly Transform _parent;
    private readonly Transform _main;
    private readonly Dictionary<string, Transform> _zones = [];

    /// <param name="parent">What holds the zones that are built here.</param>
    /// <param name="main">The scene's own zone.</param>
    public TownGates(TownPlan plan, Transform parent, Transform main)
    {
        (_plan, _parent, _main) = (plan, parent, main);
        var rows = plan.Places.Where(static place => place.Kind == "zone").Skip(1).ToList();
        foreach (var row in rows)
            if (Gate(row) != null || Unlock(row) != null)
                AddZone(row);
        var outside = Asleep("Doors", main);
        foreach (var place in plan.Places)
            if (place.Kind == "door" && !rows.Exists(row => _zones.ContainsKey(NameOf(row)) && Covers(row, place.Spots[0].At)))
                AddDoor(place, outside);
            else if (place.Kind == "home")
                Put("world/HomeRing", place, outside);
        outside.Entity.SetActive(true);
        foreach (var place in plan.Places.Where(static place => place.Kind == "trip"))
            AddTrip(place);
    }

    /// <summary>
    /// Where the thing of a row belongs: "3 x 3, with Heron's Back" sleeps as long as that zone is locked,
    /// "3 x 3, 170 stars" until somebody opens its lock.
    /// </summary>
    public Transform HostOf(TownPlace place)
    {
        if (place.Zone is { } zone)
            return _zones.TryGetValue(zone, out var host) ? host : throw new FormatException($"{place.Name}: there is no zone {zone}.");
        if (place.Kind != "lift" || Stars(place) is not { } stars)
            return _main;
        var holder = Asleep(place.Name, _main);
        var gate = Put("world/StarLimit", place, holder).Get<WordStarLimitGate>()!;
        gate.RequiredStars = stars;
        holder.Entity.SetActive(true);
        return gate.Graphics.UnlockedElements.Transform;
    }

    /// <summary>Once all is in its place: a zone gathers what takes part in the area's life only when it wakes.</summary>
    public void Wake()
    {
        foreach (var awake in _zones.Values)
            awake.Parent!.Entity.SetActive(true);
    }

    /// <summary>What a machine "3 x 3, by Otto" waits for: on once that zone is open. None for other machines.</summary>
    public TriggerBase? StarterOf(TownPlace place) =>
        place.Size.Split(", ").FirstOrDefault(static part => part.StartsWith("by ", StringComparison.Ordinal)) is { } starter
        && _zones.TryGetValue(starter[3..], out var awake) ? awake.Parent!.Get<Trigger>() : null;

    private void AddZone(TownPlace row)
    {
        var name = NameOf(row);
        var zone = Asleep(name, _parent);
        var start = new Entity("Start", zone);
        start.Transform.Place(row.Spots[0].At, Angles.ToRotation(0, row.Spots[0].Yaw, 0));
        start.Add<PawnSpawnLocation>();
        if (Numbers(row) is [var width, var depth, ..])
            AddBounds(zone, row.Spots[^1].At, new(width, Height, depth));
        if (Gate(row) is { } gate)
        {
            // "9 x 7, GlassGate" has wings of its own.
            var wings = gate.Size.Split(", ") is [_, var own] ? own : Unlock(row) == null ? "Gate" : "ZoneGate";
            var arch = Put("world/" + wings, gate, zone);
            foreach (var door in _plan.Places.Where(place => place.Kind == "door" && Covers(row, place.Spots[0].At)))
                AddDoor(door, arch.Transform);
            arch.Get<AreaGate>()?.SetUp(Step(gate.Name[5..]));
        }
        var unlocker = zone.Entity.GetInChildren<ZoneUnlocker>(includeInactive: true);
        if (Unlock(row) is { } unlock)
            (unlocker ?? Put("world/ZoneUnlocker", unlock, zone).Get<ZoneUnlocker>()!).SetUp(new() { Name = name, TargetZoneIds = [name], MinWordStars = Stars(unlock) ?? 0 });
        var awake = new Entity("Awake", zone);
        _zones[name] = awake.Transform;
        var open = zone.Entity.Add<Zone>();
        open.OnZoneLocked.Add(() => awake.SetActive(false));
        var signal = zone.Entity.Add<Trigger>();
        (signal.Type, signal.Modifier) = (Trigger.TriggerType.CodeEvent, Trigger.TriggerModifier.OnlyOnce);
        open.OnZoneUnlocked.Add(() =>
        {
            awake.SetActive(true);
            signal.EmitTriggerWithSignal(TriggerEventSignal.ByCode(true));
        });
    }

    private void AddDoor(TownPlace place, Transform parent)
    {
        var area = Content.Current.Get<AreaConfig>(place.Name[5..].Replace(" ", ""));
        var door = Put("world/Door", place, parent);
        door.Get<AreaDoor>()!.SetUp(area, Step(place.Name[5..]));
        // "5 x 5, mural-whale": what hangs beside it once the place is won back.
        if (place.Size.Split(", ") is [_, var mural])
            door.GetInChildren<SpriteRenderer>(includeInactive: true)!.Sprite = Content.Current.Get<Sprite>("walls/" + mural);
    }

    /// <summary>"trip Star Lap", with a race in this town: it begins at once, at the second spot.</summary>
    private void AddTrip(TownPlace place)
    {
        var trip = Put("world/Trip", place, _main);
        trip.Get<WorldAreaTeleporter>()!.Init(Content.Current.Get<AreaConfig>(_plan.Name), Enum.Parse<ActivityType>(place.Size));
        trip.GetInChildren<DoorSign>()!.DoorSignText.Text = place.Name[5..];
        trip.Get<AreaDoorTeleporter>()!.PawnSpawnLocation.Transform.Place(place.Spots[^1].At, Angles.ToRotation(0, place.Spots[^1].Yaw, 0));
    }

    /// <summary>Who comes in is in this zone; who leaves is in the scene's own again.</summary>
    private void AddBounds(Transform zone, Vector3 center, Vector3 size)
    {
        const float Rim = 1;
        var inside = Volume("Inside", zone, center);
        Box(inside, default, size);
        var outside = Volume("Around " + zone.Name, _main, center);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Box(outside, new(side * (size.X / 2 + Rim * 1.5f), 0, 0), new(Rim, HeightAround, size.Z + 4 * Rim));
            Box(outside, new(0, 0, side * (size.Z / 2 + Rim * 1.5f)), new(size.X + 4 * Rim, HeightAround, Rim));
        }
        inside.SetActive(true);
        outside.SetActive(true);

        static Entity Volume(string name, Transform parent, Vector3 at)
        {
            var volume = Asleep(name, parent).Entity;
            volume.Transform.Position = at;
            volume.Add<PawnTrigger>();
            volume.Add<ZoneEnterTrigger>();
            return volume;
        }

        static void Box(Entity volume, Vector3 center, Vector3 size)
        {
            var box = volume.Add<BoxCollider>();
            (box.IsTrigger, box.Center, box.Size) = (true, center + new Vector3(0, size.Y / 2 - 0.5f, 0), size);
        }
    }

    private TownPlace? Gate(TownPlace zone) => _plan.Places.Find(place =>
        place.Kind == "gate" && Vector3.Distance(place.Spots[0].At, zone.Spots[^1].At) < 16
        && (Unlock(zone) != null || _plan.Places.Exists(door => door.Kind == "door" && Covers(zone, door.Spots[0].At))));

    private TownPlace? Unlock(TownPlace zone) => _plan.Places.Find(place => place.Name == "unlock " + NameOf(zone));

    private static bool Covers(TownPlace zone, Vector3 at)
    {
        var way = Vector3.Abs(at - zone.Spots[^1].At);
        return Numbers(zone) is [var width, var depth, ..] && way.X <= width / 2 + 1 && way.Z <= depth / 2 + 1;
    }

    private static Entity Put(string template, TownPlace place, Transform parent)
    {
        var thing = Instantiate(Content.Current.Template(template), parent);
        thing.Name = place.Name;
        // Their fronts look to -z.
        thing.Transform.Place(place.Spots[0].At, Angles.ToRotation(0, place.Spots[0].Yaw - 180, 0));
        return thing;
    }

    private static Transform Asleep(string name, Transform parent)
    {
        var entity = new Entity(name, parent);
        entity.SetActive(false);
        return entity.Transform;
    }

    /// <summary>Done once the camera has shown the child that it can be opened.</summary>
    private static FtueId? Step(string name) => Content.Current.GetOrNull<FtueId>(name.Replace(" ", "") + "Seen");

    private static string NameOf(TownPlace zone) => zone.Name[5..];

    private static int? Stars(TownPlace place) =>
        place.Size.Split(", ").FirstOrDefault(static part => part.EndsWith(" stars", StringComparison.Ordinal)) is { } stars
            ? int.Parse(stars.Split(' ')[0], CultureInfo.InvariantCulture) : null;

    /// <summary>"13 x 22"; words instead leave a zone without bounds.</summary>
    private static float[] Numbers(TownPlace place) =>
        [.. place.Size.Split(" x ").Select(static part => float.TryParse(part.Split(',')[0], CultureInfo.InvariantCulture, out var number) ? number : float.NaN).Where(float.IsFinite)];
}
