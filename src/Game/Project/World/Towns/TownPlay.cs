using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>
/// What a town is beyond its scenery: rails and wires to ride, machines that carry and throw, coins, and a sea to keep out of.
/// Stands beside the <see cref="TownScenery"/> that shows them.
/// </summary>
[Needs(typeof(TownScenery))]
public sealed class TownPlay : Component
{
    /// <summary>Thick enough not to be missed in one step, thin enough to be left by a jump.</summary>
    private const float Thickness = 0.2f;

    /// <summary>The pawn is caught when it has sunk to its chest.</summary>
    private const float SeaDepth = 1.2f;

    /// <summary>Below the zone, so that all of it takes part in the area's life.</summary>
    protected override void OnCreated()
    {
        var plan = Get<TownScenery>()!.Town.Plan;
        AddRails(plan);
        var zone = Entity.Scene!.Roots.SelectMany(static root => root.GetAllInChildren<Zone>(includeInactive: true)).FirstOrDefault()?.Transform;
        var gates = zone == null ? null : new TownGates(plan, Transform, zone);
        zone ??= Transform;
        // A town can be shown without the game's content.
        var hasContent = Scenes.Source is Content;
        var levers = hasContent ? TownThings.Levers(plan, zone) : null;
        foreach (var place in plan.Places)
        {
            var host = gates?.HostOf(place) ?? zone;
            var starter = place.Size.EndsWith("by lever", StringComparison.Ordinal) ? levers : gates?.StarterOf(place);
            TownMachines.Build(place, host, starter, plan.Sea);
            if (hasContent)
                TownThings.Build(place, host, starter);
        }
        if (hasContent)
            TownActivities.Build(plan, zone, place => gates?.HostOf(place) ?? zone);
        TownSpawns.Build(plan, zone);
        gates?.Wake();
        if (plan.Sea is { } height)
            AddSea(height);
    }

    private void AddSea(float height)
    {
        var sea = new Entity("Sea", Transform);
        sea.SetActive(false);
        sea.Transform.Position = new(0, height - SeaDepth - 10, 0);
        var water = sea.Add<BoxCollider>();
        (water.IsTrigger, water.Size) = (true, new(1000, 20, 1000));
        var trigger = sea.Add<Trigger>();
        trigger.EventType = Trigger.TriggerEventType.Enter;
        var death = sea.Add<DeathCollision>();
        death.Listen(trigger);
        death.DeathType = DeathHandlerConfig.PawnDeathType.DeathByWater;
        sea.SetActive(true);
        if (Scenes.Source is not Content content)
            return;
        var splash = Instantiate(content.Template("effects/SmallSplash"), sea.Transform);
        death.OnThingFellIn += place =>
        {
            splash.Transform.Position = place with { Y = height };
            splash.Get<ParticleSystem>()!.Play();
            splash.GetInChildren<AudioEventPlayer>()!.PlayOneShot(content.Get<AudioEvent>("WaterSplashSmall"));
        };
    }

    private void AddRails(TownPlan plan)
    {
        var ground = new TownGround(plan);
        foreach (var track in plan.Tracks)
        {
            var entity = new Entity(track.Name, Transform);
            entity.SetActive(false);
            // Triggers, so that nobody bumps into a rail that he does not ride; the body hands their news to the rail.
            entity.Add<Body>().IsKinematic = true;
            entity.Add<GrindObject>().SetUp(track.Kind == "zip", track.IsLoop, track.Speed);
            foreach (var point in track.Points)
                new Entity("Knot", entity.Transform).Transform.Position = point;
            for (var i = 0; i + 1 < track.Points.Count; i++)
            {
                var (from, to) = (track.Points[i], track.Points[i + 1]);
                var piece = new Entity("Piece", entity.Transform.Children[i]);
                piece.Transform.Place((from + to) / 2, Angles.Facing(to - from, Vector3.UnitY));
                var collider = piece.Add<BoxCollider>();
                (collider.IsTrigger, collider.Size) = (true, new(Thickness, Thickness, Vector3.Distance(from, to)));
            }
            entity.SetActive(true);
            if (!track.IsLoop && ground.HeightBelow(track.Points[0].X, track.Points[0].Z, track.Points[0].Y) > track.Points[0].Y - 2)
                RailMouth.Add(track, Transform);
        }
    }
}
