using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Puts out of the content what a town's table has ready for the child: crates, bombs, levers, a chair that rides.</summary>
internal static class TownThings
{
    /// <param name="starter">What a look waits for.</param>
    public static void Build(TownPlace place, Transform parent, TriggerBase? starter)
    {
        switch (place.Kind)
        {
            case "crate":
                foreach (var spot in place.Spots)
                    Put(place.Size == "to carry" ? "world/LooseCrate" : "world/Crate", place, spot with { At = spot.At + new Vector3(0, 0.48f, 0) }, parent);
                break;
            case "bomb":
                Put("world/BombRack", place, place.Spots[0], parent);
                break;
            case "heap":
                foreach (var spot in place.Spots)
                    Put("world/ScrapHeap", place, spot, parent);
                break;
            case "look" when starter != null:
                var look = new Entity(place.Name, parent);
                look.SetActive(false);
                Put("towns/" + place.Name[5..], place, place.Spots[0], look.Transform);
                starter.SubscribeToTrigger(signal => look.SetActive(signal.Value));
                break;
            case "seat" when place.Spots is [var below, var above, ..]:
                Put("world/FloatingChair", place, below, parent).Find("Top")!.Position = above.At;
                break;
        }
    }

    /// <summary>On while all levers of the town are down; none without levers.</summary>
    public static TriggerBase? Levers(TownPlan plan, Transform parent)
    {
        var levers = plan.Places.Where(static place => place.Kind == "lever")
            .SelectMany(place => place.Spots.Select(spot => (TriggerBase)Put("world/Lever", place, spot, parent).Entity.GetInChildren<Trigger>()!)).ToList();
        if (levers.Count < 2)
            return levers.FirstOrDefault();
        var entity = new Entity("All levers", parent);
        entity.SetActive(false);
        var all = entity.Add<TriggerLogicNode>();
        all.SetUp(TriggerLogicNode.TriggerLogicNodeType.And, levers);
        entity.SetActive(true);
        return all;
    }

    private static Transform Put(string template, TownPlace place, TownSpot spot, Transform parent)
    {
        // It wakes where it stands: what is carried off comes back there. Their fronts look to -z.
        var thing = Instantiate(Content.Current.Template(template), spot.At, Angles.ToRotation(0, spot.Yaw - 180, 0), parent);
        thing.Name = place.Name;
        return thing.Transform;
    }
}
