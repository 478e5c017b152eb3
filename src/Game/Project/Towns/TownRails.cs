using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Makes the rails and wires of a town rideable. Stands beside its <see cref="TownScenery"/>, which shows them.</summary>
[Needs(typeof(TownScenery))]
public sealed class TownRails : Component
{
    /// <summary>Thick enough not to be missed in one step, thin enough to be left by a jump.</summary>
    private const float Thickness = 0.2f;

    protected override void OnStarted() => Build(Get<TownScenery>()!.Town.Plan, Transform);

    internal static void Build(TownPlan plan, Transform parent)
    {
        foreach (var track in plan.Tracks)
        {
            var entity = new Entity(track.Name, parent);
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
        }
    }
}
