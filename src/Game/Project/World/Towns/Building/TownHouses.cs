/*
 * Turns one solid of the town plan into a drawn house. Build opens a frame at the front of the
 * house, then one frame for each side, in which the wall lies in z = 0 and the street is towards
 * -z; Wall, Course, Windows and Gable work in such local coordinates. What a neighbour hides is
 * found by probing the ground's solids through the body's current Place, so the probing methods
 * give right answers only inside the frame of their wall. Flat roofs and the floor inside use
 * world coordinates and come after the frames are closed. The body's Paint is shared state that
 * each step sets before it draws.
 */
namespace Vorn.Project;

/// <summary>Houses: walls with windows on every side that is not built up, and roofs to run on.</summary>
internal static class TownHouses
{
    /// <summary>
    /// Height of one storey; the belt and the rows of windows are both measured by it.
    /// </summary>
    private const float Floor = 3;

    /// <summary>
    /// The number picks colours, grain, window style, timber and ivy by remainders, so a house
    /// looks the same each time it is built with the same number and line.
    /// </summary>
    public static void Build(TownSite site, TownSolid house, int number)
    {
        var isTurned = house.Side is TownSide.East or TownSide.West;
        // Width runs along the front and depth away from it. A house that faces east or west has
        // its front along z, so X and Z change places: a size of 6 by 9 gives width 9 and depth 6.
        var (width, depth, height) = isTurned ? (house.Size.Z, house.Size.X, house.Size.Y) : (house.Size.X, house.Size.Z, house.Size.Y);
        var front = house.Side switch
        {
            TownSide.South => new Vector3(house.Center.X, house.Min.Y, house.Min.Z),
            TownSide.North => new(house.Center.X, house.Min.Y, house.Max.Z),
            TownSide.West => new(house.Min.X, house.Min.Y, house.Center.Z),
            _ => new(house.Max.X, house.Min.Y, house.Center.Z),
        };
        // Neighbours of one colour differ a little.
        var wall = MeshPaint.Mix(TownColors.Find(house.Color), number % 2 == 0 ? Color.White : Color.Hex(0x7a3a30), 0.04f + 0.03f * (number % 3));
        MeshPaint accent = TownColors.Pick(TownColors.Accents, number * 3 + house.Line);
        MeshPaint roof = TownColors.Pick(TownColors.Roofs, number + house.Line);

        using (site.Facing(house.Side, front))
        {
            if (house.Has("shed"))
                Shed(site, width, accent);
            else if (house.Has("words"))
                TownBookHouse.Front(site, width, height);
            // Front, the two flanks and the back. Each entry moves to the middle of its wall's
            // foot and turns so that the wall faces -z there, which lets one routine draw all
            // four.
            ReadOnlySpan<(Vector3 At, float Yaw)> sides = [(default, 0), (new(-width / 2, 0, depth / 2), 90), (new(width / 2, 0, depth / 2), -90), (new(0, 0, depth), 180)];
            for (var side = 0; side < 4; side++)
                using (site.At(sides[side].At, yaw: sides[side].Yaw))
                {
                    var across = side is 0 or 3 ? width : depth;
                    // The book front has been drawn above in place of this wall and its windows.
                    if (side == 0 && house.Has("words"))
                        continue;
                    Wall(site, house, across, height, wall, number);
                    if (!house.Has("shed"))
                        Windows(site, house, across, height, side == 0, accent, (WindowStyle)((number * 7 + house.Line) % 3), number);
                }
            // One block for the light, however many faces are drawn.
            site.Body.Occluder(new(-width / 2, 0, house.Has("words") ? 0.6f : 0), new(width / 2, height - 0.08f, depth));
            // The gable needs the frame of the front, as its ridge runs from front to back; it
            // must be drawn before the frame closes.
            if (house.Has("gable"))
                Gable(site, width, depth, height, wall, roof, number);
        }
        if (!house.Has("gable"))
            FlatRoof(site, house, roof, wall);
        // A little below the street, which runs on under some houses.
        var (low, high, y) = (house.Min, house.Max, house.Min.Y - 0.02f);
        site.Inside.Paint = ((MeshPaint)0xb9a28a).Of(Grain.Stone);
        site.Inside.Quad(new(low.X, y, low.Z), new(high.X, y, low.Z), new(high.X, y, high.Z), new(low.X, y, high.Z), Vector3.UnitY);
    }

    /// <summary>One side in the plane z = 0, as far as no neighbour hides it: bright above, deeper below, with a foot, a belt and a cornice.</summary>
    private static void Wall(TownSite site, TownSolid house, float across, float height, MeshPaint paint, int number)
    {
        // Largest edge of a wall cell. A wall 8 across and 6 high gets 5 columns of 1.6 and 4 rows
        // of 1.5.
        const float Cell = 1.8f;
        var isShed = house.Has("shed");
        var isCabin = house.Has("cabin");
        var grain = isShed ? Grain.Ribs : isCabin ? Grain.None : number % 4 == 0 ? Grain.Boards : Grain.Brick;
        var (low, high) = (MeshPaint.Mix(paint, 0x6a4a86, 0.16f).Of(grain), paint.Lighter(0.1f).Of(grain));
        var (columns, rows) = (Math.Max(1, (int)MathF.Ceiling(across / Cell)), Math.Max(1, (int)MathF.Ceiling(height / Cell)));
        Span<int> corners = stackalloc int[(columns + 1) * (rows + 1)];
        // -1 means that the corner is not made yet. Corners are made when a visible cell first
        // asks for them and then shared, so those that touch nothing but hidden cells add no
        // vertices.
        corners.Fill(-1);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                if (!IsHidden(site, X(column), X(column + 1), Y(row), Y(row + 1)))
                    site.Body.Quad(Corner(corners, column, row), Corner(corners, column + 1, row), Corner(corners, column + 1, row + 1), Corner(corners, column, row + 1));

        Course(site, across, 0, isCabin ? 0.3f : 0.62f, 0.05f, isCabin ? 0xe8483f : MeshPaint.Mix(paint, 0x5a5560, 0.5f).Of(isShed ? Grain.None : Grain.Stone));
        if (isShed)
            return;
        // Walls of one storey get no belt, which would run close under their cornice. On taller
        // ones it spans 2.92 to 3.12, around the line between the first two storeys.
        if (height > 3.5f)
            Course(site, across, Floor - 0.08f, Floor + 0.12f, 0.07f, TownColors.Trim);
        Course(site, across, height - 0.32f, height, house.Has("flush") ? 0.06f : 0.2f, TownColors.Trim);

        float X(int column) => -across / 2 + across * column / columns;
        float Y(int row) => height * row / rows;

        int Corner(Span<int> corners, int column, int row)
        {
            ref var corner = ref corners[row * (columns + 1) + column];
            if (corner < 0)
            {
                // Paint has to be set before the corner that takes it. The root makes the wall
                // brighten fast near the ground: a quarter of the way up the mix is already half.
                site.Body.Paint = MeshPaint.Mix(low, high, MathF.Sqrt(Y(row) / height));
                corner = site.Body.Corner(new(X(column), Y(row), 0), -Vector3.UnitZ);
            }
            return corner;
        }
    }

    /// <summary>A band that stands out from the wall; it runs around free corners.</summary>
    private static void Course(TownSite site, float across, float low, float high, float depth, MeshPaint paint)
    {
        // Longest piece of a band. Each piece is tested by itself, so the band stops about where a
        // neighbour begins: a wall 8 across has three pieces of 2.67.
        const float Piece = 3;
        var pieces = Math.Max(1, (int)MathF.Ceiling(across / Piece));
        var middle = (low + high) / 2;
        site.Body.Paint = paint;
        for (var i = 0; i < pieces; i++)
        {
            var (left, right) = (-across / 2 + across * i / pieces, -across / 2 + across * (i + 1) / pieces);
            // Tests a thin strip at mid-height for the whole band, and does so before the ends are
            // lengthened, so that the probes stay on the wall.
            if (IsHidden(site, left, right, middle - 0.1f, middle + 0.1f))
                continue;
            // At a free end the band grows by its own depth, so that it meets the band of the next
            // side around the corner. Where a neighbour adjoins, it ends flush instead of running
            // into it.
            if (i == 0 && !IsSolid(site, left - 0.1f, middle))
                left -= depth;
            if (i == pieces - 1 && !IsSolid(site, right + 0.1f, middle))
                right += depth;
            site.Body.Quad(new(left, low, -depth), new(right, low, -depth), new(right, high, -depth), new(left, high, -depth), -Vector3.UnitZ);
            site.Body.Quad(new(left, high, -depth), new(right, high, -depth), new(right, high, 0), new(left, high, 0), Vector3.UnitY);
            // A band that starts at the ground has no underside to show.
            if (low > 0)
                site.Body.Quad(new(left, low, -depth), new(right, low, -depth), new(right, low, 0), new(left, low, 0), -Vector3.UnitY);
        }
    }

    /// <summary>Something solid covers all of this piece of wall.</summary>
    private static bool IsHidden(TownSite site, float left, float right, float low, float high)
    {
        // Keeps the outer probes off the edges, where a neighbour that ends exactly with the piece
        // could be missed. The middle and all four corners must be solid, so a piece found partly
        // free is drawn whole.
        const float Inset = 0.06f;
        return IsSolid(site, (left + right) / 2, (low + high) / 2) && IsSolid(site, left + Inset, low + Inset) && IsSolid(site, right - Inset, low + Inset)
            && IsSolid(site, left + Inset, high - Inset) && IsSolid(site, right - Inset, high - Inset);
    }

    /// <summary>
    /// Probes 0.06 outside the wall, beyond the house's own solid. Coordinates are those of the
    /// wall's frame, which Place turns into world ones.
    /// </summary>
    private static bool IsSolid(TownSite site, float x, float y) => site.Ground.IsSolid(Vector3.Transform(new(x, y, -0.06f), site.Body.Place));

    private static void Windows(TownSite site, TownSolid house, float across, float height, bool isFront, MeshPaint accent, WindowStyle style, int number)
    {
        // Rounds to whole storeys: a height of 7 gives two, and 1.5 or less gives none and so no
        // windows. The count below leaves 0.7 spare: 8 across gives two windows, at -2 and 2.
        var floors = (int)MathF.Round(height / Floor);
        var count = Math.Max(1, (int)((across - 0.7f) / 2.5f));
        var isTimbered = number % 5 == 2;
        for (var floor = 0; floor < floors; floor++)
        {
            // The shop front takes the whole ground floor, so the single openings of this row are
            // left out.
            if (isFront && floor == 0 && house.Has("shop"))
            {
                TownWindows.ShopFront(site, across, accent, number);
                continue;
            }
            var y = floor * Floor + 1.77f;
            for (var i = 0; i < count; i++)
            {
                var x = -across / 2 + across / count * (i + 0.5f);
                if (!IsOpen(site, x, y))
                    continue;
                // With three openings the door is the middle one, with two the right-hand one in
                // x. If a neighbour blocks that place, the house has no door; it does not move.
                if (isFront && floor == 0 && i == count / 2)
                    TownWindows.Door(site, x, accent, hasGlass: false);
                else
                    TownWindows.Window(site, x, y, 1.05f, 1.35f, accent, isFront ? style : WindowStyle.Plain);
                if (isTimbered && floor > 0)
                    Timber(site.Body, x, floor * Floor + 0.12f, across / count, number);
            }
        }
        // Ivy grows on the front of every third number, if the wall is open near its lower end in
        // x. It stays 0.6 below the top and climbs no higher than 5.4.
        if (isFront && number % 3 == 1 && IsOpen(site, -across / 2 + 0.5f, 1.5f))
            TownPlants.Ivy(site, -across / 2 + 0.1f, MathF.Min(height - 0.6f, 5.4f), number);
    }

    /// <summary>Beams around a window, with struts below it.</summary>
    private static void Timber(MeshBuilder body, float x, float floor, float width, int number)
    {
        // High fits between belt and cornice: on the upper floor of a house 6 high the beams run
        // from 3.12 to 5.68, where the cornice starts. Front keeps them just before the wall, as
        // faces in one plane would flicker.
        const float High = 2.56f, Beam = 0.16f, Front = -0.02f;
        body.Paint = number % 2 == 0 ? 0x7a4a3a : 0x5a4668;
        body.Face(x - width / 2 + Beam / 2, floor + High / 2, Front, Beam, High);
        body.Face(x + width / 2 - Beam / 2, floor + High / 2, Front, Beam, High);
        body.Face(x, floor + 0.82f, Front, width, Beam);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (low, high) = (new Vector3(x + side * 0.1f, floor, Front), new Vector3(x + side * (width / 2 - 0.1f), floor + 0.8f, Front));
            body.Quad(low, low + new Vector3(side * Beam, 0, 0), high + new Vector3(side * Beam, 0, 0), high, -Vector3.UnitZ);
        }
    }

    /// <summary>No neighbour stands right before this piece of wall.</summary>
    internal static bool IsOpen(TownSite site, float x, float y)
    {
        // Looks 0.45 ahead, much farther than IsSolid does, so a wall across a narrow gap is still
        // drawn but gets no windows. Seven probes reach from 0.9 below the point to 0.9 above it.
        var before = Vector3.Transform(new(x, y, -0.45f), site.Body.Place);
        for (var height = -0.9f; height < 1; height += 0.3f)
            if (site.Ground.IsSolid(before + new Vector3(0, height, 0)))
                return false;
        return !IsCovered(site, before);
    }

    /// <summary>A poster, a district's door or the pillar of a gate stands before this piece of wall.</summary>
    private static bool IsCovered(TownSite site, Vector3 at)
    {
        foreach (var place in site.Plan.Places)
            foreach (var spot in place.Spots)
            {
                var away = Vector3.Abs(at - spot.At);
                if (away.Y > 6)
                    continue;
                // Splits the distance into along the spot's wall and out from it, which swap axes
                // for east and west.
                var (beside, before) = spot.Side is TownSide.East or TownSide.West ? (away.Z, away.X) : (away.X, away.Z);
                // A gate covers just the strips of its pillars: a point 1 to the side of its
                // middle stays free, one 3 to the side is covered. Posters and doors cover
                // everything up to 3.2.
                if (place.Kind is "wall" or "door" && beside < 3.2f && before < 0.9f && away.Y < 5 || place.Kind == "gate" && beside is > 2.4f and < 5.4f && before < 1.9f)
                    return true;
            }
        return false;
    }

    /// <summary>
    /// Lies 0.004 above the top of the solid. The mark "flush" decides the colour before "shed"
    /// does, while the ribs depend on "shed" alone.
    /// </summary>
    private static void FlatRoof(TownSite site, TownSolid house, MeshPaint roof, MeshPaint wall)
    {
        var paint = house.Has("flush") ? 0xdfc9a6 : house.Has("shed") ? wall.Lighter(0.24f) : MeshPaint.Mix(roof, 0xf3dcc0, 0.45f);
        var grain = house.Has("shed") ? Grain.Ribs : Grain.Stone;
        TownFloors.Ground(site, house.Min, house.Max, house.Max.Y + 0.004f, 1.8f, paint.Lighter(0.1f).Of(grain), MeshPaint.Mix(paint, 0x5a4a50, 0.1f).Of(grain));
    }

    /// <summary>
    /// The rise is fixed, so narrow houses get steeper roofs. For a width of 6 the slope is 3.97
    /// plus 0.5 for the eaves, at about 41 degrees.
    /// </summary>
    private static void Gable(TownSite site, float width, float depth, float height, MeshPaint wall, MeshPaint roof, int number)
    {
        const float Rise = 2.6f;
        var body = site.Body;
        using (site.At(0, height, 0))
        {
            body.Paint = wall;
            body.Extrude([new(-width / 2, 0), new(width / 2, 0), new(0, Rise)], 0.12f, depth - 0.1f, 0.05f);
            body.Occluder(new(-width / 4, 0, 0.3f), new(width / 4, Rise * 0.6f, depth - 0.3f));
            var slope = MathF.Sqrt(width * width / 4 + Rise * Rise) + 0.5f;
            var angle = MathF.Atan2(Rise, width / 2) * 180 / MathF.PI;
            const int Rows = 5;
            // The frame sits on the ridge and is tipped down to one side, so rows are counted from
            // the ridge to the eaves. Each box is 0.1 longer than its share of the slope and
            // leaves no gap to the next.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                using (site.At(0, Rise, depth / 2, roll: -side * angle))
                    for (var row = 0; row < Rows; row++)
                        // Each row of tiles lies a little over the next.
                        using (site.At(side * (slope * (row + 0.5f) / Rows - 0.06f), 0.12f, 0, roll: side * 2))
                            body.Box(0, 0, 0, slope / Rows + 0.1f, 0.16f, depth + 0.6f, 0.04f, row % 2 == 0 ? roof.Lighter(0.05f) : roof.Darker(0.05f));
            body.Box(0, Rise + 0.2f, depth / 2, 0.42f, 0.24f, depth + 0.7f, 0.09f, roof.Darker(0.15f));
            using (site.At(0, Rise * 0.42f, 0.1f, pitch: -90))
            {
                body.Paint = TownColors.Trim;
                body.Cylinder(0.58f, -0.02f, 0.16f, 0.03f, 16);
                body.Paint = new MeshPaint(Color.Hex(0x6fb0d2), number % 2 == 0 ? 0.7f : 0);
                body.Cylinder(0.43f, 0.1f, 0.19f, 0.01f, 16);
            }
        }
    }

    /// <summary>A roller door and a lit board above it, for yards.</summary>
    private static void Shed(TownSite site, float width, MeshPaint accent)
    {
        site.Body.Box(0, 1.5f, -0.1f, width * 0.45f, 3, 0.14f, 0.05f, MeshPaint.Mix(accent, 0x6a5f66, 0.2f));
        for (var i = 0; i < 5; i++)
            TownWindows.Ledge(site.Detail, 0, 0.4f + i * 0.55f, -0.21f, width * 0.43f, 0.12f, accent.Darker(0.2f));
        site.Body.Box(0, 3.6f, -0.1f, width * 0.5f, 0.6f, 0.16f, 0.05f, new MeshPaint(Color.Hex(TownColors.Trim), 0.5f));
    }
}
