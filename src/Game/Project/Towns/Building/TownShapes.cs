/*
 * Draws the simple solids of a town plan, chosen by their kind and refined by colour word and
 * tags. Unlike props, they are drawn from the solid's own centre, size and corners, so no frame
 * has to be set for them beforehand. Only round shapes and small round parts open a frame of their
 * own. Long shapes compare X with Z to find the way they run and then spread ribs, bushes or posts
 * evenly along it. The cell limit of the shared builder is raised to no limit again after each
 * use.
 */
namespace Vorn.Project;

/// <summary>The plain words of the lists: boxes, containers, cars, hedges, drums, cones.</summary>
internal static class TownShapes
{
    public static void Build(TownSite site, TownSolid solid)
    {
        var (body, paint, center, size) = (site.Body, TownColors.Find(solid.Color), solid.Center, solid.Size);
        // The first matching case wins, so buses and black drums must stand before the plain cases
        // of the same kind. A kind without a case draws nothing and raises no error.
        switch (solid.Kind)
        {
            case "box":
                body.LargestCell = 2.5f;
                // The rounding shrinks with flat slabs so that it cannot eat up their height: 0.1
                // high gives 0.03, and from about 0.27 on it stays at 0.08.
                body.Box(center.X, center.Y, center.Z, size.X, size.Y, size.Z, MathF.Min(0.08f, size.Y * 0.3f), paint);
                body.LargestCell = float.PositiveInfinity;
                if (solid.Color == "plank")
                    Planks(site, solid, paint);
                if (solid.Has("hull"))
                    ShipSide(site, solid);
                break;
            case "cont" when solid.Has("bus"): TownVehicles.Buses(site, solid, paint); break;
            case "cont": Container(site, solid, paint); break;
            case "book": Book(body, solid, paint); break;
            case "chimney":
                body.Box(center.X, center.Y, center.Z, size.X * 0.9f, size.Y, size.Z * 0.9f, 0.06f, 0xb5604a);
                // The cap has a fixed width whatever the size of the chimney, and its top is level
                // with the top of the solid.
                body.Box(center.X, solid.Max.Y - 0.1f, center.Z, 1.05f, 0.2f, 1.05f, 0.05f, TownColors.Trim);
                break;
            case "car": TownVehicles.OldCars(site, solid, paint); break;
            case "hedge": Hedge(site, solid); break;
            case "fence": Fence(site, solid, paint); break;
            case "drum" when solid.Color == "black": TownVehicles.Tyres(site, solid); break;
            case "drum": Drum(site, solid, paint); break;
            case "cone":
                // Only X and Z move to the middle. Y stays at 0, because the profile below uses
                // the solid's own heights.
                using (site.At(center with { Y = 0 }))
                {
                    body.Paint = paint;
                    var (radius, low, high) = (solid.Radius, solid.Min.Y, solid.Max.Y);
                    // At half height the radius is 0.45 of the full one, where a straight cone
                    // would have 0.5, so the sides curve inwards a little. The underside hangs
                    // 0.16 below the solid.
                    body.Lathe([new(0, low - 0.16f), new(radius * 0.97f, low - 0.15f), new(radius, low), new(radius * 0.45f, center.Y), new(0.06f, high), new(0, high)], 24, hard: 0.9f);
                }
                break;
            case "ball":
                body.Blob(center, new(solid.Radius, size.Y / 2, solid.Radius), 0.03f, MeshPaint.Mix(paint, 0x1f5a3a, 0.15f), paint.Lighter(0.3f), solid.Line);
                break;
            case "star":
                // The star is drawn round its own origin so that it spins about its middle. Its
                // place is passed as the last argument, as no frame has been opened here.
                site.AddMoving("Star", new(Spin: new(0, 24, 0)), star =>
                {
                    star.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
                    star.Star(solid.Radius, solid.Radius * 0.32f);
                }, center);
                break;
        }
    }

    // Joints between the boards of a pier or bridge.
    private static void Planks(TownSite site, TownSolid solid, MeshPaint paint)
    {
        // A square counts as running along Z, since the comparison is strict.
        var alongX = solid.Size.X > solid.Size.Z;
        var (from, to) = alongX ? (solid.Min.X, solid.Max.X) : (solid.Min.Z, solid.Max.Z);
        site.Detail.Paint = MeshPaint.Mix(paint, 0x6a4028, 0.35f);
        // The joints lie 0.006 over the boards so that the two faces do not flicker, and end 0.08
        // before the edges, where the box may be rounded off.
        var y = solid.Max.Y + 0.006f;
        // A pier of length 4 gets joints at 0.8, 1.6, 2.4 and 3.2; the margin of 0.3 avoids a
        // sliver of board at the end.
        for (var at = from + 0.8f; at < to - 0.3f; at += 0.8f)
            if (alongX)
                site.Detail.Quad(new(at, y, solid.Min.Z + 0.08f), new(at + 0.05f, y, solid.Min.Z + 0.08f), new(at + 0.05f, y, solid.Max.Z - 0.08f), new(at, y, solid.Max.Z - 0.08f), Vector3.UnitY);
            else
                site.Detail.Quad(new(solid.Min.X + 0.08f, y, at), new(solid.Max.X - 0.08f, y, at), new(solid.Max.X - 0.08f, y, at + 0.05f), new(solid.Min.X + 0.08f, y, at + 0.05f), Vector3.UnitY);
    }

    private static void ShipSide(TownSite site, TownSolid hull)
    {
        // Only the two faces across Z are dressed, so a solid with this tag is expected to run
        // along X.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var z = hull.Center.Z + side * hull.Size.Z / 2;
            site.Body.Box(hull.Center.X, hull.Max.Y - 0.35f, z, hull.Size.X + 0.04f, 0.3f, 0.1f, 0.03f, TownColors.Trim);
            // A hull of length 12 gets portholes at 2, 4.6, 7.2 and 9.8 from its start.
            for (var x = hull.Min.X + 2; x < hull.Max.X - 1; x += 2.6f)
                using (site.At(x, hull.Max.Y - 1.5f, z, pitch: 90))
                {
                    site.Body.Paint = TownColors.Trim;
                    site.Body.Cylinder(0.42f, -0.06f, 0.06f, 0.02f, 16);
                    site.Body.Paint = new MeshPaint(Color.Hex(0x4a8cb5), 0.8f);
                    // Ring and pane reach equally far to both sides of the wall, so the same frame
                    // serves either face, and the longer pane shows in front of the ring.
                    site.Body.Cylinder(0.28f, -0.1f, 0.1f, 0.02f, 14);
                }
        }
    }

    private static void Container(TownSite site, TownSolid solid, MeshPaint paint)
    {
        var (body, center, size) = (site.Body, solid.Center, solid.Size);
        body.LargestCell = 2.5f;
        body.Box(center.X, center.Y, center.Z, size.X, size.Y, size.Z, 0.05f, paint);
        body.LargestCell = float.PositiveInfinity;
        var alongX = size.X > size.Z;
        var length = alongX ? size.X : size.Z;
        // A length of 7 gives 11 ribs, 0.64 apart.
        var ribs = (int)(length / 0.6f);
        for (var i = 0; i < ribs; i++)
        {
            var at = -length / 2 + (i + 0.5f) * length / ribs;
            // One box goes right through the container and is 0.1 wider than it, so it shows as a
            // rib of 0.05 on both long sides.
            site.Detail.Box(center.X + (alongX ? at : 0), center.Y, center.Z + (alongX ? 0 : at),
                alongX ? 0.22f : size.X + 0.1f, size.Y - 0.4f, alongX ? size.Z + 0.1f : 0.22f, 0.03f, MeshPaint.Mix(paint, 0x2a2040, 0.12f));
        }
        // The two frames stand out by 0.06, a little more than the ribs, and so cover them where
        // they meet.
        foreach (var y in (ReadOnlySpan<float>)[solid.Min.Y + 0.12f, solid.Max.Y - 0.14f])
            body.Box(center.X, y, center.Z, size.X + 0.12f, 0.24f, size.Z + 0.12f, 0.04f, paint.Lighter(0.25f));
    }

    private static void Book(MeshBuilder body, TownSolid book, MeshPaint paint)
    {
        var (center, size) = (book.Center, book.Size);
        body.Box(center.X, book.Max.Y - 0.04f, center.Z, size.X, 0.08f, size.Z, 0.03f, paint);
        body.Box(center.X, book.Min.Y + 0.04f, center.Z, size.X, 0.08f, size.Z, 0.03f, paint);
        // The pages are 0.14 lower than the book while the covers take 0.16, so they reach 0.01
        // into each cover and leave no slit.
        body.Box(center.X, center.Y, center.Z, size.X * 0.93f, size.Y - 0.14f, size.Z * 0.93f, 0.02f, TownColors.Trim);
        var spine = book.Side switch
        {
            TownSide.South => new Vector3(0, 0, -size.Z / 2),
            TownSide.North => new(0, 0, size.Z / 2),
            TownSide.East => new(size.X / 2, 0, 0),
            _ => new(-size.X / 2, 0, 0),
        };
        // The spine lies on the side the book faces. An X offset other than zero means that side
        // is east or west, so the thin measure goes to X and the long one to Z.
        body.Box(center.X + spine.X, center.Y, center.Z + spine.Z, spine.X != 0 ? 0.1f : size.X, size.Y, spine.X != 0 ? size.Z : 0.1f, 0.04f, paint);
    }

    private static void Hedge(TownSite site, TownSolid hedge)
    {
        var (center, size) = (hedge.Center, hedge.Size);
        site.Body.Box(center.X, hedge.Min.Y + 0.16f, center.Z, size.X, 0.32f, size.Z, 0.05f, 0xe9e1d3);
        var alongX = size.X > size.Z;
        var length = alongX ? size.X : size.Z;
        // A length of 5 gives 4 bushes, 1.25 apart; each is 1.36 long, so they grow into one
        // another. The lower bound keeps a bush on short hedges and the division away from zero.
        var bushes = Math.Max(1, (int)(length / 1.1f));
        for (var i = 0; i < bushes; i++)
        {
            var at = -length / 2 + (i + 0.5f) * length / bushes;
            var place = new Vector3(center.X + (alongX ? at : 0), hedge.Min.Y, center.Z + (alongX ? 0 : at));
            site.Body.Blob(place + new Vector3(0, 0.48f, 0), new(alongX ? 0.68f : size.X * 0.55f, 0.36f, alongX ? size.Z * 0.55f : 0.68f), 0.06f, 0x2c7a4b, 0x8fd14f, i + hedge.Line, 1);
            if (i % 2 == 0)
                site.Detail.Ball(place + new Vector3(0, 0.82f, 0), 0.13f, TownColors.Pick(TownColors.Accents, i + hedge.Line), -1);
        }
    }

    private static void Fence(TownSite site, TownSolid fence, MeshPaint paint)
    {
        var (center, size) = (fence.Center, fence.Size);
        var alongX = size.X > size.Z;
        var length = alongX ? size.X : size.Z;
        site.Body.Box(center.X, fence.Max.Y - 0.06f, center.Z, size.X, 0.12f, size.Z, 0.03f, paint);
        site.Body.Box(center.X, fence.Min.Y + 0.08f, center.Z, size.X, 0.16f, size.Z, 0.03f, paint);
        var posts = Math.Max(1, (int)(length / 0.8f));
        // The count is that of the gaps, so one post more is drawn. A length of 5 gives 6 gaps and
        // 7 posts, 0.8 apart, the outer ones 0.1 inside the ends.
        for (var i = 0; i <= posts; i++)
        {
            var at = -length / 2 + 0.1f + (length - 0.2f) * i / posts;
            // The posts end 0.85 above the foot whatever the height, so they meet the upper rail
            // only on fences up to 0.97 high.
            site.Body.Box(center.X + (alongX ? at : 0), fence.Min.Y + 0.45f, center.Z + (alongX ? 0 : at), 0.14f, 0.8f, 0.14f, 0.03f, paint);
        }
    }

    private static void Drum(TownSite site, TownSolid drum, MeshPaint paint)
    {
        var (body, radius) = (site.Body, drum.Radius);
        // As the frame stays at Y 0, the heights below are the solid's own.
        using (site.At(drum.Center with { Y = 0 }))
        {
            body.LargestCell = 2.5f;
            body.Paint = drum.Has("lit") ? paint.Lit(0.8f) : paint;
            body.Cylinder(radius, drum.Min.Y, drum.Max.Y, MathF.Min(0.12f, drum.Size.Y * 0.3f), radius > 3 ? 28 : 16);
            body.LargestCell = float.PositiveInfinity;
            // The corners of a square with half side 0.7 lie at 0.99 of the radius, so the block
            // just fits inside the round wall.
            var inner = radius * 0.7f;
            body.Occluder(new(-inner, drum.Min.Y, -inner), new(inner, drum.Max.Y, inner));
            if (!drum.Has("win"))
                return;
            // Rows start 2.2 above the foot and need 1 free above their middle: a drum 9 high gets
            // rows at 2.2 and 5.2, as 8.2 comes too near the top.
            for (var i = 0; i < 8; i++)
                for (var y = drum.Min.Y + 2.2f; y + 1 < drum.Max.Y; y += 3)
                    using (site.At(default, yaw: i * 45 + 22))
                    using (site.At(0, 0, -radius))
                        TownWindows.Window(site, 0, y, 0.9f, 1.3f, 0x2f8fd8, WindowStyle.Plain);
        }
    }
}
