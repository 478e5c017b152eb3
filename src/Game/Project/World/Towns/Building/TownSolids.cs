/*
 * Builds the bodies that things collide with, from the same plan that TownShapes draws. The
 * constructor does all the work: it walks through decor, solids, lamps, trees, props and places,
 * and sorts each into a Group by the name of its surface. Upright boxes go to the group's Boxes in
 * the plan's space, slopes and round shapes to its Mesh. Props and places are measured in the
 * space of their spot and turned by its side. Measures are written out here a second time, so a
 * changed drawing needs a matching change here.
 */
namespace Vorn.Project;

/// <summary>What bodies meet: boxes where a box will do, plain meshes for slopes and round things. Sorted by what the ground is made of.</summary>
internal sealed class TownSolids
{
    /// <summary>Everything of one material; steps sound different on wood.</summary>
    public sealed class Group(string surface)
    {
        public string Surface { get; } = surface;
        public List<Bounds> Boxes { get; } = [];
        public MeshBuilder Mesh { get; } = new() { LeastOccluder = float.PositiveInfinity };
    }

    /// <summary>
    /// Filled by Of, which makes a group when its surface is first asked for.
    /// </summary>
    private readonly Dictionary<string, Group> _groups = [];
    private readonly bool _hasSnow;

    /// <param name="decor">Pots and crates along the walls.</param>
    public TownSolids(TownPlan plan, IEnumerable<Vector3> decor)
    {
        // Must be set before the solids are added, because SurfaceOf reads it.
        _hasSnow = plan.HasSnow;
        // Boxes are given by their middle, so half the height is added to let them stand on the
        // point; lamps and trees below do the same.
        foreach (var at in decor)
            Box("stone", at + new Vector3(0, 0.3f, 0), new(0.6f));
        // Soft solids are drawn but stop nobody.
        foreach (var solid in plan.Solids)
            if (!solid.IsSoft)
                Add(solid);
        foreach (var lamp in plan.Lamps)
            Box("metal", lamp + new Vector3(0, 2, 0), new(0.35f, 4, 0.35f));
        foreach (var tree in plan.Trees)
            Box("wood", tree + new Vector3(0, 1.3f, 0), new(0.45f, 2.6f, 0.45f));
        foreach (var (kind, spot) in plan.Props)
            AddProp(kind, spot);
        foreach (var place in plan.Places)
            foreach (var spot in place.Spots)
                AddPlace(place.Kind, spot);
    }

    /// <summary>
    /// A group can hold boxes, a mesh or neither: Add asks for the group before it knows whether
    /// the form adds anything, as with a star.
    /// </summary>
    public IEnumerable<Group> Groups => _groups.Values;

    private Group Of(string surface)
    {
        if (!_groups.TryGetValue(surface, out var group))
            _groups[surface] = group = new(surface);
        return group;
    }

    private void Box(string surface, Vector3 center, Vector3 size) => Of(surface).Boxes.Add(Bounds.Around(center, size));

    /// <summary>A box in the space of a spot that faces -z when it looks south.</summary>
    private void Box(string surface, TownSpot spot, Vector3 center, Vector3 size)
    {
        var turn = Angles.ToRotation(0, TownSite.YawOf(spot.Side), 0);
        // The turn can make a measure negative, hence Abs: a size of 2, 1, 4 turned by 90 becomes
        // 4, 1, 2. This holds for quarter turns alone, which are all that YawOf gives; at other
        // angles a straight box would not fit.
        Box(surface, spot.At + Vector3.Transform(center, turn), Vector3.Abs(Vector3.Transform(size, turn)));
    }

    private void Add(TownSolid solid)
    {
        var surface = SurfaceOf(solid);
        var mesh = Of(surface).Mesh;
        // The form picks the shape, and kind or words refine it. The narrower cases stand above
        // the plain ones, or a gable would become a box and a star a solid drum.
        switch (solid.Form)
        {
            case TownForm.Box when solid.Kind == "gable":
                Gable(mesh, solid);
                break;
            case TownForm.Box:
                Of(surface).Boxes.Add(new(solid.Min, solid.Max));
                break;
            case TownForm.Ramp:
                Ramp(mesh, solid);
                break;
            case TownForm.Drum when solid.Kind == "star":
                break;
            case TownForm.Drum when solid.Has("glass"):
                TownGlass.AddSolid(mesh, solid);
                break;
            case TownForm.Drum:
                // As in the drawing, y stays at zero so that profiles use the plan's heights. Both
                // profiles begin and end on the axis, which closes them above and below.
                using (mesh.At(solid.Center with { Y = 0 }))
                    if (solid.Kind == "cone")
                        mesh.Lathe([new(0, solid.Min.Y - 0.15f), new(solid.Radius, solid.Min.Y), new(0, solid.Max.Y)], 16);
                    else
                        mesh.Lathe([new(0, solid.Min.Y), new(solid.Radius, solid.Min.Y), new(solid.Radius, solid.Max.Y), new(0, solid.Max.Y)], solid.Radius > 3 ? 28 : 14);
                break;
            case TownForm.Spiral:
                Spiral(mesh, solid);
                break;
        }
    }

    /// <summary>
    /// Colour goes first and kind is asked only for colours not named here, so a hedge in "grass"
    /// sounds like grass, not wood. What is left over is powder in a town with snow and stone
    /// elsewhere.
    /// </summary>
    private string SurfaceOf(TownSolid solid) => solid.Color switch
    {
        "grass" or "pine" => "grass",
        "sand" => "sand",
        "dirt" => "dirt",
        "snow" => "snow",
        "ice" => "ice",
        "plank" => "wood",
        "iron" or "rust" => "metal",
        _ => solid.Kind is "cont" or "car" ? "metal" : solid.Kind is "awning" ? "awning" : solid.Kind is "book" or "hedge" ? "wood" : _hasSnow ? "powder" : "stone",
    };

    private static void Gable(MeshBuilder mesh, TownSolid roof)
    {
        // South and north mean a ridge along z; for the other sides the same outline is turned by
        // 90 and the two measures change places.
        var alongZ = roof.Side is TownSide.South or TownSide.North;
        var (across, along) = alongZ ? (roof.Size.X, roof.Size.Z) : (roof.Size.Z, roof.Size.X);
        // The triangle reaches 0.3 past the solid at the eaves, the ends and the ridge. With 8
        // across and a height of 3 its corners are -4.3 and 4.3 at the foot and 3.3 at the top.
        using (mesh.At(roof.Center with { Y = roof.Min.Y }, yaw: alongZ ? 0 : 90))
            mesh.Extrude([new(-across / 2 - 0.3f, 0), new(across / 2 + 0.3f, 0), new(0, roof.Size.Y + 0.3f)], -along / 2 - 0.3f, along / 2 + 0.3f);
    }

    /// <summary>Stairs are ramps to whoever walks on them.</summary>
    private static void Ramp(MeshBuilder mesh, TownSolid ramp)
    {
        var isTurned = ramp.Side is TownSide.East or TownSide.West;
        var (across, along) = isTurned ? (ramp.Size.Z, ramp.Size.X) : (ramp.Size.X, ramp.Size.Z);
        // Here +z looks to the side, so that the way climbs or falls from From at -z to To at +z.
        // TownSite.YawOf turns -z there instead, so its angles lie half a turn from these and
        // cannot be used in their place.
        var yaw = ramp.Side switch { TownSide.North => 0, TownSide.East => 90, TownSide.South => 180, _ => 270 };
        var (x, z) = (across / 2, along / 2);
        var bottom = ramp.Min.Y;
        // This stands square on the slope: from 0 up to 3 over a length of 4 it is 0, 4, -3,
        // shortened to 0, 0.8, -0.6.
        var up = Vector3.Normalize(new(0, along, ramp.From - ramp.To));
        using (mesh.At(ramp.Center with { Y = 0 }, yaw: yaw))
        {
            // The slope comes first, then the four walls down to Min.Y; there is no face
            // underneath.
            mesh.Quad(new(-x, ramp.From, -z), new(x, ramp.From, -z), new(x, ramp.To, z), new(-x, ramp.To, z), up);
            mesh.Quad(new(-x, bottom, -z), new(x, bottom, -z), new(x, ramp.From, -z), new(-x, ramp.From, -z), -Vector3.UnitZ);
            mesh.Quad(new(-x, bottom, z), new(x, bottom, z), new(x, ramp.To, z), new(-x, ramp.To, z), Vector3.UnitZ);
            mesh.Quad(new(-x, bottom, -z), new(-x, bottom, z), new(-x, ramp.To, z), new(-x, ramp.From, -z), -Vector3.UnitX);
            mesh.Quad(new(x, bottom, -z), new(x, bottom, z), new(x, ramp.To, z), new(x, ramp.From, -z), Vector3.UnitX);
        }
    }

    private static void Spiral(MeshBuilder mesh, TownSolid spiral)
    {
        // Rounding up keeps a piece to 12 degrees at most: a turn of 100 degrees gives 9 pieces of
        // about 11.1. Equal angles give none, and nothing is built.
        var pieces = (int)MathF.Ceiling(MathF.Abs(spiral.ToAngle - spiral.FromAngle) / 12);
        for (var i = 0; i < pieces; i++)
        {
            // The end of one piece is worked out like the start of the next, so they join without
            // a step.
            var (low, high) = (spiral.Min.Y + spiral.Size.Y * i / pieces, spiral.Min.Y + spiral.Size.Y * (i + 1) / pieces);
            mesh.Quad(At(spiral.From, i, low), At(spiral.To, i, low), At(spiral.To, i + 1, high), At(spiral.From, i + 1, high), Vector3.UnitY);
            // The underside follows the way 0.45 lower, for heads that come from below.
            mesh.Quad(At(spiral.From, i, low - 0.45f), At(spiral.To, i, low - 0.45f), At(spiral.To, i + 1, high - 0.45f), At(spiral.From, i + 1, high - 0.45f), -Vector3.UnitY);
            // The railing keeps runners on the way.
            var outwards = Vector3.Normalize((At(1, i, 0) - At(0, i, 0)) with { Y = 0 });
            // The rail stands at the radius To, from the underside to 0.2 above the way.
            mesh.Quad(At(spiral.To, i, low - 0.45f), At(spiral.To, i + 1, high - 0.45f), At(spiral.To, i + 1, high + 0.2f), At(spiral.To, i, low + 0.2f), outwards);
        }

        Vector3 At(float radius, int piece, float y)
        {
            // The angles are in degrees and may run either way, since the blend goes from
            // FromAngle to ToAngle.
            var (sine, cosine) = MathF.SinCos(float.Lerp(spiral.FromAngle, spiral.ToAngle, piece / (float)pieces) * MathF.PI / 180);
            return new(spiral.Center.X + radius * cosine, y, spiral.Center.Z + radius * sine);
        }
    }

    /// <summary>
    /// Middles and sizes are in the space of the spot, with the front towards -z. Most middles lie
    /// at half the height, so the prop stands on the ground.
    /// </summary>
    private void AddProp(string kind, TownSpot spot)
    {
        switch (kind)
        {
            case "bench": Box("wood", spot, new(0, 0.25f, -0.2f), new(1.9f, 0.5f, 0.7f)); break;
            // The awning is a box of its own from 2.39 to 2.51, so there is room between it and
            // the table and it can have its own surface.
            case "stall":
                Box("wood", spot, new(0, 0.5f, 0), new(2.8f, 1, 1.4f));
                Box("awning", spot, new(0, 2.45f, 0), new(3, 0.12f, 2));
                break;
            case "car": Box("metal", spot, new(0, 0.8f, 0), new(1.9f, 1.6f, 4)); break;
            case "fountain":
                Box("stone", spot, new(0, 0.8f, 0), new(0.8f, 1.6f, 0.8f));
                // The basin is round, so the spot's side is not needed; the pillar in its middle
                // is the box above.
                using (Of("stone").Mesh.At(spot.At))
                    Of("stone").Mesh.Lathe(TownProps.Basin, 24);
                break;
            case "planter": Box("stone", spot, new(0, 0.3f, 0), new(2, 0.6f, 2)); break;
            case "cafe": Box("metal", spot, new(0, 0.4f, 0), new(0.9f, 0.8f, 0.9f)); break;
            case "barrels": Box("wood", spot, new(0, 0.45f, 0), new(1.5f, 0.9f, 1.2f)); break;
            case "ropes": Box("wood", spot, new(0, 0.2f, 0), new(1, 0.4f, 1)); break;
            case "nets": Box("wood", spot, new(0, 0.9f, 0), new(3.2f, 1.8f, 0.3f)); break;
            case "postbox": Box("metal", spot, new(0, 0.7f, 0), new(0.6f, 1.4f, 0.6f)); break;
            case "statue": Box("stone", spot, new(0, 0.7f, 0), new(1.8f, 1.4f, 1.8f)); break;
            case "boat": Box("wood", spot, new(0, 0.75f, 0), new(3.6f, 1.6f, 9)); break;
            case "dinghy": Box("wood", spot, new(0, 0.35f, 0), new(1.5f, 0.7f, 3)); break;
            case "blocks": Box("wood", spot, new(0, 1.1f, 0), new(7.4f, 2.2f, 2.2f)); break;
            case "oak": Box("wood", spot, new(0, 5, 0), new(3.4f, 10, 3.4f)); break;
            case "scrap": Box("metal", spot, new(0, 0.5f, 0), new(2.6f, 1, 2.6f)); break;
            case "kettle": Box("metal", spot, new(0, 2.6f, 0), new(4.6f, 5.2f, 4.6f)); break;
            case "heron": Box("metal", spot, new(0, 4, -0.8f), new(1.4f, 8, 2)); break;
            // Kinds without a case of their own are looked up in TownWinter, and whatever it gives
            // is snow.
            default:
                foreach (var (center, size) in TownWinter.Solids(kind))
                    Box("snow", spot, center, size);
                break;
        }
    }

    private void AddPlace(string kind, TownSpot spot)
    {
        switch (kind)
        {
            // Just the posts are solid. Their inner faces lie at 1.95 to each side, which leaves a
            // way of 3.9.
            case "door":
                Box("stone", spot, new(-2.3f, 2.1f, 0.1f), new(0.7f, 4.2f, 0.9f));
                Box("stone", spot, new(2.3f, 2.1f, 0.1f), new(0.7f, 4.2f, 0.9f));
                break;
            // The way between the posts is 6.2 wide, and the beam begins at 5.05.
            case "gate":
                Box("stone", spot, new(-3.9f, 3.2f, 0), new(1.6f, 6.4f, 2));
                Box("stone", spot, new(3.9f, 3.2f, 0), new(1.6f, 6.4f, 2));
                Box("stone", spot, new(0, 5.7f, 0), new(7, 1.3f, 1.4f));
                break;
            case "gear" or "food":
                Box("wood", spot, new(0, 0.6f, 0), new(3.8f, 1.3f, 1.8f));
                Box("wood", spot, new(0, 1.9f, 0.8f), new(3.6f, 2.6f, 0.2f));
                Box("awning", spot, new(0, 2.95f, -0.2f), new(4, 0.12f, 2.4f));
                break;
            // It reaches from 1.4 to 5, so there is open space beneath it.
            case "board": Box("metal", spot, new(0, 3.2f, 0.2f), new(5.8f, 3.6f, 0.4f)); break;
            case "quiz":
                Box("wood", spot, new(3.4f, 0.55f, 0), new(1.4f, 1.1f, 1.4f));
                // The cord before the stage, also for who jumps.
                Box("cloth", spot, new(0, 1.3f, -0.28f), new(2.8f, 2.6f, 0.15f));
                // The cord stands about half a metre in front of the gap that Tent leaves, which
                // is 2.75 wide between its corners; the cord's 2.8 covers it.
                Tent(spot);
                break;
            case "wall": Box("stone", spot, new(0, 2.1f, 0.12f), new(4.8f, 3.8f, 0.2f)); break;
        }
    }

    /// <summary>Cloth walls from both sides, open where the door is; the roof throws off who lands on it.</summary>
    private void Tent(TownSpot spot)
    {
        const int Panels = 12;
        var mesh = Of("cloth").Mesh;
        // The second scope moves the middle 2.6 behind the spot, so the front of the tent comes to
        // lie at the spot itself.
        using (mesh.At(spot.At, yaw: TownSite.YawOf(spot.Side)))
        using (mesh.At(0, 0, 2.6f))
            for (var i = 0; i < Panels; i++)
            {
                // The half takes the middle of the panel, so its normal looks straight out: panel
                // 0 spans 0 to 30 degrees and faces 15.
                var angle = (i + 0.5f) * MathF.Tau / Panels;
                var outwards = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
                // The roof comes before the test for the door, so it stays whole above the gap.
                mesh.Quad(At(i, 2.9f, 2.6f), At(i + 1, 2.9f, 2.6f), At(i + 1, 0.1f, 4.9f), At(i, 0.1f, 4.9f), Vector3.Normalize(outwards with { Y = 0.8f }));
                // These two panels span 240 to 300 degrees around -z, the side that faces the
                // visitor.
                if (i is 8 or 9)
                    continue;
                // Two walls stand 0.15 apart, one facing out and one facing in, so a runner on
                // either side meets a face turned towards him.
                mesh.Quad(At(i, 2.75f, 0), At(i + 1, 2.75f, 0), At(i + 1, 2.75f, 2.65f), At(i, 2.75f, 2.65f), outwards);
                mesh.Quad(At(i, 2.6f, 0), At(i + 1, 2.6f, 0), At(i + 1, 2.6f, 2.6f), At(i, 2.6f, 2.6f), -outwards);
            }

        static Vector3 At(int panel, float radius, float y)
        {
            var (sine, cosine) = MathF.SinCos(panel * MathF.Tau / Panels);
            return new(radius * cosine, y, radius * sine);
        }
    }
}
