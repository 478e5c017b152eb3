/*
 * Lays the walkable surfaces of a town into the site's Body mesh, along with the markings on them.
 * Floor picks paint, cell size and extras by the floor's colour, and Lawn and the plain floors
 * both end in Ground, which lays the shaded grid. Ramp and Spiral build their own quads through a
 * local At that turns shares of the way into positions. Markings float slightly above the floor,
 * ribbons by 0.008, road marks by 0.015 and painted lines by 0.03, so that they neither flicker
 * against it nor hide one another. Body.Paint is shared state: each step sets it before it draws.
 */
namespace Vorn.Project;

/// <summary>What one walks on: floors, stairs, ramps, the spiral of a tower, and paint on the ground.</summary>
internal static class TownFloors
{
    public static void Floor(TownSite site, TownSolid floor)
    {
        // Where this returns true nothing below runs, neither the sides nor the occluder.
        if (TownWinter.Floor(site, floor))
            return;
        var paint = TownColors.Find(floor.Color);
        var isSoft = floor.Color is "grass" or "sand" or "dirt";
        var isRoad = floor.Color == "road";
        TownWalls.Sides(site, floor, MeshPaint.Mix(paint, isSoft ? 0xb89a78 : 0xa8957c, isSoft ? 0.6f : 0.5f), isSoft);
        if (floor.Color == "grass")
            Lawn(site, floor, paint);
        else if (isSoft)
            Ground(site, floor.Min, floor.Max, floor.Max.Y, 2.5f, paint.Lighter(0.1f), MeshPaint.Mix(paint, 0x8a5a48, 0.3f));
        else
            Ground(site, floor.Min, floor.Max, floor.Max.Y, isRoad ? 2 : 1.5f, paint.Lighter(0.03f).Of(GrainOf(floor)), MeshPaint.Mix(paint, isRoad ? 0x4a5070 : 0xb07850, 0.3f).Of(GrainOf(floor)));
        if (floor.Color == "grass")
            TownPlants.Meadow(site, floor, share: 1, isDry: false);
        else if (floor.Color == "dirt")
        {
            TownPlants.Meadow(site, floor, share: 0.3f, isDry: true);
            TownTraces.Build(site, floor);
        }
        else if (isRoad)
            RoadMarks(site, floor);
        else if (floor.Color is "cobble" or "slate")
            Ribbons(site, floor, floor.Color == "cobble" ? 0xcf8c68 : 0x8d88a8);
        // Floors of 0.1 or thinner add no occluder.
        if (floor.Size.Y > 0.1f)
            site.Body.Occluder(floor.Min, floor.Max);
    }

    /// <summary>Mown in stripes, with darker spots where it grows thicker.</summary>
    private static void Lawn(TownSite site, TownSolid lawn, MeshPaint paint)
    {
        const float Stripe = 1.5f;
        // Rounded, so that whole stripes fill the lawn: a depth of 10 gives 7 stripes of about
        // 1.43 each.
        var stripes = Math.Max(1, (int)MathF.Round(lawn.Size.Z / Stripe));
        for (var i = 0; i < stripes; i++)
        {
            var shade = i % 2 == 0 ? paint.Lighter(0.1f) : MeshPaint.Mix(paint, 0x3f9a58, 0.3f);
            var (from, to) = (float.Lerp(lawn.Min.Z, lawn.Max.Z, i / (float)stripes), float.Lerp(lawn.Min.Z, lawn.Max.Z, (i + 1f) / stripes));
            Ground(site, lawn.Min with { Z = from }, lawn.Max with { Z = to }, lawn.Max.Y, 2, shade, MeshPaint.Mix(shade, 0x2f7d52, 0.22f));
        }
    }

    /// <summary>
    /// Planks lie across the longer side of the floor.
    /// </summary>
    private static Grain GrainOf(TownSolid floor) =>
        floor.Color == "road" ? Grain.None : floor.Color != "plank" ? Grain.Stone : floor.Size.X > floor.Size.Z ? Grain.BoardsAlongZ : Grain.Boards;

    /// <summary>Bands of red brick divide wide places into fields, so that the eye has something to run along.</summary>
    private static void Ribbons(TownSite site, TownSolid floor, MeshPaint paint)
    {
        const float Field = 8, Piece = 2, Half = 0.3f;
        if (MathF.Min(floor.Size.X, floor.Size.Z) < 6)
            return;
        site.Body.Paint = paint.Of(Grain.Brick);
        var y = floor.Max.Y + 0.008f;
        // Bands sit on world multiples of 8 instead of starting at the floor's edge, so those of
        // adjoining floors line up. A floor from x = 3 gets its first at 8. The 0.1 in the inner
        // loop avoids a sliver at the end.
        for (var x = MathF.Ceiling(floor.Min.X / Field) * Field; x < floor.Max.X - Half; x += Field)
            for (var z = floor.Min.Z; z < floor.Max.Z - 0.1f; z += Piece)
                Band(x - Half, z, x + Half, MathF.Min(z + Piece, floor.Max.Z));
        for (var z = MathF.Ceiling(floor.Min.Z / Field) * Field; z < floor.Max.Z - Half; z += Field)
            for (var x = floor.Min.X; x < floor.Max.X - 0.1f; x += Piece)
                Band(x, z - Half, MathF.Min(x + Piece, floor.Max.X), z + Half);

        void Band(float fromX, float fromZ, float toX, float toZ)
        {
            // Each piece of 2 is tested by itself, so a band breaks off only where something solid
            // stands on it.
            if (!site.Ground.IsSolid(new((fromX + toX) / 2, y + 0.06f, (fromZ + toZ) / 2)))
                site.Body.Quad(new(fromX, y, fromZ), new(toX, y, fromZ), new(toX, y, toZ), new(fromX, y, toZ), Vector3.UnitY);
        }
    }

    /// <summary>Dashes along the middle, and stripes to cross on at both ends.</summary>
    private static void RoadMarks(TownSite site, TownSolid road)
    {
        var alongX = road.Size.X > road.Size.Z;
        var (length, width) = alongX ? (road.Size.X, road.Size.Z) : (road.Size.Z, road.Size.X);
        // Short roads have no room for two crossings with dashes between, and places wider than 14
        // get no marks.
        if (length < 20 || width > 14)
            return;
        site.Body.Paint = 0xf3eee2;
        // A dash starts before length - 7 and is 1.6 long, so it ends clear of the far crossing,
        // which begins at length - 5. A length of 20 gives dashes at 7 and 10.2.
        for (var at = 7f; at < length - 7; at += 3.2f)
            Mark(at, at + 1.6f, -0.09f, 0.09f);
        // The last stripe starts more than 0.6 from the edge and so stays on the road. A width of
        // 6 gives five, from -2.3 to 2.1.
        foreach (var start in (ReadOnlySpan<float>)[2, length - 5])
            for (var stripe = -width / 2 + 0.7f; stripe < width / 2 - 0.6f; stripe += 1.1f)
                Mark(start, start + 3, stripe, stripe + 0.6f);

        void Mark(float from, float to, float left, float right)
        {
            var y = road.Max.Y + 0.015f;
            var (low, high) = alongX
                ? (new Vector3(road.Min.X + from, y, road.Center.Z + left), new Vector3(road.Min.X + to, y, road.Center.Z + right))
                : (new Vector3(road.Center.X + left, y, road.Min.Z + from), new Vector3(road.Center.X + right, y, road.Min.Z + to));
            site.Body.Quad(low, low with { X = high.X }, high, low with { Z = high.Z }, Vector3.UnitY);
        }
    }

    /// <summary>Level ground whose shade drifts from one colour to another; neighbours share their corners.</summary>
    public static void Ground(TownSite site, Vector3 min, Vector3 max, float y, float size, MeshPaint a, MeshPaint b)
    {
        var body = site.Body;
        // The size is only a wish: the count is rounded, at least 1, and the cells stretch to fill
        // the area exactly.
        var (columns, rows) = (Math.Max(1, (int)MathF.Round((max.X - min.X) / size)), Math.Max(1, (int)MathF.Round((max.Z - min.Z) / size)));
        // Corner indices of the previous row and of this one. Quads reuse them, which is how
        // neighbours come to share corners and blend in colour.
        Span<int> before = stackalloc int[columns + 1], here = stackalloc int[columns + 1];
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var (x, z) = (float.Lerp(min.X, max.X, column / (float)columns), float.Lerp(min.Z, max.Z, row / (float)rows));
                // The waves add up to 0.3 either way and the dice up to 0.2, so the mix stays
                // between 0 and 1. The waves follow world positions and run on across floors. Each
                // corner draws once from site.Dice, so another cell size shifts all later draws.
                var drift = 0.5f + 0.3f * MathF.Sin(x * 0.31f + 2 * MathF.Sin(z * 0.17f)) * MathF.Cos(z * 0.27f + MathF.Sin(x * 0.13f)) + 0.4f * (site.Dice.NextSingle() - 0.5f);
                body.Paint = MeshPaint.Mix(a, b, drift);
                here[column] = body.Corner(new(x, y, z), Vector3.UnitY);
                // The first row and the first column only lay corners; a quad needs one before it
                // in both directions.
                if (row > 0 && column > 0)
                    body.Quad(before[column - 1], before[column], here[column], here[column - 1]);
            }
            here.CopyTo(before);
        }
    }

    public static void Ramp(TownSite site, TownSolid ramp)
    {
        var body = site.Body;
        var paint = TownColors.Find(ramp.Color);
        var isStair = ramp.Kind == "stair";
        // Side is the direction in which the way runs from height From to height To. To may be the
        // lower one, which makes rise negative.
        var (run, across) = ramp.Side is TownSide.East or TownSide.West ? (ramp.Size.X, ramp.Size.Z) : (ramp.Size.Z, ramp.Size.X);
        var rise = ramp.To - ramp.From;
        var steps = isStair ? ramp.Steps : Math.Max(1, (int)(run / 2));
        var columns = Math.Max(1, (int)(across / 2.5f));
        var isPainted = isStair && ramp.Color == "stone";
        // The cross product points down for some sides, so its sign is used to turn it upwards.
        var up = Vector3.Normalize(Vector3.Cross(At(1, 0, ramp.To) - At(0, 0, ramp.From), At(0, 1, ramp.From) - At(0, 0, ramp.From)));
        up *= MathF.Sign(up.Y);
        // Points against the run, the way the risers face.
        var back = Vector3.Normalize(At(0, 0, 0) - At(1, 0, 0));
        var isStone = ramp.Color is "stone" or "cobble" or "road" or "plank";
        var side = isStone ? MeshPaint.Mix(paint, 0xc4ad90, 0.5f).Of(Grain.Stone) : MeshPaint.Mix(paint, 0x2f5a70, 0.25f);

        for (var step = 0; step < steps; step++)
        {
            // With From 0, To 2 and 4 steps, step 0 has low 0 and high 0.5: its tread lies at 0.5
            // and its riser spans 0 to 0.5. A ramp slopes from low to high instead.
            var (from, to) = (step / (float)steps, (step + 1f) / steps);
            var (low, high) = (ramp.From + rise * from, ramp.From + rise * to);
            for (var column = 0; column < columns; column++)
            {
                var (left, right) = (column / (float)columns, (column + 1f) / columns);
                body.Paint = ((step + column) % 2 == 0 ? paint.Lighter(0.14f) : paint.Lighter(0.04f)).Of(isStair ? Grain.None : GrainOfRamp(ramp));
                if (!isStair)
                {
                    body.Quad(At(from, left, low), At(to, left, high), At(to, right, high), At(from, right, low), up);
                    continue;
                }
                body.Quad(At(from, left, high), At(to, left, high), At(to, right, high), At(from, right, high), Vector3.UnitY);
                if (isPainted)
                    continue;
                body.Paint = MeshPaint.Mix(paint, 0x6a5560, 0.25f);
                body.Quad(At(from, left, low), At(from, right, low), At(from, right, high), At(from, left, high), back);
            }
            // The mural covers the riser over the full width at once, which is why the columns
            // above skip theirs on painted stairs.
            if (isPainted)
                TownMurals.Riser(body, step, steps, across, (share, y) => At(from, share, y), low, high, back);
            foreach (var edge in (ReadOnlySpan<int>)[0, 1])
            {
                body.Paint = side;
                // The side wall ends level under a tread but follows the slope of a ramp.
                var (a, b) = isStair ? (high, high) : (low, high);
                // The wall goes down to the base, but no more than 6.5 below its top edge.
                var bottom = MathF.Max(ramp.Min.Y, MathF.Min(a, b) - 6.5f);
                body.Quad(At(from, edge, bottom), At(to, edge, bottom), At(to, edge, b), At(from, edge, a), Vector3.Normalize(At(0, edge, 0) - At(0, 1 - edge, 0)));
            }
            // Along South and West the coordinates fall as the way goes on, so the two corners
            // must be sorted before they make a box.
            var (c, d) = (At(from, 0, 0), At(to, 1, 0));
            body.Occluder(Vector3.Min(c, d) with { Y = ramp.Min.Y }, Vector3.Max(c, d) with { Y = MathF.Min(low, high) - 0.05f });
        }
        // Closes the end of the way, and is left out where the base lies 7 or more below the lower
        // end.
        if (ramp.Min.Y > MathF.Min(ramp.From, ramp.To) - 7)
        {
            body.Paint = side;
            body.Quad(At(1, 0, ramp.Min.Y), At(1, 1, ramp.Min.Y), At(1, 1, ramp.To), At(1, 0, ramp.To), -back);
        }

        // Along the run from 0 to 1, across from one edge to the other.
        Vector3 At(float along, float beside, float y) => ramp.Side switch
        {
            TownSide.North => new(ramp.Min.X + beside * ramp.Size.X, y, ramp.Min.Z + along * ramp.Size.Z),
            TownSide.South => new(ramp.Min.X + beside * ramp.Size.X, y, ramp.Max.Z - along * ramp.Size.Z),
            TownSide.East => new(ramp.Min.X + along * ramp.Size.X, y, ramp.Min.Z + beside * ramp.Size.Z),
            _ => new(ramp.Max.X - along * ramp.Size.X, y, ramp.Min.Z + beside * ramp.Size.Z),
        };
    }

    /// <summary>
    /// Boards lie across the run, whichever way the ramp points.
    /// </summary>
    private static Grain GrainOfRamp(TownSolid ramp) =>
        ramp.Color is not ("plank" or "stone" or "cobble") ? Grain.None : ramp.Color != "plank" ? Grain.Stone : ramp.Side is TownSide.East or TownSide.West ? Grain.BoardsAlongZ : Grain.Boards;

    /// <summary>A way that winds up around a tower, with a rail on its outer edge.</summary>
    public static void Spiral(TownSite site, TownSolid spiral)
    {
        const float Thickness = 0.45f;
        var body = site.Body;
        var paint = TownColors.Find(spiral.Color);
        // No piece turns by more than 9 degrees: 100 degrees give 12 pieces. Equal angles give
        // none, and nothing is built.
        var pieces = (int)MathF.Ceiling(MathF.Abs(spiral.ToAngle - spiral.FromAngle) / 9);
        for (var i = 0; i < pieces; i++)
        {
            // Here Min.Y and Size.Y give the climb, while From and To are the inner and outer
            // radius, not heights as in Ramp.
            var (low, high) = (spiral.Min.Y + spiral.Size.Y * i / pieces, spiral.Min.Y + spiral.Size.Y * (i + 1) / pieces);
            body.Paint = i % 2 == 0 ? paint.Lighter(0.07f) : MeshPaint.Mix(paint, 0x6a5f66, 0.07f);
            body.Quad(At(spiral.From, i, low), At(spiral.To, i, low), At(spiral.To, i + 1, high), At(spiral.From, i + 1, high), Vector3.UnitY);
            body.Quad(At(spiral.From, i, low - Thickness), At(spiral.To, i, low - Thickness), At(spiral.To, i + 1, high - Thickness), At(spiral.From, i + 1, high - Thickness), -Vector3.UnitY);
            // The direction from the axis at the start of the piece; the height is dropped to keep
            // it level.
            var outwards = Vector3.Normalize((At(1, i, 0) - At(0, i, 0)) with { Y = 0 });
            body.Paint = paint.Lighter(0.35f);
            body.Quad(At(spiral.To, i, low - Thickness), At(spiral.To, i + 1, high - Thickness), At(spiral.To, i + 1, high), At(spiral.To, i, low), outwards);
            body.Beam(At(spiral.To - 0.1f, i, low + 0.12f), At(spiral.To - 0.1f, i + 1, high + 0.12f), 0.14f, TownColors.Trim);
            // The occluder is an upright box below the middle of the piece and does not follow its
            // turn.
            var middle = (At(spiral.From, i, low) + At(spiral.To, i + 1, high)) / 2;
            body.Occluder(middle - new Vector3(0.8f, 0.5f, 0.8f), middle + new Vector3(0.8f, -0.1f, 0.8f));
        }

        Vector3 At(float radius, int piece, float y)
        {
            // Angles are in degrees, from +x towards +z. A ToAngle below FromAngle winds the other
            // way.
            var (sine, cosine) = MathF.SinCos(float.Lerp(spiral.FromAngle, spiral.ToAngle, piece / (float)pieces) * MathF.PI / 180);
            return new(spiral.Center.X + radius * cosine, y, spiral.Center.Z + radius * sine);
        }
    }

    /// <summary>Dashes that lead the way; they keep their colours at night.</summary>
    public static void PaintLine(TownSite site, TownTrack line)
    {
        // The track's name serves as the colour of its paint.
        site.Body.Paint = TownColors.Find(line.Name).Lit(0.25f, byDay: true);
        for (var i = 1; i < line.Points.Count; i++)
        {
            var (from, to) = (line.Points[i - 1], line.Points[i]);
            // Height is left out, so a stretch that goes straight up has length 0, gets no pieces
            // and draws nothing.
            var way = (to - from) with { Y = 0 };
            var side = Vector3.Normalize(new(way.Z, 0, -way.X)) * 0.3f;
            // Short enough to lie on single steps of a stair.
            var pieces = (int)MathF.Ceiling(way.Length() / 0.2f);
            for (var piece = 0; piece < pieces; piece++)
            {
                // Of every 15 pieces 13 are drawn and 2 left out: dashes of up to 2.6 with gaps of
                // up to 0.4. The count starts anew at each point of the line.
                if (piece % 15 > 12)
                    continue;
                var (a, b) = (Vector3.Lerp(from, to, piece / (float)pieces), Vector3.Lerp(from, to, (piece + 1f) / pieces));
                var middle = (a + b) / 2;
                // Takes a stair's step first, then the ground found from 1.2 above, and the line's
                // own height if there is neither. Both ends get the same height, so each piece
                // lies flat.
                a.Y = b.Y = (site.Ground.StepAt(middle.X, middle.Z) ?? site.Ground.HeightBelow(middle.X, middle.Z, middle.Y + 1.2f) ?? middle.Y) + 0.03f;
                site.Body.Quad(a - side, a + side, b + side, b - side, Vector3.UnitY);
            }
        }
    }
}
