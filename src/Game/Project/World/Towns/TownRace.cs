namespace Vorn.Project;

/// <summary>Puts up the race track that a town's list names: gates, the start line, and arrows along the easy way.</summary>
internal static class TownRace
{
    /// <summary>Metres between arrows, and from a gate's middle to where it is passed for certain.</summary>
    private const float Spacing = 5, Reach = 3.5f;

    /// <summary>Of the gates as they are drawn; a list may ask for wider ones.</summary>
    private const float GateWidth = 5.4f;

    /// <param name="zone">Takes the track into the life of the area.</param>
    public static void Build(TownPlan plan, TownPlace place, Transform zone)
    {
        var controller = new Entity("Race", zone);
        controller.SetActive(false);
        var track = new Entity(place.Name, controller.Transform);
        var scale = MathF.Max(1, Width(place) / GateWidth);
        var gates = place.Spots.Select((spot, i) => AddGate(spot, i, place.Spots.Count, scale, track.Transform)).ToList();
        AddStartLine(place.Spots[0], scale, track.Transform);
        AddArrows(plan, place, gates);
        track.Add<RaceTrack>().SetUp(gates);
        controller.Add<RaceTrackController>().SetUp(track.Get<RaceTrack>()!);
        controller.SetActive(true);
    }

    private static RaceTrackCheckPoint AddGate(TownSpot spot, int index, int count, float scale, Transform track)
    {
        var gate = Instantiate(Content.Current.Template(index == 0 || index == count - 1 ? "world/RaceFinish" : "world/RaceGate"), track);
        gate.Name = $"Gate {index}";
        gate.Transform.Place(spot.At, Angles.ToRotation(0, spot.Yaw, 0));
        gate.Transform.LocalScale = new(scale);
        var checkPoint = gate.Get<RaceTrackCheckPoint>()!;
        // The finish has its own fanfare.
        var sound = index == 0 ? "RaceGo" : index == count - 2 ? "RaceCheckpointLast" : index == count - 1 ? null : "RaceCheckpoint";
        if (sound != null)
            checkPoint.OnCheckPointEntered.Add(() => Content.Current.Get<AudioEvent>(sound).PlayOneShot());
        return checkPoint;
    }

    private static void AddStartLine(TownSpot start, float scale, Transform track)
    {
        var line = Instantiate(Content.Current.Template("world/StartLine"), track);
        line.Transform.Place(start.At + new Vector3(0, 0.04f, 0), Angles.ToRotation(0, start.Yaw, 0));
        line.Transform.LocalScale = new(scale);
    }

    /// <summary>Each gate shows the way from the one before it.</summary>
    private static void AddArrows(TownPlan plan, TownPlace place, List<RaceTrackCheckPoint> gates)
    {
        if (FindWay(plan, place) is not { } way)
            return;
        var ground = new TownGround(plan);
        var guides = gates.Select((gate, i) => new Entity($"Way to {i}", gate.Transform.Parent)).ToList();
        var (next, sinceArrow) = (0, 0f);
        for (var i = 0; i + 1 < way.Points.Count && next < gates.Count; i++)
        {
            var (from, to) = (way.Points[i], way.Points[i + 1]);
            var length = Vector3.Distance(from, to);
            for (var at = 0f; at < length && next < gates.Count; at++, sinceArrow++)
            {
                var here = Vector3.Lerp(from, to, at / length);
                if (Vector3.Distance(here, place.Spots[next].At) < Reach)
                    (next, sinceArrow) = (next + 1, 0);
                // Nobody needs to be shown the way on a rail, a stair or through the air.
                else if (sinceArrow >= Spacing && MathF.Abs(from.Y - to.Y) < 1 && ground.HeightBelow(here.X, here.Z, here.Y + 0.3f) is { } height)
                {
                    AddArrow(here with { Y = height + 0.05f }, to - from, guides[next].Transform);
                    sinceArrow = 0;
                }
            }
        }
        for (var i = 0; i < gates.Count; i++)
            gates[i].AddGuide(guides[i]);
    }

    private static TownTrack? FindWay(TownPlan plan, TownPlace place) =>
        plan.Routes.Find(route => route.Name.StartsWith("race-", StringComparison.Ordinal)) ?? plan.Routes.Find(route => route.Name == "race")
        ?? plan.Routes.Find(route => place.Name.EndsWith(route.Name, StringComparison.Ordinal));

    private static void AddArrow(Vector3 at, Vector3 direction, Transform parent)
    {
        var arrow = new Entity("Arrow", parent);
        arrow.Transform.Place(at, Angles.Facing(direction, Vector3.UnitY) * Angles.ToRotation(90, 0, 0));
        var picture = arrow.Add<SpriteRenderer>();
        (picture.Sprite, picture.Size, picture.Color, picture.Glow) = (Content.Current.Get<Sprite>("parts/way"), new(1.5f, 1.25f), Color.Hex(0xffd23c), 0.4f);
        arrow.Add<ArrowView>();
    }

    /// <summary>Comes up gently when its gate is the next.</summary>
    private sealed class ArrowView : Component
    {
        protected override void OnEnabled()
        {
            var picture = Get<SpriteRenderer>()!;
            picture.Color = picture.Color.WithAlpha(0);
            picture.TweenAlpha(0.9f, 0.4f);
        }
    }

    /// <summary>"gates 8 wide"</summary>
    private static float Width(TownPlace place) =>
        place.Size.Split(' ').Select(word => float.TryParse(word, System.Globalization.CultureInfo.InvariantCulture, out var width) ? width : 0).Max();
}
