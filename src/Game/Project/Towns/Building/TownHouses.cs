/*
 * Builds the visible shell of a house from a solid of the town plan. Build finds the front and
 * opens a frame there, in which x runs along the front, z = 0 is the front wall and the house lies
 * towards +z. Walls, then either shed parts or windows, then a gable are drawn in that frame. A
 * flat roof is laid after the frame is closed, because it works from the solid's own corners. The
 * house's tags choose the parts, and its number varies colours and window styles.
 */
namespace Vorn.Project;

/// <summary>Houses: walls with windows on every side that is not built up, and roofs to run on.</summary>
internal static class TownHouses
{
    private const float Floor = 3;

    public static void Build(TownSite site, TownSolid house, int number)
    {
        // A front to the east or west runs along Z, so width and depth swap. A solid of 6 by 10 in
        // X and Z that faces east gets a width of 10 and a depth of 6.
        var isTurned = house.Side is TownSide.East or TownSide.West;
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
            Walls(site, house, width, depth, height, wall, number);
            if (house.Has("shed"))
                Shed(site, width, depth, height, wall, accent);
            else
                Faces(site, house, width, depth, height, accent, (WindowStyle)((number * 7 + house.Line) % 3), number);
            if (house.Has("gable"))
                Gable(site, width, depth, height, wall, roof, number);
        }
        // The limit is state of the shared builder and outlives this call, so it must be lifted
        // before the next solid is drawn.
        site.Body.LargestCell = float.PositiveInfinity;
        if (!house.Has("gable"))
            FlatRoof(site, house, roof, wall);
    }

    private static void Walls(TownSite site, TownSolid house, float width, float depth, float height, MeshPaint wall, int number)
    {
        var body = site.Body;
        // Neighbours meet at their corners; equal faces would flicker there.
        var odd = number % 2 * 0.016f;
        body.LargestCell = 1.8f;
        // The box spans from 0 to 0.08 below the full height, which keeps its top clear of the
        // roof tiles.
        body.Box(0, height / 2 - 0.04f, depth / 2, width, height - 0.08f, depth, 0.12f, wall);
        body.LargestCell = 3;
        // The plinth is moved forward by 0.03, so it stands out at least 0.08 at the front but
        // only about 0.02 at the back.
        body.Box(0, 0.3f, depth / 2 - 0.03f, width + 0.12f + odd, 0.6f, depth + 0.1f + odd, 0.05f, MeshPaint.Mix(wall, 0x5a5560, 0.5f));
        if (height > 3.5f && !house.Has("shed"))
            body.Box(0, Floor + 0.02f, depth / 2 - 0.03f, width + 0.14f + odd, 0.2f, depth + 0.12f + odd, 0.05f, TownColors.Trim);
        // This is the total over both sides: the cornice stands out by 0.2 on each side, or by
        // 0.05 on a flush house.
        var over = house.Has("flush") ? 0.1f : 0.4f;
        body.LargestCell = 2.5f;
        if (!house.Has("shed"))
            body.Box(0, height - 0.16f, depth / 2, width + over + odd, 0.3f, depth + over + odd, 0.08f, TownColors.Trim);
        body.LargestCell = float.PositiveInfinity;
    }

    private static void Faces(TownSite site, TownSolid house, float width, float depth, float height, MeshPaint accent, WindowStyle style, int number)
    {
        // Rounds to whole floors of 3: a height of 8 gives 2.67 and so 3 floors. A height of 1.5
        // or less gives none, and the walls stay blank.
        var floors = (int)MathF.Round(height / Floor);
        // Face draws on the plane z = 0 with -z pointing outwards. Each other wall therefore needs
        // a frame at its own middle, turned so that -z leaves the house.
        Face(width, isFront: true);
        using (site.At(-width / 2, 0, depth / 2, yaw: 90))
            Face(depth, isFront: false);
        using (site.At(width / 2, 0, depth / 2, yaw: -90))
            Face(depth, isFront: false);
        using (site.At(0, 0, depth, yaw: 180))
            Face(width, isFront: false);

        void Face(float across, bool isFront)
        {
            // A wall 10 across gives 3 columns at -3.33, 0 and 3.33. The lower bound of 1 keeps
            // narrow walls from going blank and the division below from meeting zero.
            var count = Math.Max(1, (int)((across - 0.7f) / 2.5f));
            for (var floor = 0; floor < floors; floor++)
            {
                if (isFront && floor == 0 && house.Has("shop"))
                {
                    // The shop front takes the whole ground floor row, so neither the door nor the
                    // test for neighbours applies here.
                    TownWindows.ShopFront(site, across, accent, number);
                    continue;
                }
                var y = floor * Floor + 1.77f;
                for (var i = 0; i < count; i++)
                {
                    var x = -across / 2 + across / count * (i + 0.5f);
                    if (!IsOpen(site, x, y))
                        continue;
                    // With an even count the door stands beside the middle: of 2 columns on a wall
                    // 6 across it takes the one at +1.5.
                    if (isFront && floor == 0 && i == count / 2)
                        TownWindows.Door(site, x, accent, hasGlass: false);
                    else
                        TownWindows.Window(site, x, y, 1.05f, 1.35f, accent, isFront ? style : WindowStyle.Plain);
                }
            }
        }
    }

    /// <summary>No neighbour stands right before this piece of wall.</summary>
    private static bool IsOpen(TownSite site, float x, float y)
    {
        // The point lies 0.45 outside the wall and is turned into town space by the builder's
        // current frame, so this works only while the frame of the tested wall is open. The loop
        // then probes seven heights, from 0.9 below to 0.9 above the point.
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
                // A spot that faces east or west lies on a wall along Z, so Z measures sideways
                // and X measures the distance in front.
                var (beside, before) = spot.Side is TownSide.East or TownSide.West ? (away.Z, away.X) : (away.X, away.Z);
                // Posters and doors block a strip 3.2 to either side. A gate blocks only from 2.4
                // to 5.4, where its pillars are, so the wall seen through its middle keeps its
                // windows.
                if (place.Kind is "wall" or "door" && beside < 3.2f && before < 0.9f && away.Y < 5 || place.Kind == "gate" && beside is > 2.4f and < 5.4f && before < 1.9f)
                    return true;
            }
        return false;
    }

    private static void FlatRoof(TownSite site, TownSolid house, MeshPaint roof, MeshPaint wall)
    {
        var paint = house.Has("flush") ? 0xdfc9a6 : house.Has("shed") ? wall.Lighter(0.24f) : MeshPaint.Mix(roof, 0xf3dcc0, 0.45f);
        // The tiles lie 0.004 over the solid's top, and the cornice ends 0.01 under it, so the two
        // never share a plane.
        TownFloors.Tiles(site, house.Min, house.Max, house.Max.Y + 0.004f, house.Has("flush") ? 1.3f : 1.5f, paint.Lighter(0.08f), MeshPaint.Mix(paint, 0x5a4a50, 0.08f));
    }

    private static void Gable(TownSite site, float width, float depth, float height, MeshPaint wall, MeshPaint roof, int number)
    {
        const float Rise = 2.6f;
        var body = site.Body;
        using (site.At(0, height, 0))
        {
            body.Paint = wall;
            body.Extrude([new(-width / 2, 0), new(width / 2, 0), new(0, Rise)], 0.12f, depth - 0.1f, 0.05f);
            body.Occluder(new(-width / 4, 0, 0.3f), new(width / 4, Rise * 0.6f, depth - 0.3f));
            // The half width and the rise give the length of the slope, and 0.5 more lets it hang
            // over the eaves. A width of 8 gives 4.77 + 0.5 = 5.27 at an angle of 33 degrees; as
            // the rise is fixed, wider houses get flatter roofs.
            var slope = MathF.Sqrt(width * width / 4 + Rise * Rise) + 0.5f;
            var angle = MathF.Atan2(Rise, width / 2) * 180 / MathF.PI;
            const int Rows = 5;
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
                // The pane reaches 0.19 along the axis and the ring only 0.16, so the pane is not
                // buried in the ring.
                body.Cylinder(0.43f, 0.1f, 0.19f, 0.01f, 16);
            }
        }
    }

    /// <summary>Ribbed metal with a roller door, for yards.</summary>
    private static void Shed(TownSite site, float width, float depth, float height, MeshPaint wall, MeshPaint accent)
    {
        Ribs(width);
        site.Body.Box(0, 1.5f, -0.1f, width * 0.45f, 3, 0.14f, 0.05f, MeshPaint.Mix(accent, 0x6a5f66, 0.2f));
        // The slats reach z = -0.21 and the door only -0.17, so they stand out from it by 0.04.
        for (var i = 0; i < 5; i++)
            site.Detail.Box(0, 0.4f + i * 0.55f, -0.18f, width * 0.43f, 0.12f, 0.06f, 0.02f, accent.Darker(0.2f));
        site.Body.Box(0, 3.6f, -0.1f, width * 0.5f, 0.6f, 0.16f, 0.05f, new MeshPaint(Color.Hex(TownColors.Trim), 0.5f));
        // Only the front and the two sides get ribs; the back wall stays plain.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (site.At(side * width / 2, 0, depth / 2, yaw: -side * 90))
                Ribs(depth);

        void Ribs(float across)
        {
            // A wall 10 across gets 11 ribs, 0.91 apart. Below 0.9 the count is zero and the loop,
            // with its division by the count, does not run.
            var count = (int)(across / 0.9f);
            for (var i = 0; i < count; i++)
                site.Detail.Box(-across / 2 + (i + 0.5f) * across / count, height / 2, -0.03f, 0.3f, height - 0.5f, 0.1f, 0.03f, MeshPaint.Mix(wall, 0x2a2040, 0.13f));
        }
    }
}
