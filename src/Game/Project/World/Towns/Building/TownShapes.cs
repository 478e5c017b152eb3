/*
 * Draws one solid of the town plan. Build chooses a drawer by the solid's kind, then by its words,
 * colour or measures, and the drawer adds shapes to the builders of the TownSite: large ones to
 * Body, small ones to Detail, and what spins or smokes to Moving. Inside a using of site.At or
 * site.Facing both builders share a shifted and turned space, so measures there are local. Paint
 * and LargestCell stay on the shared builder until they are set again. TownSolids makes the bodies
 * from the same plan, so a shape changed here leaves collisions as they were.
 */
namespace Vorn.Project;

/// <summary>The plain words of the lists: boxes, containers, cars, hedges, drums, cones.</summary>
internal static class TownShapes
{
    /// <summary>
    /// Guarded cases stand above the plain case of the same kind, or the plain one would catch them
    /// first. A kind without a case, such as "gable", draws nothing here.
    /// </summary>
    public static void Build(TownSite site, TownSolid solid)
    {
        var (body, paint, center, size) = (site.Body, TownColors.Find(solid.Color), solid.Center, solid.Size);
        switch (solid.Kind)
        {
            case "box" when solid.Has("book"): GreatBook(site, solid, paint); break;
            case "box":
                // The limit is meant for this one box. Body is shared, so without the reset to
                // infinity below it would carry over to the trimmings and to later solids.
                body.LargestCell = 2.5f;
                // The edge measure shrinks with flat boxes: at a height of 0.1 it is 0.03, and
                // from about 0.27 up it stays 0.08. Boards are for planks alone, and the longer
                // side picks their direction; a square one takes Grain.Boards.
                body.Box(center.X, center.Y, center.Z, size.X, size.Y, size.Z, MathF.Min(0.08f, size.Y * 0.3f),
                    paint.Of(solid.Color != "plank" ? Grain.None : size.X > size.Z ? Grain.BoardsAlongZ : Grain.Boards));
                body.LargestCell = float.PositiveInfinity;
                // The first match wins, so a hull gets neither steelwork nor deck stripes. A box
                // of 3 by 8 by 3 becomes a crane leg, and one 14 long, 0.3 high and 4 wide a deck,
                // unless it is of plank.
                if (solid.Has("hull"))
                    TownShip.Side(site, solid);
                else if (size.Y > 5 && MathF.Max(size.X, size.Z) < 5)
                    Steelwork(site, solid, paint);
                else if (size.Y < 0.5f && solid.Color != "plank" && MathF.Max(size.X, size.Z) > 12)
                    Deck(site, solid, paint);
                break;
            case "cont" when solid.Has("bus"): TownVehicles.Buses(site, solid, paint); break;
            case "cont": TownFreight.Build(site, solid, paint); break;
            case "book": Book(body, solid, paint); break;
            case "chimney":
                body.Box(center.X, center.Y, center.Z, size.X * 0.9f, size.Y, size.Z * 0.9f, 0.06f, ((MeshPaint)0xc06a52).Of(Grain.Brick));
                // The cap's top is level with the top of the solid, and its width of 1.05 is
                // fixed, whatever the chimney measures.
                body.Box(center.X, solid.Max.Y - 0.1f, center.Z, 1.05f, 0.2f, 1.05f, 0.05f, TownColors.Trim);
                // Somebody cooks in every seventh house.
                if ((int)MathF.Abs(center.X * 3 + center.Z * 5) % 7 == 0)
                    using (site.At(center with { Y = solid.Max.Y }))
                        site.Moving.Add(new("Smoke", null, site.Body.Place, default));
                break;
            case "car": TownVehicles.OldCars(site, solid, paint); break;
            case "hedge": Hedge(site, solid); break;
            case "fence": Fence(site, solid, paint); break;
            case "chain": Chain(site, solid); break;
            // Black is asked first, so a black drum becomes tyres even if it also bears the word
            // glass.
            case "drum" when solid.Color == "black": TownVehicles.Tyres(site, solid); break;
            case "drum" when solid.Has("glass"): TownGlass.Walls(site, solid); break;
            case "drum": Drum(site, solid, paint); break;
            case "cone" when solid.Has("glass"): TownGlass.Roof(site, solid); break;
            case "cone":
                // The scope moves x and z but not y, so the heights in the profile remain heights
                // of the plan.
                using (site.At(center with { Y = 0 }))
                {
                    body.Paint = paint;
                    var (radius, low, high) = (solid.Radius, solid.Min.Y, solid.Max.Y);
                    // The profile starts and ends on the axis, which closes the shape. At Center.Y
                    // it keeps 0.45 of the radius, so a cone of radius 2 measures 0.9 there and
                    // its flank bends slightly inwards.
                    body.Lathe([new(0, low - 0.16f), new(radius * 0.97f, low - 0.15f), new(radius, low), new(radius * 0.45f, center.Y), new(0.06f, high), new(0, high)], 24, hard: 0.9f);
                }
                break;
            case "ball":
                body.Blob(center, new(solid.Radius, size.Y / 2, solid.Radius), 0.03f, MeshPaint.Mix(paint, 0x1f5a3a, 0.15f), paint.Lighter(0.3f), solid.Line);
                break;
            case "star":
                // The star is built around its own zero point and put in place by the last
                // argument, so it spins on the spot; built at center, it would circle around the
                // origin. At 24 degrees a second a turn takes 15 seconds.
                site.AddMoving("Star", new(Spin: new(0, 24, 0)), star =>
                {
                    star.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
                    star.Star(solid.Radius, solid.Radius * 0.32f);
                }, center);
                break;
        }
    }

    /// <summary>Corner beams and struts make a plain pillar the leg of a crane.</summary>
    private static void Steelwork(TownSite site, TownSolid pillar, MeshPaint paint)
    {
        const float Bay = 3;
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<TownSide>)[TownSide.South, TownSide.North, TownSide.East, TownSide.West])
        {
            var isAcross = side is TownSide.South or TownSide.North;
            // On the south and north faces the width runs in x and the face lies half the z size
            // from the middle; for east and west the two change places.
            var (width, away) = isAcross ? (pillar.Size.X, pillar.Size.Z / 2) : (pillar.Size.Z, pillar.Size.X / 2);
            // First comes the turn at the pillar's foot, then the step out to the face along the
            // turned axis. In the other order the step would go the same way for all four sides.
            // From here on x runs along the face, y counts from the foot and a negative z stands
            // out of the wall.
            using (site.Facing(side, pillar.Center with { Y = pillar.Min.Y }))
            using (site.At(0, 0, -away))
            {
                // Each beam reaches 0.06 past the corner (0.36 / 2 - 0.12), as far as it stands
                // out, so the beams of two faces meet there.
                foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
                    TownWindows.Ledge(body, edge * (width / 2 - 0.12f), pillar.Size.Y / 2, -0.06f, 0.36f, pillar.Size.Y, paint.Lighter(0.22f));
                // Whole bays share the height evenly: a pillar of 8 gets 3 bays of 2.67 each. Max
                // keeps the division below from zero bays.
                var bays = Math.Max(1, (int)MathF.Round(pillar.Size.Y / Bay));
                var (high, half) = (pillar.Size.Y / bays, width / 2 - 0.3f);
                for (var bay = 0; bay < bays; bay++)
                {
                    TownWindows.Ledge(body, 0, high * (bay + 1) - 0.14f, -0.05f, width, 0.24f, paint.Lighter(0.22f));
                    body.Paint = paint.Darker(0.2f);
                    // Mirroring every second strut makes a zigzag. With a height of 9 and a width
                    // of 3 the first climbs from x -1.2 at 0.1 to x 1.2 at 2.7, and the second
                    // starts at 1.2 and leads back.
                    var way = bay % 2 == 0 ? 1 : -1;
                    // Mirroring also reverses the order of the corners, while the normal handed
                    // over keeps pointing out of the face.
                    body.Quad(new(-half * way, high * bay + 0.1f, -0.02f), new((-half + 0.3f) * way, high * bay + 0.1f, -0.02f), new(half * way, high * (bay + 1) - 0.3f, -0.02f), new((half - 0.3f) * way, high * (bay + 1) - 0.3f, -0.02f), -Vector3.UnitZ);
                }
            }
        }
    }

    /// <summary>Roofs and gangways to run on: wide ones striped like an awning, narrow ones with light edges.</summary>
    private static void Deck(TownSite site, TownSolid deck, MeshPaint paint)
    {
        var alongX = deck.Size.X > deck.Size.Z;
        var (length, width) = alongX ? (deck.Size.X, deck.Size.Z) : (deck.Size.Z, deck.Size.X);
        // Strip sets no paint of its own, so this must come before the first strip.
        site.Body.Paint = paint.Lighter(0.55f);
        // A wide deck has stripes of 1.3 with equal gaps, cut into pieces of at most 3: on 14 by 8
        // they begin at 1.3, 3.9, 6.5, 9.1 and 11.7, each in pieces of 3, 3 and 2. A narrow one
        // has two lines of 0.25, each 0.1 from its edge, in pieces of at most 4. The 0.1 in the
        // loop conditions keeps out slivers.
        if (width > 6)
            for (var at = 1.3f; at < length - 1; at += 2.6f)
                for (var piece = 0f; piece < width - 0.1f; piece += 3)
                    Strip(at, MathF.Min(at + 1.3f, length), piece, MathF.Min(piece + 3, width));
        else
            for (var at = 0f; at < length - 0.1f; at += 4)
                foreach (var edge in (ReadOnlySpan<float>)[0.1f, width - 0.35f])
                    Strip(at, MathF.Min(at + 4, length), edge, edge + 0.25f);

        // The first two measures run along the length, the other two across it, all counted from
        // the deck's Min corner; alongX tells which pair is x.
        void Strip(float from, float to, float left, float right)
        {
            // The small lift keeps the strip off the deck's top, as two faces at one height would
            // flicker.
            var y = deck.Max.Y + 0.012f;
            var (low, high) = alongX
                ? (new Vector3(deck.Min.X + from, y, deck.Min.Z + left), new Vector3(deck.Min.X + to, y, deck.Min.Z + right))
                : (new Vector3(deck.Min.X + left, y, deck.Min.Z + from), new Vector3(deck.Min.X + right, y, deck.Min.Z + to));
            site.Body.Quad(low, low with { X = high.X }, high, low with { Z = high.Z }, Vector3.UnitY);
        }
    }

    /// <summary>A book as large as a hut, lying flat: its back looks to the town and bears a letter.</summary>
    private static void GreatBook(TownSite site, TownSolid book, MeshPaint paint)
    {
        var (body, center, size) = (site.Body, book.Center, book.Size);
        // The thickness is taken from the book's own height, so the covers end exactly at Min.Y
        // and Max.Y.
        const float Cover = 0.16f;
        foreach (var y in (ReadOnlySpan<float>)[book.Min.Y + Cover / 2, book.Max.Y - Cover / 2])
            body.Box(center.X, y, center.Z, size.X, Cover, size.Z, 0.05f, paint);
        // The block of leaves begins 0.15 inside Min.X, ends 0.05 inside Max.X and keeps 0.18 from
        // both sides, so the covers jut out. In height it reaches into half of each cover, which
        // leaves no gap.
        body.Box(center.X + 0.05f, center.Y, center.Z, size.X - 0.2f, size.Y - Cover, size.Z - 0.36f, 0, 0xfff3dc);
        // With a yaw of 90 the front looks to -x, so the back of a great book lies at Min.X
        // whatever its Side says. In here x runs along the book's z.
        using (site.At(book.Min.X, book.Min.Y, center.Z, yaw: 90))
        {
            body.Box(0, size.Y / 2, 0.08f, size.Z, size.Y, 0.2f, 0.08f, paint);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                for (var band = 0; band < 2; band++)
                    TownWindows.Ledge(body, side * (size.Z / 2 - 0.35f - band * 0.28f), size.Y / 2, -0.05f, 0.12f, size.Y - 0.1f, TownColors.Gold);
            // Books piled 1.5 apart spell the word from the bottom up: one that lies at 3.2 gives
            // index 2 and so T. Clamp keeps books below zero or above 6 within the four letters.
            var letter = "RATS"[Math.Clamp((int)(book.Min.Y / 1.5f), 0, 3)];
            TownLetters.Draw(body, letter, 0, size.Y / 2, -0.04f, 1, new MeshPaint(Color.Hex(0xfff3cf), 0.3f, ByDay: true));
        }
        // The leaves show at the sides.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var leaf = 1; leaf < 6; leaf++)
            {
                site.Detail.Paint = 0xd9c8a8;
                // Five lines lie at the sixths of the height. They are 0.17 in from the side, 0.01
                // in front of the block of leaves, which ends at 0.18.
                var (y, z) = (book.Min.Y + size.Y * leaf / 6, center.Z + side * (size.Z / 2 - 0.17f));
                site.Detail.Quad(new(book.Min.X + 0.2f, y - 0.015f, z), new(book.Max.X - 0.1f, y - 0.015f, z), new(book.Max.X - 0.1f, y + 0.015f, z), new(book.Min.X + 0.2f, y + 0.015f, z), Vector3.UnitZ * side);
            }
    }

    /// <summary>
    /// Unlike a GreatBook, this one can turn its back to any of the four sides.
    /// </summary>
    private static void Book(MeshBuilder body, TownSolid book, MeshPaint paint)
    {
        var (center, size) = (book.Center, book.Size);
        body.Box(center.X, book.Max.Y - 0.04f, center.Z, size.X, 0.08f, size.Z, 0.03f, paint);
        body.Box(center.X, book.Min.Y + 0.04f, center.Z, size.X, 0.08f, size.Z, 0.03f, paint);
        // The height loses 0.14 where the two covers take 0.16, so the leaves reach 0.01 into each
        // cover and no slit shows.
        body.Box(center.X, center.Y, center.Z, size.X * 0.93f, size.Y - 0.14f, size.Z * 0.93f, 0.02f, TownColors.Trim);
        var spine = book.Side switch
        {
            TownSide.South => new Vector3(0, 0, -size.Z / 2),
            TownSide.North => new(0, 0, size.Z / 2),
            TownSide.East => new(size.X / 2, 0, 0),
            _ => new(-size.X / 2, 0, 0),
        };
        // The one offset that is not zero tells which way the back runs. East with a size.X of 1.2
        // gives 0.6, so the back is 0.1 thick in x and as long as the book in z; centred on the
        // edge, it stands out by 0.05.
        body.Box(center.X + spine.X, center.Y, center.Z + spine.Z, spine.X != 0 ? 0.1f : size.X, size.Y, spine.X != 0 ? size.Z : 0.1f, 0.04f, paint);
    }

    private static void Hedge(TownSite site, TownSolid hedge)
    {
        var (center, size) = (hedge.Center, hedge.Size);
        site.Body.Box(center.X, hedge.Min.Y + 0.16f, center.Z, size.X, 0.32f, size.Z, 0.05f, 0xe9e1d3);
        var alongX = size.X > size.Z;
        var length = alongX ? size.X : size.Z;
        // Rounded down, but at least one, so the division below never meets zero: a length of 5
        // gives 4 bushes, 1.25 apart.
        var bushes = Math.Max(1, (int)(length / 1.1f));
        for (var i = 0; i < bushes; i++)
        {
            // The middle of each bush's share: for a length of 5 these are -1.875, -0.625, 0.625
            // and 1.875.
            var at = -length / 2 + (i + 0.5f) * length / bushes;
            var place = new Vector3(center.X + (alongX ? at : 0), hedge.Min.Y, center.Z + (alongX ? 0 : at));
            // The heights are fixed: a bush reaches from 0.12 to 0.84 above the foot, whatever
            // size.Y is. Adding Line lets hedges differ without any dice.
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
        // This counts the gaps; the loop runs one further, so both ends get a post. A length of
        // 4.2 gives 5 gaps and 6 posts.
        var posts = Math.Max(1, (int)(length / 0.8f));
        for (var i = 0; i <= posts; i++)
        {
            // The outer posts stand 0.1 in from the ends: for 4.2 they go from -2 to 2 in steps of
            // 0.8.
            var at = -length / 2 + 0.1f + (length - 0.2f) * i / posts;
            site.Body.Box(center.X + (alongX ? at : 0), fence.Min.Y + 0.45f, center.Z + (alongX ? 0 : at), 0.14f, 0.8f, 0.14f, 0.03f, paint);
        }
    }

    /// <summary>Hangs between low posts along the water.</summary>
    private static void Chain(TownSite site, TownSolid chain)
    {
        const float Space = 2.6f, Sag = 0.26f;
        // The chain runs from the corner with the least x and z to the one with the greatest. Both
        // lie at middle height, which each use below replaces.
        var half = (chain.Size / 2) with { Y = 0 };
        var (from, to) = (chain.Center - half, chain.Center + half);
        var pieces = Math.Max(1, (int)MathF.Round(chain.Size.Length() / Space));
        for (var i = 0; i <= pieces; i++)
        {
            // Without the cast, whole-number division would leave all posts but the last at the
            // start.
            var post = Vector3.Lerp(from, to, i / (float)pieces);
            using (site.At(post with { Y = chain.Min.Y }))
            {
                site.Body.Paint = 0x40568c;
                site.Body.Lathe([new(0.17f, 0), new(0.17f, 0.08f), new(0.09f, 0.16f), new(0.09f, 0.66f)], 10);
                site.Body.Paint = TownColors.Trim;
                // The tip alone follows the plan's height, so the profile counts on a Size.Y above
                // 0.82.
                site.Body.Lathe([new(0.09f, 0.66f), new(0.14f, 0.72f), new(0.12f, 0.82f), new(0, chain.Size.Y)], 10);
            }
            // Drawn once the post's scope is closed, since both ends are places of the plan. The
            // first post has none before it to hang a chain from.
            if (i > 0)
                TownLines.Slack(site.Detail, Vector3.Lerp(from, to, (i - 1f) / pieces) with { Y = chain.Min.Y + 0.6f }, post with { Y = chain.Min.Y + 0.6f }, Sag, TownColors.Trim);
        }
    }

    /// <summary>Ships are tied to it.</summary>
    private static void Bollard(TownSite site, TownSolid post, MeshPaint paint)
    {
        // The space starts at the post's foot, unlike in Drum. Both profiles share the point 0.3
        // at 0.74, so the two colours join without a gap.
        using (site.At(post.Center with { Y = post.Min.Y }))
        {
            site.Body.Paint = 0x40568c;
            site.Body.Lathe([new(0, 0), new(0.34f, 0), new(0.34f, 0.1f), new(0.22f, 0.18f), new(0.2f, 0.62f), new(0.3f, 0.74f)], 14);
            site.Body.Paint = paint.Lighter(0.1f);
            site.Body.Lathe([new(0.3f, 0.74f), new(0.34f, 0.8f), new(0.32f, 0.92f), new(0.2f, post.Size.Y), new(0, post.Size.Y)], 14);
        }
    }

    private static void Drum(TownSite site, TownSolid drum, MeshPaint paint)
    {
        var (body, radius) = (site.Body, drum.Radius);
        // Size decides before any word is read, so lit, bright, funnel and win have no effect on a
        // drum this small.
        if (radius < 0.35f && drum.Size.Y < 1.2f)
        {
            Bollard(site, drum, paint);
            return;
        }
        using (site.At(drum.Center with { Y = 0 }))
        {
            body.LargestCell = 2.5f;
            body.Paint = drum.Has("lit") ? paint.Lit(0.8f) : drum.Has("bright") ? paint.Lit(0.34f, byDay: true) : paint;
            body.Cylinder(radius, drum.Min.Y, drum.Max.Y, MathF.Min(0.12f, drum.Size.Y * 0.3f), radius > 3 ? 28 : 16);
            body.LargestCell = float.PositiveInfinity;
            // A square with a half side of 0.7 of the radius has its corners at 0.99 of it, so the
            // occluder stays within the circle.
            var inner = radius * 0.7f;
            body.Occluder(new(-inner, drum.Min.Y, -inner), new(inner, drum.Max.Y, inner));
            // Funnel draws around the axis, so it must be called inside this scope.
            if (drum.Has("funnel"))
                TownShip.Funnel(site, radius, drum.Min.Y, drum.Max.Y);
            if (!drum.Has("win"))
                return;
            // Rings of stone divide a tower into its floors.
            body.Paint = TownColors.Trim;
            // y starts as Min.Y itself, so the exact comparison finds the lowest ring, which is
            // made taller. A tower from 0 to 10 gets rings at 0, 3 and 6. They have as many sides
            // as the cylinder, so their corners match the wall's.
            for (var y = drum.Min.Y; y < drum.Max.Y - 1; y += 3)
                body.Lathe([new(radius, y + 0.02f), new(radius + 0.1f, y + 0.04f), new(radius + 0.1f, y + (y == drum.Min.Y ? 0.6f : 0.24f)), new(radius, y + (y == drum.Min.Y ? 0.66f : 0.3f))], radius > 3 ? 28 : 16);
            // Eight columns stand 45 degrees apart; a tower from 0 to 10 has windows at 2.2, 5.2
            // and 8.2. The turn comes before the step out to the wall, as in Steelwork.
            for (var i = 0; i < 8; i++)
                for (var y = drum.Min.Y + 2.2f; y + 1 < drum.Max.Y; y += 3)
                    using (site.At(default, yaw: i * 45 + 22))
                    using (site.At(0, 0, -radius))
                        TownWindows.Window(site, 0, y, 0.9f, 1.3f, 0x2f8fd8, WindowStyle.Plain);
        }
    }
}
